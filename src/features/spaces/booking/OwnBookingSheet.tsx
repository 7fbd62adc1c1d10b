/*
 * Loads one booking by the id on its slot and shows it in a dialog, with buttons to change the
 * number of participants or to cancel. Both actions go through useAction and share done, which
 * closes the dialog and has the day's slots loaded again. What the person may do is decided by
 * canCancel and isShared on the loaded booking, not on the slot. A late cancellation is sent on to
 * the Reservations screen instead.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { useNavigation } from '@react-navigation/native';
import { reservationsAPI, type Reservation, type Slot } from '@/api/reservations';
import type { Space } from '@/api/spaces';
import { SPACING, TEXTS } from '@/config/theme';
import { formatTime } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { showMessage } from '@/kit/feedback';
import { Input } from '@/kit/fields/Input';
import { useAction } from '@/kit/forms/useAction';
import { CardDialog } from '@/kit/layout/Sheet';
import { AsyncPart } from '@/kit/loading/AsyncPart';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { getStatusBadge } from '@/kit/values/status';
import { cancelReservation, changeParticipants } from '../reservations/changes';
import { canCancel, getDisplayStatus, getPhase, isShared } from '../reservations/rules';
import { useIsLate } from '../reservations/useReservationActions';
import { parseCount } from './numbers';
import { timeAtEnd } from './sentences';

interface Props {
  space: Space;
  slot: Slot;
  onClose: () => void;
  /** The booking was changed or cancelled: the day's slots have to be loaded again. */
  onChanged: () => Promise<unknown>;
}

/** The person's own booking, opened from one of its slots, to change its participants or cancel it. */
export function OwnBookingSheet({ space, slot, onClose, onChanged }: Props) {
  const { t } = useTranslation('reservations');
  const navigation = useNavigation();
  const isLate = useIsLate();
  const { reservationId: _id = '', capacity } = slot;
  const load = useAsyncData(async () => (await reservationsAPI.getById(_id)).reservation, [_id]);
  // Undefined until the field is edited, and until then the loaded number is shown. The ?? below
  // keeps an emptied field empty, where || would jump back to the loaded number.
  const [typed, setTyped] = useState<string>();
  const shownSpots = typed ?? String(load.data?.spots || 1);
  const spots = parseCount(shownSpots);
  // A missing or zero count is reported first, then the upper limit: with capacity 10, 12 gives
  // the spotsMax text and 10 passes. A slot without capacity has no upper limit here.
  const error = !spots
    ? t('create.validation.spotsInvalid')
    : capacity && spots > capacity
      ? t('create.validation.spotsMax', { n: capacity })
      : undefined;

  // Closes first, then hands back the promise of the reload so that a caller can wait for it.
  const done = () => {
    onClose();
    return onChanged();
  };
  // Shared by both actions; as const keeps 'dialog' a literal type instead of widening it to
  // string.
  const failing = { show: 'dialog', failure: t('create.alerts.tryAgain'), about: () => space.name } as const;
  // The ! on spots relies on the save button being disabled while error is set, and error is set
  // whenever spots is missing or 0.
  const save = useAction(() => changeParticipants({ _id }, spots!), {
    ...failing,
    failureTitle: t('create.alerts.updateFailTitle'),
    success: t('create.mine.saved'),
    done,
  });
  const cancel = useAction(() => cancelReservation({ _id }), {
    ...failing,
    ask: () => ({
      title: t('create.alerts.cancelConfirmTitle'),
      message: t('create.alerts.cancelConfirm'),
      confirmText: t('create.alerts.yesCancel'),
      cancelText: t('create.alerts.no'),
      destructive: true,
    }),
    failureTitle: t('create.alerts.cancelFailTitle'),
    success: t('create.mine.cancelled'),
    done,
  });
  // Either action locks the buttons of the whole sheet, so a save and a cancellation cannot be
  // started over each other.
  const busy = save.busy || cancel.busy;

  /** A late cancellation needs a reason, which only the list of the person's bookings asks for. */
  const startCancelling = async (booking: Reservation) => {
    // In time, cancel.run puts its question and cancels. When late, nothing is cancelled here: the
    // message is awaited, then the sheet closes and the list opens, without onChanged because the
    // booking is still as it was.
    if (!isLate({ ...booking, spaceId: space })) return cancel.run();
    await showMessage(t('create.alerts.cancelLateTitle'), t('create.alerts.cancelLateMsg'));
    onClose();
    navigation.navigate('Reservations');
  };

  // The order matters: a booking that can still be cancelled says what is open to the person, one
  // in progress gets its note, and the rest show the text of their status badge.
  const whatIsLeft = (booking: Reservation) => {
    if (canCancel(booking)) return t(isShared(booking) ? 'create.mine.canEdit' : 'create.mine.cancelOnly');
    if (getPhase(booking) === 'inProgress') return t('list.inProgressNote');
    return getStatusBadge('reservation', getDisplayStatus(booking)).text;
  };

  return (
    <CardDialog visible title={t('create.mine.title')} busy={busy} onClose={onClose}>
      <AsyncPart load={load} rows={1} style={styles.booking}>
        {(booking) => (
          <>
            <Text style={styles.text}>
              {`${space.name || t('create.mine.area')} · ${formatTime(booking.startTime)} - ${timeAtEnd(booking.endTime)}. ${whatIsLeft(booking)}`}
            </Text>
            {canCancel(booking) && isShared(booking) && (
              <>
                <Input
                  label={t('create.mine.participantsLabel')}
                  placeholder="1"
                  keyboardType="number-pad"
                  value={shownSpots}
                  onChange={setTyped}
                  disabled={busy}
                  error={error}
                  help={capacity ? t('create.mine.capacityHint', { n: capacity }) : undefined}
                />
                <Button
                  title={t('create.mine.saveParticipants')}
                  fullWidth
                  loading={save.busy}
                  disabled={!!error || busy}
                  onPress={save.run}
                />
              </>
            )}
            {canCancel(booking) && (
              <Button
                title={t('create.mine.cancel')}
                variant="danger"
                fullWidth
                loading={cancel.busy}
                disabled={busy}
                onPress={() => startCancelling(booking)}
              />
            )}
          </>
        )}
      </AsyncPart>
      <Button title={t('create.mine.close')} variant="ghost" fullWidth disabled={busy} onPress={onClose} />
    </CardDialog>
  );
}

const styles = StyleSheet.create({ text: TEXTS.quiet, booking: { gap: SPACING.lg } });
