import { useTranslation } from '../../../i18n/text';
import { FormButtons } from '../../../kit/FormButtons';
import { toast } from '../../../kit/feedback';
import { Input } from '../../../kit/Input';
import { Notice } from '../../../kit/Notice';
import { CardDialog } from '../../../kit/Sheet';
import { useForm } from '../../../kit/useForm';
import { cancelReservation } from './changes';
import { spaceOf, type ReservationEntry } from './rules';

interface Props {
  reservation: ReservationEntry;
  onChanged: () => Promise<unknown>;
  onClose: () => void;
}

/** So late, a cancellation is still possible, but the administration reads why. */
export function LateCancelDialog({ reservation, onChanged, onClose }: Props) {
  const { t } = useTranslation('reservations');
  const { field, busy, dirty, submit } = useForm(
    { reason: '' },
    {
      send: ({ reason }) => cancelReservation(reservation, reason.trim()),
      show: 'dialog',
      failureTitle: t('list.cancel.error'),
      failure: t('list.cancel.failed'),
      done: async ({ lateCancellation }) => {
        toast.success(t(lateCancellation ? 'list.cancel.doneLate' : 'list.cancel.done'));
        await onChanged();
        onClose();
      },
    },
  );

  return (
    <CardDialog
      visible
      title={t('list.lateCancel.title')}
      busy={busy}
      dirty={dirty}
      onClose={onClose}
      footer={
        <FormButtons
          title={t('list.lateCancel.confirm')}
          cancel={t('list.lateCancel.back')}
          busy={busy}
          danger
          onSubmit={submit}
          onCancel={onClose}
        />
      }
    >
      <Notice
        tone="warning"
        text={t('list.lateCancel.text', { area: spaceOf(reservation)?.name || t('list.lateCancel.area') })}
      />
      <Input
        {...field('reason')}
        label={t('list.lateCancel.label')}
        placeholder={t('list.lateCancel.placeholder')}
        autoCapitalize="sentences"
        maxLength={500}
        multiline
      />
    </CardDialog>
  );
}
