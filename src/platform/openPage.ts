import { openBrowserAsync } from 'expo-web-browser';

/**
 * Opens a page in the phone's browser, which leads back to the app. By its mere address, Android would open the app
 * again where the page lies beside the web app.
 */
export const openPage = async (url: string): Promise<void> => void (await openBrowserAsync(url));
