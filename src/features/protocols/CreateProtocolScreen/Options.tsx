/*
 * Edits the options of a decision step, each with a label and a target. The options are entries of
 * the step's `transitions` in the form, so labels, targets, additions and removals go straight to
 * the form and nothing is kept here. The buttons that remove an option show only while there are
 * more than `FEWEST`, so a press can't take a decision below two.
 */
import { StyleSheet, View } from 'react-native';
import type { ProtocolStep } from '@/api/protocols';
import { COLORS, RADIUS, SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { FieldFrame } from '@/kit/fields/FieldFrame';
import { Input } from '@/kit/fields/Input';
import type { FormPart } from '@/kit/forms/useForm';
import { RemoveButton } from '@/kit/RemoveButton';
import { way } from './stepGraph';
import { TargetField } from './TargetField';

interface Props {
  step: FormPart<ProtocolStep>;
  /** The step that follows in the list, which a new option leads to. */
  nextOf: (stepId: string) => string | null;
}

/** A decision is between two at least. */
const FEWEST = 2;

/** What the guard chooses from, and where each choice leads. */
export function Options({ step, nextOf }: Props) {
  const { t } = useTranslation('protocols');
  // Each entry brings its own key, field props and `remove`, so a row needs no index to change its
  // transition.
  const options = step.entries('transitions');
  // The new option takes the next number: with two options present it is labelled as number 3.
  // `nextOf` is asked at the press, so the target fits the order of the steps at that moment; null
  // stands for the end.
  const add = () =>
    step.add('transitions', way(t('create.optionN', { number: options.length + 1 }), nextOf(step.values.stepId)));
  return (
    <FieldFrame label={t('create.decisionLabel')}>
      <View style={styles.options}>
        {options.map((option, at) => {
          // The same text that `add` stores for an option at this position. A label equal to it
          // still reads as the default, which is what `selectTextOnFocus` checks.
          const name = t('create.optionN', { number: at + 1 });
          return (
            <View key={option.key} style={styles.option}>
              <View style={styles.line}>
                <View style={styles.label}>
                  <Input
                    {...option.field('label')}
                    placeholder={name}
                    accessibilityLabel={name}
                    autoCapitalize="sentences"
                    // Typing replaces the default name.
                    selectTextOnFocus={option.values.label === name}
                  />
                </View>
                {options.length > FEWEST && (
                  <RemoveButton
                    quiet
                    accessibilityLabel={t('create.removeOption', { number: at + 1 })}
                    disabled={step.busy}
                    onPress={option.remove}
                  />
                )}
              </View>
              <TargetField {...option.field('nextStepId')} label={t('create.goesTo')} from={step.values.stepId} />
            </View>
          );
        })}
        <Button
          title={t('create.decisionAdd')}
          icon="plus"
          variant="outline"
          size="small"
          disabled={step.busy}
          onPress={add}
          style={styles.add}
        />
      </View>
    </FieldFrame>
  );
}

const styles = StyleSheet.create({
  options: { gap: SPACING.md },
  option: {
    gap: SPACING.md,
    padding: SPACING.md,
    borderRadius: RADIUS.lg,
    borderWidth: 1,
    borderColor: COLORS.border,
  },
  line: { flexDirection: 'row', alignItems: 'center', gap: SPACING.xs },
  label: { flex: 1 },
  add: { alignSelf: 'flex-start' },
});
