import { Linking } from 'react-native';

/** Leaves an address to the system. A failure isn't written down: some addresses are for their owner alone. */
export const openAddress = (address?: string) => void (address && Linking.openURL(address).catch(() => undefined));
