import type { Provider, ProviderContact, ProviderFields } from '@/api/providers';
import { trimmed } from '@/kit/forms/useForm';

/** The first contact with a phone number, for the call button. */
export const firstCallableContact = ({ contacts }: Provider): ProviderContact | undefined =>
  contacts?.find(({ phone }) => phone?.trim());

export const NO_CONTACT: ProviderContact = { name: '', phone: '', email: '' };

const contactOf = ({ name, phone, email }: ProviderContact): ProviderContact => ({
  name: name ?? '',
  phone: phone ?? '',
  email: email ?? '',
});

/** Begins with an empty contact where there is none yet. */
export const formOf = (record?: Provider): ProviderFields => ({
  name: record?.name ?? '',
  service: record?.service ?? '',
  hasContract: record?.hasContract ?? false,
  periodicity: record?.periodicity ?? '',
  contacts: record?.contacts?.length ? record.contacts.map(contactOf) : [{ ...NO_CONTACT }],
  notes: record?.notes ?? '',
});

export const fieldsOf = (values: ProviderFields): ProviderFields => ({
  ...trimmed(values),
  contacts: values.contacts.map(trimmed),
});
