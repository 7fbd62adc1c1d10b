import { text } from '@/i18n/text';
import { lazy } from '@/kit/routing/lazy';
import type { Screens } from '@/kit/routing/screens';
import LoginScreen from './LoginScreen'; // not lazy: it is the first screen that most people see

/** The screens for people who aren't signed in. */
export type SignInRoutes = {
  /** With a building's link and its units, these are asked for right after the sign-in. */
  Login: { prefillEmail?: string; joinToken?: string; joinUnitIds?: string[] } | undefined;
  Register: { token?: string } | undefined;
  ForgotPassword: undefined;
  Activate: { token?: string } | undefined;
  ResidentRegister: { token?: string } | undefined;
};

export const signInScreens: Screens<SignInRoutes> = {
  Login: { path: 'ingresar', component: LoginScreen },
  // Also opened without a token, from the sign-in or by half a link.
  Register: {
    path: 'registro/:token?',
    component: lazy(() => import('./RegisterScreen')),
    options: () => ({ title: text('auth:register.title') }),
  },
  ForgotPassword: {
    path: 'recuperar-contrasena',
    component: lazy(() => import('./ForgotPasswordScreen')),
    options: () => ({ title: text('auth:forgot.title') }),
  },
  Activate: { path: 'activar/:token?', component: lazy(() => import('./ActivateAccountScreen')) },
  ResidentRegister: { path: 'registro-residente/:token?', component: lazy(() => import('./ResidentRegisterScreen')) },
};
