import { assemblyAPI, type Assembly, type AssemblyFields } from '@/api/assembly';
import { useTranslation } from '@/i18n/text';
import { useSendOnce } from '@/kit/forms/useSendOnce';
import { useAssemblyDocUploads } from '../documents';
import { fieldsOf, pointsOf, type AssemblyForm } from './assemblyForm';

/** Makes an assembly and attaches its papers, one after the other. A paper that fails takes nothing back. */
export function useCreateAssembly() {
  const { t } = useTranslation('assemblies');
  const attachAll = useAssemblyDocUploads();
  const create = useSendOnce<AssemblyFields, Assembly, Assembly | void>({
    kind: 'assembly',
    send: async (fields) => (await assemblyAPI.create(fields)).assembly,
    list: async () => (await assemblyAPI.getAll()).assemblies ?? [],
    isSame: (one, other) => one.title === other.title,
  });

  return async (form: AssemblyForm) => {
    const assembly = await create(fieldsOf(form));
    if (!assembly) return { isComplete: true }; // it was made, and nothing says where it is
    const assemblyId = assembly._id;
    const papers = [
      ...form.convocation.map((file) => ({
        assemblyId,
        file,
        kind: 'CONVOCATION' as const,
        linkedLabel: t('createAssembly.convocationLabel'),
      })),
      ...pointsOf(form).flatMap(({ title, doc }, at) =>
        doc.map((file) => ({
          assemblyId,
          file,
          kind: 'POINT' as const,
          linkedLabel: t('createAssembly.pointLabel', { order: at + 1, title: title.trim() }),
        })),
      ),
    ];
    return { assemblyId, isComplete: await attachAll(papers) };
  };
}
