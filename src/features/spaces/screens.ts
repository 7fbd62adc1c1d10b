/*
 * Ties the names of the space, reservation, event and calendar screens to the params they take and
 * to the way the router presents them. `SpacesRoutes` is the type side and `spacesScreens` the
 * value side; the second is typed by the first, so a screen is added, renamed or removed in both.
 * An entry pairs a component with a title key, a URL path or options that depend on the params.
 * The components come in through `lazy` with an import function, so no screen module is imported
 * statically here.
 */
import type { CalendarItem } from '@/api/calendar';
import { text } from '@/i18n/text';
import { lazy } from '@/kit/routing/lazy';
import type { Screens } from '@/kit/routing/screens';
import type { Filter } from './reservations/CalendarReservationsScreen/Filters';
import type { ReservationEntry } from './reservations/rules';

/** What was just booked, as its confirmation sums it up. */
interface BookedSummary {
  /**
   * Every field is optional and so is the whole summary, so the confirmation has to cope with a
   * missing value.
   */
  spaceName?: string;
  imageUrl?: string;
  usageRules?: string;
  /** The administration has yet to approve it. */
  needsApproval?: boolean;
  startTime?: string;
  endTime?: string;
  /** All that is to be paid, a deposit included. */
  cost?: number;
  climate?: string;
  rentalName?: string;
  people?: number;
  /** The administration booked it for a unit: it isn't among its own bookings. */
  forUnit?: boolean;
}

/**
 * A bare `undefined` means that the screen takes no params. A union with `undefined` means that
 * they may be left out, so readers need `route.params?.`.
 */
export type SpacesRoutes = {
  SecurityReservations: undefined;
  CreateReservation: { openEvent?: boolean } | undefined;
  ReservationConfirmed: BookedSummary | undefined;
  Reservations: undefined;
  /** The record where a list has it, else its id. */
  ReservationDetail: { reservation?: ReservationEntry; reservationId?: string };
  CreateSpace: undefined;
  EditSpace: { spaceId: string };
  /** Today and every booking, unless something else is given. */
  CalendarReservations: { day?: string; filter?: Filter } | undefined;
  PendingReservations: undefined;
  EventsList: undefined;
  /**
   * Two keys because the screen has two addresses: `eventos/:code` fills `code`, while
   * `eventos/id/:eventId` fills `eventId`. The path `eventos/id/42`, for example, arrives as
   * `eventId: '42'`.
   */
  EventDetail: { eventId?: string; code?: string };
  EditEvent: { eventId?: string };
  Calendar: undefined;
  /** Edits the given entry, or creates one. */
  CalendarEdit: { entry?: CalendarItem } | undefined;
  Spaces: undefined;
};

export const spacesScreens: Screens<SpacesRoutes> = {
  SecurityReservations: {
    title: 'securityReservations',
    path: 'garita/reservas',
    only: ['SECURITY'],
    component: lazy(() => import('./reservations/SecurityReservationsScreen')),
  },
  CreateReservation: {
    title: 'createReservation',
    path: 'reservas/nueva',
    // Just an explicit `true` swaps the title. Missing params or `openEvent: false` give an empty
    // object, which overrides nothing and leaves the title key above in force.
    options: ({ route }) => (route.params?.openEvent === true ? { title: text('reservations:create.eventTitle') } : {}),
    component: lazy(() => import('./booking/CreateReservationScreen')),
  },
  ReservationConfirmed: {
    // The title is worked out here because it depends on the params: `needsApproval: true` picks
    // `headerPending`, while false, absent or no params at all pick `header`.
    options: ({ route }) => ({
      title: text(`reservations:confirmed.${route.params?.needsApproval ? 'headerPending' : 'header'}`),
      // With neither a back button in the header nor the swipe, those two ways back to the steps
      // before a finished booking are closed.
      headerLeft: () => null,
      gestureEnabled: false,
    }),
    component: lazy(() => import('./reservations/ReservationConfirmedScreen')),
  },
  Reservations: {
    title: 'myReservations',
    path: 'reservas',
    component: lazy(() => import('./reservations/ReservationsScreen')),
  },
  ReservationDetail: {
    title: 'reservationDetail',
    component: lazy(() => import('./reservations/ReservationDetailScreen')),
  },
  CreateSpace: { title: 'createSpace', component: lazy(() => import('./areas/CreateSpaceScreen')) },
  EditSpace: { title: 'editSpace', component: lazy(() => import('./areas/EditSpaceScreen')) },
  CalendarReservations: {
    title: 'calendarReservations',
    path: 'reservas/calendario',
    component: lazy(() => import('./reservations/CalendarReservationsScreen')),
  },
  PendingReservations: {
    title: 'pendingReservations',
    path: 'reservas/por-aprobar',
    component: lazy(() => import('./reservations/PendingReservationsScreen')),
  },
  EventsList: { title: 'eventsList', path: 'eventos', component: lazy(() => import('./events/EventsListScreen')) },
  EventDetail: {
    title: 'eventDetail',
    path: 'eventos/:code',
    alias: 'eventos/id/:eventId', // the lists open an event by its id
    component: lazy(() => import('./events/EventDetailScreen')),
  },
  EditEvent: { title: 'editEvent', component: lazy(() => import('./events/EditEventScreen')) },
  Calendar: { title: 'calendar', path: 'calendario', component: lazy(() => import('./calendar/CalendarScreen')) },
  CalendarEdit: { title: 'calendarEdit', component: lazy(() => import('./calendar/CalendarEditScreen')) },
  Spaces: {
    title: 'spaces',
    path: 'areas',
    component: lazy(() => import('./areas/ManageSpacesScreen')),
  },
};
