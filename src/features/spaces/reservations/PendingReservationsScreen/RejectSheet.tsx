/*
 * Shows which booking is meant, takes a reason and sends the rejection. On success the caller
 * hears of it first, and then the sheet closes; the refresh is left to the caller.
 */
import { StyleSheet, Text } from 'react-native';
import { reservationsAPI, type Reservation } from '@/api/reservations';
import { TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Input } from '@/kit/fields/Input';
import { FormSheet } from '@/kit/forms/FormDialog';
import { useForm } from '@/kit/forms/useForm';
import { cut } from '@/kit/values/cut';
import { afterLostChange } from '../changes';
import { spaceOf } from '../rules';

interface Props {
  reservation: Reservation;
  /** What tells it from others: the list may have moved just before the press. */
  about: string;
  onRejected: () => void;
  onClose: () => void;
}

/**
 * Applied while typing, through the field's clean function, so a pasted text is shortened at once
 * instead of being refused on sending.
 */
const LONGEST = 300;

/** Rejects a booking that waits for approval, with an optional reason. */
export function RejectSheet({ reservation, about, onRejected, onClose }: Props) {
  const { t } = useTranslation('adminUsers');
  const { _id } = reservation;
  const form = useForm(
    { reason: '' },
    {
      // A blank reason, even one of spaces, is sent as undefined, meaning no reason. If the
      // request fails, the check looks at whether the booking now stands as REJECTED, the state
      // this request was to bring about.
      send: ({ reason }) =>
        reservationsAPI
          .reject(_id, reason.trim() || undefined)
          .catch(afterLostChange(_id, (now) => now.reservation.status === 'REJECTED')),
      // The area's name alone, and not the about prop, which is the fuller text shown in the
      // sheet.
      about: () => spaceOf(reservation)?.name,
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
    <FormSheet form={form} title={t('pending.rejectTitle')} submit={t('pending.reject')} danger onClose={onClose}>
      <Text style={styles.about}>{about}</Text>
      <Text style={styles.text}>{t('pending.rejectConfirm')}</Text>
      <Input
        {...form.field('reason')}
        label={t('pending.reasonLabel')}
        placeholder={t('pending.reasonPlaceholder')}
        clean={(typed) => cut(typed, LONGEST)}
        multiline
      />
    </FormSheet>
  );
}

const styles = StyleSheet.create({ about: TEXTS.strong, text: TEXTS.quiet });
