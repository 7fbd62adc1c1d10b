import { assemblyAPI, type AssemblyDocument, type AssemblyDocumentKind } from '@/api/assembly';
import { Multipart, type FilePart } from '@/api/multipart';
import { fallBackTo } from '@/config/log';
import { pickFiles, type FileSource } from '@/kit/files/pickFiles';
import { isSame } from '@/kit/forms/useForm';
import { useSendOnce } from '@/kit/forms/useSendOnce';

/** What an assembly's documents may be: PDFs, pictures and Word files. */
export const ASSEMBLY_FILES = {
  from: 'documents',
  kinds: ['pdf', 'image', 'docx'],
  unnamed: 'documento',
} as const satisfies FileSource;

/** Undefined when the person closes the picker without a choice. */
export const pickAssemblyDoc = async (failed: string): Promise<FilePart | undefined> =>
  (await pickFiles({ ...ASSEMBLY_FILES, failed }))[0];

interface Upload {
  assemblyId: string;
  file: FilePart;
  kind: AssemblyDocumentKind;
  /** Names the agenda point or poll that it belongs to. */
  linkedLabel?: string;
}

type Stored = AssemblyDocument & Pick<Upload, 'assemblyId'> & { file: Pick<FilePart, 'name'> };

/**
 * Uploads a document of an assembly, which gets it once however often that is tried.
 *
 *     const uploadAssemblyDoc = useAssemblyDocUpload();
 *     await uploadAssemblyDoc({ assemblyId, file, kind: 'POINT', linkedLabel });
 */
export const useAssemblyDocUpload = () =>
  useSendOnce<Upload, Stored, void>({
    kind: 'assembly document',
    send: ({ assemblyId, file, kind, linkedLabel }) =>
      assemblyAPI.uploadDocument(
        assemblyId,
        new Multipart({ file, name: file.name, kind, linkedLabel: linkedLabel || undefined }),
      ),
    list: async (_, { assemblyId }) => {
      const { documents = [] } = (await assemblyAPI.getById(assemblyId)).assembly;
      return documents.map((document) => ({ ...document, assemblyId, file: { name: document.name } }));
    },
    isSame: (stored, { assemblyId, file, kind, linkedLabel = '' }) =>
      isSame(
        [stored.assemblyId, stored.file.name, stored.kind, stored.linkedLabel ?? ''],
        [assemblyId, file.name, kind, linkedLabel],
      ),
    about: ({ assemblyId, file: { name, lastModified }, kind, linkedLabel }) =>
      JSON.stringify([assemblyId, name, lastModified, kind, linkedLabel]),
  });

/** Uploads documents one after the other, all of them though some fail. Resolves to whether all are stored. */
export function useAssemblyDocUploads() {
  const uploadAssemblyDoc = useAssemblyDocUpload();
  return async (documents: readonly Upload[]) => {
    let areAllStored = true;
    for (const document of documents) {
      const isStored = await uploadAssemblyDoc(document).then(() => true, fallBackTo(false));
      areAllStored &&= isStored;
    }
    return areAllStored;
  };
}
