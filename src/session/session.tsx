import { createContext, useContext, useLayoutEffect, useMemo, useRef, useState, type ReactNode } from 'react';
import { authAPI, type Registration } from '@/api/auth';
import { setInMemoryToken, setOnUnauthorized } from '@/api/client';
import type { UserRole } from '@/api/enums';
import type { User } from '@/api/records';
import { roleOf } from '@/api/refs';
import { normalized } from '@/api/normalized';
import { STORAGE_KEYS } from '@/config';
import { statusOf } from '@/config/failures';
import { logFailure } from '@/config/log';
import { text } from '@/i18n/text';
import { profileStore } from '@/platform/profileStore';
import { secureStore } from '@/platform/secureStore';
import { SessionError, toSessionError } from './errors';
import { initializePushNotifications, removePushTokenFromServer } from './push';
import { onReconnect } from './reconnects';

interface Session {
  user: User | null;
  token: string | null;
  /** True until the stored session has been confirmed or ended, for a few seconds at most. */
  loading: boolean;
  /** Why the last session ended by itself; nothing after signing out. */
  whyEnded?: string;
  signIn: (email: string, password: string) => Promise<void>;
  /** True where the server signs the new person in; usually the administration approves first. */
  signUp: (registration: Registration) => Promise<boolean>;
  signOut: () => Promise<void>;
  /** The session ends with the account. */
  deleteAccount: () => Promise<void>;
  switchProperty: (propertyId: string, unitId?: string) => Promise<void>;
  /**
   * Reads the profile from the server and makes it the session's. Screens call this, never `authAPI.getProfile`: the
   * response may have renewed the token for another building, and the whole app has to follow.
   */
  readUser: () => Promise<User>;
  /** The same, but gives undefined instead of failing. */
  refreshUser: () => Promise<User | undefined>;
  /** Reads the profile if that has failed since the app was started. */
  confirmUser: () => Promise<void>;
  isAuthenticated: boolean;
  /** Tests the role held in the current building. */
  hasRole: (roles: readonly UserRole[]) => boolean;
}

const SessionContext = createContext<Session | null>(null);

/** Some responses name the person by `id` only. */
const identified = (user: User): User => ({ ...user, _id: user._id ?? user.id });

async function readProfile(token?: string): Promise<User> {
  const { user } = await authAPI.getProfile(token);
  if (!user) throw new Error('the profile came without its user');
  return identified(user);
}
/** The former object while nothing in it has changed: a new one would reconnect the socket and re-run other effects. */
const unlessSame = (former: User | null, user: User) =>
  JSON.stringify(former) === JSON.stringify(user) ? former : user;

const keepUser = (user: User) =>
  profileStore
    .set(STORAGE_KEYS.USER_DATA, JSON.stringify(user))
    .catch((error) => logFailure('Error keeping the profile:', error));
const keepToken = async (token: string) => {
  await secureStore.set(STORAGE_KEYS.AUTH_TOKEN, token);
  setInMemoryToken(token);
};
const forget = async () => {
  setInMemoryToken(null); // first: a renewal that arrives meanwhile is dropped, not stored
  await secureStore.remove(STORAGE_KEYS.AUTH_TOKEN).catch((error) => logFailure('Error clearing the token:', error));
  await profileStore.remove(STORAGE_KEYS.USER_DATA).catch((error) => logFailure('Error clearing the profile:', error));
};

/** The splash waits no longer for the server: then the app opens with the stored profile. */
const START_LIMIT = 5000;

const NOBODY = { user: null, token: null };

