/*
 * Confirms that a notice was published and offers to share it or go back. It keeps no state, so
 * the caller runs the sharing and reports its progress through the props.
 */
import { StyleSheet, Text, View } from 'react-native';
import { COLORS, SPACING, TYPOGRAPHY } from '../../../../config/theme';
import { useTranslation } from '../../../../i18n/text';
import { Button } from '../../../../kit/Button';
import { Card } from '../../../../kit/Card';
import { Heading } from '../../../../kit/Heading';
import { Icon } from '../../../../kit/Icon';

interface Props {
  /**
   * Blocks sharing while other work runs, without the loading sign that `sharing` brings. Going
   * back depends on neither and stays possible throughout.
   */
  busy: boolean;
  sharing: boolean;
  onShare: () => void;
  onBack: () => void;
}

/** The notice is out: now the same picture can go to a chat. */
export function PublishedCard({ busy, sharing, onShare, onBack }: Props) {
  const { t } = useTranslation('adminOps');
  return (
    <Card variant="elevated" gap={SPACING.md}>
      <View style={styles.head}>
        <Icon name="circle-check" color={COLORS.success} />
        <Heading style={styles.title}>{t('comunicado.published.title')}</Heading>
      </View>
      <Text style={styles.hint}>{t('comunicado.published.hint')}</Text>
      <Button
        fullWidth
        icon="share-2"
        title={t('comunicado.published.share')}
        loading={sharing}
        disabled={busy}
        onPress={onShare}
      />
      <Button fullWidth variant="ghost" title={t('comunicado.published.back')} onPress={onBack} />
    </Card>
  );
}

/**
 * `flex: 1` gives the title the width left beside the icon, so a long translation wraps within the
 * card.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm },
  title: { flex: 1 },
  hint: { ...TYPOGRAPHY.bodySm, color: COLORS.textSecondary },
});
