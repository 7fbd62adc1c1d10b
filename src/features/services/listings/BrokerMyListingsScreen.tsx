/*
 * Shows the owner's units as cards, each with the state of its listing and one way to go on. The
 * list loads the units and draws a `UnitCard` for each. The card derives the status from the
 * listing and decides which screen fits: the detail for one that is active or paused, the form for
 * any other. It reports only the screen's name, and the list navigates there with the unit's id.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { brokerAPI, type BrokerUnitItem } from '@/api/broker';
import { recordOf } from '@/api/refs';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { CardHead } from '@/kit/CardHead';
import { Icon } from '@/kit/Icon';
import { IconTile } from '@/kit/IconTile';
import { AsyncList } from '@/kit/lists/AsyncList';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import type { ScreenProps } from '@/kit/routing/screens';
import { formatUnit } from '@/kit/values/units';
import { Counters } from './Counters';
import { brokerStatusKey } from './standing';
import { StatusBadge } from './StatusBadge';

/** The units that an owner may offer for sale or rent. */
export default function BrokerMyListingsScreen({ navigation }: ScreenProps<'BrokerMyListings'>) {
  const { t } = useTranslation('broker');
  // Starts with an empty array, so there is a list to draw before the first answer. The
  // introduction waits for `loaded`.
  const load = useAsyncData(() => brokerAPI.myListings(), [], { initial: [] });
  return (
    <AsyncList
      load={load}
      keyOf={({ unit }) => unit._id}
      skeleton="cards"
      header={load.loaded && <Text style={styles.intro}>{t('list.intro')}</Text>}
      empty={{ icon: 'building', title: t('list.emptyTitle'), message: t('list.noUnits') }}
      renderItem={(item) => (
        <UnitCard item={item} onOpen={(screen) => navigation.navigate(screen, { unitId: item.unit._id })} />
      )}
    />
  );
}

/**
 * The card knows nothing of navigation: it may name just these two screens, and the list adds the
 * unit.
 */
interface Props {
  item: BrokerUnitItem;
  onOpen: (screen: 'BrokerListingDetail' | 'BrokerListingForm') => void;
}

function UnitCard({ item: { unit, property, listing }, onOpen }: Props) {
  const { t } = useTranslation('broker');
  // Units without a listing go through here too and get a status for their badge.
  const status = brokerStatusKey(listing);
  // A paused listing counts as live as well. This one condition decides the target, the counters,
  // the arrow and the button, so they can't contradict each other.
  const isLive = status === 'active' || status === 'paused';
  // Shared by the card and its button, so that both lead to the same screen.
  const open = () => onOpen(isLive ? 'BrokerListingDetail' : 'BrokerListingForm');
  // May be missing even for a live listing, in which case the card leaves the counters out.
  const stats = listing?.broker?.stats;
  return (
    <Card variant="elevated" noPadding>
      <Pressable role="button" onPress={open} style={({ pressed }) => [styles.body, pressed && styles.pressed]}>
        <IconTile icon="building" />
        <View style={styles.texts}>
          <CardHead title={formatUnit(unit) || t('list.unitFallback')} subtitle={recordOf(property)?.name}>
            <StatusBadge status={status} size="small" />
          </CardHead>
          {isLive && stats && <Counters stats={stats} />}
        </View>
        {isLive && <Icon name="chevron-right" color={COLORS.textTertiary} style={styles.chevron} />}
      </Pressable>
      {!isLive && (
        <Button
          title={t(listing ? 'list.editDraft' : 'list.publish')}
          icon="tag"
          variant="outline"
          size="small"
          onPress={open}
          style={styles.button}
        />
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  intro: TEXTS.small,
  body: { flexDirection: 'row', gap: SPACING.md, padding: SPACING.lg },
  pressed: { backgroundColor: COLORS.surfaceHighlight },
  texts: { flex: 1, gap: SPACING.md },
  chevron: { alignSelf: 'center' },
  button: { alignSelf: 'flex-start', marginLeft: SPACING.lg, marginBottom: SPACING.lg },
});
