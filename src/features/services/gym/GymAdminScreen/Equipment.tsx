import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { gymAPI, type GymEquipment } from '../../../../api/gym';
import { COLORS, FONTS, RADIUS, SPACING, TYPOGRAPHY } from '../../../../config/theme';
import { useTranslation } from '../../../../i18n/text';
import { Button } from '../../../../kit/Button';
import { Thumbnail } from '../../../../kit/files/Thumbnail';
import { TileButton } from '../../../../kit/files/FileTile';
import { Icon } from '../../../../kit/Icon';
import { lineLimit } from '../../../../kit/letters';
import { EmptyState } from '../../../../kit/states';
import { useAction } from '../../../../kit/useAction';
import { MACHINE_GAP, machineWidth } from './machineWidth';
import { NewMachineCard } from './NewMachineCard';
import type { NewMachines } from './useNewMachines';

interface Props {
  machines: readonly GymEquipment[];
  added: NewMachines;
  onRemoved: (id: string) => void;
}

/** The machines that routines are made from, below the photos of new ones. */
export function Equipment({ machines, added, onRemoved }: Props) {
  const { t } = useTranslation('gym');
  const [width, setWidth] = useState(0);
  const remove = useAction(({ _id }: GymEquipment) => gymAPI.removeEquipment(_id), {
    busyKey: ({ _id }) => _id,
    ask: ({ name }) => ({
      title: t('admin.removeEquipmentConfirm'),
      message: name,
      confirmText: t('admin.delete'),
      destructive: true,
    }),
    failure: t('admin.actionFail'),
    success: t('admin.equipmentRemoved'),
    done: (_, { _id }) => onRemoved(_id),
  });
  const { photos, busy } = added;

  return (
    <>
      <Text style={styles.hint}>{t('admin.equipmentHint')}</Text>
      {photos.map((photo, at) => (
        <NewMachineCard key={photo.key} photo={photo} number={at + 1} added={added} />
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
      <View style={styles.grid} onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}>
        {machines.map((machine) => (
          <View key={machine._id} style={{ width: machineWidth(width) }}>
            <View style={styles.picture}>
              <Thumbnail isPicture file={machine.imageUrl ?? ''}>
                <Icon name="dumbbell" size={28} color={COLORS.textTertiary} />
              </Thumbnail>
            </View>
            <Text numberOfLines={lineLimit(2)} style={styles.name}>
              {machine.name}
            </Text>
            <TileButton
              icon="trash"
              color={COLORS.danger}
              label={t('admin.removeEquipmentA11y', { name: machine.name })}
              disabled={remove.isBusy(machine._id)}
              onPress={() => remove.run(machine)}
            />
          </View>
        ))}
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  hint: { ...TYPOGRAPHY.bodySm, color: COLORS.textSecondary },
  add: { borderStyle: 'dashed' },
  grid: { flexDirection: 'row', flexWrap: 'wrap', columnGap: MACHINE_GAP, rowGap: SPACING.lg },
  picture: {
    aspectRatio: 4 / 3,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: RADIUS.md,
    backgroundColor: COLORS.surfaceLight,
    overflow: 'hidden',
  },
  name: { ...TYPOGRAPHY.bodySm, fontFamily: FONTS.medium, color: COLORS.text, marginTop: SPACING.xs },
});
