/*
 * Draws a menu from the static SECTIONS table: each section becomes a RowGroup and each of its
 * rows a ListRow that opens a route when pressed. The table holds translation keys, icon names and
 * route names only, so it can sit outside the component; texts and unread counts are looked up at
 * render time. A new entry therefore needs a row in the table and its texts in the `nav`
 * translations, but no change to the component.
 */
import { StyleSheet } from 'react-native';
import { SPACING } from '@/config/theme';
import { useTranslation, type TextKey } from '@/i18n/text';
import type { IconName } from '@/kit/Icon';
import { ScreenContainer } from '@/kit/layout/ScreenContainer';
import { ListRow } from '@/kit/lists/ListRow';
import { RowGroup } from '@/kit/lists/RowGroup';
import { openRoute, type PlainRoute } from '@/kit/routing/openRoute';
import type { ScreenProps } from '@/kit/routing/screens';
import { useNotifications } from '@/session/counters';

/**
 * One line of the menu, described as data.
 */
type Row = {
  /**
   * Serves as the React key within its group and as the end of the test id: `patrol` gives
   * `more-patrol`. Renaming it breaks tests that look for that id.
   */
  key: string;
  icon: IconName;
  title: TextKey<'nav'>;
  hint: TextKey<'nav'>;
  /**
   * Opened with nothing but its name, so a screen that needs parameters can't be listed here.
   */
  route: PlainRoute;
  /**
   * Names the field of `useNotifications()` that holds the number, not the number itself, so the
   * table stays constant while counts change. A row without it passes `undefined` as its badge
   * count.
   */
  badge?: 'unreadMessagesCount' | 'unreadReportsCount';
};

/**
 * Sections and rows appear in the order written here. Each section's title is also its React key,
 * so two sections can't share one.
 */
const SECTIONS: { title: TextKey<'nav'>; rows: Row[] }[] = [
  {
    title: 'moreMenu.sectionShift',
    rows: [
      {
        key: 'patrol',
        icon: 'route',
        title: 'moreMenu.patrol',
        hint: 'moreMenu.patrolHint',
        route: 'PatrolHome',
      },
      {
        key: 'frequent',
        icon: 'user-check',
        title: 'moreMenu.frequentVisitors',
        hint: 'moreMenu.frequentVisitorsHint',
        route: 'SecurityFrequentVisitors',
      },
      {
        key: 'reservations',
        icon: 'calendar',
        title: 'moreMenu.reservations',
        hint: 'moreMenu.reservationsHint',
        route: 'SecurityReservations',
      },
      {
        key: 'protocols',
        icon: 'book-open',
        title: 'moreMenu.protocols',
        hint: 'moreMenu.protocolsHint',
        route: 'ProtocolsList',
      },
    ],
  },
  {
    title: 'moreMenu.sectionCommunication',
    rows: [
      {
        key: 'messages',
        icon: 'message-square',
        title: 'moreMenu.messages',
        hint: 'moreMenu.messagesHint',
        route: 'ChatsList',
        badge: 'unreadMessagesCount',
      },
      {
        key: 'reports',
        icon: 'triangle-alert',
        title: 'moreMenu.reports',
        hint: 'moreMenu.reportsHint',
        route: 'ReportsList',
        badge: 'unreadReportsCount',
      },
    ],
  },
  {
    title: 'moreMenu.sectionAccount',
    rows: [
      {
        key: 'profile',
        icon: 'user',
        title: 'moreMenu.profile',
        hint: 'moreMenu.profileHint',
        route: 'MyProfile',
      },
    ],
  },
];

/** The guard's tools that have no tab of their own. */
export default function SecurityMoreScreen({ navigation }: ScreenProps<'More'>) {
  const { t } = useTranslation('nav');
  // Read once for the whole menu; each row then picks its own field by the name in `badge`.
  const counts = useNotifications();
  return (
    <ScreenContainer width="form" padded contentContainerStyle={styles.sections}>
      {SECTIONS.map(({ title, rows }) => (
        <RowGroup key={title} title={t(title)}>
          {rows.map(({ key, icon, title, hint, route, badge }) => (
            <ListRow
              key={key}
              testID={`more-${key}`}
              icon={icon}
              title={t(title)}
              subtitle={t(hint)}
              badgeCount={badge && counts[badge]}
              onPress={() => openRoute(navigation, route)}
            />
          ))}
        </RowGroup>
      ))}
    </ScreenContainer>
  );
}

const styles = StyleSheet.create({ sections: { gap: SPACING.xl } });
