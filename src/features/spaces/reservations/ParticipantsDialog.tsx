/*
 * A form with one number field, checked against the area's capacity before it is sent. The same
 * reading of the typed text serves the check and the request, so both work from one rule. A
 * refusal by the server appears at the field when it comes with a text, and as a general message
 * otherwise.
 */
import { StyleSheet, Text } from 'react-native';
import { TEXTS } from '@/config/theme';
import { onlyDigits } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { toast } from '@/kit/feedback';
import { Input } from '@/kit/fields/Input';
import { FormDialog } from '@/kit/forms/FormDialog';
import { useForm } from '@/kit/forms/useForm';
import { changeParticipants } from './changes';
import { spaceOf, validateSpots, type ReservationEntry } from './rules';

interface Props {
  reservation: ReservationEntry;
  onChanged: () => Promise<unknown>;
  onClose: () => void;
}

/** Changes how many people somebody brings to a shared slot. Only the server knows how many places are left in it. */
export function ParticipantsDialog({ reservation, onChanged, onClose }: Props) {
  const { t } = useTranslation('reservations');
  const { spots } = reservation;
  // When the space can't be read from the booking, both stay undefined: the area gets a generic
  // name and the text leaves out the capacity.
  const { name, capacity } = spaceOf(reservation) ?? {};
  const area = name || t('list.editParticipants.area');
  const read = (typed: string) => validateSpots(typed, capacity);

  // The field holds text, and a missing or zero count starts at "1".
  const form = useForm(
    { spots: String(spots || 1) },
    {
      // The limit goes into the translated message; without an errorKey the field has no error.
      check: (values) => {
        const { errorKey, max = 0 } = read(values.spots);
        return { spots: errorKey && t(errorKey, { max }) };
      },
      // The ! relies on the check above having passed for the same text, as a number is there only
      // when the reading succeeds.
      send: (values) => changeParticipants(reservation, read(values.spots).value!),
      about: () => area,
      failure: ({ said }) => (said ? { spots: said } : t('list.editParticipants.failed')),
      // Closes before the refresh starts, unlike the late cancellation dialog, and returns the
      // caller's promise so that the form can follow it.
      done: () => {
        onClose();
        toast.success(t('list.editParticipants.done'));
        return onChanged();
      },
    },
  );

  return (
    <FormDialog
      form={form}
      title={t('list.editParticipants.title')}
      submit={t('list.editParticipants.save')}
      cancel={t('list.editParticipants.back')}
      onClose={onClose}
    >
      <Text style={styles.text}>
        {capacity
          ? t('list.editParticipants.textWithCapacity', { area, capacity })
          : t('list.editParticipants.text', { area })}
      </Text>
      <Input
        {...form.field('spots')}
        label={t('list.editParticipants.label')}
        placeholder={t('list.editParticipants.placeholder')}
        required
        keyboardType="number-pad"
        maxLength={3}
        clean={onlyDigits}
        returnKeyType="done"
        onSubmitEditing={form.submit}
      />
    </FormDialog>
  );
}

const styles = StyleSheet.create({ text: TEXTS.quiet });
