import { eventsAPI, type Event } from '@/api/events';
import { reservationsAPI } from '@/api/reservations';
import { useTranslation } from '@/i18n/text';
import { afterLostAnswer } from '@/kit/forms/lostAnswer';
import { useAction } from '@/kit/forms/useAction';
import { toAsyncDataError } from '@/kit/loading/asyncDataError';

interface Options {
  onChanged: (event: Event) => void;
  onUnregistered: () => void;
  onCancelled: () => void;
}

/** The actions on an event's page: registering, dropping out, changing how many come, cancelling the event. */
export function useEventActions({ onChanged, onUnregistered, onCancelled }: Options) {
  const { t } = useTranslation('events');
  const about = ({ description }: Event) => description;
  const failed = (what: string) => `${what}. ${t('detail.tryAgain')}`;

  /** Gives the event after a change, also where only the answer got lost. */
  const change = (id: string, work: Promise<{ event: Event }>, isDone: (event: Event) => boolean) =>
    work.catch(
      afterLostAnswer(async () => {
        const now = await eventsAPI.getById(id);
        return isDone(now.event) && now;
      }),
    );
  const show = ({ event }: { event: Event }) => onChanged(event);

  const register = useAction(
    ({ _id }: Event, count: number) =>
      change(_id, eventsAPI.register(_id, count), (now) => !!now.isRegistered && now.myPeopleCount === count),
    {
      about,
      done: show,
      success: (_, before) => t(before.isRegistered ? 'detail.updatedToast' : 'detail.registeredToast'),
      failure: failed(t('detail.registerErrorTitle')),
    },
  );
  const unregister = useAction(({ _id }: Event) => change(_id, eventsAPI.unregister(_id), (now) => !now.isRegistered), {
    ask: ({ description }) => ({
      title: t('detail.unregisterConfirmTitle', { name: description || t('eventFallback') }),
      message: t('detail.unregisterConfirmMsg'),
      confirmText: t('detail.unregister'),
      cancelText: t('detail.keep'),
      destructive: true,
    }),
    about,
    done: (answer) => {
      show(answer);
      onUnregistered();
    },
    success: t('detail.unregistered'),
    failure: failed(t('detail.unregisterErrorTitle')),
  });
  const updateOwn = useAction(
    ({ _id }: Event, count: number) =>
      change(_id, eventsAPI.updateOwnParticipants(_id, count), (now) => now.ownUnitParticipants === count),
    { about, done: show, success: t('detail.participantsUpdated'), failure: failed(t('detail.updateErrorTitle')) },
  );
  const cancel = useAction(
    ({ _id }: Event) => {
      const isGone = () =>
        eventsAPI.getById(_id).then(
          () => false,
          (failure) => toAsyncDataError(failure).kind === 'notFound',
        );
      return reservationsAPI.cancel(_id).catch(afterLostAnswer(isGone));
    },
    {
      ask: () => ({
        title: t('detail.cancelConfirmTitle'),
        message: t('detail.cancelConfirmMsg'),
        confirmText: t('detail.cancelEvent'),
        cancelText: t('detail.keep'),
        destructive: true,
      }),
      about,
      success: t('detail.eventCancelledToast'),
      failure: `${t('detail.cancelError')} ${t('detail.tryAgain')}`,
      whenInFront: onCancelled,
    },
  );
  return {
    register,
    unregister,
    updateOwn,
    cancel,
    /** Whether any of them runs: only one may at a time. */
    busy: [register, unregister, updateOwn, cancel].some((action) => action.busy),
  };
}

export type EventActions = ReturnType<typeof useEventActions>;
