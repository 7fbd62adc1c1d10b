import { PRIVACY_URL } from '@/config';
import { openAddress } from '../routing/openAddress';

/** The server may name a newer one than the build knows. */
export const openPrivacyPolicy = (url?: string) => openAddress(url || PRIVACY_URL);
