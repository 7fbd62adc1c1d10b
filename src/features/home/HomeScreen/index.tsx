/*
 * Puts the home screen together for the user of the session. `HomeScreen` only derives a key;
 * `Home` starts the loads, renews them on server events, by polling for guards and on pull to
 * refresh, and chooses the blocks by role. The loads feed the widgets and also, through `person`,
 * the rules that pick the shortcuts. Blocks inside `InTurn` pass their load as a prop, because
 * that is where `InTurn` finds what to wait for.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { idOf, roleOf } from '@/api/refs';
import { COLORS, ICON_SIZES, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { Chevron, Icon } from '@/kit/Icon';
import { ScreenContainer } from '@/kit/layout/ScreenContainer';
import { InTurn } from '@/kit/loading/InTurn';
import { pullToRefresh } from '@/kit/loading/refresh';
import { usePolling } from '@/kit/loading/usePolling';
import { useServerEvent } from '@/kit/loading/useServerEvent';
import type { ScreenProps } from '@/kit/routing/screens';
import { useAuth } from '@/session/session';
import { useRefreshSession } from '../useRefreshSession';
import { viewerOf } from '../viewer';
import { AttentionWidget } from './AttentionWidget';
import { CounterChips } from './CounterChips';
import { cardsOf } from './featureCards';
import { HomeHeader } from './HomeHeader';
import { InvitationBanner } from './InvitationBanner';
import { useHomeLoads } from './loads';
import { NoUnit } from './NoUnit';
import { Rows, Tiles } from './Shortcuts';
import { AnnouncementsWidget, CalendarWidget, TodaysBookings } from './widgets';

/**
 * The landing screen of residents, owners and guards. It is mounted afresh for each building, unit and role: nothing of
 * the former building stays visible, even if the new one's data fails to load.
 */
export default function HomeScreen({ navigation }: ScreenProps<'Home'>) {
  const { user } = useAuth();
  // A change in any of the three parts gives another key, and React replaces `Home` with all its
  // state. The loads depend on this: their dependency lists are empty, so a new building alone
  // would not start them again.
  const place = [idOf(user?.propertyId), idOf(user?.unitId), roleOf(user)].join(' ');
  return <Home key={place} navigation={navigation} />;
}

