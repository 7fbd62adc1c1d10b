/*
 * Holds the form for a single routine and sends it by way of useSendOnce, which gets the list of
 * routines and the means to recognise the sent one in it. The description is trimmed before it is
 * checked and before it is sent.
 */
import { gymAPI } from '@/api/gym';
import type { FilePart } from '@/api/multipart';
import { useTranslation } from '@/i18n/text';
import { useForm } from '@/kit/forms/useForm';
import { useSendOnce } from '@/kit/forms/useSendOnce';

const EMPTY = { description: '', photos: [] as readonly FilePart[] };
/**
 * Counted after trimming: seven letters and a space are refused, eight letters pass.
 */
const SHORTEST = 8;

interface Wish {
  description: string;
  photo?: FilePart;
}

/** Has a routine generated from a description, and from a photo where it is for another place than the gym. */
export function useNewRoutine(reload: () => Promise<void>) {
  const { t } = useTranslation('gym');
  const make = useSendOnce({
    kind: 'gym routine',
    send: ({ description, photo }: Wish) => gymAPI.generateCustomRoutine(description, photo),
    list: gymAPI.listRoutines,
    // The sent description is the trimmed one, because the form trims it before it calls make.
    isSame: (routine, sent) => routine.description === sent.description,
    madeAt: ({ updatedAt }) => updatedAt,
    nameOf: ({ description = '' }) => description,
  });
  const form = useForm(EMPTY, {
    check: ({ description }) => ({ description: description.trim().length < SHORTEST && t('admin.customNeedDesc') }),
    // Just the first photo is sent; with an empty list, photo is undefined.
    send: ({ description, photos: [photo] }) => make({ description: description.trim(), photo }),
    failure: t('admin.actionFail'),
    about: ({ description }) => description,
    success: t('admin.customDone'),
    done: () => {
      // Emptied before the reload starts, so the fields don't keep the sent text while the list is
      // loading.
      form.fill(EMPTY);
      return reload();
    },
    leave: false,
  });
  return form;
}
export type NewRoutine = ReturnType<typeof useNewRoutine>;
