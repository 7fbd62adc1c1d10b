import type { MailAgendaItem, MailCase } from '@/api/mail';
import { table } from '../../domain';
import { demoThreads } from './demo';

/** What the assistant makes of a thread. */
export type Reading = Pick<
  MailCase,
  | 'tipo'
  | 'urgencia'
  | 'estado'
  | 'estadoLabel'
  | 'categoria'
  | 'titulo'
  | 'refiere'
  | 'novedad'
  | 'accionSugerida'
  | 'esperandoA'
>;

export interface Letter {
  at: string;
  who: string;
  /** In a few words. */
  what: string;
  /** What changes with it in the assistant's reading of the thread. */
  read?: Partial<Reading>;
  dates?: Pick<MailAgendaItem, 'fecha' | 'titulo' | 'tipo'>[];
}

/** A thread of the building's mailbox, and what the administration has done about it. */
export interface Thread {
  _id: string;
  propertyId: string;
  subject: string;
  /** Whom an answer goes to; nobody waits for one without it. */
  replyTo?: { name: string; email: string };
  letters: Letter[];
  isArchived?: boolean;
  /** Chosen by hand. */
  waitsFor?: string;
}
export const threadTable = table<Thread>(demoThreads);

/** How a building's mailbox is linked. The provider is simulated, so nothing here needs the client's secret, and none is kept. */
export interface Mailbox {
  _id: string;
  propertyId: string;
  clientId: string;
  link?: {
    emailAddress: string;
    /** The permission lasts that long. */
    until: string;
    /** What has arrived by then is known. */
    syncedAt: string;
    /** What has arrived by then is read by the assistant. */
    readAt: string;
    /** The agenda holds what was known by then. */
    agendaAt?: string;
  };
}
/** In the first building the mailbox only waits for its permission; the second has yet to begin. */
export const mailboxTable = table<Mailbox>(({ building }) => [
  { propertyId: building._id, clientId: '408126359174-vistadelmar.apps.googleusercontent.com' },
]);

/** A permission that was asked for: of one person, for one building, good once. */
export interface Consent {
  _id: string;
  state: string;
  /** What the provider vouches for the permission with. */
  code: string;
  userId: string;
  propertyId: string;
  until: string;
  isUsed?: boolean;
}
export const consentTable = table<Consent>();
