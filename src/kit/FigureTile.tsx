import { Pressable, StyleSheet, Text, useWindowDimensions, View, type StyleProp, type ViewStyle } from 'react-native';
import { COLORS, FONTS, RADIUS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import type { IconName } from './Icon';
import { IconTile } from './IconTile';
import { lineLimit, wordRoom } from './layout/letters';
import { TileGrid } from './layout/TileGrid';
import { useIsTight } from './layout/useIsTight';
import { spokenHint, spokenPressed } from './spokenHint';

interface Props {
  icon: IconName;
  /** The icon's colour. */
  color?: string;
  value: string | number;
  label: string;
  /** Makes the tile a button, for example one that filters a list by what is counted. */
  onPress?: () => void;
  /** What screen readers say a press does. */
  hint?: string;
  selected?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** A number with its icon, on a tile that may be pressed. */
export function FigureTile({ icon, color, value, label, onPress, hint, selected = false, style }: Props) {
  const tile = [styles.tile, useIsTight() && styles.stacked, style];
  const spoken = `${label}: ${value}`;
  const content = (
    <>
      <IconTile icon={icon} color={color} size={28} />
      <View style={styles.texts}>
        <Text style={styles.value}>{value}</Text>
        <Text numberOfLines={lineLimit(2)} style={styles.label}>
          {label}
        </Text>
      </View>
    </>
  );
  if (!onPress) {
    return (
      <View accessible aria-label={spoken} style={tile}>
        {content}
      </View>
    );
  }
  return (
    <Pressable
      role="button"
      aria-label={spoken}
      {...spokenHint(hint)}
      {...spokenPressed(selected)}
      onPress={onPress}
      style={({ pressed }) => [tile, (selected || pressed) && styles.lit, selected && styles.selected]}
    >
      {content}
    </Pressable>
  );
}

/**
 * A grid of figure tiles, two to four in a row depending on the window's width; below each other if large letters leave
 * no room for the longest word.
 */
export function FigureTiles({ tiles }: { tiles: Omit<Props, 'style'>[] }) {
  const { width } = useWindowDimensions();
  const half = (width - 2 * SPACING.lg - SPACING.sm) / 2 - 2 * PADDING;
  const longestWord = Math.max(...tiles.map(({ label }) => wordRoom(label, styles.label.fontSize)));
  const columns = width >= 900 ? 4 : width >= 560 ? 3 : half < longestWord ? 1 : 2;
  return (
    <TileGrid columns={columns} gap={SPACING.sm}>
      {tiles.map((tile) => (
        <FigureTile key={tile.label} {...tile} style={columns === 1 ? styles.line : styles.cell} />
      ))}
    </TileGrid>
  );
}

const PADDING = 10;

const styles = StyleSheet.create({
  cell: { flexGrow: 1 },
  line: { flexDirection: 'row', alignItems: 'center' },
  tile: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.sm,
    padding: PADDING,
    borderRadius: RADIUS.md,
    borderWidth: 1,
    borderColor: COLORS.border,
    backgroundColor: COLORS.surface,
  },
  stacked: { flexDirection: 'column', alignItems: 'stretch' },
  lit: { backgroundColor: COLORS.surfaceLight },
  selected: { borderColor: COLORS.accent },
  texts: { flexGrow: 1, flexShrink: 1 },
  value: { ...TYPOGRAPHY.h3, fontFamily: FONTS.bold, color: COLORS.text },
  label: TEXTS.tiny,
});
