/*
 * Applies changes to a report and lets people know of them. A change of status goes through
 * `moveTo`, then `say`, then `add`, which stores the message, resets who has seen the report and
 * emits to its readers. The notice to the reporter comes after that and is separate from the emit.
 * Statuses chosen by hand and those that come from a topic share this path, so both leave the same
 * kind of trace in the thread. Unlinking is the exception: it emits, but leaves the thread as it
 * is.
 */
import type { ReportStatus } from '@/api/enums';
import type { Topic } from '@/api/topics';
import { newId, type Me, type Tools } from '../../domain';
import { isOpen, reportsOfTopic, TAKEN, type StoredReport } from './records';

const OFFICE = 'La administración';

/**
 * `title` heads the notice to the reporter, while `note` is the text that stays in the thread.
 */
const STEPS: Record<ReportStatus, { title: string; note: string }> = {
  ABIERTO: { title: 'Tu reporte está abierto', note: 'El reporte está abierto.' },
  EN_PROCESO: { title: 'Tu reporte está en proceso', note: `${OFFICE} ${TAKEN}` },
  RESUELTO: { title: 'Tu reporte está resuelto', note: 'El reporte quedó resuelto.' },
  CERRADO: { title: 'Tu reporte se cerró', note: 'El reporte se cerró.' },
};

type Entry = StoredReport['messages'][number];

/** A topic that reports are linked to. */
type Governing = Pick<Topic, '_id' | 'status'>;

/** Changes reports. Each change adds a message to the report's thread and notifies those concerned. */
export function createHandling({ store, clock, emit, notify }: Pick<Tools, 'store' | 'clock' | 'emit' | 'notify'>) {
  const tellReaders = ({ _id: reportId, propertyId, reporterId }: StoredReport) => {
    const staff = store.peopleOf(propertyId, ['ADMIN', 'SECURITY']).map((each) => each._id);
    // The set keeps a reporter who is also staff from being listed twice. A report without a
    // reporter goes to staff alone.
    const readers = [...new Set([...staff, ...(reporterId ? [reporterId] : [])])];
    emit({ user: readers, property: propertyId }, 'reportNewMessage', { reportId });
  };
  const add = (report: StoredReport, message: Entry, by: Me) => {
    report.messages.push(message);
    // Replaces the list instead of adding to it: whoever had seen the report before has news
    // again, except the author of this change.
    report.seenBy = [by._id];
    tellReaders(report);
  };

  const tellReporter = ({ _id: reportId, propertyId, reporterId }: StoredReport, title: string, message: string) =>
    reporterId &&
    notify(
      { user: reporterId, property: propertyId },
      { type: 'REPORT_MESSAGE', title, message, data: { reportId }, preference: 'reports' },
    );

  const say = (report: StoredReport, title: string, content: string, by: Me, taker?: string) => {
    add(report, { _id: newId(), kind: 'SYSTEM', content, taker, media: [], sentAt: clock.iso() }, by);
    // Whoever makes the change gets no notice of it. The notice carries the report's description,
    // so that the reporter can tell which report it is about.
    if (report.reporterId !== by._id) tellReporter(report, title, report.description);
  };

  const moveTo = (report: StoredReport, status: ReportStatus, by: Me, taker?: string, remark?: string) => {
    if (report.status === status) return;
    report.status = status;
    // Keeps the first time: a report that is opened again and taken once more still has its old
    // `takenAt`.
    if (status === 'EN_PROCESO') report.takenAt ??= clock.iso();
    if (status === 'ABIERTO') report.takenBy = undefined; // anybody can take it again
    // Needs the new status, which is already set above. Going from RESUELTO to CERRADO keeps the
    // time of the first, and opening again clears it.
    report.closedAt = isOpen(report) ? null : (report.closedAt ?? clock.iso());
    const { title, note } = STEPS[status];
    say(report, title, [taker ? TAKEN : note, remark].filter(Boolean).join('\n'), by, taker);
  };
  /** Without a `taker`: only those who can read a topic may know who changed its status. */
  const moveWith = (topic: Governing, report: StoredReport, by: Me) => moveTo(report, topic.status, by);

  return {
    /** Moves a report to its next status by hand. */
    take(report: StoredReport, status: ReportStatus, by: Me, remark?: string) {
      const taker = status === 'EN_PROCESO' ? by._id : undefined;
      if (taker) report.takenBy = taker;
      moveTo(report, status, by, taker, remark);
    },
    /** Links a report to a topic, whose status it then follows; null unlinks it. */
    link(report: StoredReport, topic: Governing | null, by: Me) {
      // A report that was never linked has undefined here and an unlinked one null; both count as
      // no topic. Repeating a link adds nothing to the thread.
      if ((report.linkedTopicId ?? null) === (topic?._id ?? null)) return;
      report.linkedTopicId = topic?._id ?? null;
      // Unlinking keeps the status that the topic gave.
      if (!topic) tellReaders(report);
      else if (topic.status !== report.status) moveWith(topic, report, by);
      else say(report, `${OFFICE} tomó tu caso`, `${OFFICE} ${TAKEN}`, by);
    },
    /** Call this after each change of a topic's status. */
    follow: (topic: Governing, by: Me) =>
      reportsOfTopic(store, topic._id).forEach((report) => moveWith(topic, report, by)),

    write(report: StoredReport, message: Entry, by: Me) {
      add(report, message, by);
      const words = message.content || 'Envió un archivo.';
      // Staff's answer notifies the reporter alone; other staff only get the emit from `add`.
      if (report.reporterId !== by._id) return tellReporter(report, `${by.name} respondió tu reporte`, words);
      const { _id: reportId, propertyId } = report;
      notify(
        { property: propertyId, roles: ['ADMIN', 'SECURITY'] },
        {
          type: 'REPORT_MESSAGE',
          title: `${by.name} escribió en su reporte`,
          message: words,
          data: { reportId },
          preference: 'reports',
        },
        { except: by._id },
      );
    },
  };
}
