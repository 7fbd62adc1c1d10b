import Constants from 'expo-constants';

// Each setting is read by its whole name, `process.env.EXPO_PUBLIC_…`: the bundler replaces nothing else by the value.

/** The local server hands out the web app and answers its calls, so a browser needs no address but its own. */
const ownOrigin: string | undefined = globalThis.location?.origin;
const defaultOrigin = ownOrigin ?? 'https://api.telqahome.com';

/** Base address of the REST API, "/api" included. */
export const API_URL = process.env.EXPO_PUBLIC_API_URL || `${defaultOrigin}/api`;

/** Origin of the real-time channel. */
export const REALTIME_ORIGIN = process.env.EXPO_PUBLIC_REALTIME_ORIGIN || defaultOrigin;

/** Origin of the web app, as it stands in links. */
export const WEB_ORIGIN = process.env.EXPO_PUBLIC_WEB_ORIGIN || (ownOrigin ?? 'https://app.telqahome.com');

/** The privacy policy on the public site. */
export const PRIVACY_URL = process.env.EXPO_PUBLIC_PRIVACY_URL || 'https://www.telqahome.com/privacidad';

/** The sender of the service's mails. Buildings with an address of their own send from the same domain. */
export const MAIL_SENDER = process.env.EXPO_PUBLIC_MAIL_SENDER || 'avisos@telqahome.com';
export const MAIL_DOMAIN = MAIL_SENDER.split('@')[1];

/** The store this build is made for. */
export const DISTRIBUTION: 'play' | 'huawei' = process.env.EXPO_PUBLIC_DISTRIBUTION === 'huawei' ? 'huawei' : 'play';
export const IS_HUAWEI = DISTRIBUTION === 'huawei';

/** Google's maps: without a key they would crash the app, and Huawei's phones have no Google services. */
export const HAS_MAPS = !!process.env.EXPO_PUBLIC_MAPS_KEY && !IS_HUAWEI;

/** The app's number in Huawei's store; without it, links search that store for the app. */
export const HUAWEI_APP_ID = process.env.EXPO_PUBLIC_HUAWEI_APP_ID || '';

/** The project that the push service issues device tokens for. */
export const PUSH_PROJECT_ID = process.env.EXPO_PUBLIC_PUSH_PROJECT_ID || '';

/** Names of what the app's shell keeps on the device. The token lies in `secureStore`, the rest in `storage`. */
export const STORAGE_KEYS = {
  AUTH_TOKEN: '@auth_token',
  USER_DATA: '@user_data',
  UNANSWERED: '@unanswered',
  UPDATE_NOTICE_DISMISSED_AT: '@update_notice_dismissed_at',
  PUSH_TOKEN: '@push_token',
  SEASON: '@season_mode',
} as const;

export function getAppVersion(): string {
  const version: unknown = Constants.expoConfig?.version;
  return (typeof version === 'string' && version.trim()) || '0.0.0';
}

/** Adds aids for developers: the kit's gallery and codes fed to the scanner. Never in a store's build. */
export const DEVELOPMENT = __DEV__ || process.env.EXPO_PUBLIC_DEVELOPMENT === '1';
