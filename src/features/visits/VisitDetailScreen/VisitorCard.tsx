/*
 * Shows one visitor of a visit and, when checkIn is passed, lets the guard tick the arrival and
 * type a missing plate. The card keeps no state: ticks and plates live in useCheckIn under the
 * visitor's position, and the card reads and changes them there.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Visitor } from '@/api/visits';
import { COLORS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { formatTime } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { Tick } from '@/kit/fields/Tick';
import { PlateField } from '../PlateField';
import type { CheckIn } from './useCheckIn';

interface Props {
  visitor: Visitor;
  /**
   * Index from 0 in the visit's full list of visitors. Ticks, typed plates and the check-in
   * request all use it, so it must not come from a filtered or sorted copy. Only the heading
   * counts from 1.
   */
  position: number;
  /** In a group, each visitor's arrival is shown; a single visitor's is that of the visit. */
  inGroup: boolean;
  /** For the guard, as long as this visitor has not arrived. */
  checkIn?: CheckIn;
}

export function VisitorCard({ visitor, position, inGroup, checkIn }: Props) {
  const { t } = useTranslation('security');
  const { name, document, phone, plate, arrived, arrivedAt } = visitor;
  // With ticked at [2, 0], positions 0 and 2 are ticked. Without checkIn it is false, and no tick
  // is drawn.
  const isTicked = checkIn?.ticked.includes(position) ?? false;
  const lines = [
    document && t('visitDetail.documentLine', { value: document }),
    phone && t('visitDetail.phoneLine', { value: phone }),
    plate && t('visitDetail.plateLine', { value: plate }),
  ].filter(Boolean);

  // The plate field stands outside the row on purpose: the tick's Pressable is laid over the whole
  // row, and would catch the taps meant for typing.
  return (
    <Card gap={SPACING.md}>
      <View style={styles.row}>
        <View style={[styles.texts, !!checkIn && styles.besideTick]}>
          <View style={styles.head}>
            <Text style={styles.small}>{t('common.visitorNumber', { number: position + 1 })}</Text>
            {inGroup && arrived && (
              <Badge
                size="small"
                variant="success"
                text={
                  arrivedAt ? t('visitDetail.arrivedAt', { time: formatTime(arrivedAt) }) : t('visitDetail.arrived')
                }
              />
            )}
          </View>
          <Text style={styles.name}>{name}</Text>
          {lines.map((line) => (
            <Text key={line} style={styles.small}>
              {line}
            </Text>
          ))}
        </View>
        {checkIn && (
          <Pressable
            role="checkbox"
            aria-checked={isTicked}
            aria-label={t('visitDetail.markArrivalA11y', { name })}
            disabled={checkIn.busy}
            onPress={() => checkIn.toggle(position)}
            style={styles.tick}
          >
            <Tick checked={isTicked} />
          </Pressable>
        )}
      </View>
      {checkIn && !plate && (
        <PlateField
          accessibilityLabel={`${t('registerVisit.plateLabel')}, ${name}`}
          value={checkIn.plates[position] ?? ''}
          onChange={(text) => checkIn.setPlateOf(position, text)}
          disabled={checkIn.busy}
        />
      )}
    </Card>
  );
}

/**
 * The absolute tick fills row, its parent, so the minimum height of 44 is also the least height of
 * the touch area. The margin of 44 in besideTick makes long names wrap before they run under the
 * tick.
 */
const styles = StyleSheet.create({
  row: { minHeight: 44, justifyContent: 'center' },
  texts: { gap: 2 },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: SPACING.sm },
  small: TEXTS.small,
  name: { ...TYPOGRAPHY.h4, color: COLORS.text },
  besideTick: { marginRight: 44 },
  tick: { ...StyleSheet.absoluteFill, alignItems: 'flex-end', justifyContent: 'center' }, // also covers the name: guards wear gloves
});
