import { del, get, patch, path, post } from './client';
import { Multipart, proofPart, type ProofFile } from './multipart';
import type { BankAccount, Ref, Unit, UserRef } from './records';

/** Sent, confirmed, or marked for another look. */
export type PaymentProofStatus = 'ENVIADO' | 'REFLEJADO' | 'REVISAR';

export interface PaymentProof {
  _id: string;
  status: PaymentProofStatus;
  ownerId?: Ref<UserRef>;
  unitId?: Ref<Unit>;
  /** "2026-03" */
  period?: string;
  fileUrl: string;
  fileType?: string;
  submittedAt: string;
  reviewedAt?: string;
  adminNote?: string;
}

/** What an owner has to pay now; no amount where the building asks for none. */
export interface CurrentInvoice {
  amount?: number | null;
  currency?: string;
  period?: string;
  note?: string;
  bankAccount?: BankAccount;
}

export const comprobantesAPI = {
  getCurrentInvoice: () => get<CurrentInvoice | null>('/comprobantes/current-invoice'),
  getMine: () => get<{ proofs?: PaymentProof[] }>('/comprobantes/mine'),
  upload: (file: ProofFile) =>
    post<{ proof?: PaymentProof }>('/comprobantes', new Multipart({ file: proofPart(file, 'comprobante') })),
  remove: (id: string) => del(path`/comprobantes/${id}`),
  adminList: (query: { from: string; to: string }) => get<{ proofs?: PaymentProof[] }>('/comprobantes', query),
  /** The note is for the owner. */
  setStatus: (id: string, status: PaymentProofStatus, note?: string) =>
    patch<{ proof: PaymentProof }>(path`/comprobantes/${id}/status`, { status, adminNote: note }),
};
