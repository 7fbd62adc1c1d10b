import { Linking } from 'react-native';

/** Leaves the video meeting to the system. Only a page on the web is one: an address can do other things, too. */
export function openStream(address?: string) {
  if (address && /^https?:/i.test(address.trim())) Linking.openURL(address.trim()).catch(() => undefined);
}
