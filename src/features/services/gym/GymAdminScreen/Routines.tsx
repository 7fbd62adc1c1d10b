/*
 * Lays out the tab of routines from top to bottom: the form for a single routine, the button that
 * has a whole set generated, its progress or a hint, and the routines made so far. Data and
 * running work come in as props, and changes to the list go back through setGym, which is passed
 * on to MadeRoutines.
 */
import { StyleSheet, Text } from 'react-native';
import type { GymRoutine } from '@/api/gym';
import { TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { LiveRegion } from '@/kit/LiveRegion';
import { EmptyState } from '@/kit/loading/states';
import { Notice } from '@/kit/Notice';
import type { SetGym } from './fetchAll';
import { MadeRoutines } from './MadeRoutines';
import { NewRoutineCard } from './NewRoutineCard';
import type { Generation } from './useGeneration';
import type { NewRoutine } from './useNewRoutine';

interface Props {
  routines: readonly GymRoutine[];
  form: NewRoutine;
  generation: Generation;
  setGym: SetGym;
}

/** The tab of routines: have them generated, look through the drafts, publish them. */
export function Routines({ routines, form, generation, setGym }: Props) {
  const { t } = useTranslation('gym');
  // The button is loading while the request to start is out, and disabled from the answer until
  // progress is undefined again. Meanwhile the notice replaces the hint, and an empty list shows
  // no empty state.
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
      <LiveRegion>
        {progress ? (
          <Notice tone="info" icon="loader" text={t('admin.generating', progress)} />
        ) : (
          <Text style={styles.hint}>{t('admin.generateHint')}</Text>
        )}
      </LiveRegion>
      <MadeRoutines routines={routines} setGym={setGym} />
      {!routines.length && !progress && (
        <EmptyState icon="sparkles" title={t('admin.noRoutinesTitle')} message={t('admin.noRoutines')} />
      )}
    </>
  );
}

const styles = StyleSheet.create({ hint: TEXTS.small });
