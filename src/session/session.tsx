import { createContext, useContext, useLayoutEffect, useMemo, useRef, useState, type ReactNode } from 'react';
import { authAPI, type Registration } from '@/api/auth';
import { setInMemoryToken, setOnUnauthorized } from '@/api/client';
import type { UserRole } from '@/api/enums';
import type { User } from '@/api/records';
import { roleOf } from '@/api/refs';
import { withoutNulls } from '@/api/withoutNulls';
import { STORAGE_KEYS } from '@/config';
import { logFailure, logSlip } from '@/config/log';
import { text } from '@/i18n/text';
import { profileStore } from '@/platform/profileStore';
import { secureStore } from '@/platform/secureStore';
import { SessionError, toSessionError } from './errors';
import { initializePushNotifications, removePushTokenFromServer } from './push';
import { onReconnect } from './reconnects';

interface Session {
  user: User | null;
  token: string | null;
  /** True until the stored session has been confirmed or given up. */
  loading: boolean;
  signIn: (email: string, password: string) => Promise<void>;
  /** True where the server signs the new person in; usually the administration approves first. */
  signUp: (registration: Registration) => Promise<boolean>;
  signOut: () => Promise<void>;
  switchProperty: (propertyId: string, unitId?: string) => Promise<void>;
  /** The profile read anew; nothing when that failed. */
  refreshUser: () => Promise<User | undefined>;
  isAuthenticated: boolean;
  /** Tests the role held in the current building. */
  hasRole: (roles: readonly UserRole[]) => boolean;
}

const SessionContext = createContext<Session | null>(null);

/** Not every answer names the person by `_id`. */
const identified = (user: User): User => ({ ...user, _id: user._id ?? user.id });

async function readProfile(token?: string): Promise<User> {
  const { user } = await authAPI.getProfile(token);
  if (!user) throw new Error('the profile came without its user');
  return identified(user);
}
/** The former record while nothing in it has changed: whatever follows the person would begin anew with another. */
const unlessSame = (former: User | null, user: User) =>
  JSON.stringify(former) === JSON.stringify(user) ? former : user;

const keepUser = (user: User) => profileStore.set(STORAGE_KEYS.USER_DATA, JSON.stringify(user));
const keepToken = async (token: string) => {
  await secureStore.set(STORAGE_KEYS.AUTH_TOKEN, token);
  setInMemoryToken(token);
};
const forget = async () => {
  setInMemoryToken(null); // first: a renewal that arrives meanwhile is dropped, not stored
  await secureStore.remove(STORAGE_KEYS.AUTH_TOKEN).catch((error) => logFailure('Error clearing the token:', error));
  await profileStore.remove(STORAGE_KEYS.USER_DATA).catch((error) => logFailure('Error clearing the profile:', error));
};

