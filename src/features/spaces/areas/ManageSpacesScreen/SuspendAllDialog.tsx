/*
 * Asks for a first day, a last day and a reason, and suspends bookings in one request to the
 * server. The form checks the days, puts a question that repeats them, and then sends. The text
 * that `send` resolves to becomes the toast in `done`, after which the parent is told to refresh
 * its list. If the first request fails, `onceMore` is given a second attempt with the same
 * content, which ends in a plainer message without counts.
 */
import { StyleSheet, Text } from 'react-native';
import { spacesAPI } from '@/api/spaces';
import { TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { toast } from '@/kit/feedback';
import { DateField } from '@/kit/fields/DateField';
import { FieldRow } from '@/kit/fields/Fields';
import { Input } from '@/kit/fields/Input';
import { FormDialog } from '@/kit/forms/FormDialog';
import { onceMore } from '@/kit/forms/lostAnswer';
import { useForm } from '@/kit/forms/useForm';
import { toDateKey } from '@/kit/values/dateKey';
import { fmtKey } from './suspension';

interface Props {
  visible: boolean;
  onClose: () => void;
  onSuspended: () => void;
}

/** Suspends bookings in all active areas for some days. What was typed is still there when it opens again. */
export function SuspendAllDialog({ visible, onClose, onSuspended }: Props) {
  const { t } = useTranslation('adminUsers');
  // The first day starts as today; the last day starts empty and has to be chosen.
  const form = useForm(() => ({ startDate: toDateKey(), endDate: '', reason: '' }), {
    // The days are compared as strings, which works as long as the keys sort like dates:
    // "2025-03-09" comes before "2025-03-10". Equal days pass, for a suspension of a single day.
    // If either day is missing, the message stands at the last day.
    check: ({ startDate, endDate }) => ({
      endDate: !startDate || !endDate ? t('spaces.endRequired') : endDate < startDate && t('spaces.endBeforeStart'),
    }),
    ask: ({ startDate, endDate }) => ({
      title: t('spaces.suspendAllTitle'),
      message: t('spaces.suspendAllConfirm', { start: fmtKey(startDate), end: fmtKey(endDate) }),
      confirmText: t('spaces.suspendConfirmButton'),
      destructive: true,
    }),
    // `days` is what remains of the values without the reason, so a field added to the form would
    // be sent along too.
    send: ({ reason, ...days }) => {
      const suspend = () => spacesAPI.suspendAll({ ...days, reason: reason.trim() });
      const again = async () => {
        await suspend(); // its answer doesn't count the reservations that the first request has cancelled
        return t('spaceForm.updateSuccess');
      };
      // As the second argument of `then`, `onceMore` handles a failed request only. An error
      // thrown while the text is being built would not send the suspension again.
      return suspend().then(
        ({ updated, cancelledReservations: cancelled = 0 }) =>
          t('spaces.suspendAllDone', { count: updated, cancelled }),
        onceMore(again),
      );
    },
    failure: t('spaceForm.updateError'),
    leave: false,
    done: (said) => {
      onClose();
      toast.success(said, { duration: 5000 });
      onSuspended();
    },
  });
  const close = () => {
    form.clear();
    onClose();
  };
  return (
    <FormDialog
      form={form}
      visible={visible}
      title={t('spaces.suspendAllTitle')}
      submit={t('spaces.suspendConfirmButton')}
      onClose={close}
    >
      <Text style={styles.help}>{t('spaceForm.suspension.help')}</Text>
      <FieldRow>
        <DateField
          {...form.field('startDate')}
          label={t('spaceForm.suspension.start')}
          required
          minDate={toDateKey()}
        />
        <DateField
          {...form.field('endDate')}
          label={t('spaceForm.suspension.end')}
          required
          minDate={form.values.startDate || toDateKey()}
        />
      </FieldRow>
      <Input
        {...form.field('reason')}
        label={t('spaceForm.suspension.reason')}
        placeholder={t('spaceForm.suspension.reasonPlaceholder')}
        maxLength={200}
      />
    </FormDialog>
  );
}

const styles = StyleSheet.create({ help: TEXTS.small });
