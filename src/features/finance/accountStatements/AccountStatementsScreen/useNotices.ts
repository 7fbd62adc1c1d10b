/*
 * Sends the notice of an account statement to all owners or to the debtors only, after a question.
 * The notify call goes through `useSendOnce`, which can look for an earlier notice among the
 * statements themselves, and that goes through `useAction`, which adds the question, the busy key
 * and the messages. Both an answer and a listed statement are turned into a `Sent`, and its marks
 * go back to the caller through `change`.
 */
import { accountStatementAPI, type AccountStatement, type StatementNotice } from '@/api/accountStatement';
import { formatDate } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { useAction } from '@/kit/forms/useAction';
import { useSendOnce, WHILE_TRYING } from '@/kit/forms/useSendOnce';

export type Audience = 'ALL' | 'DEBTORS';
interface Fields {
  statementId: string;
  audience: Audience;
}
type Marks = Pick<AccountStatement, 'notifiedAllAt' | 'notifiedDebtorsAt'>;
/** A notice that was sent. `owners` and `units` are missing when the response got lost: the list doesn't hold them. */
interface Sent extends Fields, Partial<Pick<StatementNotice, 'owners' | 'units'>> {
  _id: string;
  sentAt?: string;
  marks: Marks;
}

/**
 * Takes the time from the mark of the audience asked for: with only `notifiedAllAt` set, a
 * `DEBTORS` notice has no `sentAt`, though its marks still hold `notifiedAllAt`. A null mark
 * becomes undefined.
 */
function sentOf({ notifiedAllAt, notifiedDebtorsAt }: Marks, { statementId, audience }: Fields): Sent {
  const sentAt = (audience === 'ALL' ? notifiedAllAt : notifiedDebtorsAt) ?? undefined;
  // A mark that is missing here must not erase the statement's.
  const marks = { ...(notifiedAllAt && { notifiedAllAt }), ...(notifiedDebtorsAt && { notifiedDebtorsAt }) };
  // The id is made up of statement, audience and time, so a later notice to the same audience gets
  // another one.
  return { _id: `${statementId} ${audience} ${sentAt}`, statementId, audience, sentAt, marks };
}

/** Notifies owners of what they owe: each notice is sent once, however often it is tried. */
export function useNotices(change: (id: string, marks: Marks) => void) {
  const { t } = useTranslation('adminOps');
  const send = useSendOnce({
    kind: 'account statement notice',
    send: async (fields: Fields): Promise<Sent> => {
      const { owners, units, ...marks } = await accountStatementAPI.notify(fields.statementId, fields.audience);
      return { ...sentOf(marks, fields), owners, units };
    },
    // Without counts there is no record to take from the answer.
    recordIn: (sent) => (sent.owners === undefined ? undefined : sent),
    // Two entries come from each statement, also for an audience that was never notified: 3
    // statements give 6, those without a mark having no `sentAt`.
    list: async () =>
      (await accountStatementAPI.getAll()).flatMap((statement) =>
        (['ALL', 'DEBTORS'] as const).map((audience) => sentOf(statement, { statementId: statement._id, audience })),
      ),
    isSame: (notice, sent) => notice.statementId === sent.statementId && notice.audience === sent.audience,
    madeAt: ({ sentAt }) => sentAt,
    about: ({ statementId, audience }) => `${statementId} ${audience}`,
    triedFor: WHILE_TRYING,
  });
  return useAction(({ _id }: AccountStatement, audience: Audience) => send({ statementId: _id, audience }), {
    // Holds the audience too, so that the two notices of one statement are told apart while one is
    // being sent.
    busyKey: ({ _id }, audience) => `${_id}:${audience}`,
    ask: ({ periodLabel: period }, audience) =>
      audience === 'ALL'
        ? {
            title: t('statements.list.notify.allConfirmTitle'),
            message: t('statements.list.notify.allConfirmMessage', { period }),
            confirmText: t('statements.list.notify.send'),
          }
        : {
            title: t('statements.list.notify.debtorsConfirmTitle'),
            message: t('statements.list.notify.debtorsConfirmMessage', { period }),
            confirmText: t('statements.list.notify.send'),
          },
    about: ({ periodLabel }) => periodLabel,
    done: (notice, { _id }) => notice && change(_id, notice.marks),
    success: (notice, _, audience) => {
      // Counts are known only from an answer. Otherwise the message names the date of the mark, or
      // the present moment where there is none.
      const { owners, units, sentAt = new Date() } = notice ?? {};
      if (owners !== undefined) return t('statements.list.notify.done', { owners, units });
      const told = audience === 'ALL' ? 'statements.list.notify.allSentAt' : 'statements.list.notify.debtorsSentAt';
      return t(told, { date: formatDate(sentAt) });
    },
    failure: t('statements.list.notify.error'),
  });
}
