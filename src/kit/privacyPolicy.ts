import { Linking } from 'react-native';
import { PRIVACY_URL } from '../config';

/** The server may name a newer one than the build knows. */
export const openPrivacyPolicy = (url?: string) => Linking.openURL(url || PRIVACY_URL).catch(() => undefined);
