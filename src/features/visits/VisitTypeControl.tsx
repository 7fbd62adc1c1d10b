/*
 * Offers the visit types in TYPES as segments, in the order of that array. The caller's field
 * props are spread last, so they win over the label and options set here.
 */
import { VisitType } from '@/api/enums';
import { useTranslation } from '@/i18n/text';
import type { FieldProps } from '@/kit/fields/FieldFrame';
import { SegmentedControl } from '@/kit/fields/SegmentedControl';
import { getVisitTypeLabel } from '@/kit/values/status';

const TYPES = [VisitType.VISIT, VisitType.PROVIDER, VisitType.DELIVERY];

export function VisitTypeControl(field: FieldProps<VisitType>) {
  const { t } = useTranslation('visits');
  return (
    <SegmentedControl
      accessibilityLabel={t('create.visitType')}
      options={TYPES.map((value) => ({ value, label: getVisitTypeLabel(value) }))}
      {...field}
    />
  );
}
