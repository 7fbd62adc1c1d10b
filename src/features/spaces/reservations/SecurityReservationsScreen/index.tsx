/*
 * Loads the active bookings of the coming days and lists them in one section per day.
 * `groupReservations` settles the order of the days and of the bookings within them, and `DueCard`
 * draws each booking with its phase.
 */
import { useMemo } from 'react';
import { StyleSheet, Text } from 'react-native';
import { reservationsAPI } from '@/api/reservations';
import { TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { AsyncList } from '@/kit/lists/AsyncList';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { getReservationsRange, groupReservations } from './days';
import { DueCard } from './DueCard';

/** Which areas are booked today and in the next seven days, for the guard at the gate. */
export default function SecurityReservationsScreen() {
  const { t } = useTranslation('security');
  // The range is worked out inside the loader, so a reload after midnight asks from the new day
  // on. "ACTIVE" doesn't mean under way: bookings that are to come or already over have that
  // status too.
  const load = useAsyncData(
    async () => (await reservationsAPI.getAll({ ...getReservationsRange(), status: 'ACTIVE' })).reservations,
    [],
    { initial: [] },
  );
  // The date serves as the key because it is unique among the groups, while the label is only text
  // to show.
  const sections = useMemo(
    () =>
      groupReservations(load.data).map(({ date, label, reservations }) => ({
        key: date,
        title: label.toUpperCase(),
        data: reservations,
      })),
    [load.data],
  );

  return (
    <AsyncList
      load={load}
      sections={sections}
      skeleton="cards"
      header={<Text style={styles.subtitle}>{t('reservations.subtitle')}</Text>}
      empty={{ icon: 'calendar', title: t('reservations.empty') }}
      renderItem={(reservation) => <DueCard reservation={reservation} />}
    />
  );
}

const styles = StyleSheet.create({ subtitle: TEXTS.quiet });
