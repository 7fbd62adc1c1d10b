import { lazy } from '../../kit/lazy';
import { NotHereYet } from '../../kit/NotHereYet';
import type { Screens } from '../../kit/screens';

export type AdministrationRoutes = {
  CreateUser: undefined;
  EditUser: { userId: string };
  ManageResidents: undefined;
  CreateResident: undefined;
  EditResident: undefined;
  ManageUnits: undefined;
  ManageUsers: { emailFilter?: 'BOUNCED' } | undefined;
  EditBuildingProfile: undefined;
  UnitManagement: undefined;
};

/** As a tab, and above the tabs. */
const ManageUsersScreen = lazy(() => import('./users/ManageUsersScreen'));

export const administrationScreens: Screens<AdministrationRoutes> = {
  CreateUser: {
    title: 'createUser',
    path: 'usuarios/nuevo',
    component: lazy(() => import('./users/CreateUserScreen')),
  },
  EditUser: { title: 'editUser', component: lazy(() => import('./users/EditUserScreen')) },
  ManageResidents: { title: 'manageResidents', path: 'residentes', component: NotHereYet },
  CreateResident: { title: 'createResident', component: NotHereYet },
  EditResident: { title: 'editResident', component: NotHereYet },
  ManageUnits: { title: 'manageUnits', path: 'unidades', component: lazy(() => import('./units/ManageUnitsScreen')) },
  ManageUsers: { title: 'manageUsers', path: 'usuarios/lista', component: ManageUsersScreen },
  EditBuildingProfile: { title: 'editBuildingProfile', path: 'edificio', component: NotHereYet },
  UnitManagement: { title: 'unitManagement', component: NotHereYet },
};

/** The screens that stand behind tabs. */
export const administrationTabs = { Users: ManageUsersScreen };
