import { useState } from 'react';
import type { Visit } from '../../../api/records';
import { visitsAPI } from '../../../api/visits';
import { useTranslation } from '../../../i18n/text';
import { toast } from '../../../kit/feedback';
import { useAction } from '../../../kit/useAction';

interface Options {
  /** What the server answered is what is shown. */
  onChange: (visit: Visit) => void;
  onDone: () => void;
}

const withText = (text: string | undefined) => text?.trim() || undefined;

/** What a guard fills in and sends to let a visit in. */
export function useCheckIn(visit: Visit, { onChange, onDone }: Options) {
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
  } as const;

  const pass = visit.qrToken ?? '';
  /** After a lost answer, or when somebody else was quicker, the page shows how the visit stands by now. */
  const lookAgain = (failure: unknown) => {
    visitsAPI.validateQR(pass).then(
      (answer) => answer.visit && onChange(answer.visit),
      () => undefined,
    );
    throw failure;
  };

  const checkIn = (positions?: number[], visitorPlates?: Record<number, string>) =>
    visitsAPI.checkIn(pass, positions, withText(plate), visitorPlates, withText(note)).catch(lookAgain);

  const single = useAction(() => checkIn(), {
    ...failure,
    success: t('visitDetail.checkInSuccess'),
    whenInFront: onDone,
  });

  const group = useAction(
    () => {
      const filled = ticked.flatMap((at) => (withText(plates[at]) ? [[at, withText(plates[at])]] : []));
      return checkIn(ticked, filled.length ? Object.fromEntries(filled) : undefined);
    },
    {
      ...failure,
      done: (answer) => {
        const names = ticked.map((at) => visit.visitors[at]?.name).filter(Boolean);
        const everybody = answer.visit.visitors.every(({ arrived }) => arrived);
        onChange(answer.visit);
        setNote('');
        setTicked([]);
        setPlates({});
        const told = t('visitDetail.registeredNames', { names: names.join(', ') });
        const next = t(everybody ? 'visitDetail.allArrived' : 'visitDetail.arrivalPartial');
        toast.success(`${told}. ${next}`, { duration: 5000 });
      },
    },
  );

  /** The guard reached the unit outside the app. */
  const otherwise = useAction(() => visitsAPI.validateByAlternate(visit._id).catch(lookAgain), {
    ask: () => ({
      title: t('visitDetail.altValidateTitle'),
      message: t('visitDetail.altValidateConfirm'),
      confirmText: t('visitDetail.altValidateBtn'),
    }),
    ...failure,
    failureTitle: t('visitDetail.altValidateError'),
    success: t('visitDetail.altValidateSuccess'),
    done: (answer) => onChange(answer.visit),
  });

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
    checkInTicked: group.run,
    validateOtherwise: otherwise.run,
    busy: single.busy || group.busy || otherwise.busy,
  };
}

export type CheckIn = ReturnType<typeof useCheckIn>;
