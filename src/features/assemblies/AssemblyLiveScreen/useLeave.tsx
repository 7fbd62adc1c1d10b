/*
 * Keeps the navigation header in step with the live data and runs the request to leave. The title
 * and the right to leave are derived from live in each render, and an effect hands them to the
 * navigator together with the button. The button calls run, which sends the request and has the
 * screen go back.
 */
import { useLayoutEffect } from 'react';
import { assemblyAPI } from '@/api/assembly';
import { useTranslation } from '@/i18n/text';
import { useAction } from '@/kit/forms/useAction';
import { HeaderTitle } from '@/kit/layout/HeaderTitle';
import { toAsyncDataError } from '@/kit/loading/asyncDataError';
import type { ScreenProps } from '@/kit/routing/screens';
import { useAuth } from '@/session/session';
import { isAttending } from '../assembly';
import { LeaveButton } from './LeaveButton';
import type { Live } from './live';

/** Sets the live screen's header: the assembly's title and, for those who have joined, the button to leave. */
export function useLeave({ navigation, route }: ScreenProps<'AssemblyLive'>, live?: Live) {
  const { t } = useTranslation('assemblies');
  const { user } = useAuth();
  // Swallowing the 400 makes the action end as a success, so the person is taken back as after an
  // ordinary leave. Any other failure is thrown on and reported.
  const { run, busy } = useAction(
    () =>
      assemblyAPI.leave(route.params.assemblyId).catch((failure) => {
        if (toAsyncDataError(failure).status !== 400) throw failure; // 400: they have left already, on another phone
      }),
    {
      ask: () => ({
        title: t('live.confirmLeaveTitle'),
        message: t('live.confirmLeaveMsg'),
        confirmText: t('live.leaveConfirm'),
        destructive: true,
      }),
      repeatable: true,
      about: () => live?.assembly.title,
      failure: () => t('live.leaveError'),
      whenInFront: () => navigation.goBack(),
    },
  );

  const title = live?.assembly.title || t('live.titleFallback');
  // False until the data is there. isAttending is reached only with a loaded assembly, thanks to
  // the && before it.
  const canLeave = live?.assembly.status === 'IN_PROGRESS' && isAttending(live.attendance, user?._id);
  // The navigator draws the button, not this screen, so a new busy state reaches it just by
  // setting the options again. A layout effect does so before the screen is painted.
  useLayoutEffect(() => {
    navigation.setOptions({
      title,
      headerTitle: HeaderTitle,
      headerRight: canLeave ? () => <LeaveButton busy={busy} onPress={run} /> : undefined,
    });
  }, [navigation, title, canLeave, busy, run, t]);
}
