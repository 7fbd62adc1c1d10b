import { useEffect, useRef } from 'react';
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

/** Asks before the screen is left with unsaved changes. `useForm` does this by itself. */
export function useUnsavedChanges(dirty: boolean, question: LeaveQuestion = {}) {
  const navigation = useNavigation();
  const { key } = useRoute();
  /** Closes the open question. */
  const asked = useRef<AbortController>(undefined);

  usePreventRemove(dirty, async ({ data }) => {
    if (isLeavingUnasked(key)) {
      asked.current?.abort();
      return navigation.dispatch(data.action);
    }
    if (asked.current) return;
    stayOnPage();
    asked.current = new AbortController();
    const leaves = await askToLeave(question, asked.current.signal);
    asked.current = undefined;
    // A save that ended while the question was open may have closed the screen already.
    const isStillOpen = navigation.getState()?.routes.some((route) => route.key === key);
    if (leaves && isStillOpen) navigation.dispatch(data.action);
  });

  useEffect(() => () => asked.current?.abort(), []);
  useEffect(() => {
    if (!dirty || Platform.OS !== 'web') return;
    // Closing the tab, or going back from the first page that was opened in it, never reaches the navigator.
    const hold = (event: BeforeUnloadEvent) => event.preventDefault();
    window.addEventListener('beforeunload', hold);
    return () => window.removeEventListener('beforeunload', hold);
  }, [dirty]);
}
