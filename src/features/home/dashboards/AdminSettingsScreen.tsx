/*
 * Lists the administration's settings as rows, each opening its own screen. Nothing is loaded or
 * stored here: the rows come from a constant list, whose keys also select the title and subtitle
 * of each row.
 */
import { StyleSheet, Text } from 'react-native';
import { SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import type { IconName } from '@/kit/Icon';
import { ScreenContainer } from '@/kit/layout/ScreenContainer';
import { ListRow } from '@/kit/lists/ListRow';
import { RowGroup } from '@/kit/lists/RowGroup';
import { openRoute, type PlainRoute } from '@/kit/routing/openRoute';
import type { ScreenProps } from '@/kit/routing/screens';

/** What is set up once and seldom changes. */
const SETTINGS_ITEMS = [
  { key: 'building', icon: 'user-cog', route: 'EditBuildingProfile' },
  { key: 'users', icon: 'users', route: 'ManageUsers' },
  { key: 'unit', icon: 'house', route: 'UnitManagement' },
  { key: 'aidocs', icon: 'file-text', route: 'AIDocuments' },
  { key: 'spaces', icon: 'building-2', route: 'Spaces' },
  { key: 'units', icon: 'layers', route: 'ManageUnits' },
  { key: 'protocols', icon: 'clipboard-list', route: 'ProtocolsList' },
  { key: 'patrol', icon: 'route', route: 'ManagePatrol' },
  { key: 'smarthome', icon: 'wifi', route: 'SmartHome' },
] as const satisfies { key: string; icon: IconName; route: PlainRoute }[];

/**
 * Adding a row takes an entry in `SETTINGS_ITEMS` plus two texts, for instance
 * `settings.items.users.title` and `settings.items.users.subtitle`. Thanks to `as const` the keys
 * stay literal, so these composed names can be checked, while `satisfies` still verifies icon and
 * route. Only a `PlainRoute` fits, since `openRoute` is called without parameters.
 */
export default function AdminSettingsScreen({ navigation }: ScreenProps<'AdminSettings'>) {
  const { t } = useTranslation('adminUsers');
  return (
    <ScreenContainer width="form" padded contentContainerStyle={styles.page}>
      <Text style={styles.caption}>{t('settings.caption')}</Text>
      <RowGroup>
        {SETTINGS_ITEMS.map(({ key, icon, route }) => (
          <ListRow
            key={key}
            icon={icon}
            title={t(`settings.items.${key}.title`)}
            subtitle={t(`settings.items.${key}.subtitle`)}
            onPress={() => openRoute(navigation, route)}
          />
        ))}
      </RowGroup>
    </ScreenContainer>
  );
}

const styles = StyleSheet.create({
  page: { gap: SPACING.md },
  caption: TEXTS.small,
});
