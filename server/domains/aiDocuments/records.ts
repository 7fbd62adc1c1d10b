import type { AIDocument } from '@/api/aiDocuments';
import { table, type Clock, type Store } from '../../domain';
import { demoDocuments } from './demo';

export interface StoredDocument extends Omit<AIDocument, 'status' | 'indexedAt' | 'createdAt'> {
  propertyId: string;
  addedBy: string;
  createdAt: string;
  /** When the assistant knows it. Reading takes a while. */
  readAt: string;
  text: string;
  /** The same for the same file. */
  print: string;
}

export const documentTable = table<StoredDocument>(demoDocuments);

const isRead = (document: StoredDocument, clock: Clock) => document.readAt <= clock.iso();

/** So long it waits until the assistant gets to it. */
const WAITING = 3000;

/** How a document stands now. Its text goes to nobody but the assistant. */
export function standingOf(
  { text, print, propertyId, addedBy, readAt, ...told }: StoredDocument,
  clock: Clock,
): AIDocument {
  const { errorMessage, ...document } = told;
  if (readAt > clock.iso()) {
    return { ...document, status: document.createdAt > clock.iso(-WAITING) ? 'pending' : 'processing' };
  }
  return errorMessage ? { ...told, status: 'error' } : { ...document, status: 'indexed', indexedAt: readAt };
}

/** What a building's assistant can answer from. */
export const knownDocuments = (store: Store, clock: Clock, propertyId: string) =>
  store
    .table(documentTable)
    .of(propertyId)
    .filter((document) => isRead(document, clock) && !document.errorMessage);
