/*
 * Renders a tinted list row with a title and a hint, and passes presses on to its caller, which
 * decides where they lead.
 */
import { StyleSheet } from 'react-native';
import { withAlpha } from '@/config/color';
import { COLORS, RADIUS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { ListRow } from '@/kit/lists/ListRow';

/** The row in a list that leads to the digest of what is open in it. */
export function AiSummaryLink({ onPress }: { onPress: () => void }) {
  const { t } = useTranslation('components');
  const [title, hint] = [t('aiSummary.title'), t('aiSummary.linkHint')];
  // The hint is cut to one line on screen, but the accessibility label carries it in full.
  return (
    <ListRow
      icon="sparkles"
      title={title}
      subtitle={hint}
      subtitleLines={1}
      accessibilityLabel={`${title}. ${hint}`}
      onPress={onPress}
      style={styles.row}
    />
  );
}

const styles = StyleSheet.create({
  row: {
    borderRadius: RADIUS.md,
    borderWidth: 1,
    borderColor: withAlpha(COLORS.accent, 0.3),
    backgroundColor: withAlpha(COLORS.accent, 0.08),
  },
});
