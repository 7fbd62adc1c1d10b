/*
 * Loads an event, by its id or a share code, and builds its page: head, notes, rules, list of
 * people and the panel that suits the person looking. What is shown follows from standingOf,
 * isWaiting and canManage. The panels start the actions of useEventActions, whose answers are
 * written back into the loaded data, so the page changes without another load. The typed numbers
 * live here, above the panels, and follow the server through useTyped.
 */
import { useState } from 'react';
import { Platform, StyleSheet, View } from 'react-native';
import type { Event } from '@/api/events';
import { fullNameOf } from '@/api/refs';
import { COLORS, SPACING } from '@/config/theme';
import { formatDayTimeLabel } from '@/i18n/format';
import { useTranslation, type Translate } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { ButtonRow } from '@/kit/ButtonRow';
import { useEventFonts } from '@/kit/displayFonts';
import { FormScreen } from '@/kit/forms/FormScreen';
import { useHeaderColors } from '@/kit/layout/useHeaderColors';
import { AsyncPart } from '@/kit/loading/AsyncPart';
import { pullToRefresh } from '@/kit/loading/refresh';
import { StaleBanner } from '@/kit/loading/states';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { useServerEvent } from '@/kit/loading/useServerEvent';
import type { ScreenProps } from '@/kit/routing/screens';
import { shareText, smartLink } from '@/kit/values/share';
import { useAuth } from '@/session/session';
import { costOf, standingOf } from '../standing';
import { EVENT_THEMES, normalizeEventStyle } from '../styles';
import { AreaRulesCard, RosterCard, RulesCard, StatusCard, WaitingCard } from './cards';
import { EventHero, type EventHeroInfo } from './EventHero';
import { EventNotes } from './EventNotes';
import { fetchEvent, type EventPage } from './fetchEvent';
import { OrganiserPanel, RegistrationPanel } from './panels';
import { useEventActions } from './useEventActions';

/** The text of a field whose number the server stores: typing changes it, and so does a new number from the server. */
function useTyped(known: string | undefined) {
  // Keeps the typed text together with the server's number at the time of typing. Say the server
  // has '3': the field shows '3'. Typing '4' stores '4' beside '3', so '4' shows; if the server
  // then reports '5', the stored '3' no longer matches and '5' takes over.
  const [typed, setTyped] = useState({ text: '1', known: undefined as string | undefined });
  // Without a number from the server the typed text stands, at first '1'. No effect is needed to
  // copy a new number into the state, so no render shows the old one.
  const text = known === undefined || known === typed.known ? typed.text : known;
  return [text, (next: string) => setTyped({ text: next, known })] as const;
}

