import type { ProxyFields, ProxyOptions } from '@/api/assembly';
import type { ProxyType } from '@/api/enums';
import { Multipart, type FilePart } from '@/api/multipart';
import { fullNameOf } from '@/api/refs';
import { matchesSearch } from '@/kit/lists/search';
import { formatUnit, unitSearch } from '@/kit/values/units';

export type Candidate = ProxyOptions['delegates'][number];

export interface Delegation {
  unitId: string | null;
  type: ProxyType;
  /** A neighbour's id. Somebody from outside has a name, an email and a document instead. */
  delegateId: string | null;
  name: string;
  email: string;
  documentId: string;
  letter: readonly FilePart[];
}

export const EMPTY: Omit<Delegation, 'type'> = {
  unitId: null,
  delegateId: null,
  name: '',
  email: '',
  documentId: '',
  letter: [],
};

export const unitsOf = ({ units }: Candidate) => units.map((unit) => formatUnit(unit, 'short')).join(', ');
export const delegateLabel = (candidate: Candidate) =>
  [fullNameOf(candidate), unitsOf(candidate)].filter(Boolean).join(' · ');

/** Finds them by their name or by one of their units. */
export function findCandidates(candidates: readonly Candidate[], query: string): readonly Candidate[] {
  if (!query.trim()) return candidates;
  const isUnit = unitSearch(query);
  return candidates.filter((each) => matchesSearch([fullNameOf(each)], query) || each.units.some(isUnit));
}

/** What is sent, once the form has no errors. */
export function fieldsOf({ unitId, type, delegateId, name, email, documentId }: Delegation): ProxyFields {
  if (type === 'INTERNAL') return { unitId: unitId!, type, delegateUserId: delegateId! };
  return {
    unitId: unitId!,
    type,
    delegateName: name.trim(),
    delegateEmail: email.trim() || undefined,
    delegateDocumentId: documentId.trim(),
  };
}

/** Only a multipart form can carry the signed letter. */
export const buildProxyPayload = (fields: ProxyFields, letter?: FilePart): ProxyFields | Multipart =>
  letter ? new Multipart({ ...fields, document: letter }) : fields;
