/*
 * Carries a disciplinary file through its stages by requests to the server: wording, issue,
 * defence, vote and resolution. Nothing is kept here between calls. Drafting returns just a title
 * and a body, without an id; the file comes into being with `create`, and the later steps address
 * it by its `_id`. Those steps answer with the file wrapped in `expediente`.
 */
import { get, patch, path, post, SLOW } from './client';
import { appendUpload, Multipart, type PickedFile } from './multipart';
import type { Ref, Unit, UserRef } from './records';

/** A warning or a fine. */
export type ExpedienteType = 'LLAMADO' | 'MULTA';
export type ExpedienteStatus = 'EMITIDO' | 'DESCARGO' | 'EN_VOTACION' | 'RESUELTO' | 'CERRADO';
/**
 * A single vote. Its words differ from those of the outcome, 'ACCEPTED' and 'REJECTED', so neither
 * can be passed for the other.
 */
export type BallotChoice = 'ACCEPT' | 'REJECT';
export type Resolution = 'ACCEPTED' | 'REJECTED';

/** A disciplinary file: the measure, the owner's defence, the board's vote and the outcome. */
export interface Expediente {
  _id: string;
  type: ExpedienteType;
  status: ExpedienteStatus;
  title: string;
  body: string;
  amount?: number;
  unitId: Ref<Unit>;
  issuedBy?: Ref<UserRef>;
  fileUrl?: string;
  recipientResidentIds?: Ref<UserRef>[];
  descargoDeadline?: string;
  /**
   * Text and attachment are each optional, so test them separately.
   */
  descargo?: { text?: string; fileUrl?: string; submittedAt?: string; late?: boolean };
  descargoVote?: { ballots?: { voterId: Ref<UserRef>; choice: BallotChoice }[] };
  resolution?: Resolution;
  resolutionNote?: string;
  resolvedBy?: Ref<UserRef>;
  resolvedAt?: string;
  createdAt?: string;
}

export interface ExpedienteDraft {
  type: ExpedienteType;
  unitId: string;
  infractor: string;
  /** In words. */
  fecha: string;
  descripcion: string;
  medida: string;
}

export interface ExpedienteFields {
  unitId: string;
  type: ExpedienteType;
  title: string;
  body: string;
  /**
   * Required here although optional in the stored file, so a warning needs a number too.
   */
  amount: number;
  recipientResidentIds: string[];
}

export interface UnitRecipient {
  _id: string;
  name: string;
}

type Answer = { expediente: Expediente };

export const expedienteAPI = {
  // An empty search text becomes undefined and is left out of the query, instead of going out as
  // an empty `q`. The default lets `list()` be called without an argument.
  list: ({ scope, q }: { scope?: 'junta'; q?: string } = {}) =>
    get<{ expedientes?: Expediente[] }>('/expediente', { scope, q: q || undefined }),
  // The inner `get` is the imported function, not this member, so there is no recursion.
  get: (id: string) => get<Answer>(path`/expediente/${id}`),
  /** The assistant words the measure. */
  draft: (fields: ExpedienteDraft) => post<{ title: string; body: string }>('/expediente/draft', fields, SLOW),
  create: (fields: ExpedienteFields) => post<Answer>('/expediente', fields),
  unitRecipients: (unitId: string) =>
    get<{ owners?: UnitRecipient[]; residents?: UnitRecipient[] }>(path`/expediente/unit/${unitId}/recipients`),
  // Without a `uri`, which covers a null or missing file, the text goes as plain JSON. With one it
  // becomes a multipart form, which also gets the longer time limit for uploads.
  submitDescargo: (id: string, text: string, file?: Partial<PickedFile> | null) => {
    const { uri, name, type } = file ?? {};
    const body = uri ? appendUpload(new Multipart({ text }), 'file', { uri, name, type }, 'descargo') : { text };
    return post<Answer & { late?: boolean }>(path`/expediente/${id}/descargo`, body);
  },
  castVote: (id: string, choice: BallotChoice) => post<Answer>(path`/expediente/${id}/vote`, { choice }),
  resolve: (id: string, resolution: Resolution, note?: string) =>
    patch<Answer>(path`/expediente/${id}/resolve`, { resolution, note }),
  shareWith: (id: string, residentIds: string[]) => patch<Answer>(path`/expediente/${id}/share`, { residentIds }),
};
