import { post, SLOW } from './client';
import { Multipart } from './multipart';

/** A notice, as the assistant words it. */
export interface Comunicado {
  subtitle?: string;
  intro?: string;
  cards?: { label: string; value: string }[];
  note?: string;
}

export const comunicadosAPI = {
  generate: (rawText: string) => post<{ comunicado: Comunicado }>('/comunicados/generate', { rawText }, SLOW),
  /** The picture of the finished sheet. */
  uploadImage: ({ uri }: { uri: string }) => {
    const image = { uri, name: 'comunicado.png', type: 'image/png' };
    return post<{ imageUrl: string }>('/comunicados/upload-image', new Multipart({ image, guard: 'notranslate' }));
  },
};