export function AuthProvider({ children }: { children: ReactNode }) {
  const [{ user, token, whyEnded }, setHeld] = useState<Pick<Session, 'user' | 'token' | 'whyEnded'>>(NOBODY);
  // With nothing to restore, the sign-in screens needn't wait behind a splash.
  const [loading, setLoading] = useState(() => !secureStore.isSurelyEmpty(STORAGE_KEYS.AUTH_TOKEN));

  // Signing in or out and changing the building begin a new era. Responses to requests of an earlier one are ignored:
  // they would sign somebody back in, or the next person out.
  const era = useRef(0);
  const leaving = useRef<Promise<void>>(undefined);
  /** The account is being deleted, or may be deleted already: nobody needs to be told why the session ends then. */
  const deleting = useRef(false);
  /** The session was restored, and its profile has yet to be read from the server. */
  const unconfirmed = useRef(false);
  /** The phone has yet to be registered for push notifications. That is tried with each profile that is read. */
  const unregistered = useRef(false);

  const actions = useMemo(() => {
    /** Gives a function that tells whether the era is still this one. */
    const watch = () => {
      const mine = era.current;
      return () => era.current === mine;
    };
    const begin = () => {
      era.current += 1;
      return watch();
    };

    const registerForPush = () => {
      if (!unregistered.current || leaving.current) return;
      unregistered.current = false;
      initializePushNotifications().catch((error) => {
        unregistered.current = true;
        logFailure('Push notification registration skipped:', error);
      });
    };

    /** Makes a profile that the server has just sent the session's. */
    const hold = (user: User, token?: string) => {
      deleting.current = false; // their account is still there
      setHeld((held) => ({ user: unlessSame(held.user, user), token: token ?? held.token }));
      unconfirmed.current = false;
      registerForPush();
      return keepUser(user);
    };

    async function readUser() {
      const current = watch();
      const user = await readProfile();
      if (current()) await hold(user);
      return user;
    }

    async function refreshUser() {
      try {
        return await readUser();
      } catch (error) {
        logFailure('Error refreshing user:', error);
        return undefined;
      }
    }

    let confirming: Promise<unknown> | undefined;
    async function confirmUser() {
      if (unconfirmed.current) await (confirming ??= refreshUser().finally(() => (confirming = undefined)));
    }

    /** Leads back to the sign-in. After a 401, the API client has already removed the stored token and profile. */
    const end = (why = text('auth:login.sessionEnded')) => {
      const whyEnded = leaving.current || deleting.current ? undefined : why;
      begin();
      profileStore
        .remove(STORAGE_KEYS.UNANSWERED)
        .catch((error) => logFailure('Error clearing the last request:', error));
      deleting.current = false;
      unconfirmed.current = unregistered.current = false;
      // A 401 halfway through a sign-in is told by the sign-in form.
      setHeld((held) => ({ ...NOBODY, whyEnded: held.user ? whyEnded : held.whyEnded }));
    };

    async function signOut() {
      begin();
      await removePushTokenFromServer().catch((error) => logFailure('Error removing push token:', error));
      await authAPI.logout().catch((error) => logFailure('Error closing server session:', error));
      await forget();
      end();
    }

    return {
      end,

      /** Restores the stored session; without a connection, with the stored profile. Only the server ends a session. */
      async restore() {
        const stored = await secureStore.get(STORAGE_KEYS.AUTH_TOKEN);
        const cached = await profileStore.get(STORAGE_KEYS.USER_DATA);
        if (!stored || !cached) return;
        const known = normalized<User>(JSON.parse(cached)); // earlier versions of the app stored nulls
        setInMemoryToken(stored);
        setHeld({ user: known, token: stored });
        unconfirmed.current = unregistered.current = true;
        let limit: ReturnType<typeof setTimeout> | undefined;
        const waitedEnough = new Promise((resolve) => (limit = setTimeout(resolve, START_LIMIT)));
        await Promise.race([confirmUser(), waitedEnough]);
        clearTimeout(limit);
      },

      async signIn(email: string, password: string) {
        await leaving.current; // a 401 can open this form before the last person's sign-out has ended
        const current = begin();
        try {
          const answer = await authAPI.login(email, password);
          if (!current()) return;
          // Without these nobody is signed in, and whoever pressed the button must be told.
          if (!answer.token || !answer.user) throw new SessionError(text('auth:login.genericError'));
          await keepToken(answer.token);
          const user = await readProfile();
          if (!current()) return;
          unregistered.current = true;
          await hold(user, answer.token);
        } catch (error) {
          throw toSessionError(error, 'auth:login.genericError');
        }
      },

      async signUp(registration: Registration) {
        const current = begin();
        try {
          const { token, user: registered } = await authAPI.register(registration);
          if (!token || !registered || !current()) return false;
          await keepToken(token);
          await hold(identified(registered), token);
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
          // The new token waits for its profile: what screens save until then still belongs to the former building.
          const user = await readProfile(token);
          if (!current()) return;
          current = begin(); // ignores profiles that were requested in the former building meanwhile
          await keepToken(token);
          if (!current()) return;
          await hold(user, token);
        } catch (error) {
          throw toSessionError(error, 'components:propertySelector.changeError');
        }
      },

      async deleteAccount() {
        deleting.current = true;
        try {
          await authAPI.deleteMyAccount();
        } catch (error) {
          const status = Number(statusOf(error) ?? 0);
          const isRefused = status >= 400 && status < 500;
          deleting.current = !isRefused; // without a response, the account may be gone
          throw error;
        }
      },

      readUser,
      refreshUser,
      confirmUser,
    };
  }, []);

  // A layout effect, so that no splash is painted where nothing is stored.
  useLayoutEffect(() => {
    setOnUnauthorized(actions.end);
    actions
      .restore()
      .catch((error) => logFailure('Error loading auth:', error))
      .finally(() => setLoading(false));
    // The phone was in a pocket, say, and missed live events: a unit may have been approved.
    const unsubscribe = onReconnect(actions.refreshUser);
    return () => {
      setOnUnauthorized(null);
      unsubscribe();
    };
  }, [actions]);

  const session = useMemo<Session>(() => {
    const { end, restore, ...offered } = actions;
    const role = roleOf(user);
    return {
      user,
      token,
      loading,
      whyEnded,
      ...offered,
      isAuthenticated: Boolean(token && user),
      hasRole: (roles) => Boolean(role && roles.includes(role)),
    };
  }, [actions, user, token, loading, whyEnded]);

  return <SessionContext.Provider value={session}>{children}</SessionContext.Provider>;
}

export function useAuth() {
  const session = useContext(SessionContext);
  if (!session) throw new Error('useAuth must be used within an AuthProvider');
  return session;
}
