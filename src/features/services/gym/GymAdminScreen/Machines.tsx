/*
 * Shows the saved machines as a grid of pictures, each with a button that removes it after a
 * question. A removal goes to the server first and is then taken out of the shared gym data
 * through `setGym`, without loading everything again. The memo only helps while `machines` and
 * `setGym` stay the same references between renders.
 */
import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { gymAPI, type GymEquipment } from '@/api/gym';
import { COLORS, FONTS, RADIUS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { TileButton } from '@/kit/files/FileTile';
import { Thumbnail } from '@/kit/files/Thumbnail';
import { useAction } from '@/kit/forms/useAction';
import { Icon } from '@/kit/Icon';
import { letterRoom, lineLimit } from '@/kit/layout/letters';
import { TileGrid } from '@/kit/layout/TileGrid';
import type { SetGym } from './fetchAll';

interface Props {
  machines: readonly GymEquipment[];
  setGym: SetGym;
}

/** How many machines fit side by side: with large letters fewer, or a name would break in the middle of a word. */
export function columnsIn(width: number): number {
  // A width of 500 usually gives 4 columns. When `lineLimit(1)` sets no limit, the room for the
  // letters can lower that: if `letterRoom(100)` were 200, 500 / 200 would leave 2. It never goes
  // below 1 or above the usual number, and a width of 0 skips the division and gives 3.
  const usual = width >= 720 ? 5 : width >= 480 ? 4 : 3;
  return width && !lineLimit(1) ? Math.min(usual, Math.max(1, Math.floor(width / letterRoom(100)))) : usual;
}

/** The saved machines. Memoized: typing a new one's name must not re-render them with each letter. */
export const Machines = memo(function Machines({ machines, setGym }: Props) {
  const { t } = useTranslation('gym');
  const remove = useAction(({ _id }: GymEquipment) => gymAPI.removeEquipment(_id), {
    // The same id is used for `isBusy` below, so only the button of the machine being removed is
    // disabled.
    busyKey: ({ _id }) => _id,
    ask: ({ name }) => ({
      title: t('admin.removeEquipmentConfirm'),
      message: name,
      confirmText: t('admin.delete'),
      destructive: true,
    }),
    repeatable: true,
    about: ({ name }) => name,
    failure: t('admin.actionFail'),
    success: t('admin.equipmentRemoved'),
    // Filters the data as it is by then, not the `machines` of this render; otherwise two removals
    // under way together could bring each other's machine back.
    done: (_, { _id }) => setGym((was) => ({ ...was, equipment: was.equipment.filter((each) => each._id !== _id) })),
  });
  return (
    <TileGrid columns={columnsIn} gap={SPACING.sm} rowGap={SPACING.lg}>
      {machines.map((machine) => (
        <View key={machine._id}>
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
    </TileGrid>
  );
});

const styles = StyleSheet.create({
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
