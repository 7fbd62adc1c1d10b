import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { COLORS, SPACING, TYPOGRAPHY } from '../../../../config/theme';
import { useTranslation } from '../../../../i18n/text';
import { Button } from '../../../../kit/Button';
import { Card } from '../../../../kit/Card';
import { ChoiceChips } from '../../../../kit/ChoiceChips';
import type { FieldProps } from '../../../../kit/FieldFrame';
import { IconLine } from '../../../../kit/IconLine';
import { Notice } from '../../../../kit/Notice';
import type { Loadable } from '../../../../kit/useAsyncData';
import type { UnitPeople } from './measure';

interface Props extends Pick<FieldProps<readonly string[]>, 'value' | 'onChange' | 'disabled'> {
  unitId: string | null;
  /** Of that unit. */
  load: Loadable<UnitPeople | undefined>;
}

/** Who is told of a measure: the unit's owners always, and of its residents those who are chosen. */
export function Recipients({ unitId, load, ...field }: Props) {
  const { t } = useTranslation('expediente');
  const { data: people, loading, error, reload } = load;
  return (
    <Card title={t('edit.recipientsLabel')}>
      <Text style={styles.text}>{t('edit.recipientsHint')}</Text>
      {!unitId && <Text style={styles.text}>{t('edit.recipientsPickUnit')}</Text>}
      {!!unitId && !people && loading && !error && <ActivityIndicator color={COLORS.accent} />}
      {!!unitId && !people && error && (
        <Notice tone="danger" text={t('edit.recipientsLoadError')}>
          <Button title={t('edit.retry')} variant="outline" size="small" loading={loading} onPress={reload} />
        </Notice>
      )}
      {!!unitId && people && (
        <>
          {people.owners.length > 0 && (
            <View style={styles.group}>
              <Text style={styles.label}>{t('edit.ownersAlways')}</Text>
              {people.owners.map(({ _id, name }) => (
                <IconLine key={_id} icon="check" tone="accent">
                  {name}
                </IconLine>
              ))}
            </View>
          )}
          {people.residents.length > 0 ? (
            <ChoiceChips
              {...field}
              multiple
              ticked
              label={t('edit.residentsSelectLabel')}
              options={people.residents.map(({ _id, name }) => ({ value: _id, label: name }))}
            />
          ) : (
            <View style={styles.group}>
              <Text style={styles.label}>{t('edit.residentsSelectLabel')}</Text>
              <Text style={styles.text}>{t('edit.noResidentsInUnit')}</Text>
            </View>
          )}
        </>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  text: { ...TYPOGRAPHY.bodySm, color: COLORS.textSecondary },
  group: { gap: SPACING.sm },
  label: { ...TYPOGRAPHY.label, color: COLORS.textSecondary },
});
