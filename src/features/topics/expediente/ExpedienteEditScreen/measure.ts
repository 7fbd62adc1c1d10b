import type { ExpedienteFields, ExpedienteType, UnitRecipient } from '@/api/expediente';
import type { Unit } from '@/api/records';
import { formatCurrency, panamaDateKey } from '@/i18n/format';
import type { Translate } from '@/i18n/text';
import { formatUnit } from '@/kit/values/units';

export const emptyMeasure = () => ({
  type: 'LLAMADO' as ExpedienteType,
  unitId: null as string | null,
  amount: null as number | null,
  // The next four are the facts from which title and body can be drafted. They aren't stored with the measure.
  offender: '',
  day: panamaDateKey(),
  conduct: '',
  corrective: '',
  title: '',
  body: '',
  residents: [] as readonly string[],
});
export type Measure = ReturnType<typeof emptyMeasure>;

export const fieldsOf = ({ unitId, type, title, body, amount, residents }: Measure): ExpedienteFields => ({
  unitId: unitId ?? '',
  type,
  title: title.trim(),
  body: body.trim(),
  amount: type === 'MULTA' ? (amount ?? 0) : 0,
  recipientResidentIds: [...residents],
});

export interface UnitPeople {
  owners: UnitRecipient[];
  residents: UnitRecipient[];
}

interface Known {
  unit?: Unit;
  people?: UnitPeople;
  /** How many days the owner has to respond. */
  days?: number;
}

/** The question before a measure is issued. It leaves out what hasn't been loaded. */
export function issueQuestion(t: Translate<'expediente'>, measure: Measure, { unit, people, days }: Known) {
  const isFine = measure.type === 'MULTA';
  const names = people && [
    ...people.owners.map(({ name }) => t('edit.recipientOwner', { name })),
    ...people.residents
      .filter(({ _id }) => measure.residents.includes(_id))
      .map(({ name }) => t('edit.recipientResident', { name })),
  ];
  const parts = [
    isFine && t('edit.confirmAmount', { amount: formatCurrency(measure.amount) }),
    names?.length && t('edit.confirmRecipients', { names: names.join(', ') }),
    names?.length === 0 && t('edit.confirmNoRecipients'),
    !!days && t('edit.confirmDays', { count: days }),
  ];
  return {
    title: t(isFine ? 'edit.confirmTitleMulta' : 'edit.confirmTitleLlamado', {
      unit: formatUnit(unit) || t('edit.unitLabel'),
    }),
    message: parts.filter(Boolean).join('\n\n'),
    confirmText: t('edit.emit'),
  };
}
