import { del, get, patch, path, post } from './client';
import { Multipart, proofPart, type ProofFile } from './multipart';

export type CertificationStatus = 'VENCIDO' | 'POR_VENCER' | 'SIN_DATOS' | 'VIGENTE';

/** Something the building must have certified again and again. */
export interface Certification {
  _id: string;
  name: string;
  periodicityMonths: number;
  /** How long before the due date the building is warned. */
  leadMonths: number;
  lastCertifiedAt?: string | null;
  inProgress?: boolean;
  note?: string;
  fileUrl?: string;
  fileType?: string;
  /** Worked out by the server, as is the status. */
  nextDueAt?: string;
  status: CertificationStatus;
}

type CertificationFields = Pick<Certification, 'lastCertifiedAt' | 'inProgress' | 'note'> &
  Partial<Pick<Certification, 'name' | 'periodicityMonths' | 'leadMonths'>>;

type Answer = { certification: Certification };

export const certificationsAPI = {
  list: () => get<{ certifications?: Certification[] }>('/certifications'),
  create: (fields: Pick<Certification, 'name' | 'periodicityMonths' | 'leadMonths'>) =>
    post<Answer>('/certifications', fields),
  update: (id: string, fields: CertificationFields) => patch<Answer>(path`/certifications/${id}`, fields),
  remove: (id: string) => del(path`/certifications/${id}`),
  uploadFile: (id: string, file: ProofFile) =>
    post<Answer>(path`/certifications/${id}/file`, new Multipart({ file: proofPart(file, 'certificado') })),
};
