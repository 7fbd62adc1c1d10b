/*
 * Provides the two changes a report can go through, a step to the next status and a change of its
 * linked topic, each wrapped in `useAction` with its question and its messages. Both send their
 * request through `settle`, together with a test that tells from a report whether the change has
 * arrived. The topic change first reads the report afresh, so that it doesn't overwrite a
 * colleague's choice.
 */
import { beforeSending } from '@/api/client';
import type { ReportStatus } from '@/api/enums';
import { idOf, recordOf } from '@/api/refs';
import { reportAPI, type Report } from '@/api/report';
import type { Topic } from '@/api/topics';
import { useTranslation, type NameIn } from '@/i18n/text';
import { useAction } from '@/kit/forms/useAction';
import { outOfDate } from '@/kit/loading/asyncDataError';
import type { Settle } from '../../settle';
import { reportIn, type ReportAnswer } from '../answers';

interface Step {
  to: ReportStatus;
  label: NameIn<'reports', 'detail.actions'>;
}
/** The step that leads from each status to the next. There is no way back. */
export const STEPS: Partial<Record<ReportStatus, Step>> = {
  ABIERTO: { to: 'EN_PROCESO', label: 'takeCase' },
  EN_PROCESO: { to: 'RESUELTO', label: 'markResolved' },
  RESUELTO: { to: 'CERRADO', label: 'closeReport' },
};

export type SettleReport = Settle<ReportAnswer, Report>;

/** The actions on a report, with their questions and messages. */
export function useHandling(report: Report, settle: SettleReport) {
  const { t } = useTranslation('reports');
  const about = () => report.description;
  // The cast just satisfies the typed keys; any status can come in, and one without a translation
  // is shown as its code. Topic statuses are labelled through it too.
  const labelOf = (status: string) => t(`status.${status}` as 'status.ABIERTO', { defaultValue: status });

  const takeStep = ({ to }: Step) => settle(reportAPI.updateStatus(report._id, to), ({ status }) => status === to);
  const step = useAction(takeStep, {
    // Closing is the one step that asks first, as STEPS offers nothing after CERRADO. The other
    // steps return null and go ahead without a question.
    ask: ({ to }) =>
      to === 'CERRADO'
        ? {
            title: t('detail.closeConfirm.title'),
            message: t('detail.closeConfirm.message'),
            confirmText: t('detail.closeConfirm.confirm'),
            destructive: true,
          }
        : null,
    about,
    success: (_, { to }) =>
      t(`detail.statusToast.${to as 'CERRADO'}`, {
        defaultValue: t('detail.alerts.statusUpdated', { status: labelOf(to) }),
      }),
    failure: t('detail.alerts.updateStatusError'),
  });

  /** `former` is the topic that the question was about: a colleague may have chosen another one since. */
  const linkTo = async (topic: Topic | null, former: string) => {
    // Reduces the link to an id, so that a bare id and a full topic record compare as equal.
    const topicOf = ({ linkedTopicId }: Report) => idOf(linkedTopicId);
    const now = topicOf(reportIn(await beforeSending(reportAPI.getById(report._id))));
    // Say the question was about A and the user chose C. If the report now has A, the change goes
    // on; if it has C already, it goes on too, as the result is the same; if it has B, it stops as
    // out of date.
    if (now !== former && now !== idOf(topic)) throw outOfDate(t('detail.linkError'));
    return settle(reportAPI.setTopic(report._id, topic && topic._id), (record) => topicOf(record) === idOf(topic));
  };
  // Undefined if the topic came as a bare id. The question then can't name the former topic:
  // linking uses the plain wording and unlinking an empty title.
  const current = recordOf(report.linkedTopicId);
  const setTopic = useAction(linkTo, {
    ask: (topic) => {
      if (!topic) {
        return {
          title: t('detail.unlinkConfirmTitle'),
          message: t('detail.unlinkConfirmMsg', { title: current?.title ?? '' }),
          confirmText: t('detail.unlinkTopic'),
          destructive: true,
        };
      }
      const values = { title: topic.title, status: labelOf(topic.status) };
      return {
        title: t('detail.linkConfirmTitle'),
        message: current
          ? t('detail.changeConfirmMsg', { ...values, from: current.title })
          : t('detail.linkConfirmMsg', values),
        confirmText: t('detail.linkConfirm'),
      };
    },
    about,
    success: (_, topic) => t(topic ? 'detail.linkSuccess' : 'detail.unlinkSuccess'),
    failure: t('detail.linkError'),
  });

  // `run` is replaced so that callers pass just the topic, or null to unlink. The id linked at the
  // moment of the call is added as `former`, before the question is asked and anything can change.
  return {
    labelOf,
    step,
    setTopic: { ...setTopic, run: (topic: Topic | null) => setTopic.run(topic, idOf(report.linkedTopicId)) },
  };
}
