import { useEffect, useMemo, useState } from 'react';
import { Platform, Pressable, StyleSheet } from 'react-native';
import {
  CommonActions,
  NavigationContainer,
  StackActions,
  useNavigation,
  type NavigationAction,
} from '@react-navigation/native';
import { createNativeStackNavigator, type NativeStackNavigationOptions } from '@react-navigation/native-stack';
import { idOf } from '../api/refs';
import { DEVELOPMENT } from '../config';
import { COLORS } from '../config/theme';
import { signInScreens } from '../features/accounts/screens';
import { useTranslation } from '../i18n/text';
import { BootSplash } from '../kit/BootSplash';
import { Icon } from '../kit/Icon';
import { preload } from '../kit/lazy';
import type { Screen } from '../kit/screens';
import { TouchMargin } from '../kit/TouchMargin';
import { useAuth } from '../session/session';
import { linkingFor, useIrLinks } from './links';
import { MainContent } from './MainContent';
import { navigationRef } from './ref';
import { appScreens } from './routes';
import { MainTabs, tabsFor } from './tabs';
import { useNotificationTaps } from './taps';
import { headerOptions, navigationTheme } from './theme';

const Stack = createNativeStackNavigator();

const IN_BROWSER = Platform.OS === 'web';

// Tests and developers open screens that have no address of their own.
if (DEVELOPMENT && IN_BROWSER) Object.assign(globalThis, { navigateTo: navigationRef.navigate });

/** The splash while the session restores itself, then the sign-in screens or the app. */
export default function AppNavigator() {
  const { loading, isAuthenticated, hasRole, user } = useAuth();
  useNotificationTaps();
  useIrLinks(isAuthenticated);
  useEffect(() => {
    // While the server confirms the session, the first screen can already come.
    if (loading && user) preload(Object.values(tabsFor(hasRole))[0].component);
  }, [loading, hasRole, user]);

  return loading ? <BootSplash /> : <Screens />;
}

function Screens() {
  const { isAuthenticated, hasRole } = useAuth();
  const linking = useMemo(() => linkingFor(hasRole, isAuthenticated), [hasRole, isAuthenticated]);
  const departures = useDepartures();
  return (
    <NavigationContainer
      // A new one after each departure: the browser's buttons would bring back screens that the next person, or the
      // next building, has no business with.
      key={departures}
      initialState={departures ? { routes: [] } : undefined} // the address that started the app has been served
      ref={navigationRef}
      theme={navigationTheme}
      linking={linking}
      documentTitle={{ formatter: (options) => (options?.title ? `${options.title} · Telqa Home` : 'Telqa Home') }}
      navigationInChildEnabled={!IN_BROWSER} // a tab opens by its bare name, also from a screen above the tabs
      onUnhandledAction={openTab} // a tab or route that this role lacks opens nothing
    >
      {isAuthenticated ? <AppStack /> : <AuthStack />}
    </NavigationContainer>
  );
}

/**
 * Opens a tab from a screen above the tabs, in browsers, in two steps. In one, the history would lose the screen above
 * and gain no tab: "back" would then leave the app.
 */
function openTab({ type, payload }: NavigationAction) {
  const { name, params } = (payload ?? {}) as { name?: string; params?: object };
  const tabs = navigationRef.getRootState()?.routes[0];
  if (!IN_BROWSER || type !== 'NAVIGATE' || !tabs?.state?.routeNames?.includes(name ?? '')) return;
  navigationRef.dispatch(StackActions.popToTop());
  // With `pop`, a form that asks whether to leave it stays on top meanwhile.
  setTimeout(() =>
    navigationRef.dispatch(CommonActions.navigate({ name: tabs.name, params: { screen: name, params }, pop: true })),
  );
}

/** How often somebody has left: a building or unit for another, or the app by signing out. */
function useDepartures(): number {
  const { user } = useAuth();
  const person = user?._id;
  const place = user?.propertyId && `${idOf(user.propertyId)} ${idOf(user.unitId)}`;
  const [last, setLast] = useState({ person, place, count: 0 });
  if (last.person !== person || last.place !== place) {
    const left = (last.person && last.person !== person) || (last.place && last.place !== place);
    setLast({ person, place, count: last.count + (left ? 1 : 0) });
  }
  return last.count;
}

function AuthStack() {
  return (
    <Stack.Navigator screenOptions={{ headerShown: false, contentStyle: styles.content }} screenLayout={MainContent}>
      {Object.entries(signInScreens).map(([name, { component }]) => (
        <Stack.Screen key={name} name={name} component={component} getId={idOfParams} />
      ))}
    </Stack.Navigator>
  );
}

function AppStack() {
  const { hasRole } = useAuth();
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
      {Object.entries(appScreens)
        .filter(([, { only }]) => !only || hasRole(only))
        .map(([name, screen]) => (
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
  headerLeft: ({ canGoBack }) => (canGoBack ? <HeaderBack /> : null),
  contentStyle: { backgroundColor: COLORS.background },
};

/**
 * A screen about another record is another screen. Otherwise a link or tap only changes the parameters of the one on
 * top, and what was typed in one conversation is sent in another.
 */
function idOfParams({ params }: { params?: object }): string | undefined {
  const ids = Object.entries<string | { _id?: string } | undefined>({ ...params })
    .filter(([name]) => !name.startsWith('focus'))
    .map(([name, value]) => (/(id|code|token)$/i.test(name) ? value : typeof value === 'object' && value?._id));
  // A record and its id, given together, are one.
  return [...new Set(ids.filter(Boolean))].join('/') || undefined;
}

function HeaderBack() {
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
      <Icon name="chevron-left" size={26} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  content: { backgroundColor: COLORS.background },
  back: { paddingVertical: 4, paddingRight: 14, marginLeft: IN_BROWSER ? 12 : 0 },
});
