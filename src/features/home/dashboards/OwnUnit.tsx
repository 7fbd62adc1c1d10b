import { hasHome } from '@/api/refs';
import { text } from '@/i18n/text';
import type { Block } from '@/kit/loading/InTurn';
import { ListRow } from '@/kit/lists/ListRow';
import { RowGroup } from '@/kit/lists/RowGroup';
import type { Navigation } from '@/kit/routing/openRoute';
import { useAuth } from '@/session/session';
import type { useFreeRuns } from '../useFreeRuns';

interface Props extends Pick<Block, 'stays'> {
  /** How many air conditioners they may run freely. */
  load?: ReturnType<typeof useFreeRuns>;
  navigation: Navigation;
}

/**
 * For those who run the building that they live in: what concerns their own unit. The other residents find it on their
 * home screen.
 */
export function OwnUnit({ load, navigation }: Props) {
  const { user, hasRole } = useAuth();
  const hasVisits = hasRole(['ADMIN', 'BOARD']) && hasHome(user);
  const hasFreeRuns = !!load && load.data > 0;
  if (!hasVisits && !hasFreeRuns) return null;
  return (
    <RowGroup>
      {hasVisits && (
        <ListRow icon="list-checks" title={text('nav:visits')} onPress={() => navigation.navigate('Visits')} />
      )}
      {hasFreeRuns && (
        <ListRow icon="wifi" title={text('board:access.freeRun')} onPress={() => navigation.navigate('FreeRun')} />
      )}
    </RowGroup>
  );
}
