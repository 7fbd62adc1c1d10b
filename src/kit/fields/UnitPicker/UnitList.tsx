/*
 * Lists the units of the picker's sheet, narrowed by a search text, and tells the parent which one
 * was pressed. The units are sorted once for each `units` array and then filtered by the search;
 * the result feeds the rows, the count and the keyboard's submit key. The choice isn't kept here:
 * rows, chips and the submit key call `onPress`, and the new choice comes back through `ids`,
 * `chips` and `reached`.
 */
import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { FlatList, Platform, ScrollView, StyleSheet, Text, View, type TextInputInstance } from 'react-native';
import type { Unit } from '@/api/records';
import { COLORS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { CLOSED_BY_SCROLLING } from '../../layout/keyboard';
import { LiveRegion } from '../../LiveRegion';
import { useLatest } from '../../useLatest';
import { filterSortedUnits, sortUnits } from '../../values/units';
import { SearchField } from '../SearchField';
import { Chip } from './Chip';
import { rowHeight, UnitRow } from './UnitRow';

/**
 * What a chip needs: `text` is shown on it, and `label`, the unit's full text, goes into the name
 * of its remove button.
 */
export interface Chosen {
  unit: Unit;
  text: string;
  label: string;
}

interface Props {
  units: readonly Unit[];
  multiple: boolean;
  /** The chosen ids, also those whose unit isn't listed. */
  ids: readonly string[];
  /** How many can be chosen, once so many are. */
  reached?: number;
  /**
   * Only choices whose unit is known, so there can be fewer chips than `ids`.
   */
  chips: readonly Chosen[];
  labelOf: (unit: Unit) => string;
  /**
   * Also called for a unit that is already chosen: the parent decides whether that takes it out or
   * only closes the sheet.
   */
  onPress: (unit: Unit) => void;
}

/** The content of the picker's sheet: a search field, the number of units, the chosen ones, and the list. */
export function UnitList({ units, multiple, ids, reached, chips, labelOf, onPress }: Props) {
  const { t } = useTranslation('components');
  const [search, setSearch] = useState('');
  const [scrolled, setScrolled] = useState(false);
  const sorted = useMemo(() => sortUnits(units), [units]);
  // Kept apart from the sorting, so that a typed letter only filters and doesn't sort again.
  const listed = useMemo(() => filterSortedUnits(sorted, search), [sorted, search]);
  const chosen = useMemo(() => new Set(ids), [ids]);
  const latestPress = useLatest(onPress);
  // The parent's function is a new one in each render. `press` stays the same and calls the
  // latest, so the memoized rows aren't all rendered again and still don't act on an old choice.
  const press = useCallback((unit: Unit) => latestPress.current(unit), [latestPress]);
  const field = useRef<TextInputInstance>(null);
  // On the web `autoFocus` does this. The cleanup cancels the timer if the list goes away within
  // the 300 ms.
  useEffect(() => {
    if (Platform.OS === 'web') return;
    // Android doesn't show the keyboard while the window is still opening.
    const timer = setTimeout(() => field.current?.focus(), 300);
    return () => clearTimeout(timer);
  }, []);
  // Each row sets its own height by the same function, so the offsets in `getItemLayout` are
  // right: at 52 a row, the one with index 10 starts at 520. A row of another height would shift
  // all that follow.
  const height = rowHeight();
  // Spaces around the text don't count, so typing one after a word keeps the list's `key` and
  // doesn't build the list anew.
  const query = search.trim();
  // Submitting chooses a unit only if it is the only one listed. One already chosen is left alone,
  // because `onPress` would take it out again when several can be chosen.
  const takeOnly = () => {
    if (listed.length === 1 && !chosen.has(listed[0]._id)) onPress(listed[0]);
  };

  return (
    <>
      <SearchField
        ref={field}
        autoFocus={Platform.OS === 'web'}
        value={search}
        onChange={(text) => {
          setSearch(text);
          // A new search gets a new list that starts at the top, so the small window applies
          // again.
          setScrolled(false);
        }}
        onSubmitEditing={takeOnly}
        placeholder={t('unitPicker.searchPlaceholder')}
        accessibilityLabel={t('unitPicker.searchLabel')}
      />
      <View style={styles.counts}>
        <Text accessibilityLiveRegion="polite" style={styles.count}>
          {query
            ? t('unitPicker.countFiltered', { shown: listed.length, total: units.length })
            : t('unitPicker.count', { count: units.length })}
        </Text>
        {multiple && ids.length > 0 && (
          <Text style={styles.selected}>{t('unitPicker.selected', { count: ids.length })}</Text>
        )}
      </View>
      {multiple && chips.length > 0 && (
        <ScrollView
          horizontal
          showsHorizontalScrollIndicator={false}
          keyboardShouldPersistTaps="handled"
          style={styles.strip}
          contentContainerStyle={styles.chips}
        >
          {chips.map(({ unit, text, label }) => (
            <Chip
              key={unit._id}
              text={text}
              removeLabel={t('unitPicker.remove', { unit: label })}
              onRemove={() => onPress(unit)}
            />
          ))}
        </ScrollView>
      )}
      <LiveRegion>
        {!!reached && <Text style={styles.reached}>{t('unitPicker.maxReached', { max: reached })}</Text>}
      </LiveRegion>
      <FlatList
        // Each search starts at the top, and renders one screen of rows instead of all that were scrolled to before.
        key={query}
        data={listed}
        extraData={chosen}
        keyExtractor={(unit) => unit._id}
        renderItem={({ item }) => (
          <UnitRow
            unit={item}
            label={labelOf(item)}
            multiple={multiple}
            chosen={chosen.has(item._id)}
            disabled={!!reached && !chosen.has(item._id)}
            onPress={press}
          />
        )}
        getItemLayout={(_, index) => ({ length: height, offset: height * index, index })}
        initialNumToRender={12}
        // Until somebody scrolls, few rows beyond the visible ones are rendered: every typed letter removes them again.
        windowSize={scrolled ? 10 : 3}
        onScroll={scrolled ? undefined : () => setScrolled(true)}
        keyboardShouldPersistTaps="handled"
        keyboardDismissMode={CLOSED_BY_SCROLLING}
        style={styles.list}
        ListEmptyComponent={
          <View style={styles.empty}>
            <Text style={styles.emptyTitle}>
              {query ? t('unitPicker.noResults', { query }) : t('unitPicker.noUnits')}
            </Text>
            {!!query && <Text style={styles.hint}>{t('unitPicker.noResultsHint')}</Text>}
          </View>
        }
      />
    </>
  );
}

/**
 * `list` takes the height that is left. The strip of chips must neither grow nor shrink, since a
 * ScrollView does both by default and would compete for that height.
 */
const styles = StyleSheet.create({
  counts: { flexDirection: 'row', justifyContent: 'space-between', gap: SPACING.md, marginVertical: SPACING.sm },
  count: { ...TYPOGRAPHY.caption, flexShrink: 1, color: COLORS.textSecondary },
  selected: { ...TYPOGRAPHY.caption, color: COLORS.accentLight },
  strip: { flexGrow: 0, flexShrink: 0, marginBottom: SPACING.sm },
  chips: { gap: SPACING.sm },
  reached: { ...TYPOGRAPHY.caption, color: COLORS.warning, marginBottom: SPACING.sm },
  list: { flex: 1 },
  empty: { padding: SPACING.xl, gap: SPACING.xs },
  emptyTitle: { ...TEXTS.plain, textAlign: 'center' },
  hint: { ...TEXTS.small, textAlign: 'center' },
});
