/*
 * Draws a row of tiles, each with a number and its label. It does no counting: a fixed table says
 * which of the given counts each tile shows and in what colour.
 */
import { StyleSheet, Text, View } from 'react-native';
import { withAlpha } from '@/config/color';
import { COLORS, FONTS, RADIUS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import type { countCases } from './cases';

const TILES = [
  ['action', 'action', COLORS.accent],
  ['progress', 'progress', COLORS.info],
  ['high', 'alta', COLORS.danger],
  ['active', 'todos', COLORS.text],
] as const;

/** How many cases wait for an action, are in progress, are urgent, and are active at all. */
export function Tiles({ counts }: { counts: ReturnType<typeof countCases> }) {
  const { t } = useTranslation('adminOps');
  return (
    <View style={styles.row}>
      {TILES.map(([name, count, color]) => {
        // Used twice: as visible text, and with the number in the tile's accessible name, so that
        // a screen reader reads both as one item.
        const label = t(`mail.tiles.${name}`);
        return (
          <View
            key={name}
            accessible
            aria-label={`${label}: ${counts[count]}`}
            style={[styles.tile, name === 'action' && styles.first]}
          >
            <Text style={[styles.count, { color }]}>{counts[count]}</Text>
            <Text style={styles.label}>{label}</Text>
          </View>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.md },
  tile: {
    flexGrow: 1,
    flexBasis: 120,
    padding: SPACING.md,
    borderRadius: RADIUS.md,
    borderWidth: 1,
    borderColor: COLORS.border,
    backgroundColor: COLORS.surface,
  },
  first: { borderColor: withAlpha(COLORS.accent, 0.33) },
  count: { ...TYPOGRAPHY.h2, fontFamily: FONTS.bold },
  label: TEXTS.small,
});
