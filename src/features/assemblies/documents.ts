import { assemblyAPI, type AssemblyDocument, type AssemblyDocumentKind } from '@/api/assembly';
import { Multipart, type FilePart } from '@/api/multipart';
import { fallBackTo } from '@/config/log';
import { isSameFile } from '@/kit/files/file';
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

interface Upload {
  assemblyId: string;
  file: FilePart;
  kind: AssemblyDocumentKind;
  /** The agenda point or vote it belongs to, in words. */
  linkedLabel?: string;
}

const aboutOf = ({ kind, linkedLabel }: Upload | AssemblyDocument) => [kind, linkedLabel ?? ''];
const paperOf = (each: Upload | AssemblyDocument) => ('file' in each ? each.file : { name: each.name });

/**
 * Attaches a file to an assembly, once however often it is tried.
 *
 *     const uploadAssemblyDoc = useAssemblyDocUpload();
 *     await uploadAssemblyDoc({ assemblyId, file, kind: 'POINT', linkedLabel });
 */
export const useAssemblyDocUpload = () =>
  useSendOnce<Upload, AssemblyDocument, void>({
    kind: 'assembly document',
    send: ({ assemblyId, file, kind, linkedLabel }) =>
      assemblyAPI.uploadDocument(
        assemblyId,
        new Multipart({ file, name: file.name, kind, linkedLabel: linkedLabel || undefined }),
      ),
    list: async (_, { assemblyId }) => (await assemblyAPI.getById(assemblyId)).assembly.documents ?? [],
    isSame: (one, other) =>
      isSame(aboutOf(one), aboutOf(other)) &&
      isSameFile(paperOf(one), paperOf(other)) &&
      !('file' in one && 'file' in other && one.assemblyId !== other.assemblyId),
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
