/*
 * Chooses the bottom tabs that fit the signed-in person's role and renders them as one navigator.
 * Each role has a constant record whose keys are the route names and whose order is the order in
 * the bar; tabs that several roles share are single objects used in several records. On each
 * render, `MainTabs` gets a record from `tabsFor`, turns its entries into screens, and works out
 * badges and labels from the current notification counts. Guards are the exception: they get
 * another tab bar and another way back, chosen by comparing the record itself.
 */
import type { ComponentType, ReactNode } from 'react';
import {
  BottomTabBar,
  createBottomTabNavigator,
  useBottomTabBarHeight,
  type BottomTabBarProps,
  type BottomTabNavigationOptions,
} from '@react-navigation/bottom-tabs';
import type { UserRole } from '@/api/enums';
import { accountsTabs } from '@/features/accounts/screens';
import { administrationTabs } from '@/features/administration/screens';
import { consoleTabs } from '@/features/console/screens';
import { homeTabs } from '@/features/home/screens';
import { messagingTabs } from '@/features/messaging/screens';
import { securityTabs } from '@/features/security/screens';
import { topicsTabs } from '@/features/topics/screens';
import { text, useTranslation, type TextKey } from '@/i18n/text';
import type { IconName } from '@/kit/Icon';
import { TabBarHeight } from '@/kit/layout/bottomEdge';
import { useNotifications } from '@/session/counters';
import { useAuth } from '@/session/session';
import { MainContent } from './MainContent';
import { headerOptions } from './theme';
import { IconWithBadge, ScanPlaceholder, ScanTabButton, SELF_INSET_SCENE, useTabScreenOptions } from './tabBar';

type Counts = ReturnType<typeof useNotifications>;

interface Tab {
  title: TextKey<'nav'>;
  icon: IconName;
  path?: string;
  component: ComponentType<any>;
  /**
   * Without this function a tab counts as 0. It runs at each render of `MainTabs`, so it should
   * stay cheap and free of side effects.
   */
  badge?: (counts: Counts) => number;
  raised?: boolean;
  /**
   * Spread last in `MainTabs`, so whatever is set here wins over the title, label, item style and
   * icon built there.
   */
  options?: BottomTabNavigationOptions;
}
type TabSet = Record<string, Tab>;

const messages: Tab = {
  title: 'messages',
  icon: 'message-circle',
  path: 'mensajes',
  component: messagingTabs.Messages,
  badge: (counts) => counts.unreadMessagesCount,
};
const broadcasts: Tab = {
  title: 'broadcasts',
  icon: 'megaphone',
  path: 'comunicados',
  component: messagingTabs.Broadcasts,
  badge: (counts) => counts.unreadBroadcastsCount,
};
const profile: Tab = { title: 'profile', icon: 'user', path: 'perfil', component: accountsTabs.Profile };
const home: Tab = { title: 'home', icon: 'house', path: 'inicio', component: homeTabs.Home };

const ResidentTabs: TabSet = {
  Home: home,
  Notifications: {
    title: 'alerts',
    icon: 'bell',
    path: 'alertas',
    component: homeTabs.Notifications,
    // One number for two kinds of alerts: 2 unread and 1 pending visit show as 3.
    badge: (counts) => counts.unreadCount + counts.pendingVisitsCount,
    raised: true,
  },
  Messages: messages,
  Broadcasts: broadcasts,
  Profile: profile,
};

const SecurityTabs: TabSet = {
  Home: home,
  IncidentLog: {
    title: 'incidentLog',
    icon: 'clipboard-list',
    path: 'bitacora',
    component: securityTabs.IncidentLog,
  },
  Scan: { title: 'scan', icon: 'scan', component: ScanPlaceholder, options: { tabBarButton: ScanPlaceholder } },
  Packages: { title: 'packages', icon: 'package', path: 'paquetes', component: securityTabs.Packages },
  More: {
    title: 'more',
    icon: 'menu',
    path: 'mas',
    component: homeTabs.More,
    // Guards have no tabs of their own for messages and reports, so both are counted here: 3
    // messages and 2 reports show as 5.
    badge: (counts) => counts.unreadMessagesCount + counts.unreadReportsCount,
    options: { headerShown: true, ...headerOptions, sceneStyle: SELF_INSET_SCENE },
  },
};

const reports: Tab = {
  title: 'reports',
  icon: 'triangle-alert',
  path: 'reportes',
  component: topicsTabs.Reports,
  badge: (counts) => counts.unreadReportsCount,
  options: { sceneStyle: SELF_INSET_SCENE },
};
/**
 * Administrators and the board share title, icon and path; only the screen behind them differs.
 */
const dashboard = (component: ComponentType<any>): Tab => ({
  title: 'home',
  icon: 'layout-dashboard',
  path: 'panel',
  component,
});

