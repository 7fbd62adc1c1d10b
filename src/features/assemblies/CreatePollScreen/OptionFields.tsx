/*
 * Draws one text input for each answer of a poll, with buttons to add and remove rows. The rows
 * come from the form's entries, and every change goes back through the form, so nothing is stored
 * here.
 */
import { StyleSheet, View } from 'react-native';
import { SPACING } from '../../../config/theme';
import { useTranslation } from '../../../i18n/text';
import { Button } from '../../../kit/Button';
import { FieldFrame } from '../../../kit/FieldFrame';
import { IconButton } from '../../../kit/IconButton';
import { Input } from '../../../kit/Input';
import type { FormPart } from '../../../kit/useForm';
import type { PollForm } from './pollForm';

/** The answers that people choose from: at least two. */
export function OptionFields({ form }: { form: FormPart<PollForm> }) {
  const { t } = useTranslation('assemblies');
  const { error, ref } = form.field('options');
  // A row can be removed only while there are more than two, so the buttons can't take the list
  // below two answers.
  const options = form.entries('options');
  return (
    <FieldFrame ref={ref} error={error} label={t('createPoll.options')} required>
      <View style={styles.options}>
        {options.map((option, at) => {
          // Serves as placeholder and as spoken name, as the input has no label of its own. It
          // counts from 1 by position: once the second of three is removed, the third is called 2.
          const name = t('createPoll.optionPlaceholder', { n: at + 1 });
          // Keyed by the entry and not by its position, so that the inputs left after a removal
          // keep their own state.
          return (
            <View key={option.key} style={styles.option}>
              <View style={styles.field}>
                <Input
                  {...option.field('label')}
                  placeholder={name}
                  accessibilityLabel={name}
                  autoCapitalize="sentences"
                />
              </View>
              {options.length > 2 && (
                <IconButton
                  icon="trash"
                  variant="ghost"
                  accessibilityLabel={t('createPoll.removeOption', { n: at + 1 })}
                  disabled={form.busy}
                  onPress={option.remove}
                />
              )}
            </View>
          );
        })}
      </View>
      <Button
        title={t('createPoll.addOption')}
        icon="plus"
        variant="text"
        size="small"
        disabled={form.busy}
        onPress={() => form.add('options', { label: '' })}
        style={styles.add}
      />
    </FieldFrame>
  );
}

const styles = StyleSheet.create({
  options: { gap: SPACING.sm },
  option: { flexDirection: 'row', alignItems: 'center', gap: SPACING.xs },
  field: { flex: 1 },
  add: { alignSelf: 'flex-start' },
});
