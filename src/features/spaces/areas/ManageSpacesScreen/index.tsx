/*
 * Lists the areas and lets an administrator open, add, switch on or off, suspend and reopen them.
 * `spaces` is the one shared list: the cards, the count of active areas and the buttons for all
 * areas are derived from it at each render. Switching a single area changes its entry in that list
 * directly, whereas the two actions for all areas load the list again. While the list is empty,
 * the badge, the buttons for all and the floating button are left out, and the empty state offers
 * the way to add an area.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { spacesAPI, type Space } from '@/api/spaces';
import { COLORS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Button } from '@/kit/Button';
import { afterLostAnswer } from '@/kit/forms/lostAnswer';
import { useAction } from '@/kit/forms/useAction';
import { FAB } from '@/kit/layout/FAB';
import { AsyncList } from '@/kit/lists/AsyncList';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import type { ScreenProps } from '@/kit/routing/screens';
import { SpaceCard } from './SpaceCard';
import { SuspendAllDialog } from './SuspendAllDialog';
import { isSuspendedNow } from './suspension';

const readAll = async () => (await spacesAPI.getAll()).spaces;

/** The building's common areas, for those who set them up. */
export default function ManageSpacesScreen({ navigation }: ScreenProps<'Spaces'>) {
  const { t } = useTranslation('adminUsers');
  const [isSuspending, setSuspending] = useState(false);
  const spaces = useAsyncData(readAll, [], { initial: [] });
  const active = spaces.data.filter(({ isActive }) => isActive);

  // The record passed to `run` is the one from before the change, and the callbacks below get that
  // same record. `isActive` true therefore means that the area is being switched off, in the
  // request as in the texts. The cards share this one `busy`, so saving one switch disables the
  // others as well.
  const toggle = useAction(({ _id, isActive }: Space) => spacesAPI.update(_id, { isActive: !isActive }), {
    ask: ({ isActive }) =>
      isActive
        ? {
            title: t('spaces.toggle.deactivateTitle'),
            message: t('spaces.toggle.deactivateMessage'),
            confirmText: t('spaces.toggle.deactivateButton'),
            destructive: true,
          }
        : null,
    repeatable: true,
    about: ({ name }) => name,
    // Still the old value: an area that was active gets the text for having been switched off.
    success: (_, { isActive }) => t(isActive ? 'spaces.toggle.deactivateSuccess' : 'spaces.toggle.activateSuccess'),
    // A message that came with the failure goes before the general text.
    failure: ({ said }, { isActive }) =>
      said ?? t(isActive ? 'spaces.toggle.deactivateError' : 'spaces.toggle.activateError'),
    // Flips just this entry in the current list, without loading again. After a failure the list
    // is untouched, so the switch stays where it was.
    done: (_, { _id, isActive }) =>
      spaces.setData((all) => all.map((space) => (space._id === _id ? { ...space, isActive: !isActive } : space))),
  });
  // Ends the suspensions of all areas. The number is taken from the list before the request,
  // because a later read no longer shows which areas were suspended. With three suspended and the
  // answer lost, a read that finds none left yields `{ updated: 3 }`; one that still finds a
  // suspension yields false.
  const lift = () => {
    const updated = spaces.data.filter(isSuspendedNow).length;
    // Sent again, the server would say that it has opened none.
    const look = async () => !(await readAll())?.some(isSuspendedNow) && { updated };
    return spacesAPI.suspendAll({ clear: true }).catch(afterLostAnswer(look));
  };
  // The answer is used for its count alone, so the list is loaded again to show the areas without
  // their suspensions.
  const liftAll = useAction(lift, {
    ask: () => ({
      title: t('spaces.liftAll'),
      message: t('spaces.liftAllConfirm'),
      confirmText: t('spaces.liftConfirmButton'),
    }),
    success: ({ updated }) => t('spaces.liftAllDone', { count: updated }),
    failure: t('spaceForm.updateError'),
    done: spaces.reloadQuietly,
  });

  const add = () => navigation.navigate('CreateSpace');
  // The button to lift suspensions appears only if at least one area has a suspension that is
  // running or still to come.
  const forAll = (
    <View style={styles.forAll}>
      <Text style={styles.caption}>{t('spaces.massActions')}</Text>
      <Button title={t('spaces.suspendAll')} variant="outline" size="small" onPress={() => setSuspending(true)} />
      {spaces.data.some(isSuspendedNow) && (
        <Button title={t('spaces.liftAll')} variant="ghost" size="small" onPress={liftAll.run} />
      )}
    </View>
  );

  return (
    <>
      <AsyncList
        load={spaces}
        skeleton="cards"
        header={
          spaces.data.length > 0 && <Badge variant="success" text={t('spaces.activeBadge', { count: active.length })} />
        }
        renderItem={(space) => (
          <SpaceCard
            space={space}
            busy={toggle.busy}
            onOpen={() => navigation.navigate('EditSpace', { spaceId: space._id })}
            onToggle={() => toggle.run(space)}
          />
        )}
        empty={{
          icon: 'layout-grid',
          title: t('spaces.empty.title'),
          message: t('spaces.empty.text'),
          actionLabel: t('spaces.empty.add'),
          onAction: add,
        }}
        end={spaces.data.length > 0 && forAll}
        fab={spaces.data.length > 0 && <FAB accessibilityLabel={t('spaces.add')} onPress={add} />}
      />
      <SuspendAllDialog
        visible={isSuspending}
        onClose={() => setSuspending(false)}
        onSuspended={spaces.reloadQuietly}
      />
    </>
  );
}

const styles = StyleSheet.create({
  forAll: { alignItems: 'flex-start', gap: SPACING.sm, marginTop: SPACING.md },
  caption: { ...TYPOGRAPHY.caption, color: COLORS.textSecondary },
});
