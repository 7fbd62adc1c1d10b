import { useNavigation } from '@react-navigation/native';

/** To the sign-in, with the e-mail filled in. Nothing is left behind it: back must not return to a form that is done. */
export function useStartOver() {
  const navigation = useNavigation();
  return (email?: string) =>
    navigation.reset({ index: 0, routes: [{ name: 'Login', params: email ? { prefillEmail: email } : undefined }] });
}
