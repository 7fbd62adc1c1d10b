/*
 * Shows the usage report as a table that scrolls sideways, with rows of areas between a header and
 * a totals row. The rows are separate flex rows, so columns line up only because each row takes
 * its cell widths from the same `widths`. One maximum, found over all areas, sets both the tint
 * and the text colour of the month cells, which makes them comparable across rows. Monthly totals
 * and the grand total come from the report, while the hours are summed here.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, Text, useWindowDimensions, View, type TextStyle } from 'react-native';
import type { SpaceUsageReport } from '@/api/stats';
import { COLORS, FONTS, RADIUS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { letterRoom, lineLimit } from '@/kit/layout/letters';
import { inkOf, maximumOf, monthLabel, tintOf, totalHours } from './usage';

/** One row per area, one column per month with the latest first, the cells tinted by how busy the area was. */
export function UsageTable({ report: { months = [], areas, totals = {}, grandTotal } }: { report: SpaceUsageReport }) {
  const { t } = useTranslation('board');
  // Copied first because `reverse` works in place: without the copy, each render would flip the
  // report's own array again.
  const columns = [...months].reverse();
  // At least 1, even when nothing was booked, so the division by it is always possible.
  const maximum = maximumOf(areas);
  const { width } = useWindowDimensions();
  // On a window of 400, 45 percent is 180, so the name column may grow with the letters up to 180.
  // On one of 300 that would be 135, and the usual 150 applies instead.
  const widths = {
    // With large letters, names take several lines: else no month would have room beside them on a phone.
    area: Math.min(letterRoom(AREA), Math.max(AREA, width * 0.45)),
    month: letterRoom(MONTH),
    sum: letterRoom(SUM),
  };
  return (
    // `tabIndex`: some browsers let the keyboard scroll only what can be focused.
    <ScrollView horizontal tabIndex={0} role="region" aria-label={t('usage.subtitle')} style={styles.frame}>
      <View role="table">
        <View role="row" style={[styles.row, styles.header]}>
          <Cell role="columnheader" width={widths.area} style={[styles.heading, styles.left]}>
            {t('usage.area')}
          </Cell>
          {columns.map((month) => (
            <Cell key={month} role="columnheader" width={widths.month} style={styles.heading}>
              {monthLabel(month)}
            </Cell>
          ))}
          <Cell role="columnheader" width={widths.sum} style={styles.heading}>
            {t('usage.total')}
          </Cell>
          <Cell role="columnheader" width={widths.sum} style={styles.heading}>
            {t('usage.hours')}
          </Cell>
        </View>

        {areas.map((area) => (
          <View key={area.spaceId} role="row" style={styles.row}>
            <Cell
              role="rowheader"
              width={widths.area}
              style={[styles.left, area.isActive === false && styles.inactive]}
            >
              {area.name}
            </Cell>
            {columns.map((month) => {
              // A month missing from the area's record counts as 0. Such a cell gets no tint and
              // the faint text colour; the number is still written, so the row keeps its columns.
              const count = area.months[month] ?? 0;
              return (
                <Cell
                  key={month}
                  width={widths.month}
                  fill={tintOf(count, maximum)}
                  style={{ color: inkOf(count, maximum) }}
                >
                  {count}
                </Cell>
              );
            })}
            <Cell width={widths.sum} style={styles.bold}>
              {area.total}
            </Cell>
            <Cell width={widths.sum}>{area.hours}</Cell>
          </View>
        ))}

        <View role="row" style={[styles.row, styles.totals]}>
          <Cell role="rowheader" width={widths.area} style={[styles.left, styles.bold]}>
            {t('usage.totalRow')}
          </Cell>
          {columns.map((month) => (
            <Cell key={month} width={widths.month} style={styles.bold}>
              {totals[month] ?? 0}
            </Cell>
          ))}
          <Cell width={widths.sum} style={styles.bold}>
            {grandTotal}
          </Cell>
          <Cell width={widths.sum} style={styles.bold}>
            {totalHours(areas)}
          </Cell>
        </View>
      </View>
    </ScrollView>
  );
}

/** The columns' widths at the usual letter size. */
const AREA = 150;
/**
 * These constants stand below the component that reads them, which works because it reads them on
 * rendering, after the module has been evaluated.
 */
const MONTH = 62;
const SUM = 70;

/**
 * `role` falls back to 'cell'; headers must name theirs, or a screen reader would not tie the
 * figures to their month and area.
 */
interface CellProps {
  children: ReactNode;
  width: number;
  role?: 'cell' | 'columnheader' | 'rowheader';
  /**
   * Background of the cell; undefined leaves the table's surface showing.
   */
  fill?: string;
  /**
   * Accepts false so that callers can write conditions such as the one for inactive areas inline.
   */
  style?: TextStyle | false | (TextStyle | false)[];
}

/**
 * The width is on the outer view and the margin on the text inside, so the gaps between tints do
 * not widen the column. `style` comes last and can override the base text colour, which the month
 * cells depend on.
 */
const Cell = ({ children, width, role = 'cell', fill, style }: CellProps) => (
  <View role={role} style={{ width }}>
    <Text numberOfLines={lineLimit(1)} style={[styles.cell, { backgroundColor: fill }, style]}>
      {children}
    </Text>
  </View>
);

/**
 * Tabular figures share one width, so numbers stay aligned from row to row. `overflow: 'hidden'`
 * makes the tint follow the rounded corners, which iOS does not do for text by itself.
 */
const styles = StyleSheet.create({
  frame: {
    alignSelf: 'flex-start',
    maxWidth: '100%',
    borderRadius: RADIUS.md,
    borderWidth: 1,
    borderColor: COLORS.border,
    backgroundColor: COLORS.surface,
  },
  row: { flexDirection: 'row', alignItems: 'center', minHeight: 40 },
  header: { borderBottomWidth: 1, borderBottomColor: COLORS.border },
  totals: { borderTopWidth: 1, borderTopColor: COLORS.border },
  cell: {
    margin: 2,
    paddingVertical: 7,
    borderRadius: 6,
    overflow: 'hidden',
    fontFamily: FONTS.regular,
    fontSize: 14,
    lineHeight: 20,
    fontVariant: ['tabular-nums'],
    textAlign: 'center',
    color: COLORS.text,
  },
  heading: { fontFamily: FONTS.semiBold, fontSize: 12, color: COLORS.textSecondary, textTransform: 'uppercase' },
  left: { textAlign: 'left', paddingLeft: 10 },
  bold: { fontFamily: FONTS.bold },
  inactive: { color: COLORS.textTertiary, textDecorationLine: 'line-through' },
});
