/*
 * Loads the building's bookings and shows them either for one day under a month calendar or as a
 * list of days. The day and the filter live in the route's params, while the view, the presses of
 * "earlier days" and the booking being assigned are local state. Loaded bookings pass through the
 * scope filter, are grouped by day, and from there feed the marks, the hints and the sections.
 * Cancelling and assigning both end by reloading the bookings, so the screen shows what the server
 * holds.
 */
import { useMemo, useState } from 'react';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import type { Unit } from '@/api/records';
import { reservationsAPI, type Reservation } from '@/api/reservations';
import { spacesAPI, type Space } from '@/api/spaces';
import { unitsAPI } from '@/api/units';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { formatDayLabel } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { SegmentedControl } from '@/kit/fields/SegmentedControl';
import { useAction } from '@/kit/forms/useAction';
import { AsyncList, ListTitle } from '@/kit/lists/AsyncList';
import { ErrorBanner } from '@/kit/loading/states';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { MonthCalendar } from '@/kit/MonthCalendar';
import type { ScreenProps } from '@/kit/routing/screens';
import { toDateKey } from '@/kit/values/dateKey';
import { cancelReservation } from '../changes';
import { spaceOf } from '../rules';
import { AssignSheet } from './AssignSheet';
import { byDay, isOff, marksOf, recent, reservationUnitText } from './days';
import { Filters, type Filter } from './Filters';
import { ReservationCard } from './ReservationCard';

const ALL: Filter = { scope: 'all', status: 'all', spaceId: '', unitId: null };
/**
 * 'all' asks for two statuses by name, so bookings in another one, such as REJECTED, are not
 * requested.
 */
const STATUSES = { all: 'ACTIVE,CANCELLED', active: 'ACTIVE', cancelled: 'CANCELLED' };

