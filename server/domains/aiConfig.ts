import type { AiConfig } from '../../src/api/aiConfig';
import { domain, fail, oneOf, only, optional, table, text, type Store } from '../domain';
import { ownBuilding } from './properties/own';

/** Those that a building brings its own key for. */
const KEYED: readonly string[] = ['claude', 'gemini', 'openai'];
const PROVIDERS = ['oauth', ...KEYED, 'off'];

interface StoredConfig {
  _id: string;
  propertyId: string;
  provider: string;
  model: string;
  /** The providers that a key was given for. This server calls none of them, so it keeps no key. */
  keyedFor: string[];
}

const configTable = table<StoredConfig>(({ second }) => [
  { propertyId: second._id, provider: 'gemini', model: 'gemini-2.5-flash', keyedFor: ['gemini'] },
]);

/** Which assistant a building uses: the service's own until the operator chooses another. */
export function assistantOf(store: Store, propertyId: string): Required<AiConfig> {
  const config = store.table(configTable).of(propertyId)[0];
  const { provider = 'oauth', model = '', keyedFor = [] } = config ?? {};
  return { provider, model, hasKey: keyedFor.includes(provider) };
}

/** Whether a building has an assistant at all. */
export const hasAssistant = (store: Store, propertyId: string) => assistantOf(store, propertyId).provider !== 'off';

/** For whatever the assistant does: 503 with `aiDisabled`, which the app has its own words for, when it is off. */
export function needAssistant(store: Store, propertyId: string) {
  if (hasAssistant(store, propertyId)) return;
  fail(503, 'El asistente de IA no está activado para este edificio.', 'AI_DISABLED', { aiDisabled: true });
}

export const aiConfig = domain(({ store }) => {
  const configs = store.table(configTable);
  return {
    'GET /ai-config': only(['SUPER_ADMIN'], ({ user, query }) =>
      assistantOf(store, ownBuilding(store, query.propertyId, user)._id),
    ),
    'PUT /ai-config': only(['SUPER_ADMIN'], ({ user, body }) => {
      const propertyId = ownBuilding(store, body.propertyId, user)._id;
      const provider = oneOf(body.provider, PROVIDERS, 'proveedor');
      const key = optional(body.apiKey, text, 'clave de API', 500);
      const model = optional(body.model, text, 'modelo', 100) ?? '';

      const former = configs.of(propertyId)[0];
      const keyedFor = [
        ...new Set([...(former?.keyedFor ?? []), ...(key && KEYED.includes(provider) ? [provider] : [])]),
      ];
      if (KEYED.includes(provider) && !keyedFor.includes(provider)) {
        fail(400, 'Falta la clave de API del proveedor elegido.', 'KEY_MISSING');
      }
      if (former) configs.change(former, { provider, model, keyedFor });
      else configs.add({ propertyId, provider, model, keyedFor });
      return assistantOf(store, propertyId);
    }),
  };
});
