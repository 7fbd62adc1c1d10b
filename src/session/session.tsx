import { createContext, useContext, useLayoutEffect, useMemo, useRef, useState, type ReactNode } from 'react';
import { authAPI, type Registration } from '@/api/auth';
import { setInMemoryToken, setOnUnauthorized } from '@/api/client';
import type { UserRole } from '@/api/enums';
import type { User } from '@/api/records';
import { roleOf } from '@/api/refs';
import { withoutNulls } from '@/api/withoutNulls';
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
   * The profile read anew, and kept. Whatever needs it asks here: with the answer, the client may have taken over a token
   * for another building, and the whole app has to follow.
   */
  readUser: () => Promise<User>;
  /** The same; nothing when that failed. */
  refreshUser: () => Promise<User | undefined>;
  /** Reads the profile if that has failed since the app was started. */
  confirmUser: () => Promise<void>;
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

/** The start waits no longer for the server: the kept profile will do until it answers. */
const START_LIMIT = 5000;

const NOBODY = { user: null, token: null };

export function AuthProvider({ children }: { children: ReactNode }) {
  const [{ user, token, whyEnded }, setHeld] = useState<Pick<Session, 'user' | 'token' | 'whyEnded'>>(NOBODY);
  // With nothing to restore, the sign-in screens needn't wait behind a splash.
  const [loading, setLoading] = useState(() => !secureStore.isSurelyEmpty(STORAGE_KEYS.AUTH_TOKEN));

  // Whose answers count. Signing in or out and changing the building begin a new era; whatever was asked in an
  // earlier one and answers late changes nothing, or it would sign somebody in, or the next person out.
  const era = useRef(0);
  const leaving = useRef<Promise<void>>(undefined);
  /** The account is being deleted, or may be deleted already: nobody needs to be told why the session ends then. */
  const deleting = useRef(false);
  /** The profile has yet to be read since the session was begun or restored; the phone is registered for push then. */
  const unconfirmed = useRef(false);

  const actions = useMemo(() => {
    const watch = () => {
      const mine = era.current;
      return () => era.current === mine;
    };
    const begin = () => {
      era.current += 1;
      return watch();
    };

    /** Takes over what the server has just sent. */
    const hold = (user: User, token?: string) => {
      deleting.current = false; // their account is still there
      setHeld((held) => ({ user: unlessSame(held.user, user), token: token ?? held.token }));
      if (unconfirmed.current) {
        unconfirmed.current = false;
        initializePushNotifications().catch((e) => logFailure('Push notification registration skipped:', e));
      }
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

    /** Nobody is signed in any more. After a 401, the client has already cleared its own copies. */
    const end = (why = text('auth:login.sessionEnded')) => {
      const whyEnded = leaving.current || deleting.current ? undefined : why;
      begin();
      deleting.current = false;
      unconfirmed.current = false;
      // A sign-in that ends halfway fails in words of its own.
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

      /** Only the server ends a session. When it can't be reached, the profile that was kept stands for the person. */
      async restore() {
        const stored = await secureStore.get(STORAGE_KEYS.AUTH_TOKEN);
        const cached = await profileStore.get(STORAGE_KEYS.USER_DATA);
        if (!stored || !cached) return;
        const known = withoutNulls<User>(JSON.parse(cached)); // an earlier version of the app kept them
        setInMemoryToken(stored);
        setHeld({ user: known, token: stored });
        unconfirmed.current = true;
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
          // Somebody who pressed the button must hear of it, also when the server only shrugs.
          if (!answer.token || !answer.user) throw new SessionError(text('auth:login.genericError'));
          await keepToken(answer.token);
          const user = await readProfile();
          if (!current()) return;
          unconfirmed.current = true;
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
          // Until its profile is there, the former building holds: what is saved meanwhile must land under its own name.
          const user = await readProfile(token);
          if (!current()) return;
          current = begin(); // for profiles that were asked for in the former building meanwhile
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
          deleting.current = !isRefused; // without an answer, nobody knows
          throw error;
        }
      },

      readUser,
      refreshUser,
      confirmUser,
    };
  }, []);

  // Before the splash is painted: where nothing is stored, it needn't be.
  useLayoutEffect(() => {
    setOnUnauthorized(actions.end);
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
