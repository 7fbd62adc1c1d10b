/*
 * Offers NORMAL and URGENT as two segments of a form field; its own label and options stand after
 * the spread `field`, so they win over any that a caller passes along.
 */
import type { MessagePriority } from '@/api/enums';
import { useTranslation } from '@/i18n/text';
import type { FieldProps } from '@/kit/fields/FieldFrame';
import { SegmentedControl } from '@/kit/fields/SegmentedControl';

export function PriorityControl(field: FieldProps<MessagePriority>) {
  const { t } = useTranslation('broadcasts');
  return (
    <SegmentedControl
      {...field}
      label={t('create.priorityLabel')}
      accessibilityLabel={t('create.priorityA11y')}
      options={[
        { value: 'NORMAL', label: t('priority.NORMAL') },
        { value: 'URGENT', label: t('priority.URGENT') },
      ]}
    />
  );
}
