/*
 * Derives the type, the order and a blank-filled copy of a building's basic fields from one
 * object, and checks their values.
 */
import type { Translate } from '@/i18n/text';
import { isValidEmail } from '@/kit/fields/email';
import type { FormErrors } from '@/kit/forms/useForm';

/** What every building has, in the order in which it is asked for. */
export const EMPTY_PROPERTY_BASICS = { name: '', address: '', city: '', country: '', phone: '', email: '' };
export type PropertyBasics = typeof EMPTY_PROPERTY_BASICS;
export const BASIC_NAMES = Object.keys(EMPTY_PROPERTY_BASICS) as (keyof PropertyBasics)[];

/**
 * Drops other keys, and turns null and undefined into '', so that an input gets a string.
 */
export const basicsOf = (from: Partial<PropertyBasics>) =>
  Object.fromEntries(BASIC_NAMES.map((name) => [name, from[name] ?? ''])) as PropertyBasics;

/**
 * False stands for no error. The phone isn't checked, and a blank email passes: '  ' trims to ''
 * and never reaches `isValidEmail`.
 */
export const validatePropertyBasics = (values: PropertyBasics, t: Translate<'superadmin'>) =>
  ({
    name: !values.name.trim() && t('propertyForm.errors.name'),
    address: !values.address.trim() && t('propertyForm.errors.address'),
    city: !values.city.trim() && t('propertyForm.errors.city'),
    country: !values.country.trim() && t('propertyForm.errors.country'),
    email: !!values.email.trim() && !isValidEmail(values.email) && t('propertyForm.errors.email'),
  }) satisfies FormErrors<PropertyBasics>;
