/*
 * Loads the calendar, groups it into one section for each Panama day and decides where a pressed
 * item leads. Items with a page that the person may see open that page; the others open in
 * `ItemDialog`. Managers can also add entries, and edit those marked as editable.
 */
import { useCallback, useMemo, useState } from 'react';
import { calendarAPI, type CalendarItem } from '@/api/calendar';
import { MANAGERS } from '@/api/enums';
import { formatDayLabel, panamaDateKey } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { FAB } from '@/kit/layout/FAB';
import { AsyncList } from '@/kit/lists/AsyncList';
import { groupBy } from '@/kit/lists/listRows';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import type { ScreenProps } from '@/kit/routing/screens';
import { useAuth } from '@/session/session';
import { CalendarRow } from './CalendarRow';
import { ItemDialog } from './ItemDialog';

/** By day, the earliest first; within a day as the server has them. */
const byDay = (items: readonly CalendarItem[]) =>
  groupBy(items, ({ date }) => panamaDateKey(date))
    .sort((a, b) => a.key.localeCompare(b.key))
    .map(({ key, data }) => ({ key, data, title: formatDayLabel(data[0].date) }));

/** All that happens in the building: its own entries, bookings, classes and assemblies. */
export default function CalendarScreen({ navigation }: ScreenProps<'Calendar'>) {
  const { t } = useTranslation('calendar');
  const isManager = useAuth().hasRole(MANAGERS);
  const calendar = useAsyncData(async () => (await calendarAPI.list()).items, [], { initial: [] });
  // Grouped again only when the loaded data changes, not when the dialog opens or closes.
  const sections = useMemo(() => byDay(calendar.data), [calendar.data]);
  // Undefined until an item is first shown in the dialog. After that the item stays here and only
  // `visible` changes.
  const [shown, setShown] = useState<{ item: CalendarItem; visible: boolean }>();

  // Kept stable because the memoised rows receive it as `onPress`.
  const open = useCallback(
    (item: CalendarItem) => {
      // Classes and assemblies carry the id of their page in a field of their own, while a
      // booking's page takes the item's `id`. A class without `eventId` falls through to the
      // dialog, and so does somebody else's booking unless a manager presses it.
      const { id, kind, eventId, assemblyId, mine } = item;
      if (kind === 'CLASE' && eventId) navigation.navigate('EventDetail', { eventId });
      else if (kind === 'ASAMBLEA' && assemblyId) navigation.navigate('AssemblyDetail', { assemblyId });
      else if (kind === 'RESERVA' && (mine || isManager)) {
        navigation.navigate('ReservationDetail', { reservationId: id });
      } else setShown({ item, visible: true });
    },
    [navigation, isManager],
  );
  // Hides the dialog but keeps its item, so that it doesn't lose its content while closing. Before
  // anything was shown there is nothing to change.
  const close = () => setShown((was) => was && { ...was, visible: false });
  const edit = (entry: CalendarItem) => {
    // Closed before navigating, or the dialog would still be open when the person returns from the
    // form.
    close();
    navigation.navigate('CalendarEdit', { entry });
  };

  // Keys join kind and id, so items of two kinds with the same id don't clash. The button for
  // adding navigates without an entry, which makes the form start a new one.
  return (
    <>
      <AsyncList
        load={calendar}
        sections={sections}
        keyOf={({ kind, id }) => `${kind}-${id}`}
        renderItem={(item) => <CalendarRow item={item} onPress={open} />}
        empty={{
          icon: 'calendar',
          title: t('empty'),
          message: isManager ? t('emptyAdminMessage') : undefined,
        }}
        fab={
          isManager && <FAB accessibilityLabel={t('addEntry')} onPress={() => navigation.navigate('CalendarEdit')} />
        }
      />
      {shown && (
        <ItemDialog
          item={shown.item}
          visible={shown.visible}
          onClose={close}
          onEdit={isManager && shown.item.editable ? () => edit(shown.item) : undefined}
        />
      )}
    </>
  );
}
