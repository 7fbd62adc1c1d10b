import { Linking } from 'react-native';

/** Opens a page that leads back to the app once the person is done there. */
export const openPage = async (url: string): Promise<void> => void (await Linking.openURL(url));
