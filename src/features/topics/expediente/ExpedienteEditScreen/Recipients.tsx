/*
 * Shows who will be notified of a measure that is being written. The parent owns both the chosen
 * ids and the loading of the unit's people; this card picks what to show for the current state and
 * passes changes back through `onChange`.
 */
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { COLORS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { ChoiceChips } from '@/kit/fields/ChoiceChips';
import type { FieldProps } from '@/kit/fields/FieldFrame';
import { IconLine } from '@/kit/IconLine';
import type { Loadable } from '@/kit/loading/useAsyncData';
import { LoadFailure } from '../LoadFailure';
import type { UnitPeople } from './measure';

/**
 * The part of a form field that the chips need. The value is a list of resident ids, not of names.
 */
type Field = Pick<FieldProps<readonly string[]>, 'value' | 'onChange' | 'disabled'>;

interface Props extends Field {
  /**
   * Null until a unit is picked.
   */
  unitId: string | null;
  /** The unit's owners and residents. */
  load: Loadable<UnitPeople | undefined>;
}

/** Who is notified of a measure: always the unit's owners, and those of its residents who are chosen here. */
export function Recipients({ unitId, load, ...field }: Props) {
  const { t } = useTranslation('expediente');
  // The order of the checks matters. Without a unit nothing is loading, so a spinner would never
  // end. Data comes before the error, so people who are already there stay visible if a later load
  // fails. Neither data nor error means that loading is still going on.
  const content = () => {
    if (!unitId) return <Text style={styles.text}>{t('edit.recipientsPickUnit')}</Text>;
    if (load.data) return <People {...load.data} field={field} />;
    if (!load.error) return <ActivityIndicator color={COLORS.accent} />;
    return <LoadFailure load={load} text={t('edit.recipientsLoadError')} retry={t('edit.retry')} />;
  };
  return (
    <Card title={t('edit.recipientsLabel')}>
      <Text style={styles.text}>{t('edit.recipientsHint')}</Text>
      {content()}
    </Card>
  );
}

/**
 * Owners are plain lines without a control, since they can't be deselected, and their ids never
 * enter the field's value. Without owners their group is left out, whereas without residents the
 * label stays with a note below it.
 */
function People({ owners, residents, field }: UnitPeople & { field: Field }) {
  const { t } = useTranslation('expediente');
  return (
    <>
      {owners.length > 0 && (
        <View style={styles.group}>
          <Text style={styles.label}>{t('edit.ownersAlways')}</Text>
          {owners.map(({ _id, name }) => (
            <IconLine key={_id} icon="check" tone="accent">
              {name}
            </IconLine>
          ))}
        </View>
      )}
      {residents.length > 0 ? (
        <ChoiceChips
          {...field}
          multiple
          ticked
          label={t('edit.residentsSelectLabel')}
          options={residents.map(({ _id, name }) => ({ value: _id, label: name }))}
        />
      ) : (
        <View style={styles.group}>
          <Text style={styles.label}>{t('edit.residentsSelectLabel')}</Text>
          <Text style={styles.text}>{t('edit.noResidentsInUnit')}</Text>
        </View>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  text: TEXTS.small,
  group: { gap: SPACING.sm },
  label: { ...TYPOGRAPHY.label, color: COLORS.textSecondary },
});
