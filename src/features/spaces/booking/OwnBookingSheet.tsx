import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { useNavigation } from '@react-navigation/native';
import type { Slot } from '@/api/reservations';
import type { Space } from '@/api/spaces';
import { TEXTS } from '@/config/theme';
import { formatTime } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { showMessage } from '@/kit/feedback';
import { Input } from '@/kit/fields/Input';
import { useAction } from '@/kit/forms/useAction';
import { CardDialog } from '@/kit/layout/Sheet';
import { cancelReservation, changeParticipants } from '../reservations/changes';
import { isLateCancel } from '../reservations/rules';
import { parseCount } from './numbers';
import { timeAtEnd } from './sentences';

interface Props {
  space: Space;
  slot: Slot;
  onClose: () => void;
  /** Something of the day is no longer as it was. */
  onChanged: () => Promise<unknown>;
}

/** The person's own booking, found among the day's slots. */
export function OwnBookingSheet({ space, slot, onClose, onChanged }: Props) {
  const { t } = useTranslation('reservations');
  const navigation = useNavigation();
  const { reservationId: _id = '', capacity, myExclusive, mySpots } = slot;
  const [typed, setTyped] = useState(String(mySpots || 1));
  const spots = parseCount(typed);
  const error = !spots
    ? t('create.validation.spotsInvalid')
    : capacity && spots > capacity
      ? t('create.validation.spotsMax', { n: capacity })
      : undefined;

  const done = () => {
    onClose();
    return onChanged();
  };
  const failing = { show: 'dialog', failure: t('create.alerts.tryAgain') } as const;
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
  const busy = save.busy || cancel.busy;

  /** The list asks for the reason that a late one needs. */
  const startCancelling = async () => {
    if (!isLateCancel({ status: 'ACTIVE', startTime: slot.startTime, spaceId: space })) return cancel.run();
    await showMessage(t('create.alerts.cancelLateTitle'), t('create.alerts.cancelLateMsg'));
    onClose();
    navigation.navigate('Reservations');
  };

  const times = `${formatTime(slot.startTime)} - ${timeAtEnd(slot.endTime)}`;
  return (
    <CardDialog visible title={t('create.mine.title')} busy={busy} onClose={onClose}>
      <Text style={styles.text}>
        {`${space.name || t('create.mine.area')} · ${times}. ${t(myExclusive ? 'create.mine.cancelOnly' : 'create.mine.canEdit')}`}
      </Text>
      {!myExclusive && (
        <>
          <Input
            label={t('create.mine.participantsLabel')}
            placeholder="1"
            keyboardType="number-pad"
            value={typed}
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
      <Button
        title={t('create.mine.cancel')}
        variant="danger"
        fullWidth
        loading={cancel.busy}
        disabled={busy}
        onPress={startCancelling}
      />
      <Button title={t('create.mine.close')} variant="ghost" fullWidth disabled={busy} onPress={onClose} />
    </CardDialog>
  );
}

const styles = StyleSheet.create({ text: TEXTS.quiet });