/** A class or event in its own look: neighbours register, whoever holds it changes or cancels it. */
export default function EventDetailScreen({ navigation, route }: ScreenProps<'EventDetail'>) {
  const { t } = useTranslation('events');
  const { user } = useAuth();
  const { eventId, code } = route.params;
  // The id and the code are the dependencies, so another route loads anew; fetchEvent prefers the
  // code if both are given.
  const load = useAsyncData(() => fetchEvent({ eventId, code }), [eventId, code]);
  useServerEvent('notification', load.reloadQuietly); // the administration may have decided on it
  const event = load.data?.event;
  // The event may still be in load.data when a reload reports this. The page then stays, with its
  // own message in the banner and without the waiting card.
  const isGone = load.error?.kind === 'notFound'; // rejected or cancelled
  // Before the first answer the style is undefined, and normalizeEventStyle has to give a usable
  // one even then: the background and the header are coloured from the first render.
  const style = normalizeEventStyle(event?.style);
  const theme = EVENT_THEMES[style];
  const fontsReady = useEventFonts();
  useHeaderColors(theme.header, theme.statusBar === 'dark');

  // Undefined for a unit that isn't registered, so that the typed number counts. For a registered
  // one, a missing or zero count becomes '1'.
  const [people, setPeople] = useTyped(event?.isRegistered ? String(event.myPeopleCount || 1) : undefined);
  // Here `??` keeps a stored 0, which is a valid answer: none of the organiser's own unit takes
  // part. Only a missing number becomes '1'.
  const [ownPeople, setOwnPeople] = useTyped(event && String(event.ownUnitParticipants ?? 1));
  const actions = useEventActions({
    // Replaces the event alone and keeps isWaiting, which the answers to these actions don't
    // carry.
    onChanged: (next) => load.setData((was) => was && { ...was, event: next }),
    // After dropping out the server's number is gone and useTyped falls back on the last typed
    // text. Without this reset, somebody who had typed '4' would find '4' in the field again.
    onUnregistered: () => setPeople('1'),
    onCancelled: () => navigation.goBack(),
  });

  // Called as a plain function and only once there is data, so it must not use hooks. Its event
  // hides the outer one, which may be undefined. An organiser gets their panel even while the
  // event waits for approval; neighbours get theirs only after it, and both lose it at the start.
  const content = ({ event, isWaiting }: EventPage) => {
    const standing = standingOf(event, user?._id);
    const { isOrganiser, started } = standing;
    const { shareCode } = event;
    const title = event.description || t('eventFallback');
    const share = () => {
      const link = smartLink(`eventos/${shareCode}`);
      void shareText(`${title} — ${link}`, link);
    };
    // `as const` keeps 'outline' a literal type, which the variant of the buttons needs.
    const look = { variant: 'outline', color: theme.buttons?.text } as const;
    const shown = { event, theme };
    const entry = { ...shown, standing, actions };
    return (
      <>
        <View style={styles.hero}>
          <EventHero {...shown} style={style} info={infoOf(event, t)} fontsReady={fontsReady} />
        </View>
        <StaleBanner load={load} message={isGone ? t('detail.unavailable') : undefined} style={styles.banner} />
        {isWaiting && !isGone && <WaitingCard theme={theme} />}
        {!!event.notes && <EventNotes notes={event.notes} theme={theme} />}
        <RulesCard {...shown} />
        <AreaRulesCard {...shown} />
        <RosterCard {...shown} />
        {started && !isWaiting && <StatusCard theme={theme} finished={standing.finished} />}
        {!started && !isOrganiser && !isWaiting && (
          <RegistrationPanel {...entry} people={people} onPeople={setPeople} />
        )}
        {!started && isOrganiser && <OrganiserPanel {...entry} people={ownPeople} onPeople={setOwnPeople} />}
        {event.canManage && !started && (
          <Button
            {...look}
            title={t('detail.editEvent')}
            icon="pencil"
            fullWidth
            disabled={actions.busy}
            onPress={() => navigation.navigate('EditEvent', { eventId: event._id })}
          />
        )}
        <ButtonRow
          buttons={[
            ...(shareCode ? [{ ...look, title: t('detail.share'), icon: 'share-2' as const, onPress: share }] : []),
            ...(isOrganiser && !started
              ? [
                  {
                    title: t('detail.cancelEvent'),
                    variant: 'danger' as const,
                    color: theme.buttons?.danger,
                    loading: actions.cancel.busy,
                    disabled: actions.busy,
                    // Asks for confirmation first; the way back to the previous screen is in
                    // onCancelled above.
                    onPress: () => void actions.cancel.run(event),
                  },
                ]
              : []),
          ]}
        />
      </>
    );
  };

  // With data, the page is drawn even if a later load fails, and StaleBanner tells of it.
  // AsyncPart covers the time before, so its own content is empty.
  return (
    <FormScreen
      style={{ backgroundColor: theme.bg }}
      refreshControl={pullToRefresh(load, { tint: theme.accent, text: theme.header?.tint })}
    >
      {load.data ? content(load.data) : <AsyncPart load={load}>{() => null}</AsyncPart>}
    </FormScreen>
  );
}

/**
 * Turns the event into the finished texts of the head, so that the hero styles needn't know its
 * fields.
 */
function infoOf(event: Event, t: Translate<'events'>): EventHeroInfo {
  // No maximum, or 0, means no limit. With 5 registered, a maximum of 20 and 15 left, both numbers
  // and the 15 free places are named. The check on the type of n lets a 0 through, so a full event
  // says that none are free.
  const { spotsLeft: n, registeredPeople: registered = 0, maxCapacity: max } = event;
  /** Without a limit it says only how many come. */
  const filled = (key: 'detail.capacity' | 'detail.spotsShort') =>
    max
      ? t(key, { registered, max }) + (typeof n === 'number' ? t('spotsFree', { n }) : '')
      : t('detail.registrantsTitle', { count: registered });
  // An empty name becomes undefined, so that the optional facts are either there or absent.
  return {
    title: event.description || t('eventFallback'),
    when: formatDayTimeLabel(event.startTime),
    space: event.spaceName ?? '',
    responsible: fullNameOf(event.creator) || undefined,
    instructor: event.instructor || undefined,
    cost: costOf(event, t),
    capacity: filled('detail.capacity'),
    spots: filled('detail.spotsShort'),
  };
}

const styles = StyleSheet.create({
  // As wide as the screen, and up to its header; in a browser a refresh button stands between.
  hero: { marginHorizontal: -SPACING.lg, marginTop: Platform.OS === 'web' ? 0 : -SPACING.lg },
  banner: { backgroundColor: COLORS.surfaceLight }, // its light letters need it on a light page
});
