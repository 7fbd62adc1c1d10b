import { useCallback, useEffect, useRef } from 'react';
import { Platform } from 'react-native';
import { useNavigation, usePreventRemove, useRoute } from '@react-navigation/native';
import { text } from '@/i18n/text';
import { confirm, type Confirmation } from '../feedback';
import { stayOnPage } from '../layout/browserBack';
import { isLeavingUnasked } from './leaving';

export type LeaveQuestion = Pick<Partial<Confirmation>, 'title' | 'message' | 'confirmText' | 'cancelText'>;

interface Departure {
  bypass: boolean;
  ask: () => Promise<boolean>;
  leave: () => void;
}

/** Whether the departure took place. */
export async function resolveUnsavedLeave({ bypass, ask, leave }: Departure): Promise<boolean> {
  const leaves = bypass || (await ask());
  if (leaves) leave();
  return leaves;
}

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
  const bypass = useRef(false);
  /** The question on screen; it goes when a save has closed the form meanwhile. */
  const asked = useRef<AbortController>(undefined);

  usePreventRemove(dirty, ({ data }) => {
    const unasked = bypass.current || isLeavingUnasked(key);
    if (unasked) asked.current?.abort();
    else if (asked.current) return;
    else stayOnPage();
    const isStillOpen = () => navigation.getState()?.routes.some((route) => route.key === key);
    void resolveUnsavedLeave({
      bypass: unasked,
      ask: async () => {
        asked.current = new AbortController();
        const leaves = await askToLeave(question, asked.current.signal);
        asked.current = undefined;
        return leaves;
      },
      // A save that ended while the question was open has closed the screen already.
      leave: () => isStillOpen() && navigation.dispatch(data.action),
    });
  });

  useEffect(() => () => asked.current?.abort(), []);
  useEffect(() => {
    if (!dirty) {
      bypass.current = false;
      return;
    }
    if (Platform.OS !== 'web') return;
    // Closing the tab or going back from a page opened cold never reaches the navigator.
    const hold = (event: BeforeUnloadEvent) => event.preventDefault();
    window.addEventListener('beforeunload', hold);
    return () => window.removeEventListener('beforeunload', hold);
  }, [dirty]);

  /** The form's next step away is not questioned. */
  const allowLeave = useCallback(() => {
    bypass.current = true;
  }, []);
  return { allowLeave };
}
