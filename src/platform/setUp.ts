import { Appearance } from 'react-native';

/** The system's own dialogs, its date picker among them, are dark like the app, whatever the phone is set to. */
export const setUpPlatform = () => Appearance.setColorScheme('dark');
