import type { AiConfig } from '@/api/aiConfig';
import type { PropertyFields } from '@/api/properties';
import type { Property } from '@/api/records';
import type { Place } from '@/kit/fields/place';
import { isSame, trimmed } from '@/kit/forms/useForm';
import { basicsOf, type PropertyBasics } from '../basics';
import { locationOf } from './coordinates';

export const PROVIDERS = ['oauth', 'claude', 'gemini', 'openai', 'off'] as const;
const KEYED: readonly string[] = ['claude', 'gemini', 'openai'];
/** Whether a building needs a key of its own to use this provider. */
export const isKeyed = (provider: string) => KEYED.includes(provider);

/** Whether a key for this provider is stored: one for another provider is of no use. */
export const hasKeyFor = (provider: string, stored?: AiConfig) => !!stored?.hasKey && provider === stored.provider;

export interface BuildingValues extends PropertyBasics {
  emailAlias: string;
  allowBrokerListings: boolean;
  amenities: string[];
  location: Place;
  provider: string;
  model: string;
  /** Only a new one: the stored key is never sent to the app. */
  apiKey: string;
}

/** The form's values after a provider was chosen. A key or model of another provider is of no use to it. */
export const assistantValues = (provider: string, stored?: AiConfig) => ({
  provider,
  model: (provider === stored?.provider && stored.model) || '',
  apiKey: '',
});

/** The two records that the form edits. */
export interface Stored {
  property: Property;
  assistant?: AiConfig;
}

export const TOGETHER: readonly (keyof BuildingValues)[][] = [['provider', 'model', 'apiKey']];

export function valuesOf({ property, assistant }: Stored): BuildingValues {
  const { emailAlias, settings } = property;
  const { latitude = '', longitude = '' } = settings?.brokerLocation ?? {};
  return {
    ...basicsOf(property),
    emailAlias: emailAlias ?? '',
    allowBrokerListings: settings?.allowBrokerListings !== false,
    amenities: settings?.brokerAmenities ?? [],
    location: { latitude: String(latitude), longitude: String(longitude) },
    ...assistantValues(assistant?.provider ?? 'oauth', assistant),
  };
}

/**
 * The server keeps settings that aren't sent. Wrong coordinates are left out: while listings are off, their fields are
 * hidden and not checked.
 */
export const propertyFieldsOf = (values: BuildingValues): PropertyFields => ({
  ...trimmed(basicsOf(values)),
  emailAlias: values.emailAlias,
  settings: {
    allowBrokerListings: values.allowBrokerListings,
    brokerAmenities: values.amenities,
    brokerLocation: locationOf(values.location),
  },
});

export const assistantFieldsOf = ({ provider, apiKey, model }: BuildingValues) => ({
  provider,
  ...(isKeyed(provider) && { apiKey: apiKey.trim() || undefined, model: model.trim() || undefined }),
});

/** The order in which amenities were chosen is no change. */
const propertyPart = (values: BuildingValues) => {
  const { emailAlias, allowBrokerListings, amenities, location } = values;
  return { ...basicsOf(values), emailAlias, allowBrokerListings, location, amenities: [...amenities].sort() };
};
export const isPropertyChanged = (values: BuildingValues, stored: BuildingValues) =>
  !isSame(propertyPart(values), propertyPart(stored));

export const isAssistantChanged = (values: BuildingValues, stored: BuildingValues) =>
  !isSame(assistantFieldsOf(values), assistantFieldsOf({ ...stored, apiKey: '' }));
