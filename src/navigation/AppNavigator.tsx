import { useEffect, useState } from 'react';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { idOf } from '@/api/refs';
import { COLORS } from '@/config/theme';
import { signInScreens } from '@/features/accounts/signInScreens';
import { loadAllTexts } from '@/i18n/i18n';
import { text } from '@/i18n/text';
import { BootSplash } from '@/kit/BootSplash';
import { loadDrawings } from '@/kit/drawings';
import { showMessage } from '@/kit/feedback';
import { lazy } from '@/kit/routing/lazy';
import type { Screen } from '@/kit/routing/screens';
import { useLatest } from '@/kit/useLatest';
import { useAuth } from '@/session/session';
import { Container, idOfParams, NO_ADDRESS } from './Container';
import { linkingFor, watchPaths } from './links';
import { MainContent } from './MainContent';
import { useNotificationTaps } from './taps';

/** Everything behind the sign-in is loaded together, after the sign-in form is shown. */
const SignedIn = lazy(
  async () => {
    const [app] = await Promise.all([import('./SignedIn'), loadAllTexts(), loadDrawings()]);
    return app;
  },
  <BootSplash />,
);
const AFTER_SIGN_IN_FORM = 300;

/** Their links open nothing for somebody who is signed in. */
const FOR_NEW_ACCOUNTS = ['Activate', 'ResidentRegister'];

/** The splash while the session restores itself, then the sign-in screens or the app. */
export default function AppNavigator() {
  const { loading, user, hasRole } = useAuth();
  useNotificationTaps(user?._id);
  useEffect(() => {
    const load = async () => {
      await SignedIn.preload();
      const { preloadFirstTab } = await import('./SignedIn');
      preloadFirstTab(hasRole); // the residents' while nobody is signed in
    };
    const timer = setTimeout(() => load().catch(() => undefined), user ? 0 : AFTER_SIGN_IN_FORM);
    return () => clearTimeout(timer);
  }, [user, hasRole]);

  return loading ? <BootSplash /> : <Screens />;
}

function Screens() {
  const { isAuthenticated } = useAuth();
  const departures = useDepartures();
  const path = useWaitingPath(isAuthenticated, departures);
  return isAuthenticated ? <SignedIn departures={departures} path={path} /> : <AuthStack departures={departures} />;
}

/**
 * The path to open after a sign-in: the link that the app was started with, or one tapped since. Undefined for those
 * who were signed in from the start: their navigator reads the address itself. Each path is opened once, not again in
 * the next building or session.
 */
function useWaitingPath(isAuthenticated: boolean, departures: number): string | undefined {
  const [waiting, setWaiting] = useState({ path: isAuthenticated ? undefined : '/', departures });
  const latest = useLatest({ isAuthenticated, departures });
  useEffect(
    () =>
      watchPaths((path) => {
        const { isAuthenticated, departures } = latest.current;
        const state = linking.getStateFromPath(path);
        if (isAuthenticated && state?.routes.some(({ name }) => FOR_NEW_ACCOUNTS.includes(name))) {
          void showMessage(text('auth:newAccountLink.title'), text('auth:newAccountLink.message'));
        }
        if (isAuthenticated || state) return; // the navigator that is mounted opens it
        setWaiting({ path, departures });
      }),
    [latest],
  );
  return waiting.departures === departures ? waiting.path : '/';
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

const Stack = createNativeStackNavigator();
const linking = linkingFor(signInScreens);

const AuthStack = ({ departures }: { departures: number }) => (
  <Container linking={linking} initialState={departures ? NO_ADDRESS : undefined}>
    <Stack.Navigator
      screenOptions={{ headerShown: false, contentStyle: { backgroundColor: COLORS.background } }}
      screenLayout={MainContent}
    >
      {Object.entries<Screen>(signInScreens).map(([name, { component, options }]) => (
        <Stack.Screen
          key={name}
          name={name}
          component={component}
          options={
            typeof options === 'function' ? ({ route }) => options({ route: { params: {}, ...route } }) : options
          }
          getId={idOfParams}
        />
      ))}
    </Stack.Navigator>
  </Container>
);
