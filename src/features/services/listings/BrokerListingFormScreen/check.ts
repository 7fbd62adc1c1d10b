import type { Translate } from '@/i18n/text';
import { readPoint } from '@/kit/fields/place';
import type { FormErrors } from '@/kit/forms/useForm';
import type { ListingValues } from './values';

const SHORTEST_TITLE = 10;

/** Photos that aren't in the listing yet: on their way to the server, or left on the phone by a failed upload. */
interface Outstanding {
  isUploading: boolean;
  hasFailed: boolean;
}

export const check = (values: ListingValues, { isUploading, hasFailed }: Outstanding, t: Translate<'broker'>) =>
  ({
    salePrice: values.operation !== 'rent' && !values.salePrice && t('form.needSalePrice'),
    rentPrice: values.operation !== 'sale' && !values.rentPrice && t('form.needRentPrice'),
    location: !readPoint(values.location) && t('form.needLocationCoords'),
    title: values.title.trim().length < SHORTEST_TITLE && t('form.needContent'),
    showingName: !values.showingName.trim() && t('form.needShowingName'),
    showingPhone: !values.showingPhone.trim() && t('form.needShowingPhone'),
    photos: hasFailed ? t('form.photosLeft') : !values.photos.length && !isUploading && t('form.needPhotos'),
    consent: !values.consent && t('form.needConsent'),
  }) satisfies FormErrors<ListingValues>;

type Checked = keyof ReturnType<typeof check>;

/** The first pattern that matches decides. */
const FIELDS: [RegExp, Checked][] = [
  [/salePrice|SALE_PRICE/i, 'salePrice'],
  [/rentPrice|RENT_PRICE/i, 'rentPrice'],
  [/latitude|longitude|location/i, 'location'],
  [/content|^title$/i, 'title'],
  [/contactName/i, 'showingName'],
  [/contactPhone/i, 'showingPhone'],
  [/photos/i, 'photos'],
  [/consent/i, 'consent'],
];

/** The field that the listing service means by a member's path or a reason: "pricing.salePrice", "SALE_PRICE". */
export const brokerErrorField = (text = ''): Checked | undefined => FIELDS.find(([sign]) => sign.test(text))?.[1];

interface Refusal {
  errors?: unknown;
  reason?: string;
}

/** An error for each field that the listing service has refused. */
export function refusedFields({ errors, reason }: Refusal, t: Translate<'broker'>): FormErrors<ListingValues> {
  const named = Array.isArray(errors) ? errors.map((each) => each?.path ?? each?.field) : [];
  const fields = [...named, reason].flatMap((text) => brokerErrorField(text) ?? []);
  return Object.fromEntries(fields.map((field) => [field, t('form.brokerFieldError')]));
}
