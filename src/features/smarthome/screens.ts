/*
 * Ties each smart home route's parameters to its title, options and lazily imported screen.
 */
import { text } from '@/i18n/text';
import { lazy } from '@/kit/routing/lazy';
import type { Screens } from '@/kit/routing/screens';

export type SmarthomeRoutes = {
  SmartHome: undefined;
  DeviceControl: { deviceId: string; deviceName?: string };
  AcProgram: { deviceId: string; deviceName?: string };
  FreeRun: undefined;
};

export const smarthomeScreens: Screens<SmarthomeRoutes> = {
  SmartHome: {
    title: 'smartHome',
    path: 'hogar',
    component: lazy(() => import('./hub/SmartHomeScreen')),
  },
  DeviceControl: {
    title: 'deviceControl',
    // Both an absent and an empty name fall back to the translated default title.
    options: ({ route }) => ({ title: route.params?.deviceName || text('smarthome:control.defaultTitle') }),
    component: lazy(() => import('./device/DeviceControlScreen')),
  },
  AcProgram: {
    title: 'acProgram',
    path: 'hogar/aire/:deviceId/programa',
    // The path carries only deviceId, so the name may be missing; an empty object then sets no
    // title of its own.
    options: ({ route }) => (route.params.deviceName ? { title: route.params.deviceName } : {}),
    component: lazy(() => import('./climate/AcProgramScreen')),
  },
  FreeRun: { title: 'smartHome', component: lazy(() => import('./climate/FreeRunScreen')) },
};
