/*
 * Lays out the machines tab: the photos still to be named with their save button, the button that
 * adds photos, and the saved machines. It keeps no state; the photos come in through `added`, and
 * `setGym` is only passed on to the list of saved machines. The empty state appears only when
 * there are neither photos nor machines.
 */
import { StyleSheet, Text } from 'react-native';
import type { GymEquipment } from '@/api/gym';
import { TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { EmptyState } from '@/kit/loading/states';
import type { SetGym } from './fetchAll';
import { Machines } from './Machines';
import { NewMachineCard } from './NewMachineCard';
import type { NewMachines } from './useNewMachines';

interface Props {
  machines: readonly GymEquipment[];
  /**
   * Owned by the caller, so the unsaved photos do not live in this component.
   */
  added: NewMachines;
  setGym: SetGym;
}

/** The tab of machines: photos of new ones, which are still to be named, and below them those that are saved. */
export function Equipment({ machines, added, setGym }: Props) {
  const { t } = useTranslation('gym');
  // `busy` belongs to the save button, while `detect` is asked photo by photo with its key, so
  // each card shows its own progress.
  const { photos, busy, detect } = added;
  return (
    <>
      <Text style={styles.hint}>{t('admin.equipmentHint')}</Text>
      {photos.map((photo, at) => (
        <NewMachineCard
          key={photo.key}
          photo={photo}
          number={at + 1}
          error={added.errorOf(photo.values)}
          isDetecting={detect.isBusy(photo.key)}
          onDetect={detect.run}
        />
      ))}
      {photos.length > 0 && <Button title={t('admin.saveEquipment')} fullWidth loading={busy} onPress={added.save} />}
      <Button
        title={t('admin.addPhotos')}
        icon="plus"
        variant="outline"
        fullWidth
        onPress={added.pick}
        style={styles.add}
      />
      {!machines.length && !photos.length && <EmptyState icon="dumbbell" title={t('admin.noEquipment')} />}
      <Machines machines={machines} setGym={setGym} />
    </>
  );
}

const styles = StyleSheet.create({
  hint: TEXTS.small,
  add: { borderStyle: 'dashed' },
});
