/*
 * Asks for the day and time of a second call and creates it. `secondCall.ts` supplies the starting
 * values, the days on offer and the check of the exact moment; the form shows the errors and sends
 * through `callAgain`. On success the dialog closes before the page is refreshed.
 */
import { StyleSheet, Text } from 'react-native';
import { assemblyAPI, type Assembly } from '@/api/assembly';
import { recordOf } from '@/api/refs';
import { TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { DateField } from '@/kit/fields/DateField';
import { TimeField } from '@/kit/fields/TimeField';
import { FormDialog } from '@/kit/forms/FormDialog';
import { afterLostAnswer } from '@/kit/forms/lostAnswer';
import { useForm } from '@/kit/forms/useForm';
import { secondCallAt, secondCallDays, usualSecondCall } from './secondCall';

/** Calls an assembly without quorum for a second time. After a lost response, looks whether the server has done it. */
const callAgain = (assemblyId: string, scheduledDate: string) =>
  assemblyAPI.createSecondCall(assemblyId, scheduledDate).catch(
    afterLostAnswer(async () => {
      // Looks at the first assembly again, because that is where the reference to its second call
      // is kept.
      const { assembly } = await assemblyAPI.getById(assemblyId);
      // The date has to match as well: a second call set for another moment isn't the one
      // requested here. The strings are compared as they are, so both must be in the same format.
      return recordOf(assembly.secondCallAssemblyId)?.scheduledDate === scheduledDate;
    }),
  );

interface Props {
  assembly: Assembly;
  onClose: () => void;
  onCreated: () => unknown;
}

export function SecondCallDialog({ assembly, onClose, onCreated }: Props) {
  const { t } = useTranslation('assemblies');
  const form = useForm(() => usualSecondCall(assembly), {
    // Day and time are judged together and the message goes under the time. For a first call on 10
    // March at 19:30, the same day at 19:29 gives null and so the error, while 19:30 passes.
    check: ({ day, time }) => ({ time: !secondCallAt(assembly, day, time) && t('detail.secondCallRange') }),
    // The `!` rests on `check`, which turns down the values for which `secondCallAt` gives null.
    send: ({ day, time }) => callAgain(assembly._id, secondCallAt(assembly, day, time)!),
    leave: false,
    about: () => assembly.title,
    failure: ({ said }) => (said ? { time: said } : t('detail.secondCallError')),
    success: t('detail.secondCallDone'),
    // Closes first, so the dialog doesn't wait for the reload.
    done: async () => {
      onClose();
      await onCreated();
    },
  });
  return (
    <FormDialog
      form={form}
      title={t('detail.confirmSecondCallTitle')}
      submit={t('detail.createSecondCall')}
      onClose={onClose}
    >
      <Text style={styles.text}>{t('detail.secondCallPickMsg')}</Text>
      <DateField
        {...form.field('day')}
        // The error below the time is about day and time together: a change of either clears it.
        onChange={(next) => form.set({ day: next, time: form.values.time })}
        label={t('detail.secondCallDate')}
        required
        {...secondCallDays(assembly)}
      />
      <TimeField {...form.field('time')} label={t('detail.secondCallTime')} required />
    </FormDialog>
  );
}

const styles = StyleSheet.create({ text: TEXTS.small });