/** Every booking of the building's areas, by month or as a list. */
export default function CalendarReservationsScreen({ navigation, route }: ScreenProps<'CalendarReservations'>) {
  const { t } = useTranslation('adminUsers');
  // Changes go through navigation.setParams and come back here as new params; a route without them
  // opens on today with everything shown.
  const { day = toDateKey(), filter = ALL } = route.params ?? {};
  const [view, setView] = useState<'calendar' | 'list'>('calendar');
  // Counts presses, not days. Each moves the start of the list back by seven entries, and an entry
  // is a day that has bookings, so the step may span more than a calendar week.
  const [earlier, setEarlier] = useState(0);
  // The sheet is mounted while this is set, and closing it sets null, so its choices start afresh
  // the next time.
  const [assigning, setAssigning] = useState<Reservation | null>(null);
  const { scope, status, spaceId, unitId } = filter;

  // Fetched with no dependencies, apart from the bookings. The two requests run side by side and
  // succeed or fail together; a failure shows a banner with a retry in the header, while the
  // bookings load on their own.
  const choices = useAsyncData(
    async () => {
      const [{ spaces = [] }, { units = [] }] = await Promise.all([spacesAPI.getAll(true), unitsAPI.getAll()]);
      return { spaces, units };
    },
    [],
    { initial: { spaces: [] as Space[], units: [] as Unit[] } },
  );
  const load = useAsyncData(
    async () => {
      // An unset filter, '' for the space or null for the unit, is turned into undefined so that
      // it does not count as a value to match.
      const query = { status: STATUSES[status], spaceId: spaceId || undefined, unitId: unitId ?? undefined };
      return (await reservationsAPI.getAll(query)).reservations;
    },
    [status, spaceId, unitId],
    { initial: [] },
  );
  /** The bookings of a new filter are loading, while the former one's are still shown. */
  const isFiltering = load.loading && load.data.length > 0;

  // Scope is absent from the load's dependencies because it is applied here: switching it works on
  // the bookings already at hand.
  const shown = useMemo(
    () => load.data.filter(({ forAdministration }) => scope === 'all' || forAdministration),
    [load.data, scope],
  );
  const days = useMemo(() => byDay(shown), [shown]);
  const marks = useMemo(() => marksOf(days, day), [days, day]);
  // Says in words what the dot shows by colour. A day without bookings gives undefined, and so has
  // no hint.
  const hintOf = (key: string) => {
    const found = days.find((each) => each.key === key);
    return found && t(isOff(found) ? 'calendar.dayCancelled' : 'calendar.dayBooked');
  };
  const listed = useMemo(() => recent(days, earlier), [days, earlier]);
  const dayTitle = t('calendar.reservationsFor', { date: formatDayLabel(day) });
  // The calendar view looks in all the days, not in the shortened list, so an early day picked in
  // the month still shows its bookings. It yields one section at most, and none when the chosen
  // day has no bookings, which leads to the empty content.
  const sections = useMemo(
    () =>
      view === 'list'
        ? listed.map((each) => ({ ...each, title: formatDayLabel(each.key) }))
        : days.filter(({ key }) => key === day).map((each) => ({ ...each, title: dayTitle })),
    [view, days, listed, day, dayTitle],
  );

  const nameOf = (reservation: Reservation) =>
    `${spaceOf(reservation)?.name ?? ''} · ${reservationUnitText(reservation, t('calendar.administration'))}`;
  // Asks for confirmation before cancelling, with the space and unit in the question. The busy
  // state is kept by booking id, so just the card concerned shows a spinner.
  const cancel = useAction((reservation: Reservation) => cancelReservation(reservation), {
    busyKey: ({ _id }) => _id,
    ask: (reservation) => ({
      title: t('calendar.cancelTitle'),
      message: t('calendar.cancelConfirm', { label: nameOf(reservation) }),
      confirmText: t('calendar.cancelYes'),
      cancelText: t('calendar.cancelKeep'),
      destructive: true,
    }),
    about: nameOf,
    success: t('calendar.canceled'),
    failure: () => t('calendar.cancelError'),
    done: load.reload,
  });
  const book = () => navigation.navigate('CreateReservation');

  // The list view offers to make a booking, while the calendar view keeps the day's title above a
  // short note. While a new filter loads, a blank view replaces either, so that nobody reads "no
  // bookings" before the answer is in.
  const empty =
    view === 'list' ? (
      {
        icon: 'calendar' as const,
        title: t('calendar.noReservations'),
        actionLabel: t('calendar.newReservation'),
        onAction: book,
      }
    ) : (
      <View style={styles.emptyDay}>
        <ListTitle>{dayTitle}</ListTitle>
        <Card variant="outlined">
          <Text style={styles.none}>{t('calendar.noReservationsForDate')}</Text>
        </Card>
      </View>
    );

  // The calendar waits for the first load, as its marks come from the bookings. The button for
  // earlier days compares lengths: the list is the tail of all the days, so equal lengths mean
  // nothing earlier is left and the button goes.
  return (
    <>
      <AsyncList
        load={load}
        sections={sections}
        skeleton="cards"
        empty={isFiltering ? <View /> : empty}
        header={
          <>
            <Button title={t('calendar.newReservation')} icon="plus" fullWidth onPress={book} />
            <Filters
              value={filter}
              onChange={(changes) => navigation.setParams({ filter: { ...filter, ...changes } })}
              {...choices.data}
              loading={choices.loading && !choices.loaded}
            />
            <SegmentedControl
              accessibilityLabel={t('calendar.viewA11y')}
              options={[
                { value: 'calendar', label: t('calendar.calendarView') },
                { value: 'list', label: t('calendar.listView') },
              ]}
              value={view}
              onChange={setView}
            />
            {choices.error && (
              <ErrorBanner
                message={t('calendar.filtersError')}
                error={choices.error}
                retrying={choices.loading}
                onRetry={choices.reload}
              />
            )}
            {view === 'calendar' && load.loaded && (
              <MonthCalendar
                value={day}
                onChange={(next) => navigation.setParams({ day: next })}
                marks={marks}
                hintOf={hintOf}
              />
            )}
            {isFiltering && <ActivityIndicator color={COLORS.accent} />}
            {view === 'list' && listed.length < days.length && (
              <Button
                title={t('calendar.earlierDays')}
                icon="history"
                variant="text"
                size="small"
                onPress={() => setEarlier(earlier + 1)}
              />
            )}
          </>
        }
        renderItem={(reservation) => (
          <ReservationCard
            reservation={reservation}
            canceling={cancel.isBusy(reservation._id)}
            onAssign={setAssigning}
            onCancel={cancel.run}
          />
        )}
      />
      {assigning && (
        <AssignSheet
          reservation={assigning}
          units={choices.data.units}
          loadingUnits={choices.loading && !choices.loaded}
          onAssigned={load.reload}
          onClose={() => setAssigning(null)}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  emptyDay: { gap: SPACING.md },
  none: { ...TEXTS.quiet, textAlign: 'center' },
});
