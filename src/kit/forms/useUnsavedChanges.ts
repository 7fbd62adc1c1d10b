import { useCallback, useEffect, useRef } from 'react';
import { Platform } from 'react-native';
import { useNavigation, usePreventRemove, useRoute } from '@react-navigation/native';
import { text } from '@/i18n/text';
import { confirm, type Confirmation } from '../feedback';
import { stayOnPage } from '../layout/browserBack';
import { isLeavingUnasked } from './leaving';

export type LeaveQuestion = Pick<Partial<Confirmation>, 'title' | 'message' | 'confirmText' | 'cancelText'>;

const askToLeave = ({ title, message, confirmText, cancelText }: LeaveQuestion, signal: AbortSignal) =>
  confirm({
    signal,
    title: title ?? text('common:unsaved.title'),
    message: message ?? text('common:unsaved.message'),
    confirmText: confirmText ?? text('common:unsaved.leave'),
    cancelText: cancelText ?? text('common:unsaved.stay'),
    destructive: true,
  });

interface Departure {
  /** Leaves without the question, and before this returns. */
  bypass: boolean;
  ask: () => Promise<boolean>;
  leave: () => void;
}

/** Resolves to whether it left. */
export async function resolveUnsavedLeave({ bypass, ask, leave }: Departure): Promise<boolean> {
  const leaves = bypass || (await ask());
  if (leaves) leave();
  return leaves;
}

/**
 * Asks before the screen is left with unsaved changes. `useForm` does this by itself.
 *
 * While changes are being sent, nothing is asked, as that goes on whatever page is open: pass them as `isSending` instead.
 * Only a browser still warns then, before it closes or reloads the whole app.
 *
 * A form that saves without `useForm` or `useAction` calls `allowLeave` before it closes its screen: nothing is asked
 * then, until the form was clean and is edited again.
 */
export function useUnsavedChanges(dirty: boolean, question: LeaveQuestion = {}, isSending = false) {
  const navigation = useNavigation();
  const { key } = useRoute();
  /** Closes the open question. */
  const asked = useRef<AbortController>(undefined);
  const mayLeave = useRef(false);

  const ask = async () => {
    stayOnPage();
    asked.current = new AbortController();
    const leaves = await askToLeave(question, asked.current.signal);
    asked.current = undefined;
    // A save that ended while the question was open may have closed the screen already.
    return leaves && !!navigation.getState()?.routes.some((route) => route.key === key);
  };
  usePreventRemove(dirty, async ({ data }) => {
    const bypass = mayLeave.current || isLeavingUnasked(key);
    if (bypass) asked.current?.abort();
    else if (asked.current) return;
    await resolveUnsavedLeave({ bypass, ask, leave: () => navigation.dispatch(data.action) });
  });

  useEffect(() => () => asked.current?.abort(), []);
  useEffect(() => {
    if (!dirty) mayLeave.current = false;
  }, [dirty]);
  const isWarned = Platform.OS === 'web' && (dirty || isSending);
  useEffect(() => {
    if (!isWarned) return;
    // Closing the tab, or going back from the first page that was opened in it, never reaches the navigator.
    const hold = (event: BeforeUnloadEvent) => {
      if (!mayLeave.current) event.preventDefault();
    };
    window.addEventListener('beforeunload', hold);
    return () => window.removeEventListener('beforeunload', hold);
  }, [isWarned]);

  return {
    allowLeave: useCallback(() => {
      mayLeave.current = true;
    }, []),
  };
}
