import { StyleSheet, Text } from 'react-native';
import type { Reservation } from '../../../../api/records';
import { reservationsAPI } from '../../../../api/reservations';
import { TEXTS } from '../../../../config/theme';
import { useTranslation } from '../../../../i18n/text';
import { FormButtons } from '../../../../kit/FormButtons';
import { cut } from '../../../../kit/cut';
import { Input } from '../../../../kit/Input';
import { Sheet } from '../../../../kit/Sheet';
import { useForm } from '../../../../kit/useForm';
import { asItStands } from '../asItStands';

interface Props {
  reservation: Reservation;
  onRejected: () => void;
  onClose: () => void;
}

const LONGEST = 300;

/** Says no to a request, with a word on why. */
export function RejectSheet({ reservation, onRejected, onClose }: Props) {
  const { t } = useTranslation('adminUsers');
  const { _id } = reservation;
  const { field, busy, dirty, submit } = useForm(
    { reason: '' },
    {
      send: ({ reason }) =>
        reservationsAPI
          .reject(_id, reason.trim() || undefined)
          .catch(asItStands(_id, (now) => now.reservation.status === 'REJECTED')),
      show: 'dialog',
      failureTitle: t('pending.rejectError'),
      success: t('pending.rejected'),
      done: () => {
        onRejected();
        onClose();
      },
    },
  );
  return (
    <Sheet
      visible
      title={t('pending.rejectTitle')}
      busy={busy}
      dirty={dirty}
      onClose={onClose}
      footer={<FormButtons title={t('pending.reject')} busy={busy} danger onSubmit={submit} onCancel={onClose} />}
    >
      <Text style={styles.text}>{t('pending.rejectConfirm')}</Text>
      <Input
        {...field('reason')}
        label={t('pending.reasonLabel')}
        placeholder={t('pending.reasonPlaceholder')}
        clean={(typed) => cut(typed, LONGEST)}
        multiline
      />
    </Sheet>
  );
}

const styles = StyleSheet.create({ text: TEXTS.quiet });
