/*
 * Sends the form's fields first and its files afterwards, because each upload needs the id of the
 * assembly it belongs to.
 */
import { assemblyAPI } from '@/api/assembly';
import { formatDayLabel } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { useSendOnce } from '@/kit/forms/useSendOnce';
import { useAssemblyDocUploads } from '../documents';
import { fieldsOf, pointsOf, type AssemblyForm } from './assemblyForm';

/**
 * Files of a point without a title don't count, just as they are not uploaded below.
 */
const hasDocuments = (form: AssemblyForm) =>
  form.convocation.length > 0 || pointsOf(form).some(({ doc }) => doc.length);

/** Creates an assembly, then uploads its documents. It stays although some of them fail: `isComplete` tells. */
export function useCreateAssembly() {
  const { t } = useTranslation('assemblies');
  const attachAll = useAssemblyDocUploads();
  const create = useSendOnce({
    kind: 'assembly',
    send: assemblyAPI.create,
    recordIn: ({ assembly }) => assembly,
    list: async () => (await assemblyAPI.getAll()).assemblies ?? [],
    // Compares with the trimmed title from `fieldsOf`. The title alone decides, not the date or
    // the rules.
    isSame: (assembly, sent) => assembly.title === sent.title,
    nameOf: ({ title, scheduledDate }) =>
      [title, formatDayLabel(scheduledDate, { relative: false })].filter(Boolean).join(', '),
  });

  return async (form: AssemblyForm) => {
    const assembly = await create(fieldsOf(form));
    if (!assembly) {
      // Another press finds the assembly, and uploads the documents.
      if (hasDocuments(form)) throw new Error('The new assembly was not found');
      // Nothing is left to attach, so this is a full success, only without an id to open.
      return { isComplete: true };
    }
    const assemblyId = assembly._id;
    // The points are filtered before they are counted, as in `fieldsOf`, so a label has the number
    // that was sent: of 'Uno', an untitled point and 'Tres', the last is 2 in both.
    const documents = [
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
    return { assemblyId, isComplete: await attachAll(documents) };
  };
}
