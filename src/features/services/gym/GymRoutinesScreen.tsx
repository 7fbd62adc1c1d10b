/*
 * Lists the gym's routines in one section per group, below a standing notice about the risks. One
 * request brings all routines, and the sections are cut from that list while rendering, in the
 * order of GYM_GROUPS. Pressing a row opens GymRoutineDetail with the routine's id.
 */
import { StyleSheet, View } from 'react-native';
import { GYM_GROUPS, gymAPI } from '@/api/gym';
import { SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { unbroken } from '@/kit/layout/letters';
import { ListRow } from '@/kit/lists/ListRow';
import { RowGroup } from '@/kit/lists/RowGroup';
import { AsyncScreen } from '@/kit/loading/AsyncScreen';
import { EmptyState } from '@/kit/loading/states';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { Notice } from '@/kit/Notice';
import type { ScreenProps } from '@/kit/routing/screens';
import { SectionHead } from '@/kit/SectionHead';
import { minutesOf, stepCountOf } from './routine';

/** The gym's routines, grouped by level, goal, population and time. */
export default function GymRoutinesScreen({ navigation }: ScreenProps<'GymRoutines'>) {
  const { t } = useTranslation('gym');
  // The empty initial list means that load starts with an array rather than nothing.
  const load = useAsyncData(gymAPI.listRoutines, [], { initial: [] });
  return (
    <AsyncScreen load={load} skeleton="list">
      {(routines) => (
        <>
          <Notice tone="warning" text={t('disclaimer.banner')} />
          {!routines.length && <EmptyState icon="dumbbell" title={t('list.emptyTitle')} message={t('list.empty')} />}
          {GYM_GROUPS.map((group) => {
            // The filter keeps the order in which the routines arrived, so nothing is sorted
            // within a section.
            const found = routines.filter((routine) => routine.group === group);
            // A group without routines gets neither a heading nor an empty box. With no routines
            // at all every group ends here, and the EmptyState above stands alone under the
            // notice.
            if (!found.length) return null;
            return (
              <View key={group} style={styles.section}>
                <SectionHead title={t(`groups.${group}`)} />
                <RowGroup>
                  {found.map((routine) => (
                    <ListRow
                      key={routine._id}
                      icon="dumbbell"
                      title={routine.title}
                      subtitle={unbroken(
                        [routine.level, minutesOf(routine), stepCountOf(routine, t)].filter(Boolean).join(' · '),
                      )}
                      onPress={() => navigation.navigate('GymRoutineDetail', { id: routine._id })}
                    />
                  ))}
                </RowGroup>
              </View>
            );
          })}
        </>
      )}
    </AsyncScreen>
  );
}

const styles = StyleSheet.create({ section: { gap: SPACING.sm } });
