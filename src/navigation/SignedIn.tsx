import { useEffect, useMemo, type ReactNode } from 'react';
import { Platform, Pressable, StyleSheet } from 'react-native';
import { CommonActions, StackActions, useNavigation, type NavigationAction } from '@react-navigation/native';
import { createNativeStackNavigator, type NativeStackNavigationOptions } from '@react-navigation/native-stack';
import { DEVELOPMENT } from '@/config';
import { COLORS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { clearBanners, useToast } from '@/kit/feedback';
import { UnsentForms } from '@/kit/forms/unsent';
import { Icon } from '@/kit/Icon';
import { TouchMargin } from '@/kit/layout/TouchMargin';
import { preload } from '@/kit/routing/lazy';
import { useNewDay } from '@/kit/loading/useNewDay';
import type { Screen } from '@/kit/routing/screens';
import { NotificationProvider } from '@/session/counters';
import { useAuth } from '@/session/session';
import { SocketProvider } from '@/session/socket';
import { Container, idOfParams, NO_ADDRESS } from './Container';
import { linkingFor, useIrLinks } from './links';
import { MainContent } from './MainContent';
import { navigationRef } from './ref';
import { appScreens } from './routes';
import { MainTabs, tabsFor, type HasRole } from './tabs';
import { handleNotificationData } from './taps';
import { headerOptions } from './theme';

const Stack = createNativeStackNavigator();

const IN_BROWSER = Platform.OS === 'web';

// For tests and developers: opens screens that have no address, and does what a tap on a notification does on a phone.
if (DEVELOPMENT && IN_BROWSER) {
  Object.assign(globalThis, { navigateTo: navigationRef.navigate, tapNotification: handleNotificationData });
}

export const screensFor = (hasRole: HasRole): Record<string, Screen> =>
  Object.fromEntries(Object.entries(appScreens).filter(([, { only }]) => !only || hasRole(only)));

/** Starts loading the screen that this person sees first. */
export const preloadFirstTab = (hasRole: HasRole) => preload(Object.values(tabsFor(hasRole))[0].component);

interface Props {
  /** Counted up when somebody leaves a building or unit: a new navigator then forgets the screens of the former one. */
  departures: number;
  /** The path to open first; without one, the browser's address is opened. */
  path?: string;
}

/** The app of somebody who is signed in. */
export default function SignedIn({ departures, path }: Props) {
  const { hasRole } = useAuth();
  const screens = useMemo(() => screensFor(hasRole), [hasRole]);
  const linking = useMemo(() => linkingFor(screens, tabsFor(hasRole), appScreens), [screens, hasRole]);
  useIrLinks(path);
  useNewDay();
  return (
    <SocketProvider>
      <Counters>
        <UnsentForms key={departures}>
          <Container
            initialState={path ? (linking.getStateFromPath(path) ?? NO_ADDRESS) : undefined}
            linking={linking}
            navigationInChildEnabled={!IN_BROWSER} // a tab opens by its bare name, also from a screen above the tabs
            onUnhandledAction={openTab} // a tab or route that this role lacks opens nothing
          >
            <AppStack screens={screens} />
          </Container>
        </UnsentForms>
      </Counters>
    </SocketProvider>
  );
}

/** Shows live notices as toasts of the kit, which `session/` may not import. */
function Counters({ children }: { children: ReactNode }) {
  const { showToast } = useToast();
  useEffect(() => clearBanners, []); // the next person mustn't see those that still wait
  return <NotificationProvider showBanner={showToast}>{children}</NotificationProvider>;
}

/**
 * In browsers, opens a tab from a screen above the tabs in two steps. In one step, the browser's history would lose the
 * screen above and gain no entry for the tab: "back" would leave the app.
 */
function openTab({ type, payload }: NavigationAction) {
  const { name, params } = (payload ?? {}) as { name?: string; params?: object };
  const tabs = navigationRef.getRootState()?.routes[0];
  if (!IN_BROWSER || type !== 'NAVIGATE' || !tabs?.state?.routeNames?.includes(name ?? '')) return;
  navigationRef.dispatch(StackActions.popToTop());
  // With `pop`, a form that first asks whether to discard what was typed stays on top.
  setTimeout(() =>
    navigationRef.dispatch(CommonActions.navigate({ name: tabs.name, params: { screen: name, params }, pop: true })),
  );
}

function AppStack({ screens }: { screens: Record<string, Screen> }) {
  const { t } = useTranslation('nav');
  const optionsOf = ({ title, options }: Screen) => {
    const titled: NativeStackNavigationOptions = title ? { title: t(title) } : { headerShown: Boolean(options) };
    return typeof options === 'function'
      ? (props: { route: { params?: object } }) => ({
          ...titled,
          ...options({ route: { params: {}, ...props.route } }),
        })
      : { ...titled, ...options };
  };
  return (
    <Stack.Navigator screenOptions={screenOptions}>
      <Stack.Screen name="MainTabs" component={MainTabs} options={{ headerShown: false }} />
      {Object.entries(screens).map(([name, screen]) => (
        <Stack.Screen
          key={name}
          name={name}
          component={screen.component}
          options={optionsOf(screen)}
          layout={MainContent}
          getId={idOfParams}
        />
      ))}
    </Stack.Navigator>
  );
}

const screenOptions: NativeStackNavigationOptions = {
  ...headerOptions,
  headerShadowVisible: false,
  headerBackVisible: false,
  headerLeft: ({ canGoBack, tintColor }) => (canGoBack ? <HeaderBack color={tintColor} /> : null),
  contentStyle: { backgroundColor: COLORS.background },
};

function HeaderBack({ color }: { color?: string }) {
  const navigation = useNavigation();
  const { t } = useTranslation('common');
  return (
    <Pressable
      onPress={() => navigation.goBack()}
      hitSlop={{ top: 14, bottom: 14, left: 14, right: 18 }}
      style={styles.back}
      role="button"
      aria-label={t('back')}
    >
      <TouchMargin size={14} />
      <Icon name="chevron-left" size={26} color={color} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  back: { paddingVertical: 4, paddingRight: 14, marginLeft: IN_BROWSER ? 12 : 0 },
});
