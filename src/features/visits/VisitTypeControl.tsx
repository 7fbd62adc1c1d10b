import { VisitType } from '../../api/enums';
import { useTranslation } from '../../i18n/text';
import { SegmentedControl } from '../../kit/SegmentedControl';
import { getVisitTypeLabel } from '../../kit/status';

const TYPES = [VisitType.VISIT, VisitType.PROVIDER, VisitType.DELIVERY];

interface Props {
  value: VisitType;
  onChange: (value: VisitType) => void;
  disabled?: boolean;
}

export function VisitTypeControl(props: Props) {
  const { t } = useTranslation('visits');
  return (
    <SegmentedControl
      accessibilityLabel={t('create.visitType')}
      options={TYPES.map((value) => ({ value, label: getVisitTypeLabel(value) }))}
      {...props}
    />
  );
}
