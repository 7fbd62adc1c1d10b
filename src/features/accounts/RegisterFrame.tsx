import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { SignedOutScreen } from './SignedOutScreen';

interface Props {
  subtitle: string;
  children: ReactNode;
  /** What the button below says to those who have an account. */
  signIn: string;
  onSignIn: () => void;
  busy?: boolean;
  footer?: ReactNode;
}

/** What stands around the owner's registration in all its states. */
export function RegisterFrame({ subtitle, children, signIn, onSignIn, busy, footer }: Props) {
  const { t } = useTranslation('auth');
  return (
    <SignedOutScreen title={t('register.title')} subtitle={subtitle} footer={footer}>
      {children}
      <View style={styles.account}>
        <Text style={styles.question}>{t('register.alreadyAccount')}</Text>
        <Button title={signIn} variant="ghost" disabled={busy} onPress={onSignIn} />
      </View>
    </SignedOutScreen>
  );
}

const styles = StyleSheet.create({
  account: { alignItems: 'center' },
  question: TEXTS.quiet,
});
