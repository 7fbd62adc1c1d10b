/*
 * Lets a super administrator read and change which assistant a building uses. Both routes first
 * resolve the building through ownBuilding and answer with assistantOf, so a change returns the
 * same shape as a read.
 */
import { domain, fail, oneOf, only, optional, text } from '../../domain';
import { ownBuilding } from '../properties/own';
import { assistantOf, configTable } from './records';

export { assistantOf, hasAssistant, needAssistant } from './records';
export { aiUseTable, askAssistant } from './usage';

/** Providers for which a building needs its own API key. */
const KEYED: readonly string[] = ['claude', 'gemini', 'openai'];
const PROVIDERS = ['oauth', ...KEYED, 'off'];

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
      // Earlier providers stay in the list, so going from "gemini" to "off" and back needs no new
      // key. The key itself is not stored, just the provider's name, once.
      const keyedFor = [
        ...new Set([...(former?.keyedFor ?? []), ...(key && KEYED.includes(provider) ? [provider] : [])]),
      ];
      // Checked before anything is written, so a refused change leaves the former settings in
      // place.
      if (KEYED.includes(provider) && !keyedFor.includes(provider)) {
        fail(400, 'Falta la clave de API del proveedor elegido.', 'KEY_MISSING');
      }
      if (former) configs.change(former, { provider, model, keyedFor });
      else configs.add({ propertyId, provider, model, keyedFor });
      return assistantOf(store, propertyId);
    }),
  };
});