export function AuthProvider({ children }: { children: ReactNode }) {
  const [{ user, token }, setHeld] = useState<Pick<Session, 'user' | 'token'>>({ user: null, token: null });
  // With nothing to restore, the sign-in screens needn't wait behind a splash.
  const [loading, setLoading] = useState(() => !secureStore.isSurelyEmpty(STORAGE_KEYS.AUTH_TOKEN));

  // Whose answers count. Signing in or out and changing the building begin a new era; whatever was asked in an
  // earlier one and answers late changes nothing, or it would sign somebody in, or the next person out.
  const era = useRef(0);
  const leaving = useRef<Promise<void>>(undefined);

  const actions = useMemo(() => {
    const watch = () => {
      const mine = era.current;
      return () => era.current === mine;
    };
    const begin = () => {
      era.current += 1;
      return watch();
    };

    async function signOut() {
      begin();
      await removePushTokenFromServer().catch((error) => logFailure('Error removing push token:', error));
      await authAPI.logout().catch((error) => logFailure('Error closing server session:', error));
      await forget();
      begin(); // for what was still asked while this went on
      setHeld({ user: null, token: null });
    }

    return {
      /** A 401: the client has already cleared its own copies. */
      drop() {
        begin();
        setHeld({ user: null, token: null });
      },

      async restore() {
        const current = watch();
        const stored = await secureStore.get(STORAGE_KEYS.AUTH_TOKEN);
        const cached = await profileStore.get(STORAGE_KEYS.USER_DATA);
        if (!stored || !cached) return;
        const known = withoutNulls<User>(JSON.parse(cached)); // an earlier version of the app kept them
        setInMemoryToken(stored);
        setHeld({ user: known, token: stored });
        try {
          const user = await readProfile();
          if (!current()) return;
          setHeld((held) => ({ user: unlessSame(held.user, user), token: stored }));
          initializePushNotifications().catch((e) => logFailure('Push notification re-registration skipped:', e));
        } catch (error) {
          logSlip(error);
          await signOut();
        }
      },

      async signIn(email: string, password: string) {
        await leaving.current; // a 401 can open this form before the last person's sign-out has ended
        const current = begin();
        try {
          const answer = await authAPI.login(email, password);
          if (!current()) return;
          // Somebody who pressed the button must hear of it, also when the server only shrugs.
          if (!answer.token || !answer.user) throw new SessionError(text('auth:login.genericError'));
          await keepToken(answer.token);
          const user = await readProfile();
          if (!current()) return;
          await keepUser(user);
          setHeld({ user, token: answer.token });
          initializePushNotifications().catch((e) => logFailure('Push notification registration skipped:', e));
        } catch (error) {
          throw toSessionError(error, 'auth:login.genericError');
        }
      },

      async signUp(registration: Registration) {
        const current = begin();
        try {
          const { token, user: registered } = await authAPI.register(registration);
          if (!token || !registered || !current()) return false;
          const user = identified(registered);
          await keepToken(token);
          await keepUser(user);
          setHeld({ user, token });
          return true;
        } catch (error) {
          throw toSessionError(error, 'auth:register.genericError');
        }
      },

      /** Pressed twice, it runs once. */
      signOut: () => (leaving.current ??= signOut().finally(() => (leaving.current = undefined))),

      async switchProperty(propertyId: string, unitId?: string) {
        let current = begin();
        try {
          const { token } = await authAPI.switchProperty(propertyId, unitId);
          if (!current()) return;
          if (!token) throw new SessionError(text('components:propertySelector.changeError'));
          // Until its profile is there, the former building holds: what is saved meanwhile must land under its own name.
          const user = await readProfile(token);
          if (!current()) return;
          current = begin(); // for profiles that were asked for in the former building meanwhile
          await keepToken(token);
          if (!current()) return;
          await keepUser(user);
          setHeld({ user, token });
        } catch (error) {
          throw toSessionError(error, 'components:propertySelector.changeError');
        }
      },

      async refreshUser() {
        const current = watch();
        try {
          const user = await readProfile();
          if (!current()) return undefined;
          await keepUser(user);
          setHeld((held) => ({ ...held, user: unlessSame(held.user, user) }));
          return user;
        } catch (error) {
          logFailure('Error refreshing user:', error);
          return undefined;
        }
      },
    };
  }, []);

  // Before the splash is painted: where nothing is stored, it needn't be.
  useLayoutEffect(() => {
    setOnUnauthorized(actions.drop);
    actions
      .restore()
      .catch((error) => logFailure('Error loading auth:', error))
      .finally(() => setLoading(false));
    // A phone in a pocket hears nothing: a unit may have been approved meanwhile.
    const unsubscribe = onReconnect(actions.refreshUser);
    return () => {
      setOnUnauthorized(null);
      unsubscribe();
    };
  }, [actions]);

  const session = useMemo<Session>(() => {
    const { signIn, signUp, signOut, switchProperty, refreshUser } = actions;
    const role = roleOf(user);
    return {
      user,
      token,
      loading,
      signIn,
      signUp,
      signOut,
      switchProperty,
      refreshUser,
      isAuthenticated: Boolean(token && user),
      hasRole: (roles) => Boolean(role && roles.includes(role)),
    };
  }, [actions, user, token, loading]);

  return <SessionContext.Provider value={session}>{children}</SessionContext.Provider>;
}

export function useAuth() {
  const session = useContext(SessionContext);
  if (!session) throw new Error('useAuth must be used within an AuthProvider');
  return session;
}
