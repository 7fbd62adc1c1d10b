import { beforeSending } from '@/api/client';
import { eventsAPI, type Event } from '@/api/events';
import { reservationsAPI } from '@/api/reservations';
import { useTranslation } from '@/i18n/text';
import { showMessage } from '@/kit/feedback';
import { afterLostAnswer } from '@/kit/forms/lostAnswer';
import { ThoughtBetter, useAction } from '@/kit/forms/useAction';
import { toAsyncDataError } from '@/kit/loading/asyncDataError';
import { costOf } from '../standing';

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

  /** Registers the unit, or changes how many come, if the event still is what the page says. */
  const comeWith = async (shown: Event, count: number) => {
    const { _id, description } = shown;
    const current = await beforeSending(eventsAPI.getById(_id));
    const { event } = current;
    // Somebody else of the unit has registered it meanwhile, or taken it off the list.
    if (!!event.isRegistered !== !!shown.isRegistered) return current;
    const cost = costOf(event, t);
    if (cost !== costOf(shown, t)) {
      onChanged(event);
      // A dialog: the second press of somebody in a hurry would accept what they haven't read.
      const name = description || t('eventFallback');
      void showMessage(t('detail.registerErrorTitle'), t('detail.costChanged', { name, cost }));
      throw new ThoughtBetter();
    }
    return change(_id, eventsAPI.register(_id, count), (now) => !!now.isRegistered && now.myPeopleCount === count);
  };
  const register = useAction(comeWith, {
    about,
    done: show,
    success: ({ event: { isRegistered, myPeopleCount: count } }, before, sent) => {
      if (!isRegistered) return null; // the page offers it again
      if (count !== sent) return t(count === 1 ? 'detail.registeredOne' : 'detail.registeredMany', { count });
      return t(before.isRegistered ? 'detail.updatedToast' : 'detail.registeredToast');
    },
    failure: failed(t('detail.registerErrorTitle')),
  });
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
