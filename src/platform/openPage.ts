import { openBrowserAsync } from 'expo-web-browser';

/**
 * Opens a page in the phone's browser, which leads back to the app. With `Linking.openURL`, Android would open this app
 * instead for pages on the web app's address.
 */
export const openPage = async (url: string): Promise<void> => void (await openBrowserAsync(url));
