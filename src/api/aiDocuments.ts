/*
 * Lists, uploads and removes the documents that the assistant draws on. An upload is sent as a
 * multipart form, and its answer is untyped, so progress is read from the status of the listed
 * documents.
 */
import { del, get, path, post } from './client';
import { appendUpload, Multipart } from './multipart';

/** A document that the assistant answers from. */
export interface AIDocument {
  _id: string;
  name: string;
  description?: string;
  status: 'indexed' | 'processing' | 'pending' | 'error';
  source?: 'manual' | 'upload' | 'google_drive';
  fileSize?: number;
  indexedAt?: string;
  createdAt?: string;
  errorMessage?: string;
}

export const aiDocumentsAPI = {
  list: () => get<{ documents?: AIDocument[] }>('/ai/documents'),
  uploadFile: (uri: string, name?: string, type?: string, description?: string) => {
    const form = appendUpload(new Multipart(), 'file', { uri, name, type }, 'documento', 'application/octet-stream');
    // append hands back the form, so the result can be posted directly.
    return post('/ai/documents/upload-file', form.append('description', description));
  },
  remove: (id: string) => del(path`/ai/documents/${id}`),
};
