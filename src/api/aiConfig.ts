import { get, put } from './client';

/** Which assistant a building uses. Its key never comes back. */
export interface AiConfig {
  provider?: string;
  model?: string;
  hasKey?: boolean;
}

export const aiConfigAPI = {
  get: (propertyId?: string) => get<AiConfig>('/ai-config', { propertyId }),
  set: (fields: { propertyId: string; provider: string; apiKey?: string; model?: string }) =>
    put<AiConfig>('/ai-config', fields),
};
