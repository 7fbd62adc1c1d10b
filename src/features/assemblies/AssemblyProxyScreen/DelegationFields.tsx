/*
 * Lays out the form for a new proxy: the unit, the kind of delegate, the delegate and the letter.
 * The form's state comes from useDelegation, and the choices come from the loaded options. The
 * type decides whether a neighbour is searched for or a stranger's data is typed in, and a change
 * of type empties both kinds of delegate.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { ProxyOptions } from '@/api/assembly';
import type { ProxyType } from '@/api/enums';
import { SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Fields } from '@/kit/fields/Fields';
import { SegmentedControl } from '@/kit/fields/SegmentedControl';
import { UnitPicker } from '@/kit/fields/UnitPicker';
import { FilesField } from '@/kit/files/FilesField';
import { ASSEMBLY_FILES } from '../documents';
import { DelegateField } from './DelegateField';
import { EMPTY } from './delegation';
import { StrangerFields } from './StrangerFields';
import type { useDelegation } from './useDelegation';

/**
 * The unit and type are the settled ones, not the raw form values: a sole free unit counts as
 * chosen without a tap, and the type is INTERNAL where the rules allow no external proxies.
 */
interface Props extends Pick<ReturnType<typeof useDelegation>, 'form' | 'unit' | 'type'> {
  options: ProxyOptions;
}

/** Whose vote it is, who is to cast it, and the signed letter. */
export function DelegationFields({ form, unit, type, options }: Props) {
  const { t } = useTranslation('assemblies');
  const { field } = form;
  const { rules, units, delegates } = options;
  // What remains is the delegate's part of the empty form: delegateId null, and name, email and
  // documentId ''. The unit and the letter are taken out so that they outlive a change of type.
  const { unitId: _, letter, ...nobody } = EMPTY;
  const chooseType = (next: ProxyType) => {
    // After choosing a neighbour, going to EXTERNAL and back to INTERNAL leaves delegateId null,
    // so the neighbour has to be chosen again.
    form.set({ ...nobody, type: next });
    form.clear();
  };
  // The value and onChange given after a field's spread replace the form's own. With one free unit
  // and unitId still null in the form, the picker thus shows that unit. Units with an active proxy
  // are passed along but excluded by their ids.
  return (
    <Fields card>
      <View style={styles.unit}>
        <UnitPicker
          {...field('unitId')}
          value={unit?._id ?? null}
          units={units}
          excludeIds={units.flatMap(({ _id, hasActiveProxy }) => (hasActiveProxy ? _id : []))}
          label={t('proxy.unitField')}
          placeholder={t('proxy.selectUnit')}
          required
        />
        {unit && (
          <View style={styles.facts}>
            <Badge
              size="small"
              variant={unit.isUpToDate ? 'success' : 'danger'}
              text={t(unit.isUpToDate ? 'proxy.upToDate' : 'proxy.delinquent')}
            />
            <Text style={styles.text}>{t('proxy.unitMeta', { aliquot: unit.aliquot })}</Text>
          </View>
        )}
      </View>
      {rules.allowExternalProxies ? (
        <SegmentedControl
          {...field('type')}
          value={type}
          onChange={chooseType}
          label={t('proxy.proxyTypeTitle')}
          options={[
            { value: 'INTERNAL', label: t('proxy.internalSubtitle') },
            { value: 'EXTERNAL', label: t('proxy.externalSubtitle') },
          ]}
        />
      ) : (
        <Text style={styles.text}>{t('proxy.externalNotAllowed')}</Text>
      )}
      {type === 'INTERNAL' ? (
        <DelegateField {...field('delegateId')} candidates={delegates} />
      ) : (
        <StrangerFields form={form} />
      )}
      <FilesField
        {...field('letter')}
        label={t('proxy.proxyLetter')}
        help={t('proxy.letterHint')}
        asList
        ways={[{ ...ASSEMBLY_FILES, title: t('proxy.attachLetter') }]}
        removeLabel={() => t('proxy.removeLetter')}
      />
    </Fields>
  );
}

const styles = StyleSheet.create({
  unit: { gap: SPACING.sm },
  facts: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: SPACING.sm },
  text: TEXTS.small,
});
