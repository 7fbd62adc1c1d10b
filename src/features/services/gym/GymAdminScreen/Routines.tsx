import { useNavigation } from '@react-navigation/native';
import { StyleSheet, Text, View } from 'react-native';
import { gymAPI, type GymRoutine, type RoutineStatus } from '../../../../api/gym';
import { COLORS, TYPOGRAPHY } from '../../../../config/theme';
import { useTranslation } from '../../../../i18n/text';
import { Button } from '../../../../kit/Button';
import { Notice } from '../../../../kit/Notice';
import { EmptyState } from '../../../../kit/states';
import { useAction } from '../../../../kit/useAction';
import { NewRoutineCard } from './NewRoutineCard';
import { RoutineCard } from './RoutineCard';
import type { Generation } from './useGeneration';
import type { NewRoutine } from './useNewRoutine';

type All = readonly GymRoutine[];

interface Props {
  routines: All;
  form: NewRoutine;
  generation: Generation;
  onChange: (edit: (was: All) => All) => void;
}

const otherStatus = ({ status }: GymRoutine): RoutineStatus => (status === 'PUBLISHED' ? 'DRAFT' : 'PUBLISHED');

/** The gym's routines: having them made, looking through the drafts, publishing. */
export function Routines({ routines, form, generation, onChange }: Props) {
  const { t } = useTranslation('gym');
  const navigation = useNavigation();
  const publish = useAction(
    (routine: GymRoutine) => gymAPI.updateRoutine(routine._id, { status: otherStatus(routine) }),
    {
      busyKey: ({ _id }) => _id,
      failure: t('admin.actionFail'),
      success: (_, routine) => t(routine.status === 'PUBLISHED' ? 'admin.unpublishedToast' : 'admin.publishedToast'),
      done: (changed, routine) =>
        onChange((was) =>
          was.map((each) => (each._id === routine._id ? { ...each, ...changed, status: otherStatus(routine) } : each)),
        ),
    },
  );
  const remove = useAction(({ _id }: GymRoutine) => gymAPI.removeRoutine(_id), {
    busyKey: ({ _id }) => _id,
    ask: ({ title }) => ({
      title: t('admin.removeRoutineConfirm'),
      message: title,
      confirmText: t('admin.delete'),
      destructive: true,
    }),
    failure: t('admin.actionFail'),
    success: t('admin.routineRemoved'),
    done: (_, { _id }) => onChange((was) => was.filter((each) => each._id !== _id)),
  });
  const { isAsking, progress } = generation;

  return (
    <>
      <NewRoutineCard form={form} />
      <Button
        title={t('admin.generate')}
        icon="sparkles"
        fullWidth
        loading={isAsking}
        disabled={!!progress}
        onPress={generation.start}
      />
      <View aria-live="polite" collapsable={false}>
        {progress ? (
          <Notice tone="info" icon="loader" text={t('admin.generating', progress)} />
        ) : (
          <Text style={styles.hint}>{t('admin.generateHint')}</Text>
        )}
      </View>
      {routines.map((routine) => (
        <RoutineCard
          key={routine._id}
          routine={routine}
          isPublishing={publish.isBusy(routine._id)}
          busy={publish.isBusy(routine._id) || remove.isBusy(routine._id)}
          onOpen={() => navigation.navigate('GymRoutineDetail', { id: routine._id })}
          onPublish={() => publish.run(routine)}
          onRemove={() => remove.run(routine)}
        />
      ))}
      {!routines.length && !progress && (
        <EmptyState icon="sparkles" title={t('admin.noRoutinesTitle')} message={t('admin.noRoutines')} />
      )}
    </>
  );
}

const styles = StyleSheet.create({ hint: { ...TYPOGRAPHY.bodySm, color: COLORS.textSecondary } });
