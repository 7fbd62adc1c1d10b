import type { AIDocument } from '@/api/aiDocuments';
import { table, type Clock, type Store } from '../../domain';
import { demoDocuments } from './demo';

export interface StoredDocument extends Omit<AIDocument, 'status' | 'indexedAt' | 'createdAt'> {
  propertyId: string;
  addedBy: string;
  createdAt: string;
  /** When the assistant has read it; in the future while it still reads. */
  readAt: string;
  text: string;
  /** A hash of name and content, to recognise the same file. */
  print: string;
}

export const documentTable = table<StoredDocument>(demoDocuments);

const isRead = (document: StoredDocument, clock: Clock) => document.readAt <= clock.iso();

/** How long a new document is "pending" before it is "processing". */
const WAITING = 3000;

/** A document as the app sees it, with its current status. Its text is only for the assistant. */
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

/** The documents that a building's assistant has read. */
export const knownDocuments = (store: Store, clock: Clock, propertyId: string) =>
  store
    .table(documentTable)
    .of(propertyId)
    .filter((document) => isRead(document, clock) && !document.errorMessage);
