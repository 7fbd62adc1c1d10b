/*
 * Declares the administration routes: their parameters, titles, optional paths and role limits,
 * and the component behind each. Screens are loaded lazily through dynamic imports. The parameter
 * type and the table share their keys, so a route has to be added to both.
 */
import { ADMINISTRATION } from '@/api/enums';
import type { UnitResident } from '@/api/residents';
import { lazy } from '@/kit/routing/lazy';
import type { Screens } from '@/kit/routing/screens';

/**
 * Undefined marks a route that is opened without parameters. EditUser gets just an id, whereas
 * EditResident gets the whole record, so its caller must already have loaded the resident.
 */
export type AdministrationRoutes = {
  CreateUser: undefined;
  EditUser: { userId: string };
  ManageResidents: undefined;
  CreateResident: undefined;
  /** The record from the list of residents. */
  EditResident: { resident: UnitResident };
  ManageUnits: undefined;
  /**
   * Can be opened with or without parameters; the filter for bounced addresses is optional even
   * when an object is passed.
   */
  ManageUsers: { emailFilter?: 'BOUNCED' } | undefined;
  EditBuildingProfile: undefined;
  UnitManagement: undefined;
};

/** Opened both as a tab and above the tabs. */
const ManageUsersScreen = lazy(() => import('./users/ManageUsersScreen'));

/**
 * The two edit routes have no path, and both need parameters. ManageUsers refers to the constant
 * above rather than calling lazy again, so that the stacked screen and the tab share one
 * component.
 */
export const administrationScreens: Screens<AdministrationRoutes> = {
  CreateUser: {
    title: 'createUser',
    path: 'usuarios/nuevo',
    component: lazy(() => import('./users/CreateUserScreen')),
  },
  EditUser: { title: 'editUser', component: lazy(() => import('./users/EditUserScreen')) },
  ManageResidents: {
    title: 'manageResidents',
    path: 'residentes',
    only: ['OWNER', 'BOARD'], // of their own unit
    component: lazy(() => import('./residents/ManageResidentsScreen')),
  },
  CreateResident: { title: 'createResident', component: lazy(() => import('./residents/CreateResidentScreen')) },
  EditResident: { title: 'editResident', component: lazy(() => import('./residents/EditResidentScreen')) },
  ManageUnits: {
    title: 'manageUnits',
    path: 'unidades',
    only: ADMINISTRATION, // nobody else is told who lives where: all units would look empty
    component: lazy(() => import('./units/ManageUnitsScreen')),
  },
  ManageUsers: { title: 'manageUsers', path: 'usuarios/lista', component: ManageUsersScreen },
  EditBuildingProfile: {
    title: 'editBuildingProfile',
    path: 'edificio',
    component: lazy(() => import('./building/EditBuildingProfileScreen')),
  },
  UnitManagement: { title: 'unitManagement', component: lazy(() => import('./occupants/UnitManagementScreen')) },
};

/** Screens that are opened as tabs. */
export const administrationTabs = { Users: ManageUsersScreen };
