/*
 * Shows events as cards under filter chips and a button to create one. There is a single load, and
 * the filter works on what it brought without asking the server again. Two server events reload it
 * quietly, so badges and rows follow decisions made elsewhere. The fonts are asked for once here
 * and their readiness handed to the cards.
 */
import { useMemo, useState } from 'react';
import { ADMINISTRATION } from '@/api/enums';
import type { Event } from '@/api/events';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { useEventFonts } from '@/kit/displayFonts';
import { AsyncList } from '@/kit/lists/AsyncList';
import { FilterChips } from '@/kit/lists/FilterChips';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { useServerEvent } from '@/kit/loading/useServerEvent';
import type { ScreenProps } from '@/kit/routing/screens';
import { useAuth } from '@/session/session';
import { standingOf } from '../standing';
import { EventListCard } from './EventListCard';
import { fetchEvents } from './fetchEvents';

/**
 * The values are also the keys of `empty` below, so a new one needs its own texts there.
 */
type Filter = 'ALL' | 'MINE_REG' | 'MINE_OWN';

/** The building's classes and events that are not over, each in its own look. */
export default function EventsListScreen({ navigation }: ScreenProps<'EventsList'>) {
  const { t } = useTranslation('events');
  const { user, hasRole } = useAuth();
  const fontsReady = useEventFonts();
  const [filter, setFilter] = useState<Filter>('ALL');
  const isAdmin = hasRole(ADMINISTRATION);
  // The role decides whose pending bookings are fetched, so a change of it loads again. The empty
  // initial array lets the filter below run before the first answer.
  const load = useAsyncData(() => fetchEvents(isAdmin), [isAdmin], { initial: [] });
  // An event may have been approved: its organiser gets a notification, and for the administration an alert is gone.
  useServerEvent('notification', load.reloadQuietly);
  useServerEvent('alerts:changed', load.reloadQuietly);

  // The clock is read when this runs and is no dependency. An event that ends while the list
  // stands open therefore leaves it at the next reload or change of filter, not at that very
  // minute.
  const events = useMemo(() => {
    const keeps = (event: Event) => {
      const { finished, isOrganiser } = standingOf(event, user?._id);
      // Being over excludes an event under each filter. What is neither `ALL` nor `MINE_REG` is
      // `MINE_OWN`, which asks for the organiser.
      return !finished && (filter === 'ALL' || (filter === 'MINE_REG' ? !!event.isRegistered : isOrganiser));
    };
    return load.data.filter(keeps);
  }, [load.data, filter, user?._id]);

  // Shared by the button in the header and the action of the empty list.
  const create = () => navigation.navigate('CreateReservation', { openEvent: true });
  const creating = { actionLabel: t('create'), onAction: create };
  const empty = {
    ALL: { title: t('empty'), message: t('emptyAllMessage'), ...creating },
    MINE_REG: { title: t('emptyMineReg') },
    MINE_OWN: { title: t('emptyMineOwn'), message: t('emptyMineOwnMessage'), ...creating },
  };
  return (
    <AsyncList
      load={load}
      items={events}
      skeleton="cards"
      empty={{ icon: 'party-popper', ...empty[filter] }}
      header={
        <>
          <FilterChips
            accessibilityLabel={t('filtersA11y')}
            options={[
              { value: 'ALL', label: t('filters.all') },
              { value: 'MINE_REG', label: t('filters.mineReg') },
              { value: 'MINE_OWN', label: t('filters.mineOwn') },
            ]}
            value={filter}
            onChange={setFilter}
          />
          <Button title={t('create')} icon="plus" variant="outline" fullWidth onPress={create} />
        </>
      }
      renderItem={(event) => (
        <EventListCard
          item={event}
          fontsReady={fontsReady}
          onPress={() => navigation.navigate('EventDetail', { eventId: event._id })}
        />
      )}
    />
  );
}
