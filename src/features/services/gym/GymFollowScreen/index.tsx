import { gymAPI } from '../../../../api/gym';
import { useTranslation } from '../../../../i18n/text';
import { AsyncForm } from '../../../../kit/AsyncScreen';
import { ScreenContainer } from '../../../../kit/ScreenContainer';
import type { ScreenProps } from '../../../../kit/screens';
import { EmptyState } from '../../../../kit/states';
import { useAsyncData } from '../../../../kit/useAsyncData';
import { WorkoutView } from './WorkoutView';

/** Leads through a routine, one series at a time. Nothing of it is kept. */
export default function GymFollowScreen({ navigation, route }: ScreenProps<'GymFollow'>) {
  const { t } = useTranslation('gym');
  const { id } = route.params;
  const load = useAsyncData(() => gymAPI.getRoutine(id), [id], { reloadOnFocus: false });
  const gone = { icon: 'dumbbell' as const, title: t('detail.notFound') };
  return (
    <AsyncForm load={load} gone={gone}>
      {(routine) =>
        routine?.steps?.length ? (
          <WorkoutView title={routine.title} steps={routine.steps} onFinish={() => navigation.goBack()} />
        ) : (
          <ScreenContainer>
            <EmptyState {...gone} />
          </ScreenContainer>
        )
      }
    </AsyncForm>
  );
}
