import { useState } from 'react';
import { visitsAPI, type Visit } from '@/api/visits';
import { useTranslation } from '@/i18n/text';
import { toast } from '@/kit/feedback';
import { afterLostAnswer } from '@/kit/forms/lostAnswer';
import { useAction } from '@/kit/forms/useAction';
import { namesOf } from '../visit';

interface Options {
  /** Called with the visit as the server returned it. */
  onChange: (visit: Visit) => void;
  /** Loads the visit again and shows it. */
  reread: () => Promise<Visit | undefined>;
  onDone: () => void;
}

const withText = (text: string | undefined) => text?.trim() || undefined;

/** What a guard fills in and sends to let a visit in. */
export function useCheckIn(visit: Visit, { onChange, reread, onDone }: Options) {
  const { t } = useTranslation('security');
  /** Places in the list of visitors, in the order in which they were ticked. */
  const [ticks, setTicked] = useState<number[]>([]);
  const ticked = ticks.filter((at) => !visit.visitors[at]?.arrived);
  const [plates, setPlates] = useState<Record<number, string>>({});
  const [plate, setPlate] = useState(visit.plate ?? '');
  const [note, setNote] = useState('');
  const failure = {
    show: 'dialog',
    failureTitle: t('visitDetail.checkInErrorTitle'),
    failure: t('visitDetail.checkInError'),
    about: () => namesOf(visit.visitors),
  } as const;
  const namesAt = (positions: number[]) => namesOf(positions.flatMap((at) => visit.visitors[at] ?? []));

  /** After a failure the visit is loaded again first: the response may have got lost, or another guard was quicker. */
  const settled = async (answer: Promise<{ visit: Visit }>, isDone: (now: Visit) => boolean) => {
    try {
      return await answer;
    } catch (failure) {
      const rereading = reread();
      return afterLostAnswer(async () => {
        const now = await rereading;
        return now && isDone(now) && { visit: now };
      })(failure);
    }
  };
  const checkIn = (positions?: number[], visitorPlates?: Record<number, string>) =>
    settled(
      visitsAPI.checkIn(visit.qrToken ?? '', positions, withText(plate), visitorPlates, withText(note)),
      ({ status, visitors, plate: noted }) =>
        // Where a plate typed here is missing, it was another guard who let them in.
        positions
          ? positions.every((at) => visitors[at]?.arrived && (visitors[at].plate || !visitorPlates?.[at]))
          : status === 'CHECKED_IN' && (!!noted || !withText(plate)),
    );

  const single = useAction(() => checkIn(), {
    ...failure,
    success: t('visitDetail.checkInSuccess'),
    whenInFront: onDone,
  });

  const group = useAction(
    (arriving: number[]) => {
      const filled = arriving.flatMap((at) => (withText(plates[at]) ? [[at, withText(plates[at])]] : []));
      return checkIn(arriving, filled.length ? Object.fromEntries(filled) : undefined);
    },
    {
      ...failure,
      about: namesAt,
      done: (answer, arriving) => {
        const everybody = answer.visit.visitors.every(({ arrived }) => arrived);
        onChange(answer.visit);
        setNote('');
        setTicked([]);
        const told = t('visitDetail.registeredNames', { names: namesAt(arriving) });
        const next = t(everybody ? 'visitDetail.allArrived' : 'visitDetail.arrivalPartial');
        toast.success(`${told}. ${next}`, { duration: 5000 });
      },
    },
  );

  /** The guard reached the unit outside the app. */
  const otherwise = useAction(
    () => settled(visitsAPI.validateByAlternate(visit._id), ({ status }) => status === 'PENDING'),
    {
      ask: () => ({
        title: t('visitDetail.altValidateTitle'),
        message: t('visitDetail.altValidateConfirm'),
        confirmText: t('visitDetail.altValidateBtn'),
      }),
      ...failure,
      failureTitle: t('visitDetail.altValidateError'),
      success: t('visitDetail.altValidateSuccess'),
      done: (answer) => onChange(answer.visit),
    },
  );

  return {
    ticked,
    toggle: (at: number) => setTicked((was) => (was.includes(at) ? was.filter((each) => each !== at) : [...was, at])),
    plates,
    setPlateOf: (at: number, text: string) => setPlates((was) => ({ ...was, [at]: text })),
    plate,
    setPlate,
    note,
    setNote,
    checkIn: single.run,
    checkInTicked: () => group.run(ticked),
    validateOtherwise: otherwise.run,
    busy: single.busy || group.busy || otherwise.busy,
  };
}

export type CheckIn = ReturnType<typeof useCheckIn>;
