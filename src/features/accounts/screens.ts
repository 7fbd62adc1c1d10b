/*
 * Declares the account screens: the parameters of each route, and a table that ties the route's
 * name to a title, a path and a component loaded through `lazy`. The profile screen is used twice,
 * as the route `MyProfile` and as the tab `Profile`.
 */
import { lazy } from '@/kit/routing/lazy';
import type { Screens } from '@/kit/routing/screens';

export type AccountsRoutes = {
  MyProfile: undefined;
  NotificationPreferences: undefined;
  EditProfile: undefined;
  ChangePassword: undefined;
  Invitations: undefined;
  /** A registration link or its code, which is looked up at once. */
  JoinUnit: { token?: string } | undefined;
};

/**
 * Made once, outside the table, so that the route and the tab share one lazy component instead of
 * each wrapping the import anew.
 */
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

export const accountsTabs = { Profile: ProfileScreen };
