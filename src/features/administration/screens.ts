import { NotHereYet } from '../../kit/NotHereYet';
import type { Screens } from '../../kit/screens';

export type AdministrationRoutes = {
  CreateUser: undefined;
  EditUser: undefined;
  ManageResidents: undefined;
  CreateResident: undefined;
  EditResident: undefined;
  ManageUnits: undefined;
  ManageUsers: undefined;
  EditBuildingProfile: undefined;
  UnitManagement: undefined;
};

export const administrationScreens: Screens<AdministrationRoutes> = {
  CreateUser: { title: 'createUser', path: 'usuarios/nuevo', component: NotHereYet },
  EditUser: { title: 'editUser', component: NotHereYet },
  ManageResidents: { title: 'manageResidents', path: 'residentes', component: NotHereYet },
  CreateResident: { title: 'createResident', component: NotHereYet },
  EditResident: { title: 'editResident', component: NotHereYet },
  ManageUnits: { title: 'manageUnits', path: 'unidades', component: NotHereYet },
  ManageUsers: { title: 'manageUsers', path: 'usuarios/lista', component: NotHereYet },
  EditBuildingProfile: { title: 'editBuildingProfile', path: 'edificio', component: NotHereYet },
  UnitManagement: { title: 'unitManagement', component: NotHereYet },
};

/** The screens that stand behind tabs. */
export const administrationTabs = { Users: NotHereYet };
