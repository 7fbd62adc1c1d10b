/*
 * Lists the air conditioners open to neighbours, each as a card that unfolds the controls for a
 * timed run. The loaded list is the one source for cards and controls: polling refreshes it
 * quietly, and a start, change or stop puts the changed entry back into it through `show`. Apart
 * from that, only the id of the unfolded entry is kept, so a refresh doesn't fold it up.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { smartHomeAPI, type FreeRunAc } from '@/api/smartHome';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { formatTime } from '@/i18n/format';
import { useTranslation, type Translate } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { Icon } from '@/kit/Icon';
import { AsyncList } from '@/kit/lists/AsyncList';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { usePolling } from '@/kit/loading/usePolling';
import { AcRunCard } from './AcRunCard';
import { runCalls } from './runCalls';
import { showTemp } from './temperature';

/**
 * An empty area counts as none, so the air conditioner's own name takes its place.
 */
const titleOf = ({ area, name }: FreeRunAc) => area || name;

/**
 * Shared by the list and by the rereading of a single entry.
 */
const readAll = async () => (await smartHomeAPI.freeRunList()).acs;

/** The air conditioners that a neighbour may switch on for a while. */
export default function FreeRunScreen() {
  const { t } = useTranslation('smarthome');
  const load = useAsyncData(readAll, [], { initial: [] });
  const { setData } = load;
  usePolling(load.reloadQuietly, 60_000);
  const [openId, setOpenId] = useState<string>();

  // Binds the calls to one air conditioner by its id, not by its place in the list, which a
  // refresh may change.
  const callsFor = ({ id }: FreeRunAc) =>
    runCalls<FreeRunAc>({
      // Reads the whole list and picks the entry from it; the result is undefined if it is no
      // longer there.
      read: async () => (await readAll())?.find((each) => each.id === id),
      start: (run) => smartHomeAPI.freeRunStart(id, run),
      change: (change) => smartHomeAPI.freeRunChange(id, change),
      stop: () => smartHomeAPI.freeRunStop(id),
      // Replaces this entry in the list as it is at that moment, so the others keep what a refresh
      // may have brought meanwhile.
      show: (ac) => setData((acs) => acs.map((each) => (each.id === id ? ac : each))),
    });

  /** Whether its area has several air conditioners, which only their own names tell apart. */
  const isOneOfSeveral = (ac: FreeRunAc) => load.data.filter((each) => titleOf(each) === titleOf(ac)).length > 1;

  return (
    <AsyncList
      load={load}
      keyOf={({ id }) => id}
      skeleton="cards"
      errorMessage={t('freeRun.loadError')}
      header={load.loaded && <Text style={styles.quiet}>{t('freeRun.subtitle')}</Text>}
      empty={{ icon: 'snowflake', title: t('freeRun.empty') }}
      hasFields
      renderItem={(ac) => {
        // One id is held, so unfolding a second entry folds the first, and pressing the open one
        // sets it to undefined.
        const isOpen = ac.id === openId;
        return (
          <View style={styles.entry}>
            <Entry
              ac={ac}
              named={isOneOfSeveral(ac)}
              open={isOpen}
              onPress={() => setOpenId(isOpen ? undefined : ac.id)}
            />
            {isOpen && (
              <AcRunCard
                area={isOneOfSeveral(ac) && ac.area ? `${ac.area} · ${ac.name}` : titleOf(ac)}
                manual={ac.manual}
                defaultTemp={ac.targetTemp}
                canControl={!!ac.manual?.mine}
                reserved={ac.reserved}
                {...callsFor(ac)}
              />
            )}
          </View>
        );
      }}
    />
  );
}

/**
 * The order decides: a run is told before a booking, and a booking before the connection. One that
 * is offline and booked therefore reads as reserved.
 */
function stateOf({ manual, reserved, online }: FreeRunAc, t: Translate<'smarthome'>) {
  if (manual) return { text: t('freeRun.on', { time: formatTime(manual.until) }), color: COLORS.accent };
  if (reserved) return { text: t('freeRun.reserved'), color: COLORS.warning };
  return { text: t(online ? 'freeRun.off' : 'freeRun.offline'), color: COLORS.textSecondary };
}

interface EntryProps {
  ac: FreeRunAc;
  /** Shows its own name below the area's. */
  named: boolean;
  open: boolean;
  onPress: () => void;
}

function Entry({ ac, named, open, onPress }: EntryProps) {
  const { t } = useTranslation('smarthome');
  const { area, name, roomTemp, roomHum } = ac;
  // Tested by type and not by truth, so a reading of 0 is still shown. A missing one gives false
  // and is filtered out; a humidity of 48.6 is shown as 49.
  const readings = [
    typeof roomTemp === 'number' && t('freeRun.room', { temp: showTemp(roomTemp) }),
    typeof roomHum === 'number' && t('freeRun.hum', { hum: Math.round(roomHum) }),
  ].filter(Boolean);
  const state = stateOf(ac, t);
  return (
    <Card variant="interactive" onPress={onPress} expanded={open} gap={SPACING.sm}>
      <View style={styles.row}>
        <View style={styles.texts}>
          <Text style={styles.title}>{titleOf(ac)}</Text>
          {named && !!area && <Text style={styles.quiet}>{name}</Text>}
          {readings.length > 0 && <Text style={styles.quiet}>{readings.join(' · ')}</Text>}
          <Text style={[styles.quiet, { color: state.color }]}>{state.text}</Text>
        </View>
        <Icon name={open ? 'chevron-up' : 'chevron-down'} color={COLORS.textSecondary} />
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  entry: { gap: SPACING.sm },
  row: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md },
  texts: { flex: 1, gap: 2 },
  title: TEXTS.strong,
  quiet: TEXTS.small,
});