function Home({ navigation }: Pick<ScreenProps<'Home'>, 'navigation'>) {
  const { t } = useTranslation('home');
  const { user } = useAuth();
  // Made before it is known that there is a user, because the hooks below need it and must run on
  // each render.
  const viewer = viewerOf(user);
  const { resident, guard } = viewer;
  const loads = useHomeLoads(viewer);
  useServerEvent('alerts:changed', loads.attention.reloadQuietly);
  // These events also raise a tab's badge. What it counts is shown here at the same time.
  useServerEvent('globalMessage', loads.announcements.reloadQuietly);
  useServerEvent('visit:new', loads.counters.reloadQuietly);
  useServerEvent('topicNewMessage', loads.unreadTopics.reloadQuietly);
  // This one event renews two loads. `void` marks that the handler waits for neither, so they run
  // side by side.
  useServerEvent('notification', () => {
    void loads.counters.reloadQuietly();
    void loads.invitations.reloadQuietly();
  });

  // The server sends guards no event for a new booking, nor when a car has stayed for another hour.
  usePolling(() => Promise.all([loads.todaysBookings.follow(), loads.attention.follow()]), 60_000, guard);

  const refreshSession = useRefreshSession();
  const [refreshing, setRefreshing] = useState(false);
  // Covers whatever `useHomeLoads` returns, so a load added there is refreshed without a change
  // here, as long as it has `reload`.
  const handleRefresh = async () => {
    setRefreshing(true);
    // All start together, and the spinner stays until the slowest is done.
    await Promise.all([refreshSession(), ...Object.values(loads).map((load) => load.reload())]);
    setRefreshing(false);
  };

  // Has to stay below the last hook, or the number of hooks would differ between renders with and
  // without a user.
  if (!user) return null;
  // Built anew on each render, so a card that depends on `freeRuns` or `listings` appears as soon
  // as the answer is there.
  const person = { ...viewer, freeRuns: loads.freeRuns.data, listings: loads.listings.data };
  // Worked out ahead because `Tiles`, unlike `Rows`, draws its heading even without cards.
  const tiles = cardsOf('quickAccess', person);
  // One number for two cards, of which a person sees at most one: the first needs `board`, the
  // other its absence.
  const unreadTopics = loads.unreadTopics.data;
  // Made once and placed in either order below: guards see the calendar first, residents the
  // announcements. The keys are needed because both are put into arrays.
  const calendar = <CalendarWidget key="calendar" load={loads.calendar} navigation={navigation} />;
  const announcements = (
    <AnnouncementsWidget key="announcements" load={loads.announcements} navigation={navigation} guard={guard} />
  );

  // The header, the notice about a missing unit and the guard's buttons stand outside `InTurn`, so
  // they wait for no load. Inside it, rows get a `load` only where it decides about a card:
  // `freeRuns` for the smart home, `listings` for the services. The unread number merely adds a
  // badge, so its load is not passed on and does not hold up the rows.
  return (
    <ScreenContainer
      padded
      refreshControl={pullToRefresh({ refreshing, refresh: handleRefresh })}
      contentContainerStyle={styles.blocks}
    >
      <HomeHeader user={user} />
      {resident && !idOf(user.unitId) && <NoUnit navigation={navigation} />}
      {guard && (
        <View style={styles.buttons}>
          <Button
            title={t('card.scanQR')}
            icon="qr-code"
            size="large"
            fullWidth
            onPress={() => navigation.navigate('Scanner')}
          />
          <Button
            title={t('card.registerVisit')}
            icon="user-plus"
            variant="secondary"
            fullWidth
            onPress={() => navigation.navigate('RegisterVisit')}
          />
        </View>
      )}
      <InTurn>
        {resident && <CounterChips load={loads.counters} navigation={navigation} />}
        <InvitationBanner load={loads.invitations} onPress={() => navigation.navigate('Invitations')} />
        {guard && <AttentionWidget stays load={loads.attention} navigation={navigation} />}
        {tiles.length > 0 && <Tiles cards={tiles} navigation={navigation} />}
        {resident && (
          <Card variant="interactive" onPress={() => navigation.navigate('AIAssistant')} style={styles.assistant}>
            <Icon name="bot" size={ICON_SIZES.lg} color={COLORS.accent} />
            <View style={styles.texts}>
              <Text style={styles.title}>{t('aiAssistant')}</Text>
              <Text style={styles.subtitle}>{t('aiAssistantDesc')}</Text>
            </View>
            <Chevron />
          </Card>
        )}
        {guard && <TodaysBookings load={loads.todaysBookings} navigation={navigation} />}
        {guard && [calendar, announcements]}
        {resident && [announcements, calendar]}
        <Rows load={loads.freeRuns} cards={cardsOf('smartHome', person)} navigation={navigation} />
        <Rows
          title={t('juntaSection')}
          cards={cardsOf('board', person)}
          navigation={navigation}
          badges={{ 'feature-temas-abiertos': unreadTopics }}
        />
        <Rows
          title={t('buildingTopics')}
          cards={cardsOf('topics', person)}
          navigation={navigation}
          badges={{ 'feature-temas-publicos': unreadTopics }}
        />
        <Rows
          load={loads.listings}
          title={t('moreSection')}
          cards={cardsOf('services', person)}
          navigation={navigation}
        />
      </InTurn>
    </ScreenContainer>
  );
}

const styles = StyleSheet.create({
  blocks: { gap: SPACING.xl, paddingBottom: SPACING.xxl },
  buttons: { gap: SPACING.md },
  assistant: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md, padding: SPACING.lg },
  texts: { flex: 1 },
  title: TEXTS.strong,
  subtitle: TEXTS.small,
});
