import type { Property } from '../../../api/records';
import type { Translate } from '../../../i18n/text';
import { isValidEmail } from '../../../kit/email';
import type { FormErrors } from '../../../kit/useForm';

/** What every building has, in the order in which it is asked for. */
export const EMPTY_PROPERTY_BASICS = { name: '', address: '', city: '', country: '', phone: '', email: '' };
export type PropertyBasics = typeof EMPTY_PROPERTY_BASICS;

export function basicsOf({ name, address, city, country, phone, email }: Property): PropertyBasics {
  const known = { name, address, city, country, phone, email };
  return Object.fromEntries(Object.entries(known).map(([field, text]) => [field, text ?? ''])) as PropertyBasics;
}

export const validatePropertyBasics = (values: PropertyBasics, t: Translate<'superadmin'>) =>
  ({
    name: !values.name.trim() && t('propertyForm.errors.name'),
    address: !values.address.trim() && t('propertyForm.errors.address'),
    city: !values.city.trim() && t('propertyForm.errors.city'),
    country: !values.country.trim() && t('propertyForm.errors.country'),
    email: !!values.email.trim() && !isValidEmail(values.email) && t('propertyForm.errors.email'),
  }) satisfies FormErrors<PropertyBasics>;
