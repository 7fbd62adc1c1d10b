import { ProtocolCategory } from '@/api/enums';
import { getStatusMeta } from '@/kit/values/status';

/** What matters most comes first. */
export const CATEGORY_ORDER: readonly ProtocolCategory[] = Object.values(ProtocolCategory);

/** How a category looks. One that the app doesn't know is a document in the neutral tone. */
export const categoryMeta = (category: string | undefined) => ({
  icon: 'file-text' as const,
  ...getStatusMeta('protocolCategory', category),
});
