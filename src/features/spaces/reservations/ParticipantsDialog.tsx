import { StyleSheet, Text } from 'react-native';
import { TEXTS } from '../../../config/theme';
import { useTranslation } from '../../../i18n/text';
import { FormButtons } from '../../../kit/FormButtons';
import { toast } from '../../../kit/feedback';
import { Input } from '../../../kit/Input';
import { CardDialog } from '../../../kit/Sheet';
import { useForm } from '../../../kit/useForm';
import { changeParticipants } from './changes';
import { spaceOf, validateSpots, type ReservationEntry } from './rules';

interface Props {
  reservation: ReservationEntry;
  onChanged: () => Promise<unknown>;
  onClose: () => void;
}

/** How many people somebody brings to a shared slot. What others leave of it is for the server to say. */
export function ParticipantsDialog({ reservation, onChanged, onClose }: Props) {
  const { t } = useTranslation('reservations');
  const { spots } = reservation;
  const { name, capacity } = spaceOf(reservation) ?? {};
  const area = name || t('list.editParticipants.area');
  const read = (typed: string) => validateSpots(typed, capacity);

  const { field, busy, submit } = useForm(
    { spots: String(spots || 1) },
    {
      check: (values) => {
        const { errorKey, max = 0 } = read(values.spots);
        return { spots: errorKey && t(errorKey, { max }) };
      },
      send: (values) => changeParticipants(reservation, read(values.spots).value!),
      failure: ({ said }) => ({ spots: said ?? t('list.editParticipants.failed') }),
      done: () => {
        onClose();
        toast.success(t('list.editParticipants.done'));
        return onChanged();
      },
    },
  );

  return (
    <CardDialog
      visible
      title={t('list.editParticipants.title')}
      busy={busy}
      onClose={onClose}
      footer={
        <FormButtons
          title={t('list.editParticipants.save')}
          cancel={t('list.editParticipants.back')}
          busy={busy}
          onSubmit={submit}
          onCancel={onClose}
        />
      }
    >
      <Text style={styles.text}>
        {capacity
          ? t('list.editParticipants.textWithCapacity', { area, capacity })
          : t('list.editParticipants.text', { area })}
      </Text>
      <Input
        {...field('spots')}
        label={t('list.editParticipants.label')}
        placeholder={t('list.editParticipants.placeholder')}
        required
        keyboardType="number-pad"
        maxLength={3}
        clean={(typed) => typed.replace(/\D/g, '')}
        returnKeyType="done"
        onSubmitEditing={submit}
      />
    </CardDialog>
  );
}

const styles = StyleSheet.create({ text: TEXTS.quiet });
