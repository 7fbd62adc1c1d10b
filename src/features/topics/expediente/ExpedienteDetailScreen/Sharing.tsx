import { useState } from 'react';
import { ActivityIndicator, StyleSheet, Text } from 'react-native';
import { expedienteAPI, type Expediente } from '@/api/expediente';
import { idOf } from '@/api/refs';
import { COLORS, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { ChoiceChips } from '@/kit/fields/ChoiceChips';
import { useAction } from '@/kit/forms/useAction';
import { isSame } from '@/kit/forms/useForm';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { LoadFailure } from '../LoadFailure';
import type { PartProps } from './useMeasure';

const sharedWith = ({ recipientResidentIds = [] }: Expediente) => recipientResidentIds.map(idOf);

/** Chooses which of the unit's residents see the measure besides its owners. */
export function Sharing({ expediente, settle }: PartProps) {
  const { t } = useTranslation('expediente');
  const { _id } = expediente;
  const unitId = idOf(expediente.unitId);
  const [edited, setEdited] = useState<readonly string[] | null>(null);
  // Residents who have moved out have no chip any more. Their ids stay in the list and are saved along.
  const chosen = edited ?? sharedWith(expediente);
  const load = useAsyncData(async () => (await expedienteAPI.unitRecipients(unitId)).residents ?? [], [unitId], {
    reloadOnFocus: false,
  });
  const save = () =>
    settle(expedienteAPI.shareWith(_id, [...chosen]), (now) => isSame(sharedWith(now).sort(), [...chosen].sort()));
  const { run, busy } = useAction(save, {
    about: () => expediente.title,
    done: () => setEdited(null),
    success: t('detail.shareSavedBody'),
    failure: t('detail.shareError'),
  });
  const { data: residents, error } = load;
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
            value={chosen}
            onChange={setEdited}
            disabled={busy}
          />
          <Button title={t('detail.shareSave')} size="small" loading={busy} onPress={() => void run()} />
        </>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({ text: TEXTS.small });
