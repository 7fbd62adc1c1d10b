/*
 * Loads a statement with its report and builds the four actions on it: change the month, save the
 * notes, publish and delete. The typed notes are kept apart from the stored ones, and the
 * difference between them decides whether there is something to save. Updates and publishing go
 * through one helper that, after a lost response, reads the statement again to see whether the
 * change was made. The busy flags of all actions are joined for the screen to block its controls.
 */
import { useState } from 'react';
import { financialStatementAPI, type FinancialStatement } from '@/api/financialStatement';
import { useTranslation } from '@/i18n/text';
import { afterLostAnswer } from '@/kit/forms/lostAnswer';
import { useAction } from '@/kit/forms/useAction';
import { useUnsavedChanges } from '@/kit/forms/useUnsavedChanges';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { isPublished, periodOf } from '../status';

/** An income statement, and all that can be done to it before its report is published. One action at a time. */
export function useReview(statementId: string, goBack: () => void) {
  const { t } = useTranslation('adminOps');
  const load = useAsyncData(async () => {
    // Both requests run side by side, and if one fails the whole load fails. So there is never a
    // statement without its report's answer.
    const [statement, html] = await Promise.all([
      financialStatementAPI.getDetail(statementId),
      financialStatementAPI.getHtml(statementId),
    ]);
    return { statement, html };
  }, [statementId]);
  const statement = load.data?.statement;

  const stored = statement?.adminNotes ?? '';
  /** What is being typed. Undefined while the stored notes are shown. */
  const [written, write] = useState<string>();
  // An emptied field is '' and must stay empty, which is why only undefined falls back to the
  // stored notes.
  const notes = written ?? stored;
  const isChanged = !!statement && notes !== stored;

  const about = () => (statement ? periodOf(statement) : '');
  /** Succeeds also where the server has made the change and only its response got lost. */
  const settle = (change: Promise<unknown>, isDone: (now: FinancialStatement) => boolean) =>
    change.catch(afterLostAnswer(async () => isDone(await financialStatementAPI.getDetail(statementId))));
  // Compared without outer spaces, so 'Paid ' counts as stored if the server has 'Paid'. Missing
  // notes count as empty.
  const storeNotes = () =>
    settle(
      financialStatementAPI.update(statementId, { adminNotes: notes }),
      ({ adminNotes = '' }) => adminNotes.trim() === notes.trim(),
    );
  const storeMonth = (closingMonth: number) =>
    settle(financialStatementAPI.update(statementId, { closingMonth }), (now) => now.closingMonth === closingMonth);

  // The month decides what the totals include, so the report has to be loaded again after a
  // change.
  const changeMonth = useAction(storeMonth, {
    failure: t('financialStatements.detail.saveError'),
    about,
    done: load.reloadQuietly,
  });
  const saveNotes = useAction(storeNotes, {
    failure: t('financialStatements.detail.saveError'),
    about,
    success: t('financialStatements.detail.notesSaved'),
    done: () => {
      // The stored notes are replaced before the typed ones are dropped. Otherwise the field would
      // fall back to the former text until the reload has ended.
      load.setData((was) => was && { ...was, statement: { ...was.statement, adminNotes: notes } });
      write(undefined);
      return load.reloadQuietly(); // the notes are a part of the report
    },
  });
  const publish = useAction(
    async (_: FinancialStatement) => {
      // Unsaved notes go first, so that the published report has them. If storing them fails, the
      // error ends the action here and nothing is published.
      if (isChanged) await storeNotes();
      await settle(financialStatementAPI.publish(statementId), isPublished);
    },
    {
      ask: (draft) => ({
        title: t('financialStatements.detail.publishConfirmTitle'),
        message: t('financialStatements.detail.publishConfirmMessage', { period: periodOf(draft) }),
        confirmText: t('financialStatements.detail.publish'),
      }),
      success: (_, draft) => t('financialStatements.detail.published', { period: periodOf(draft) }),
      show: 'dialog',
      failureTitle: t('financialStatements.detail.publishError'),
      failure: t('financialStatements.tryAgain'),
      about,
      whenInFront: goBack,
    },
  );
  const remove = useAction((_: FinancialStatement) => financialStatementAPI.delete(statementId), {
    ask: (one) => ({
      title: t('financialStatements.deleteConfirmTitle'),
      message: t('financialStatements.deleteConfirmMessage', { period: periodOf(one) }),
      confirmText: t('common.delete'),
      destructive: true,
    }),
    repeatable: true,
    success: (_, one) => t('financialStatements.deleted', { period: periodOf(one) }),
    show: 'dialog',
    failureTitle: t('financialStatements.deleteError'),
    failure: t('financialStatements.tryAgain'),
    about,
    whenInFront: goBack,
  });

  const saving = changeMonth.busy || saveNotes.busy;
  const busy = saving || publish.busy || remove.busy;
  // At most one of the two flags is true: changed notes while nothing runs, or changed notes
  // during an action.
  useUnsavedChanges(isChanged && !busy, {}, isChanged && busy);
  return { load, notes, write, isChanged, changeMonth, saveNotes, publish, remove, saving, busy };
}
