import { Platform } from 'react-native';
import type { InputProps } from './Input';

const address = { keyboardType: 'email-address', autoCapitalize: 'none', autoCorrect: false } satisfies InputProps;
const secret = { secureTextEntry: true, autoCapitalize: 'none', autoCorrect: false } satisfies InputProps;

/** Props for `Input`s that ask for a person's data: the keyboard to show, and what the phone may fill in. */
export const FIELDS = {
  fullName: { autoCapitalize: 'words', autoComplete: 'name', textContentType: 'name' },
  firstName: { autoCapitalize: 'words', autoComplete: 'given-name', textContentType: 'givenName' },
  lastName: { autoCapitalize: 'words', autoComplete: 'family-name', textContentType: 'familyName' },
  phone: { keyboardType: 'phone-pad', autoComplete: 'tel', textContentType: 'telephoneNumber' },
  email: { ...address, autoComplete: 'email', textContentType: 'emailAddress' },
  /** The e-mail that somebody signs in with. */
  username: { ...address, autoComplete: 'username', textContentType: 'username' },
  password: { ...secret, autoComplete: 'current-password', textContentType: 'password' },
  newPassword: { ...secret, autoComplete: 'new-password', textContentType: 'newPassword' },
  /** A code that another service has given out. */
  code: { autoCapitalize: 'none', autoCorrect: false, autoComplete: 'off' },
  /** The same, to be kept secret. Browsers fill in the person's own sign-in unless they take it for a new password. */
  secretCode: { ...secret, autoComplete: Platform.OS === 'web' ? 'new-password' : 'off' },
} satisfies Record<string, InputProps>;

/** After those of `FIELDS`, for data of somebody else: the device doesn't fill in its owner's. */
export const unfilled = { autoComplete: 'off', textContentType: 'none' } satisfies InputProps;
