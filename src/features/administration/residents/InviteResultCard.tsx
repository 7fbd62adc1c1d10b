/*
 * Shows a finished invitation: a title, a message if there is one, the link with ways to pass it
 * on, and a button to leave. It keeps no state: the screen that renders it supplies the result and
 * decides what `onDone` does.
 */
import { StyleSheet, Text, View } from 'react-native';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { text, useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { toast } from '@/kit/feedback';
import { FormScreen } from '@/kit/forms/FormScreen';
import { Heading } from '@/kit/Heading';
import { Icon } from '@/kit/Icon';
import { sendByWhatsApp, type InviteResult } from './invitation';
import { ShareLink } from './ShareLink';

interface Props {
  title: string;
  result: InviteResult;
  onDone: () => void;
}

/** Replaces the form once there is an invitation link for its resident. */
export function InviteResultCard({ title, result, onDone }: Props) {
  // Bound to the 'owner' texts. The copy error belongs to another group, so it is read through
  // `text` with its full prefix.
  const { t } = useTranslation('owner');
  // `!!` turns an empty message into false, as React Native accepts strings only inside `Text`.
  return (
    <FormScreen>
      <Card variant="elevated" gap={SPACING.lg} style={styles.card}>
        <View style={styles.circle}>
          <Icon name="user-plus" size={28} color={COLORS.onAccent} />
        </View>
        <Heading style={styles.centred}>{title}</Heading>
        {!!result.message && <Text style={styles.message}>{result.message}</Text>}
        <ShareLink
          link={result.link}
          title={t('createResident.shareWhatsApp')}
          onWhatsApp={() => sendByWhatsApp(result)}
          onNotCopied={() => toast.error(text('components:clipboard.copyError'))}
        />
        <Button title={t('createResident.done')} variant="text" fullWidth onPress={onDone} />
      </Card>
    </FormScreen>
  );
}

/**
 * The radius of 32 is half of the 64 by 64 box, which makes it a circle; change the three
 * together.
 */
const styles = StyleSheet.create({
  card: { alignItems: 'center' },
  circle: {
    width: 64,
    height: 64,
    borderRadius: 32,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: COLORS.accent,
  },
  centred: { textAlign: 'center' },
  message: { ...TEXTS.quiet, textAlign: 'center' },
});
