/*
 * Shows when a kept draft was saved and how it begins, and passes the choice between discarding
 * and recovering it to the parent.
 */
import { StyleSheet, Text } from 'react-native';
import { SPACING, TEXTS } from '@/config/theme';
import { formatRelative } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { ButtonRow } from '@/kit/ButtonRow';
import { Card } from '@/kit/Card';
import { Heading } from '@/kit/Heading';
import type { NoticeDraft } from './records';

interface Props {
  /**
   * Any field may be absent, so the time and the excerpt are each left out when there is nothing
   * to show.
   */
  draft: Partial<NoticeDraft>;
  onDiscard: () => void;
  onRecover: () => void;
}

/** Offers to go on with a notice that was begun and never published. */
export function DraftCard({ draft, onDiscard, onRecover }: Props) {
  const { t } = useTranslation('adminOps');
  // `||` rather than `??`, so that an empty subtitle also gives way: a draft with the subtitle ''
  // and the notes "Sin agua" shows "Sin agua".
  const excerpt = draft.subtitle || draft.rawText;
  return (
    <Card variant="elevated" gap={SPACING.sm}>
      <Heading icon="file-clock">{t('comunicado.draft.title')}</Heading>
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
  when: TEXTS.small,
  excerpt: TEXTS.plain,
});
