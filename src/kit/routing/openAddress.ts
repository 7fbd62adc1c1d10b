import { Linking, Platform } from 'react-native';
import { WEB_ORIGIN } from '@/config';
import { openPage } from '@/platform/openPage';

const hostOf = (address: string) => new URL(address).hostname;

/**
 * Leaves an address to the system. Android gives those on the web app's host to this app, which knows the screens there
 * but not the files: a browser has to open them.
 */
export async function leaveTo(address: string): Promise<void> {
  if (Platform.OS !== 'web' && /^https?:/i.test(address) && hostOf(address) === hostOf(WEB_ORIGIN)) {
    await openPage(address);
  } else {
    await Linking.openURL(address);
  }
}

/** The same, but without logging a failure: some addresses are private. */
export const openAddress = (address?: string) => void (address && leaveTo(address).catch(() => undefined));
