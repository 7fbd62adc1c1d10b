/*
 * Asks for a reason, sends the cancellation, and then reports, refreshes and closes in that order.
 * It does not decide whether the cancellation is late: the answer to the request does.
 */
import { useTranslation } from '@/i18n/text';
import { toast } from '@/kit/feedback';
import { Input } from '@/kit/fields/Input';
import { FormDialog } from '@/kit/forms/FormDialog';
import { useForm } from '@/kit/forms/useForm';
import { Notice } from '@/kit/Notice';
import { cancelReservation } from './changes';
import { spaceOf, type ReservationEntry } from './rules';

interface Props {
  reservation: ReservationEntry;
  onChanged: () => Promise<unknown>;
  onClose: () => void;
}

/** Past the area's deadline a booking can still be cancelled, with a reason that the administration reads. */
export function LateCancelDialog({ reservation, onChanged, onClose }: Props) {
  const { t } = useTranslation('reservations');
  const form = useForm(
    { reason: '' },
    {
      // Outer spaces are removed, so a reason made of spaces alone is sent as an empty string.
      send: ({ reason }) => cancelReservation(reservation, reason.trim()),
      about: () => spaceOf(reservation)?.name,
      show: 'dialog',
      failureTitle: t('list.cancel.error'),
      failure: t('list.cancel.failed'),
      // The flag comes from the result, not from the fact that this dialog was opened, so the
      // message matches how the cancellation was recorded.
      done: async ({ lateCancellation }) => {
        toast.success(t(lateCancellation ? 'list.cancel.doneLate' : 'list.cancel.done'));
        // Awaited before closing, so the dialog stays until the caller's refresh has ended; if
        // that rejects, the close below is not reached.
        await onChanged();
        onClose();
      },
    },
  );

  return (
    <FormDialog
      form={form}
      title={t('list.lateCancel.title')}
      submit={t('list.lateCancel.confirm')}
      cancel={t('list.lateCancel.back')}
      danger
      onClose={onClose}
    >
      <Notice
        tone="warning"
        text={t('list.lateCancel.text', { area: spaceOf(reservation)?.name || t('list.lateCancel.area') })}
      />
      <Input
        {...form.field('reason')}
        label={t('list.lateCancel.label')}
        placeholder={t('list.lateCancel.placeholder')}
        autoCapitalize="sentences"
        maxLength={500}
        multiline
      />
    </FormDialog>
  );
}
