/*
 * Shows when an unpublished draft was saved and how it begins, with buttons to discard or recover
 * it. It touches no storage itself: both answers go to the caller.
 */
import { StyleSheet, Text, View } from 'react-native';
import { COLORS, SPACING, TYPOGRAPHY } from '../../../config/theme';
import { formatRelative } from '../../../i18n/format';
import { useTranslation } from '../../../i18n/text';
import { ButtonRow } from '../../../kit/ButtonRow';
import { Card } from '../../../kit/Card';
import { Heading } from '../../../kit/Heading';
import { Icon } from '../../../kit/Icon';
import type { NoticeDraft } from './records';

interface Props {
  /**
   * Any field may be missing, so the time and the excerpt are each left out when there is nothing
   * to show.
   */
  draft: Partial<NoticeDraft>;
  onDiscard: () => void;
  onRecover: () => void;
}

/** Offers what was begun and never published. */
export function DraftCard({ draft, onDiscard, onRecover }: Props) {
  const { t } = useTranslation('adminOps');
  // `||` rather than `??`, as a subtitle can be an empty string: `''` with the raw text `Corte de
  // agua` shows the latter. `numberOfLines` then cuts a long text to two lines.
  const excerpt = draft.subtitle || draft.rawText;
  return (
    <Card variant="elevated" gap={SPACING.sm}>
      <View style={styles.head}>
        <Icon name="file-clock" color={COLORS.accent} />
        <Heading style={styles.title}>{t('comunicado.draft.title')}</Heading>
      </View>
      {!!draft.savedAt && (
        <Text style={styles.when}>{t('comunicado.draft.savedAt', { when: formatRelative(draft.savedAt) })}</Text>
      )}
      {!!excerpt && (
        <Text numberOfLines={2} style={styles.excerpt}>
          {excerpt}
        </Text>
      )}
      <ButtonRow
        buttons={[
          { title: t('comunicado.draft.discard'), variant: 'ghost', onPress: onDiscard },
          { title: t('comunicado.draft.recover'), onPress: onRecover },
        ]}
      />
    </Card>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm },
  title: { flex: 1 },
  when: { ...TYPOGRAPHY.bodySm, color: COLORS.textSecondary },
  excerpt: { ...TYPOGRAPHY.body, color: COLORS.text },
});
