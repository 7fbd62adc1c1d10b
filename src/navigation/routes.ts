/*
 * Joins the screens of all features into one table, `appScreens`, and their parameters into one
 * type that React Navigation uses throughout the app. The two are kept in step by hand: the table
 * is keyed by plain strings, so the compiler does not notice a route that has a type but no
 * screen, or the reverse. In the table a later spread replaces an earlier entry of the same name,
 * so route names have to be unique across features.
 */
import { accountsScreens, type AccountsRoutes } from '@/features/accounts/screens';
import type { SignInRoutes } from '@/features/accounts/signInScreens';
import { administrationScreens, type AdministrationRoutes } from '@/features/administration/screens';
import { assembliesScreens, type AssembliesRoutes } from '@/features/assemblies/screens';
import { assistantScreens, type AssistantRoutes } from '@/features/assistant/screens';
import { consoleScreens, type ConsoleRoutes } from '@/features/console/screens';
import { financeScreens, type FinanceRoutes } from '@/features/finance/screens';
import { homeScreens, type HomeRoutes } from '@/features/home/screens';
import { messagingScreens, type MessagingRoutes } from '@/features/messaging/screens';
import { protocolsScreens, type ProtocolsRoutes } from '@/features/protocols/screens';
import { securityScreens, type SecurityRoutes } from '@/features/security/screens';
import { servicesScreens, type ServicesRoutes } from '@/features/services/screens';
import { smarthomeScreens, type SmarthomeRoutes } from '@/features/smarthome/screens';
import { spacesScreens, type SpacesRoutes } from '@/features/spaces/screens';
import { topicsScreens, type TopicsRoutes } from '@/features/topics/screens';
import { visitsScreens, type VisitsRoutes } from '@/features/visits/screens';
import { lazy } from '@/kit/routing/lazy';
import type { Screen } from '@/kit/routing/screens';
import { AliasRedirect } from './AliasRedirect';

/** The tabs of all roles; nobody has them all. */
type TabRoutes = {
  Home: undefined;
  Notifications: undefined;
  Messages: undefined;
  /**
   * `undefined` in the union lets the tab be opened without parameters; those with `undefined`
   * alone take none.
   */
  Broadcasts: { view?: 'inbox' | 'sent' } | undefined;
  Profile: undefined;
  IncidentLog: undefined;
  Scan: undefined;
  Packages: undefined;
  More: undefined;
  Dashboard: undefined;
  /** The administration's tab. Guards have none: for them the name opens the list of reports (`AliasRedirect`). */
  Reports: { statusFilter?: string } | undefined;
  Users: { emailFilter?: 'BOUNCED' } | undefined;
  Properties: undefined;
  AiUsageStats: undefined;
  NeighborServices: undefined;
  ServerHealth: undefined;
};
/**
 * `screen` picks the tab to show inside. `Kit` is typed in every build, though its screen is in
 * the table only under the condition of `gallery`.
 */
type ShellRoutes = { MainTabs: { screen: keyof TabRoutes } | undefined; Kit: undefined };

/**
 * An intersection: a name that two features declare with different parameters would have to
 * satisfy both at once. The sign-in routes are included for their types, while their screens are
 * not in `appScreens`.
 */
type AllRoutes = ShellRoutes &
  TabRoutes &
  SignInRoutes &
  AccountsRoutes &
  AdministrationRoutes &
  AssembliesRoutes &
  AssistantRoutes &
  ConsoleRoutes &
  FinanceRoutes &
  HomeRoutes &
  MessagingRoutes &
  ProtocolsRoutes &
  SecurityRoutes &
  ServicesRoutes &
  SmarthomeRoutes &
  SpacesRoutes &
  TopicsRoutes &
  VisitsRoutes;

/**
 * React Navigation takes its default route types from this global interface. That is how a bare
 * `useNavigation()` knows that "Scanner" exists and which parameters a route needs.
 */
declare global {
  namespace ReactNavigation {
    // eslint-disable-next-line @typescript-eslint/no-empty-object-type
    interface RootParamList extends AllRoutes {}
  }
}

// Not `DEVELOPMENT`: only with the condition written out does the bundler leave this page out of a store's build.
const gallery: Record<string, Screen> =
  __DEV__ || process.env.EXPO_PUBLIC_DEVELOPMENT === '1'
    ? { Kit: { path: 'kit', options: { title: 'Kit' }, component: lazy(() => import('@/kit/gallery')) } }
    : {};

/** Every route above the tabs. */
export const appScreens: Record<string, Screen> = {
  Reports: {
    path: 'reportes',
    only: ['SECURITY'],
    options: { headerShown: false, animation: 'none' },
    component: AliasRedirect,
  },
  ...accountsScreens,
  ...visitsScreens,
  ...homeScreens,
  ...spacesScreens,
  ...securityScreens,
  ...messagingScreens,
  ...administrationScreens,
  ...financeScreens,
  ...assembliesScreens,
  ...topicsScreens,
  ...servicesScreens,
  ...protocolsScreens,
  ...assistantScreens,
  ...smarthomeScreens,
  ...consoleScreens,
  ...gallery,
};
