import { hasHome } from '@/api/refs';
import { useTranslation } from '@/i18n/text';
import { ListRow } from '@/kit/lists/ListRow';
import { RowGroup } from '@/kit/lists/RowGroup';
import type { Navigation } from '@/kit/routing/openRoute';
import { useAuth } from '@/session/session';

/** For those who run the building that they live in: the other residents reach their visits from their home screen. */
export function OwnVisits({ navigation }: { navigation: Navigation }) {
  const { t } = useTranslation('nav');
  const { user, hasRole } = useAuth();
  if (!hasRole(['ADMIN', 'BOARD']) || !hasHome(user)) return null;
  return (
    <RowGroup>
      <ListRow icon="list-checks" title={t('visits')} onPress={() => navigation.navigate('Visits')} />
    </RowGroup>
  );
}
