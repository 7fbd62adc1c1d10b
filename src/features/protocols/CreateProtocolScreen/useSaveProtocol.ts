import { protocolsAPI, type Protocol, type ProtocolFields } from '@/api/protocols';
import { useSendOnce } from '@/kit/forms/useSendOnce';
import { fieldsOf, type ProtocolForm } from './protocolForm';

/** Stores a new protocol once, however often its answer gets lost, or changes the one with that id. */
export function useSaveProtocol(protocolId: string | undefined) {
  const create = useSendOnce<ProtocolFields, Protocol, void>({
    kind: 'protocol',
    send: async (fields) => void (await protocolsAPI.create(fields)),
    list: async () => (await protocolsAPI.getAll()).protocols,
    isSame: (made, sent) => made.name === sent.name,
    nameOf: ({ name }) => name,
  });
  return async (values: ProtocolForm) => {
    const fields = fieldsOf(values);
    if (protocolId) await protocolsAPI.update(protocolId, fields);
    else await create({ ...fields, description: fields.description || undefined });
  };
}
