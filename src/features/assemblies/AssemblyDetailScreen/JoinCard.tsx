/*
 * Draws a highlighted card with one large button for entering a running assembly. It holds no
 * state and sends nothing: the caller decides when it is shown, passes `busy` while the request
 * runs and does the joining in `onJoin`.
 */
import { StyleSheet, Text } from 'react-native';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { Heading } from '@/kit/Heading';

/** Lets an owner join an assembly that is in progress. */
export function JoinCard({ busy, onJoin }: { busy: boolean; onJoin: () => void }) {
  const { t } = useTranslation('assemblies');
  return (
    <Card gap={SPACING.md} style={styles.card}>
      <Heading icon="radio" iconColor={COLORS.success}>
        {t('detail.liveNow')}
      </Heading>
      <Text style={styles.hint}>{t('detail.liveJoinHint')}</Text>
      <Button title={t('detail.join')} size="large" fullWidth loading={busy} onPress={onJoin} />
    </Card>
  );
}

/**
 * The border has the same colour as the heading's icon, which sets this card apart from the
 * others.
 */
const styles = StyleSheet.create({
  card: { borderColor: COLORS.success },
  hint: TEXTS.small,
});
