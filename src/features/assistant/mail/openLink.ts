import { Linking } from 'react-native';

/** Leaves an address to the system. Nothing waits for it. */
export const openLink = (address?: string) => void (address && Linking.openURL(address).catch(() => undefined));
