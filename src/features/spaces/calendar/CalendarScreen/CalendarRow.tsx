/*
 * Draws one calendar item as a card that can be pressed, with the icon, colour and label of its
 * kind. `Time` is exported because the dialog for an item shows the time in the same way.
 */
import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { CalendarItem } from '@/api/calendar';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { Chevron, Icon } from '@/kit/Icon';
import { IconTile } from '@/kit/IconTile';
import { lineLimit } from '@/kit/layout/letters';
import { KINDS, kindOf } from './kinds';

interface Props {
  item: CalendarItem;
  onPress: (item: CalendarItem) => void;
}

/**
 * Being memoised, a row renders again for new props only if `item` or `onPress` is another object.
 * The list therefore has to pass a stable `onPress`; a function made anew on each render would
 * undo this.
 */
export const CalendarRow = memo(function CalendarRow({ item, onPress }: Props) {
  const { t } = useTranslation('calendar');
  const { title, time, description } = item;
  const kind = kindOf(item);
  const { icon, color } = KINDS[kind];
  const label = t(`kind.${kind}`);
  // The spoken label leaves out a missing time, so it doesn't end in a comma. The description is
  // shown but isn't part of that label.
  return (
    <Card
      variant="interactive"
      noPadding
      accessibilityLabel={[label, title, time].filter(Boolean).join(', ')}
      onPress={() => onPress(item)}
      style={styles.row}
    >
      <IconTile givesWay icon={icon} color={color} />
      <View style={styles.texts}>
        <Text style={styles.title}>{title}</Text>
        <View style={styles.facts}>
          <Text style={[styles.fact, { color }]}>{label}</Text>
          <Time time={time} />
        </View>
        {!!description && (
          <Text numberOfLines={lineLimit(2)} style={styles.fact}>
            {description}
          </Text>
        )}
      </View>
      <Chevron />
    </Card>
  );
});

/**
 * The `!!` matters: an empty time becomes false, which renders nothing, whereas a bare string must
 * not end up directly in a `View`.
 */
export const Time = ({ time }: { time?: string }) =>
  !!time && (
    <View style={styles.time}>
      <Icon name="clock" size={14} color={COLORS.textSecondary} />
      <Text style={styles.fact}>{time}</Text>
    </View>
  );

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md, padding: SPACING.md },
  texts: { flex: 1, gap: 2 },
  title: TEXTS.strong,
  facts: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: SPACING.sm },
  fact: TEXTS.small,
  time: { flexDirection: 'row', alignItems: 'center', gap: SPACING.xs },
});
