import type { MailAgendaItem, MailCase } from '@/api/mail';
import type { Clock } from '../../domain';
import type { Mailbox, Reading, Thread } from './records';

type Link = NonNullable<Mailbox['link']>;

/** How a thread is shown that the assistant hasn't read. */
const unread = ({ subject }: Thread): Reading => ({
  tipo: 'action',
  urgencia: 'media',
  estado: 'sin_leer',
  estadoLabel: 'Sin leer',
  titulo: subject,
  esperandoA: 'Administración',
});

const inWebMail = ({ _id }: Thread, { emailAddress }: Link) =>
  `https://mail.google.com/mail/?authuser=${encodeURIComponent(emailAddress)}#all/${_id}`;

/** A thread as the app shows it, from the letters that were synchronised; none if there are no such letters. */
function caseOf(thread: Thread, link: Link): MailCase | undefined {
  const arrived = thread.letters.filter(({ at }) => at <= link.syncedAt);
  if (!arrived.length) return undefined;
  const wasRead = ({ at }: { at: string }) => at <= link.readAt;
  const reading = Object.assign(unread(thread), ...arrived.filter(wasRead).map(({ read }) => read)) as Reading;
  return {
    ...reading,
    caseKey: thread._id,
    threadId: thread._id,
    archived: !!thread.isArchived,
    fechaMin: arrived[0].at,
    fechaMax: arrived.at(-1)!.at,
    n: arrived.length,
    esperandoA: thread.waitsFor ?? reading.esperandoA,
    esperandoManual: !!thread.waitsFor,
    puedeResponder: !!thread.replyTo && reading.tipo !== 'done',
    gmailLink: inWebMail(thread, link),
    timeline: arrived.map((letter) => ({
      d: letter.at,
      who: letter.who,
      what: wasRead(letter) ? letter.what : undefined,
    })),
  };
}

const TYPES: MailCase['tipo'][] = ['action', 'progress', 'done', 'noise'];
const URGENCIES: MailCase['urgencia'][] = ['alta', 'media', 'baja'];

/** A mailbox's cases, those that need the administration most first. */
export const casesOf = (threads: readonly Thread[], link: Link): MailCase[] =>
  threads
    .flatMap((thread) => caseOf(thread, link) ?? [])
    .sort(
      (one, other) =>
        TYPES.indexOf(one.tipo) - TYPES.indexOf(other.tipo) ||
        URGENCIES.indexOf(one.urgencia) - URGENCIES.indexOf(other.urgencia) ||
        other.fechaMax.localeCompare(one.fechaMax),
    );

/** The people and companies that a case can wait for. */
export const actorsIn = (cases: readonly MailCase[]) => [
  ...new Set(['Administración', 'Junta directiva', ...cases.flatMap(({ esperandoA }) => esperandoA ?? [])]),
];

/** The dates named in the letters that the assistant had read when the agenda was last refreshed. */
export const agendaOf = (threads: readonly Thread[], link: Link, clock: Clock): MailAgendaItem[] =>
  threads
    .filter(({ isArchived }) => !isArchived)
    .flatMap((thread) => {
      const known = thread.letters.filter(({ at }) => at <= link.agendaAt! && at <= link.readAt);
      const caseTitulo = caseOf(thread, link)?.titulo;
      return known.flatMap(({ dates = [] }) =>
        dates.map((date) => ({
          ...date,
          vencido: date.fecha < clock.day(),
          caseTitulo,
          gmailLink: inWebMail(thread, link),
        })),
      );
    })
    .sort((one, other) => one.fecha.localeCompare(other.fecha));
