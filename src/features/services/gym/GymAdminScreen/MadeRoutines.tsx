/*
 * Lists the existing routines as cards and carries out what is pressed on them. Publishing and
 * deleting go to the server first; when they succeed, the one routine is changed or dropped in the
 * shared gym data through `setGym`. Opening a card navigates to the routine's own screen.
 */
import { useNavigation } from '@react-navigation/native';
import { memo } from 'react';
import { gymAPI, type GymRoutine, type RoutineStatus } from '@/api/gym';
import { useTranslation } from '@/i18n/text';
import { afterLostAnswer } from '@/kit/forms/lostAnswer';
import { useAction } from '@/kit/forms/useAction';
import type { SetGym } from './fetchAll';
import { RoutineCard } from './RoutineCard';

type All = readonly GymRoutine[];

interface Props {
  routines: All;
  setGym: SetGym;
}

/**
 * Any status other than PUBLISHED leads to PUBLISHED.
 */
const otherStatus = ({ status }: GymRoutine): RoutineStatus => (status === 'PUBLISHED' ? 'DRAFT' : 'PUBLISHED');

/**
 * Sends the wanted status itself, not a request to flip it, so the same request twice ends in the
 * same state.
 */
function togglePublished(routine: GymRoutine) {
  const status = otherStatus(routine);
  // Tells whether the change did arrive: the routine as the server has it now if its status is the
  // wanted one, else false.
  const isChanged = async () => {
    const now = await gymAPI.getRoutine(routine._id);
    return now.status === status && now;
  };
  return gymAPI.updateRoutine(routine._id, { status }).catch(afterLostAnswer(isChanged));
}

/** Existing routines: preview, publish, delete. Memoized: typing above must not re-render them with each letter. */
export const MadeRoutines = memo(function MadeRoutines({ routines, setGym }: Props) {
  const { t } = useTranslation('gym');
  const navigation = useNavigation();
  // Narrows `setGym` to the routines and leaves the rest of the gym data as it was.
  const change = (edit: (was: All) => All) => setGym((was) => ({ ...was, routines: edit(was.routines) }));
  const publish = useAction(togglePublished, {
    busyKey: ({ _id }) => _id,
    about: ({ title }) => title,
    failure: t('admin.actionFail'),
    // `routine` is still the one from before the press, so PUBLISHED here means that it has just
    // been unpublished.
    success: (_, routine) => t(routine.status === 'PUBLISHED' ? 'admin.unpublishedToast' : 'admin.publishedToast'),
    // The new status is spread last and so holds whatever `changed` contains.
    done: (changed, routine) =>
      change((was) =>
        was.map((each) => (each._id === routine._id ? { ...each, ...changed, status: otherStatus(routine) } : each)),
      ),
  });
  const remove = useAction(({ _id }: GymRoutine) => gymAPI.removeRoutine(_id), {
    busyKey: ({ _id }) => _id,
    ask: ({ title }) => ({
      title: t('admin.removeRoutineConfirm'),
      message: title,
      confirmText: t('admin.delete'),
      destructive: true,
    }),
    repeatable: true,
    about: ({ title }) => title,
    failure: t('admin.actionFail'),
    success: t('admin.routineRemoved'),
    done: (_, { _id }) => change((was) => was.filter((each) => each._id !== _id)),
  });
  return routines.map((routine) => (
    <RoutineCard
      key={routine._id}
      routine={routine}
      isPublishing={publish.isBusy(routine._id)}
      busy={publish.isBusy(routine._id) || remove.isBusy(routine._id)}
      onOpen={() => navigation.navigate('GymRoutineDetail', { id: routine._id })}
      onPublish={() => publish.run(routine)}
      onRemove={() => remove.run(routine)}
    />
  ));
});
