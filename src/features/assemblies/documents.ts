import { assemblyAPI, type AssemblyDocument, type AssemblyDocumentKind } from '@/api/assembly';
import { Multipart, type FilePart } from '@/api/multipart';
import { fallBackTo } from '@/config/log';
import { pickFiles, type FileSource } from '@/kit/files/pickFiles';
import { isSame } from '@/kit/forms/useForm';
import { useSendOnce } from '@/kit/forms/useSendOnce';

/** What an assembly's papers may be: PDFs, pictures and Word documents. */
export const ASSEMBLY_FILES = {
  from: 'documents',
  kinds: ['pdf', 'image', 'docx'],
  unnamed: 'documento',
} as const satisfies FileSource;

/** One file, or nothing when the person thought better of it. */
export const pickAssemblyDoc = async (failed: string): Promise<FilePart | undefined> =>
  (await pickFiles({ ...ASSEMBLY_FILES, failed }))[0];

type Paper = AssemblyDocument & { assemblyId: string };

interface Upload {
  assemblyId: string;
  file: FilePart;
  kind: AssemblyDocumentKind;
  /** The agenda point or vote it belongs to, in words. */
  linkedLabel?: string;
}

/**
 * Attaches a file to an assembly, once however often it is tried.
 *
 *     const uploadAssemblyDoc = useAssemblyDocUpload();
 *     await uploadAssemblyDoc({ assemblyId, file, kind: 'POINT', linkedLabel });
 */
export const useAssemblyDocUpload = () =>
  useSendOnce<Upload, Paper, void>({
    kind: 'assembly document',
    send: ({ assemblyId, file, kind, linkedLabel }) =>
      assemblyAPI.uploadDocument(
        assemblyId,
        new Multipart({ file, name: file.name, kind, linkedLabel: linkedLabel || undefined }),
      ),
    list: async (_, { assemblyId }) => {
      const { documents = [] } = (await assemblyAPI.getById(assemblyId)).assembly;
      return documents.map((paper) => ({ ...paper, assemblyId }));
    },
    isSame: (paper, { assemblyId, file, kind, linkedLabel = '' }) =>
      isSame(
        [paper.assemblyId, paper.name, paper.kind, paper.linkedLabel ?? ''],
        [assemblyId, file.name, kind, linkedLabel],
      ),
    about: ({ assemblyId, file: { name, lastModified }, kind, linkedLabel }) =>
      JSON.stringify([assemblyId, name, lastModified, kind, linkedLabel]),
    correct: async () => undefined, // the same file has another address each time it is picked, and nothing else differs
  });

/** Attaches papers one after the other. One that fails keeps back none of the others: tells whether all are there. */
export function useAssemblyDocUploads() {
  const uploadAssemblyDoc = useAssemblyDocUpload();
  return async (papers: readonly Upload[]) => {
    let areAllThere = true;
    for (const paper of papers) {
      const isThere = await uploadAssemblyDoc(paper).then(() => true, fallBackTo(false));
      areAllThere &&= isThere;
    }
    return areAllThere;
  };
}
