import { VisitType } from '../../api/enums';
import { useTranslation } from '../../i18n/text';
import type { FieldProps } from '../../kit/FieldFrame';
import { SegmentedControl } from '../../kit/SegmentedControl';
import { getVisitTypeLabel } from '../../kit/status';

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
