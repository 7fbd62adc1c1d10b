/*
 * Lets the residents of a unit be ticked as additional readers of a measure. Two sources meet
 * here: the unit's residents, loaded by unit id, supply the chips, and the measure itself supplies
 * the ids that are ticked. `useForm` derives its values from the record, and the effect passes
 * newer records on to it.
 */
import { useEffect } from 'react';
import { ActivityIndicator, StyleSheet, Text } from 'react-native';
import { expedienteAPI, type Expediente } from '@/api/expediente';
import { idOf } from '@/api/refs';
import { COLORS, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { ChoiceChips } from '@/kit/fields/ChoiceChips';
import { isSame, useForm } from '@/kit/forms/useForm';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { LoadFailure } from '../LoadFailure';
import type { PartProps } from './useMeasure';

/**
 * A record without the list counts as shared with nobody. `map` builds a new array, so sorting the
 * result leaves the record untouched.
 */
const sharedWith = ({ recipientResidentIds = [] }: Expediente) => recipientResidentIds.map(idOf);

/** Chooses which of the unit's residents see the measure besides its owners. */
export function Sharing({ expediente, settle }: PartProps) {
  const { t } = useTranslation('expediente');
  const { _id } = expediente;
  const unitId = idOf(expediente.unitId);
  const load = useAsyncData(async () => (await expedienteAPI.unitRecipients(unitId)).residents ?? [], [unitId], {
    reloadOnFocus: false,
  });
  // Residents who have moved out have no chip any more. Their ids stay in the list and are saved along.
  const { field, busy, submit, follow } = useForm((record: Expediente) => ({ chosen: sharedWith(record) }), {
    record: expediente,
    // Fetches the measure anew and unwraps it, in the same shape as `record`.
    reread: async () => (await expedienteAPI.get(_id)).expediente,
    apart: { chosen: true },
    // Order doesn't matter: `['b', 'a']` and `['a', 'b']` count as the same choice. `chosen` is
    // copied first because `sort` works in place and would reorder the form's own value.
    send: ({ chosen }) =>
      settle(expedienteAPI.shareWith(_id, chosen), (now) => isSame(sharedWith(now).sort(), [...chosen].sort())),
    leave: false,
    about: () => expediente.title,
    success: t('detail.shareSavedBody'),
    failure: t('detail.shareError'),
  });
  // `expediente` changes when another card's action brings a new record, so the form has to be
  // told.
  useEffect(() => follow(expediente), [follow, expediente]);
  const { data: residents, error } = load;
  // A person who may not read the residents gets no card at all. Other errors show the retry, but
  // just while no residents are loaded; a list that is already there stays usable.
  if (error?.kind === 'forbidden') return null;
  return (
    <Card title={t('detail.shareLabel')}>
      <Text style={styles.text}>{t('detail.shareManageHint')}</Text>
      {!residents && !error && <ActivityIndicator color={COLORS.accent} />}
      {!residents && error && (
        <LoadFailure load={load} text={t('detail.recipientsLoadError')} retry={t('detail.retry')} />
      )}
      {residents?.length === 0 && <Text style={styles.text}>{t('detail.noResidents')}</Text>}
      {!!residents?.length && (
        <>
          <ChoiceChips
            multiple
            ticked
            accessibilityLabel={t('detail.shareLabel')}
            options={residents.map((resident) => ({ value: resident._id, label: resident.name }))}
            {...field('chosen')}
          />
          <Button title={t('detail.shareSave')} size="small" loading={busy} onPress={submit} />
        </>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({ text: TEXTS.small });