const AdminTabs: TabSet = {
  Dashboard: dashboard(homeTabs.AdminDashboard),
  Messages: messages,
  Reports: reports,
  Users: {
    title: 'users',
    icon: 'users',
    path: 'usuarios',
    component: administrationTabs.Users,
    badge: (counts) => counts.pendingUsersCount,
  },
  Profile: profile,
};

const BoardTabs: TabSet = {
  Dashboard: dashboard(homeTabs.BoardDashboard),
  Messages: messages,
  Reports: reports,
  Broadcasts: broadcasts,
  Profile: profile,
};

const SuperAdminTabs: TabSet = {
  Properties: { title: 'properties', icon: 'building-2', path: 'propiedades', component: consoleTabs.Properties },
  AiUsageStats: { title: 'aiStats', icon: 'chart-column', path: 'uso-ia', component: consoleTabs.AiUsageStats },
  NeighborServices: {
    title: 'neighborServices',
    icon: 'store',
    path: 'servicios-vecinos',
    component: consoleTabs.NeighborServices,
  },
  ServerHealth: { title: 'serverHealth', icon: 'activity', path: 'servidor', component: consoleTabs.ServerHealth },
  Profile: profile,
};

export type HasRole = (roles: readonly UserRole[]) => boolean;

/** The tabs of the role held in the current building. */
export function tabsFor(hasRole: HasRole): TabSet {
  // The first match wins, so the order matters for anyone who holds several roles: with both BOARD
  // and ADMIN, the board's tabs appear, and the Users tab doesn't. Someone with none of the four
  // gets the residents' tabs.
  if (hasRole(['SUPER_ADMIN'])) return SuperAdminTabs;
  if (hasRole(['BOARD'])) return BoardTabs;
  if (hasRole(['ADMIN'])) return AdminTabs;
  if (hasRole(['SECURITY'])) return SecurityTabs;
  return ResidentTabs;
}

const Tabs = createBottomTabNavigator();

/** The guard's tabs, with the scan button over the middle. It isn't a tab, so it lies beside the list of tabs. */
const guardTabBar = (props: BottomTabBarProps) => (
  <>
    <BottomTabBar {...props} />
    <ScanTabButton />
  </>
);

/**
 * The height is known only inside a screen of the tab navigator, so the hook is called here rather
 * than in `MainTabs`, which lies outside it. `TabBarHeight` hands the value down to the content.
 */
const TabContent = ({ children }: { children: ReactNode }) => (
  <TabBarHeight value={useBottomTabBarHeight()}>
    <MainContent>{children}</MainContent>
  </TabBarHeight>
);

export function MainTabs() {
  const { hasRole } = useAuth();
  const { t } = useTranslation('nav');
  const counts = useNotifications();
  const screenOptions = useTabScreenOptions();
  // One of the module's constants and never a copy, which is what lets the comparisons with
  // `SecurityTabs` below work.
  const tabs = tabsFor(hasRole);
  // Builds the options anew at each render, so that badges and labels follow the counts and the
  // language. A title of 13 letters gets a flex of 1.2 and so a wider share of the bar; one of 11
  // or fewer gets 1.
  const optionsOf = ({ title, icon, badge, raised, options }: Tab): BottomTabNavigationOptions => {
    // A count of 0 leaves the spoken label as the bare title.
    const count = badge?.(counts) ?? 0;
    return {
      title: t(title),
      // The icon is rendered twice, once in each colour, and screen readers would read its badge twice.
      tabBarAccessibilityLabel: count ? `${t(title)}, ${text('components:listRow.pending', { count })}` : t(title),
      tabBarItemStyle: { flex: t(title).length > 11 ? 1.2 : 1 }, // "Messages" would touch "Announcements"
      tabBarIcon: (look) => <IconWithBadge {...look} icon={icon} count={count} raised={raised} />,
      ...options,
    };
  };
  // The key joins the route names, as in "Dashboard,Messages,Reports,Users,Profile". A different
  // key mounts a new navigator and drops the old one's state. Two roles with the same names in the
  // same order would share a key and keep that state, so the names must differ somewhere.
  return (
    <Tabs.Navigator
      key={Object.keys(tabs).join()} // another role has other screens behind tabs of the same name
      screenOptions={screenOptions}
      screenLayout={({ children }) => <TabContent>{children}</TabContent>} // called, not rendered: hooks need this
      tabBar={tabs === SecurityTabs ? guardTabBar : undefined}
      backBehavior={tabs === SecurityTabs ? 'history' : 'firstRoute'}
    >
      {Object.entries(tabs).map(([name, tab]) => (
        <Tabs.Screen key={name} name={name} component={tab.component} options={optionsOf(tab)} />
      ))}
    </Tabs.Navigator>
  );
}
