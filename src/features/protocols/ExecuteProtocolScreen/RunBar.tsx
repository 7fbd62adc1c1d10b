/*
 * Shows the progress of a run as text and as a bar, beside a button that gives up. Both displays
 * come from a single call of progressOf, so they can't disagree. Nothing is aborted here: the
 * press goes to onAbort, and the action that Run passes in asks first.
 */
import { StyleSheet, Text, View } from 'react-native';
import { withAlpha } from '@/config/color';
import { COLORS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { IconButton } from '@/kit/IconButton';
import { getContentWidthStyle } from '@/kit/layout/contentWidth';
import { ProgressBar } from '@/kit/ProgressBar';
import { progressOf } from './run';

interface Props {
  /**
   * Steps already executed, without the current one, so 0 at the start.
   */
  done: number;
  /**
   * All steps of the protocol. A decision may skip some, so a run can end before `done` gets this
   * far.
   */
  steps: number;
  disabled: boolean;
  onAbort: () => void;
}

/** How far the guard is, and the way to give up. It stays above the step. */
export function RunBar({ done, steps, disabled, onAbort }: Props) {
  const { t } = useTranslation('protocols');
  // What remains beside the percentage goes to the translation as it is, so its keys have to match
  // the placeholders of that text.
  const { percentage, ...counts } = progressOf(done, steps);
  // Also labels the bar, which would otherwise have no words for a screen reader.
  const text = t('execute.progress', counts);
  return (
    <View style={styles.bar}>
      <View style={[styles.row, getContentWidthStyle('form')]}>
        <View style={styles.progress}>
          <Text accessibilityLiveRegion="polite" style={styles.text}>
            {text}
          </Text>
          <ProgressBar value={percentage} height={4} label={text} />
        </View>
        <IconButton
          icon="x"
          color={COLORS.danger}
          accessibilityLabel={t('execute.abortTitleShort')}
          disabled={disabled}
          onPress={onAbort}
          style={styles.abort}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    backgroundColor: COLORS.background,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: COLORS.border,
  },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.lg,
    paddingHorizontal: SPACING.lg,
    paddingVertical: SPACING.sm,
  },
  progress: { flex: 1, gap: SPACING.sm },
  text: { ...TYPOGRAPHY.button, color: COLORS.text },
  abort: { borderWidth: 0, backgroundColor: withAlpha(COLORS.danger, 0.12) },
});
