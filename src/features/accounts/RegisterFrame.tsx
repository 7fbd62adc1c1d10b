import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { SignedOutScreen } from './SignedOutScreen';

interface Props {
  subtitle: string;
  children: ReactNode;
  /** The title of the button for those who have an account. */
  signIn: string;
  onSignIn: () => void;
  busy?: boolean;
  footer?: ReactNode;
}

/** The frame of the owner's registration, also while its link is loading or refused. */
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
