import { lazy } from '../../kit/lazy';
import type { Screens } from '../../kit/screens';
import LoginScreen from './LoginScreen'; // most people's first sight of the app: it comes with it

export type AccountsRoutes = {
  MyProfile: undefined;
  NotificationPreferences: undefined;
  EditProfile: undefined;
  ChangePassword: undefined;
  Invitations: undefined;
  /** A registration link or its code is looked up at once. */
  JoinUnit: { token?: string } | undefined;
};

const ProfileScreen = lazy(() => import('./ProfileScreen'));

export const accountsScreens: Screens<AccountsRoutes> = {
  MyProfile: { title: 'myProfile', path: 'cuenta', component: ProfileScreen },
  NotificationPreferences: {
    title: 'notificationPreferences',
    path: 'cuenta/notificaciones',
    component: lazy(() => import('./NotificationPreferencesScreen')),
  },
  EditProfile: {
    title: 'editProfile',
    path: 'cuenta/editar',
    component: lazy(() => import('./EditProfileScreen')),
  },
  ChangePassword: {
    title: 'changePassword',
    path: 'cuenta/contrasena',
    component: lazy(() => import('./ChangePasswordScreen')),
  },
  Invitations: {
    title: 'invitations',
    path: 'cuenta/invitaciones',
    component: lazy(() => import('./InvitationsScreen')),
  },
  JoinUnit: {
    title: 'joinUnit',
    path: 'cuenta/sumar-unidad',
    alias: 'registro/:token', // a building's link, opened by somebody who has an account
    component: lazy(() => import('./JoinUnitScreen')),
  },
};

/** The screens of those who have yet to sign in. */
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
  Register: { path: 'registro/:token?', component: lazy(() => import('./RegisterScreen')) },
  ForgotPassword: { path: 'recuperar-contrasena', component: lazy(() => import('./ForgotPasswordScreen')) },
  Activate: { path: 'activar/:token?', component: lazy(() => import('./ActivateAccountScreen')) },
  ResidentRegister: { path: 'registro-residente/:token?', component: lazy(() => import('./ResidentRegisterScreen')) },
};

export const accountsTabs = { Profile: ProfileScreen };
