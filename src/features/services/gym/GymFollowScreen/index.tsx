/*
 * Loads the routine named by the route and hands its title and steps to WorkoutView, which does
 * the rest; finishing goes back to the previous screen.
 */
import { gymAPI } from '@/api/gym';
import { useTranslation } from '@/i18n/text';
import { AsyncForm } from '@/kit/loading/AsyncScreen';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import type { ScreenProps } from '@/kit/routing/screens';
import { WorkoutView } from './WorkoutView';

/** Leads through a routine, one series at a time. The progress isn't stored. */
export default function GymFollowScreen({ navigation, route }: ScreenProps<'GymFollow'>) {
  const { t } = useTranslation('gym');
  const { id } = route.params;
  const load = useAsyncData(
    async () => {
      const routine = await gymAPI.getRoutine(id);
      // A routine without steps is treated like one that is missing, because WorkoutView reads the
      // first step without checking.
      return routine?.steps?.length ? { title: routine.title, steps: routine.steps } : null;
    },
    [id],
    { reloadOnFocus: false },
  );
  return (
    <AsyncForm load={load} gone={{ icon: 'dumbbell', title: t('detail.notFound') }}>
      {(routine) => routine && <WorkoutView {...routine} onFinish={() => navigation.goBack()} />}
    </AsyncForm>
  );
}
