import { get, patch, path, post, SLOW } from './client';

/** How the building's mailbox is linked. */
export interface MailStatus {
  configured?: boolean;
  connected: boolean;
  /** The permission has lapsed. */
  needsReconnect?: boolean;
  clientId?: string;
  emailAddress?: string;
  /** To be registered with the mail provider. */
  redirectUri?: string;
}

/** A mail thread, read by the assistant. */
export interface MailCase {
  caseKey: string;
  threadId: string;
  archived?: boolean;
  tipo: 'action' | 'progress' | 'done' | 'noise';
  urgencia: 'alta' | 'media' | 'baja';
  fechaMin: string;
  fechaMax: string;
  /** How many mails. */
  n: number;
  estado?: string;
  estadoLabel?: string;
  categoria?: string;
  titulo: string;
  refiere?: string;
  novedad?: string;
  accionSugerida?: string;
  /** Whom the case waits for, and whether somebody said so by hand. */
  esperandoA?: string;
  esperandoManual?: boolean;
  puedeResponder?: boolean;
  gmailLink?: string;
  timeline?: { d: string; who: string; what?: string }[];
}

export interface MailAgendaItem {
  fecha: string;
  titulo: string;
  vencido?: boolean;
  caseTitulo?: string;
  tipo?: string;
  gmailLink?: string;
}

export interface MailReplyDraft {
  to: string;
  subject: string;
  body: string;
}

export const mailAPI = {
  status: () => get<MailStatus>('/mail/status'),
  saveConfig: (clientId: string, clientSecret: string) => post('/mail/config', { clientId, clientSecret }),
  /** The mail provider's page that asks for the permission. */
  connect: () => post<{ authUrl: string }>('/mail/connect'),
  disconnect: () => post('/mail/disconnect'),
  sync: () => post<{ added?: number; aiEnabled?: boolean }>('/mail/sync', undefined, SLOW),
  getCases: () => get<{ cases?: MailCase[]; actors?: string[] }>('/mail/cases'),
  agenda: (refresh?: boolean) =>
    get<{ agenda?: MailAgendaItem[]; generatedAt?: string }>(
      '/mail/agenda',
      { refresh: refresh ? 1 : undefined },
      SLOW,
    ),
  setEsperando: (threadId: string, esperandoA: string) =>
    patch(path`/mail/cases/${threadId}/esperando`, { esperandoA }),
  setArchived: (threadId: string, archived: boolean) => patch(path`/mail/cases/${threadId}/archive`, { archived }),
  /** The assistant drafts a reply, by the administration's instructions if there are any. */
  generateReply: (threadId: string, lineamiento?: string) =>
    post<MailReplyDraft>(path`/mail/cases/${threadId}/reply`, { lineamiento }, SLOW),
};
