import type { MailAgendaItem, MailCase } from '@/api/mail';
import { table } from '../../domain';
import { demoThreads } from './demo';

/** The assistant's summary of a thread. */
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
  /** The content in a few words. */
  what: string;
  /** What this letter changes in the assistant's summary. */
  read?: Partial<Reading>;
  dates?: Pick<MailAgendaItem, 'fecha' | 'titulo' | 'tipo'>[];
}

/** A thread of the building's mailbox, and what the administration has done about it. */
export interface Thread {
  _id: string;
  propertyId: string;
  subject: string;
  /** Missing if the thread needs no reply. */
  replyTo?: { name: string; email: string };
  letters: Letter[];
  isArchived?: boolean;
  /** Whom the case waits for, if the administration has chosen that itself. */
  waitsFor?: string;
}
export const threadTable = table<Thread>(demoThreads);

/** A building's connection to its mailbox. The provider is simulated, so the client's secret isn't stored. */
export interface Mailbox {
  _id: string;
  propertyId: string;
  clientId: string;
  link?: {
    emailAddress: string;
    /** When the permission expires. */
    until: string;
    /** Letters up to this time have been synchronised. */
    syncedAt: string;
    /** Letters up to this time have been read by the assistant. */
    readAt: string;
    /** When the agenda was last refreshed. */
    agendaAt?: string;
  };
}
/** The first building's mailbox only lacks the permission; the second building has none. */
export const mailboxTable = table<Mailbox>(({ building }) => [
  { propertyId: building._id, clientId: '408126359174-vistadelmar.apps.googleusercontent.com' },
]);

/** A request for permission to read a building's mailbox. It can be used once, by whoever made it. */
export interface Consent {
  _id: string;
  state: string;
  /** The code with which the provider confirms the permission. */
  code: string;
  userId: string;
  propertyId: string;
  until: string;
  isUsed?: boolean;
}
export const consentTable = table<Consent>();
