/*
 * Edits the voting rules within the shared assembly form: the quorum's type and its two numbers,
 * the waiting time, who may vote, and proxies. The switch for proxies governs the two settings
 * below it, which are shown only while it is on.
 */
import { useTranslation } from '@/i18n/text';
import { FieldRow, Fields } from '@/kit/fields/Fields';
import { Input } from '@/kit/fields/Input';
import { SegmentedControl } from '@/kit/fields/SegmentedControl';
import { SwitchRow } from '@/kit/fields/SwitchRow';
import type { FormPart } from '@/kit/forms/useForm';
import type { AssemblyForm } from './assemblyForm';

/** How quorum and votes are counted, and whether owners may vote by proxy. */
export function RulesFields({ form: { field, values } }: { form: FormPart<AssemblyForm> }) {
  const { t } = useTranslation('assemblies');
  // The placeholders 50, 20 and 60 are hints, not values: an input left blank stays blank in the
  // form. The maxLength counts characters and sets no range, so three digits reach 999 and four
  // reach 9999. Switching proxies off only hides the two settings that depend on it; nothing here
  // resets them, so whoever reads the form has to look at allowProxies first.
  return (
    <Fields>
      <SegmentedControl
        {...field('quorumType')}
        label={t('createAssembly.quorumTypeField')}
        options={(['OWNERS', 'UNITS', 'ALIQUOT'] as const).map((value) => ({ value, label: t(`quorumType.${value}`) }))}
      />
      <FieldRow>
        <Input
          {...field('quorumFirst')}
          label={t('createAssembly.quorumFirstField')}
          placeholder="50"
          keyboardType="number-pad"
          maxLength={3}
        />
        <Input
          {...field('quorumSecond')}
          label={t('createAssembly.quorumSecondField')}
          placeholder="20"
          keyboardType="number-pad"
          maxLength={3}
        />
      </FieldRow>
      <Input
        {...field('wait')}
        label={t('createAssembly.waitTimeField')}
        placeholder="60"
        keyboardType="number-pad"
        maxLength={4}
      />
      <SwitchRow
        {...field('onlyUpToDate')}
        label={t('createAssembly.onlyUpToDateVote')}
        help={t('createAssembly.onlyUpToDateVoteHint')}
      />
      <SwitchRow
        {...field('allowProxies')}
        label={t('createAssembly.allowProxies')}
        help={t('createAssembly.allowProxiesHint')}
      />
      {values.allowProxies && (
        <>
          <SwitchRow
            {...field('allowExternalProxies')}
            label={t('createAssembly.allowExternalProxies')}
            help={t('createAssembly.allowExternalProxiesHint')}
          />
          <Input
            {...field('maxProxies')}
            label={t('createAssembly.maxProxies')}
            placeholder={t('createAssembly.maxProxiesPlaceholder')}
            keyboardType="number-pad"
            maxLength={3}
          />
        </>
      )}
    </Fields>
  );
}
