import type { AiConfig } from '@/api/aiConfig';
import { fail, table, type Store } from '../../domain';

interface StoredConfig {
  _id: string;
  propertyId: string;
  provider: string;
  model: string;
  /** The providers that a key was given for. This server calls none of them, so it keeps no key. */
  keyedFor: string[];
}

export const configTable = table<StoredConfig>(({ second }) => [
  { propertyId: second._id, provider: 'gemini', model: 'gemini-2.5-flash', keyedFor: ['gemini'] },
]);

/** A building's assistant: the service's own ("oauth") until the operator chooses another. */
export function assistantOf(store: Store, propertyId: string): Required<AiConfig> {
  const config = store.table(configTable).of(propertyId)[0];
  const { provider = 'oauth', model = '', keyedFor = [] } = config ?? {};
  return { provider, model, hasKey: keyedFor.includes(provider) };
}

export const hasAssistant = (store: Store, propertyId: string) => assistantOf(store, propertyId).provider !== 'off';

/** 503 when the building's assistant is off. The app knows it by `aiDisabled` and shows its own text. */
export function needAssistant(store: Store, propertyId: string) {
  if (hasAssistant(store, propertyId)) return;
  fail(503, 'El asistente de IA no está activado para este edificio.', 'AI_DISABLED', { aiDisabled: true });
}
