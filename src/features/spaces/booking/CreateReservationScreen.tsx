/*
 * Takes a person from choosing a space and a day to a sent booking. The form holds the choices,
 * `place` holds space and date, and the day's slots are loaded for that pair. `read` combines the
 * three into a draft and its reading, which the render, the check and the sending all use, so they
 * judge a booking alike. Taps on slots go through `tapSlot`, whose answer is a change, a sheet,
 * another screen or a message. After sending, `done` deals with an event's cover and `whenInFront`
 * leaves the screen.
 */
import { useCallback, useRef, useState } from 'react';
import { StyleSheet, Text, View, type ViewInstance } from 'react-native';
import { ADMINISTRATION } from '@/api/enums';
import { eventsAPI } from '@/api/events';
import { reservationsAPI, type Reservation, type Slot } from '@/api/reservations';
import { spacesAPI, type Space } from '@/api/spaces';
import { logFailure } from '@/config/log';
import { SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { showMessage, toast } from '@/kit/feedback';
import { SegmentedControl } from '@/kit/fields/SegmentedControl';
import { FormScreen } from '@/kit/forms/FormScreen';
import { useForm } from '@/kit/forms/useForm';
import { Heading } from '@/kit/Heading';
import { outOfDate } from '@/kit/loading/asyncDataError';
import { AsyncPart } from '@/kit/loading/AsyncPart';
import { EmptyState } from '@/kit/loading/states';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { OwnUnit } from '@/kit/OwnUnit';
import type { ScreenProps } from '@/kit/routing/screens';
import { useLatest } from '@/kit/useLatest';
import { toDateKey } from '@/kit/values/dateKey';
import { useAuth } from '@/session/session';
import { CLIMATE_CHOICES, climateLabel } from '../climate';
import { AdminBlock } from './AdminBlock';
import { bookingOf, check } from './booking';
import { DateCard } from './DateCard';
import { noChoices, readDraft, tapSlot, toOtherDay, toSpace, type Choices, type Draft } from './draft';
import { OptionsCard } from './OptionsCard';
import { OwnBookingSheet } from './OwnBookingSheet';
import { PaymentCard } from './PaymentCard';
import { RentalSection } from './RentalSection';
import { SlotSection } from './SlotSection';
import { SpaceRows } from './SpaceRows';
import { useBooking } from './useBooking';
import { useSections } from './useSections';

/** Books a common area, by slots or as a package, and opens the booking to the neighbours as a class or event. */
export default function CreateReservationScreen({ navigation, route }: ScreenProps<'CreateReservation'>) {
  const { t } = useTranslation('reservations');
  const { user, hasRole } = useAuth();
  const book = useBooking();
  const forEvent = route.params?.openEvent === true;
  const isAdmin = hasRole(ADMINISTRATION);
  const booker = { isAdmin, user };

  // Space and date are one state, outside the form's values; whoever sets one has to pass the
  // other along.
  const [place, setPlace] = useState({ space: null as Space | null, date: toDateKey() });
  // The person's own booked slot whose sheet is open, or null.
  const [mine, setMine] = useState<Slot | null>(null);
  const { page, measure, scrollTo, scrollOn } = useSections<'date' | 'rental' | 'slots'>();
  const firstSlot = useRef<ViewInstance>(null);
  const { space, date } = place;

  // A space that doesn't say whether it allows events counts as allowing them; only an explicit
  // false hides it, and only when an event is being created.
  const spaces = useAsyncData(
    async () =>
      ((await spacesAPI.getAll()).spaces ?? []).filter(
        ({ isActive, allowEvents }) => isActive && !(forEvent && allowEvents === false),
      ),
    [forEvent],
    { reloadOnFocus: false },
  );
  // `enabled` keeps this from running without a space, which is what makes `space!` hold. It
  // depends on the id and not on the object, so new terms for the same space don't load the day
  // again.
  const day = useAsyncData(() => reservationsAPI.getAvailableSlots(space!._id, date), [space?._id, date], {
    enabled: !!space,
    fresh: true,
  });
  // Everything derived from the choices is worked out here anew and never stored, so it can't lag
  // behind them.
  const read = (choices: Choices) => {
    const draft: Draft = { ...choices, ...place };
    return { draft, reading: readDraft(draft, day.data) };
  };

  const form = useForm(() => noChoices(forEvent), {
    check: (values) => {
      const { draft, reading } = read(values);
      return check(draft, reading, booker, t);
    },
    incomplete: t('create.validation.fixFields'),
    send: async (values) => {
      const { draft, reading } = read(values);
      const booking = bookingOf(draft, reading, booker);
      /** Fails if the price or the package isn't what the page says. Whatever else has changed, the server tells. */
      const checkTerms = async () => {
        const { cost, rentalOptions } = (await spacesAPI.getById(booking.spaceId)).space;
        // Only the terms are replaced. The same choices are then read against them with the same
        // slots, so any difference in cost or run comes from the terms.
        const current = { ...space!, cost, rentalOptions };
        const now = readDraft({ ...draft, space: current }, day.data);
        if (now.cost === reading.cost && now.run === reading.run) return;
        // The page gets the new terms before the error is thrown. If it showed 40 and the space
        // now costs 50, the person is told and sees 50, and the next attempt compares with that.
        setPlace({ space: current, date });
        // The list still holds the old terms, and choosing the space from it later would bring
        // them back.
        void spaces.reloadQuietly();
        throw outOfDate(t('create.alerts.termsChanged'));
      };
      return { booking, reading, reservation: await book(booking, checkTerms) };
    },
    // Only typed text counts as a change; a chosen space or slot doesn't, nor do mere blanks.
    changed: ({ description, notes }) => !!(description + notes).trim(),
    show: 'dialog',
    failureTitle: t('create.alerts.createErrorTitle'),
    failure: t('create.alerts.createError'),
    about: () => space?.name,
    successElsewhere: ({ booking, reservation }) =>
      booking.isOpenEvent // `done` says it, wherever the person is
        ? null
        : t(reservation?.status === 'PENDING' ? 'create.alerts.approvalSentMsg' : 'create.alerts.createdMsg'),
    // The cover can only follow the booking, as it is uploaded under the reservation's id.
    done: async ({ booking, reservation }, { cover }) => {
      if (!booking.isOpenEvent) return;
      const waits = reservation?.status === 'PENDING';
      toast.success(t(waits ? 'create.alerts.approvalSentMsg' : 'create.alerts.eventCreatedMsg'));
      if (!reservation?._id || cover.kind !== 'new') return;
      // The booking already stands at this point, so a failed upload is logged and told on its own
      // and doesn't make the sending fail.
      try {
        await eventsAPI.uploadCover(reservation._id, cover);
      } catch (failure) {
        logFailure('Uploading the cover:', failure);
        toast.error(t('create.event.coverUploadError'));
      }
    },
    // Replaces this screen, so that going back doesn't return to a form that was already sent.
    whenInFront: ({ booking, reading, reservation }, { people }) => {
      if (!booking.isOpenEvent) {
        // What the server has stored; the form's values only where its answer lacks them.
        const booked: Partial<Reservation> = reservation ?? {};
        // For the climate, the server's answer counts even if it has none; the form's choice is
        // used only without an answer. The number of people falls back to the form's only for a
        // package.
        return navigation.replace('ReservationConfirmed', {
          spaceName: space?.name,
          imageUrl: space?.imageUrl,
          usageRules: space?.usageRules,
          needsApproval: booked.status ? booked.status === 'PENDING' : reading.needsApproval,
          cost: booked.totalAmount ?? reading.cost,
          climate: reservation ? reservation.climate : booking.climate,
          rentalName: booked.rentalOption?.name ?? reading.option?.name,
          people: booked.people ?? (reading.option && Number(people)),
          startTime: booked.startTime ?? booking.startTime,
          endTime: booked.endTime ?? booking.endTime,
          forUnit: !!booking.targetUnitId,
        });
      }
      // Without an id there is no event to open.
      if (reservation?._id) navigation.replace('EventDetail', { eventId: reservation._id });
      else navigation.goBack();
    },
  });
  const { busy, set } = form;
  const { draft, reading } = read(form.values);
  const { selection, isRental, takesSeveral, mostSlots, climate, cost, needsApproval } = reading;

  // Tapping the space that is already chosen keeps all choices and only scrolls.
  const choose = (next: Space) => {
    if (next._id !== space?._id) {
      setPlace({ space: next, date });
      set(toSpace(draft, next, forEvent));
      form.clear();
    }
    scrollTo('date');
  };
  // There is no comparison with the current date, so picking the same day again also passes the
  // choices through `toOtherDay`.
  const changeDate = (next: string) => {
    setPlace({ space, date: next });
    set(toOtherDay(draft, forEvent));
    scrollTo('slots');
  };
  // For a change to the person's own booking: the date stays, but the slots on the page are no
  // longer right. The promise is returned so that the sheet can wait for the reload.
  const beginDayAnew = () => {
    set(toOtherDay(draft, forEvent));
    return day.reloadQuietly();
  };
  const closeMine = () => {
    setMine(null);
    void day.reloadQuietly(); // the booking may have turned out to be cancelled
  };
  /** The first chosen slot scrolls on to the fields below. Where more slots may be added, these stay visible. */
  const pick = (changes: Partial<Choices>) => {
    set(changes);
    // `selection` is still the one from before `set`, as this render's values don't change. That
    // is how the first slot is told from a later one.
    if (!selection && changes.selection) scrollOn(takesSeveral ? firstSlot : undefined);
  };
  // Does nothing when `tapSlot` has no answer. The refusals are told apart by elimination: after
  // `noOption` and `notFits`, what is left is the limit of slots per booking.
  const tap = (slot: Slot) => {
    const result = tapSlot(draft, day.data, slot, forEvent);
    if (!result) return;
    if ('changes' in result) return pick(result.changes);
    if ('mine' in result) return setMine(result.mine);
    if ('eventId' in result) return navigation.navigate('EventDetail', { eventId: result.eventId });
    if (result.refused === 'noOption') {
      // The packages are further up the page.
      return void showMessage(t('rental.pickOptionTitle'), t('rental.pickOptionFirst')).then(() => scrollTo('rental'));
    }
    if (result.refused === 'notFits') {
      return void showMessage(t('rental.notFitsTitle'), t('rental.notFits', { count: result.hours }));
    }
    void showMessage(t('create.slots.maxSlotsTitle'), t('create.slots.maxSlotsAlert', { count: mostSlots }));
  };
  // Stable callbacks: the memoised cards and tiles that a tap doesn't change are not re-rendered.
  const latest = useLatest({ choose, changeDate, tap });
  // Reads `latest.current` when called, not when created. Calling `changeDate` directly with these
  // dependencies would keep working with the draft of the first render.
  const onDate = useCallback((next: string) => latest.current.changeDate(next), [latest]);
  const onSlot = useCallback((slot: Slot) => latest.current.tap(slot), [latest]);
  const onSpace = useCallback((next: Space) => latest.current.choose(next), [latest]);

  // The button is disabled until a slot is chosen, so the first two titles name the step that is
  // still to be done.
  const submitTitle = () => {
    if (!space) return t('create.cta.pickSpace');
    if (!selection) return t('create.cta.pickSlot');
    return t(needsApproval ? 'create.submitRequest' : 'create.submitConfirm');
  };

  return (
    <>
      <FormScreen
        ref={page}
        footer={
          <Button
            title={submitTitle()}
            size="large"
            fullWidth
            disabled={!selection}
            loading={busy}
            onPress={form.submit}
          />
        }
      >
        {!isAdmin && <OwnUnit ifSeveral />}
        <Text style={styles.text}>{t(forEvent ? 'create.eventIntro' : 'create.subtitle')}</Text>
        {isAdmin && <AdminBlock form={form} />}

        <View style={styles.section}>
          <Heading>{t('create.selectSpace')}</Heading>
          <AsyncPart load={spaces} skeleton="list" rows={3}>
            {(open) =>
              open.length ? (
                <SpaceRows spaces={open} selectedId={space?._id} disabled={busy} onChoose={onSpace} />
              ) : (
                <EmptyState icon="calendar-x" title={t('create.noSpaces')} />
              )
            }
          </AsyncPart>
        </View>

        {space && (
          <>
            <View onLayout={measure('date')}>
              <DateCard space={space} date={date} isRental={isRental} busy={busy} onDate={onDate} />
            </View>
            {isRental && (
              <View onLayout={measure('rental')}>
                <RentalSection form={form} draft={draft} reading={reading} day={day.data} onChoose={pick} />
              </View>
            )}
            <View onLayout={measure('slots')}>
              <SlotSection
                space={space}
                day={day}
                reading={reading}
                busy={busy}
                firstRef={firstSlot}
                onPress={onSlot}
              />
            </View>
          </>
        )}

        {space && selection && (
          <>
            {climate && (
              <Card title={t('climate.title')}>
                <Text style={styles.text}>{t('climate.hint')}</Text>
                <SegmentedControl
                  accessibilityLabel={t('climate.title')}
                  value={climate}
                  onChange={(choice) => set({ climate: choice })}
                  disabled={busy}
                  options={CLIMATE_CHOICES.map((value) => ({ value, label: climateLabel(value) }))}
                />
              </Card>
            )}
            <OptionsCard form={form} space={space} reading={reading} isAdmin={isAdmin} />
            {(cost > 0 || needsApproval) && <PaymentCard form={form} reading={reading} />}
          </>
        )}
      </FormScreen>
      {space && mine && <OwnBookingSheet space={space} slot={mine} onClose={closeMine} onChanged={beginDayAnew} />}
    </>
  );
}

const styles = StyleSheet.create({
  text: TEXTS.small,
  section: { gap: SPACING.md },
});
