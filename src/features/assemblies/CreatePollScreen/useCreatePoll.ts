/*
 * Builds the poll's fields from the form, sends them, and then hands the chosen documents to the
 * assembly's uploads. The order matters: when `create` rejects, nothing is uploaded. The trimmed
 * title goes into the label that links each document to its poll.
 */
import { assemblyAPI, type MajorityPreset, type Poll, type PollFields } from '@/api/assembly';
import { useTranslation } from '@/i18n/text';
import { useSendOnce } from '@/kit/forms/useSendOnce';
import { useAssemblyDocUploads } from '../documents';
import { fieldsOf, type PollForm } from './pollForm';

/** Adds a poll to an assembly, then uploads its document. The poll stays although that fails: `isComplete` tells. */
export function useCreatePoll(assemblyId: string, presets: Record<string, MajorityPreset>) {
  const { t } = useTranslation('assemblies');
  const attachAll = useAssemblyDocUploads();
  const create = useSendOnce<PollFields, Poll, void>({
    kind: `poll of ${assemblyId}`,
    send: (fields) => assemblyAPI.createPoll(assemblyId, fields),
    list: async () => (await assemblyAPI.getPolls(assemblyId)).polls ?? [],
    // The title alone decides: a listed poll with this title counts as the one sent, whatever its
    // other fields hold.
    isSame: (poll, sent) => poll.title === sent.title,
    nameOf: ({ title }) => title,
  });

  return async (form: PollForm) => {
    await create(fieldsOf(form, presets, t));
    const linkedLabel = t('createPoll.docLabel', { title: form.title.trim() });
    const documents = form.document.map((file) => ({ assemblyId, file, kind: 'POINT' as const, linkedLabel }));
    return { isComplete: await attachAll(documents) };
  };
}
