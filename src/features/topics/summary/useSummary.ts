/*
 * Holds the state of the digest card: the last answer, whether it is open, and which error to
 * show. The digest loads through `fetch(false)`; `generate` calls `fetch(true)` and, on success,
 * puts its result in the place of the loaded one. A failed generation leaves the loaded answer as
 * it was.
 */
import { useState } from 'react';
import type { AiSummaryResponse } from '@/api/topics';
import { useTranslation } from '@/i18n/text';
import { useAction } from '@/kit/forms/useAction';
import { answerOf, type AsyncDataError } from '@/kit/loading/asyncDataError';
import { useAsyncData } from '@/kit/loading/useAsyncData';

/** Loads the last digest or, with `refresh`, has a new one generated. */
export type FetchSummary = (refresh: boolean) => Promise<AiSummaryResponse>;

const DAY = 24 * 3_600_000;
/**
 * Without a date an answer counts as fresh. At exactly 24 hours it no longer does.
 */
const isFresh = ({ generatedAt }: AiSummaryResponse) => !generatedAt || Date.now() - Date.parse(generatedAt) < DAY;

/** Loads and generates the digest. One older than a day starts collapsed. */
export function useSummary(fetch: FetchSummary) {
  const { t } = useTranslation('components');
  // Undefined until a person or a generation decides; until then `isOpen` follows the digest's
  // age.
  const [opened, setOpened] = useState<boolean>();
  const load = useAsyncData(() => fetch(false), [], { reloadOnFocus: false });
  const { data: answer, loading } = load;

  const reasonOf = ({ cause, said }: AsyncDataError) => {
    return answerOf<AiSummaryResponse>(cause)?.aiDisabled ? t('aiSummary.disabled') : (said ?? t('aiSummary.error'));
  };
  const generate = useAction(() => fetch(true), {
    show: 'inline',
    failure: reasonOf,
    done: (made) => {
      load.setData(made);
      setOpened(true);
    },
  });
  // A failed load matters only while there is no answer and none is being generated.
  const isUnread = load.error && !answer && !generate.busy;
  return {
    answer,
    loading,
    generate,
    error: generate.error ?? (isUnread ? reasonOf(load.error!) : null),
    isOpen: opened ?? (!answer || isFresh(answer)),
    setOpen: setOpened,
  };
}
