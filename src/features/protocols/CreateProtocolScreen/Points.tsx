/*
 * Edits the points of a checklist as a list of text inputs. The points belong to the form: each
 * change builds a new array and passes it to `onChange`. Only two things are kept here, the row
 * keys and the index of the point added last. Strings carry no identity, so the keys are what ties
 * an input to its point when another one is removed.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { FieldFrame, type FieldProps } from '@/kit/fields/FieldFrame';
import { Input } from '@/kit/fields/Input';
import { useRowKeys } from '@/kit/lists/useRowKeys';
import { RemoveButton } from '@/kit/RemoveButton';

/** What the guard ticks off in a checklist. */
export function Points(props: Pick<FieldProps<string[] | undefined>, 'value' | 'onChange' | 'disabled' | 'ref'>) {
  const { t } = useTranslation('protocols');
  // A step may have no list at all, which counts as an empty one; the first point then creates it.
  const { value: points = [], onChange, disabled, ref } = props;
  const rows = useRowKeys(points.length);
  // -1 matches no row, so nothing takes the focus when the list first shows.
  const [added, setAdded] = useState(-1);
  // The old length is the index of the new point: with three points, `added` becomes 3 and the
  // input at index 3 mounts with `autoFocus`. Both the button and "Next" on the last point come
  // here.
  const add = () => {
    setAdded(points.length);
    onChange([...points, '']);
  };
  // The key has to go along with its point. From the shorter length alone, `useRowKeys` could not
  // tell which row had left, and inputs could end up with a neighbour's key.
  const remove = (at: number) => {
    rows.remove(at);
    onChange(points.filter((_, each) => each !== at));
  };
  return (
    <FieldFrame ref={ref} label={t('create.checklistLabel')}>
      <View style={styles.points}>
        {points.map((point, at) => {
          const name = t('create.checklistItemPlaceholder', { number: at + 1 });
          return (
            <View key={rows.keys[at]} style={styles.point}>
              <View style={styles.field}>
                <Input
                  value={point}
                  onChange={(text) => onChange(points.map((was, each) => (each === at ? text : was)))}
                  placeholder={name}
                  accessibilityLabel={name}
                  autoCapitalize="sentences"
                  disabled={disabled}
                  autoFocus={at === added}
                  // "Next" on the keyboard adds another point.
                  onNext={at === points.length - 1 && point.trim() ? add : undefined}
                />
              </View>
              <RemoveButton
                quiet
                accessibilityLabel={t('create.removeChecklistItem', { number: at + 1 })}
                disabled={disabled}
                onPress={() => remove(at)}
              />
            </View>
          );
        })}
        <Button
          title={t('create.checklistAdd')}
          icon="plus"
          variant="outline"
          size="small"
          disabled={disabled}
          onPress={add}
          style={styles.add}
        />
      </View>
    </FieldFrame>
  );
}

const styles = StyleSheet.create({
  points: { gap: SPACING.sm },
  point: { flexDirection: 'row', alignItems: 'center', gap: SPACING.xs },
  field: { flex: 1 },
  add: { alignSelf: 'flex-start' },
});
