import { useNavigation } from '@react-navigation/native';

/** Opens the sign-in, with the e-mail filled in, as the only screen: back must not return to a form that was sent. */
export function useStartOver() {
  const navigation = useNavigation();
  return (email?: string, others?: object) =>
    navigation.reset({
      index: 0,
      routes: [{ name: 'Login', params: email ? { ...others, prefillEmail: email } : others }],
    });
}
