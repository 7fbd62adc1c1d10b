import type { ServiceListing } from '@/api/serviceCatalog';
import { textOr } from './labels';

/** The name of a kind of service, or its code where it has none. */
export const serviceCategoryName = (code: string) => textOr(`services:categories.${code}`, code);

/** What a listing offers: in the poster's own words where none of the kinds fits. */
export const serviceCategoryOf = ({ category, categoryOther }: Pick<ServiceListing, 'category' | 'categoryOther'>) =>
  (category === 'OTRO' && categoryOther) || serviceCategoryName(category);
