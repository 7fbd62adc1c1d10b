/*
 * Shows one month as a grid of days that works like a group of radio buttons. Days are handled as
 * keys like "2027-02-10" and months as their first seven characters, so both can be compared as
 * text. The chosen day belongs to the parent, while the month shown is state kept here: the arrows
 * change only that month, and a press on a day also reports the day through `onChange`. The
 * helpers below calculate the grid in UTC, and each day is drawn by a memoized component.
 */
import { memo, useCallback, useState } from 'react';
import { Platform, Pressable, StyleSheet, Text, View } from 'react-native';
import { RADIUS, SPACING } from '@/config/theme';
import { capital, formatDate, formatPeriod, parseDate } from '@/i18n/format';
import { Icon } from './Icon';
import { useIsTight } from './layout/useIsTight';
import { spokenHint } from './spokenHint';
import { useLatest } from './useLatest';
import { ADMIN_CALENDAR_THEME as THEME, type DayMark } from './values/calendarMarks';
import { toDateKey } from './values/dateKey';

interface Props {
  /** The chosen day, whose month is shown first. */
  value: string;
  onChange: (day: string) => void;
  /** The days' dots and colours, from `buildMarkedDates`. */
  marks?: Record<string, DayMark>;
  /** What a day's dot means, for screen readers. */
  hintOf?: (day: string) => string | false | undefined;
}

/** A month of days to choose from, with a dot on those that have something. */
export function MonthCalendar({ value, onChange, marks = {}, hintOf }: Props) {
  // "2027-02-10" gives "2027-02". If `value` can't be parsed, the current month is used.
  const monthOfValue = (parseDate(value) ? value : toDateKey()).slice(0, 7);
  // The month is stored with the value it was set for, which lets the next line tell a new value
  // from mere browsing.
  const [shown, setShown] = useState({ value, month: monthOfValue });
  // Setting state while rendering makes React render again at once, before the old month is drawn.
  // The comparison ends this after one round, and since the arrows store the same `value`,
  // browsing isn't undone.
  if (shown.value !== value) setShown({ value, month: monthOfValue });
  const { month } = shown;
  const title = formatPeriod(month);

  const latest = useLatest((day: string) => {
    // Shows the pressed day's month even if the parent keeps its `value`: a press on 31 January in
    // February's grid leads to January.
    setShown({ value, month: day.slice(0, 7) });
    onChange(day);
  });
  // Stays the same function between renders, so that `memo` can skip the days whose other props
  // haven't changed.
  const choose = useCallback((day: string) => latest.current(day), [latest]);

  const isTight = useIsTight(220);
  const days = daysOf(month);
  // The Tab key stops at one day, and the arrow keys lead to the others.
  const entry = days.find((day) => marks[day]?.selected) ?? `${month}-01`;
  const today = toDateKey();

  // Builds a button that shows the month before or after, without choosing a day in it.
  const arrow = (count: 1 | -1) => {
    const next = monthAfter(month, count);
    return (
      <Pressable
        role="button"
        aria-label={formatPeriod(next)}
        onPress={() => setShown({ value, month: next })}
        style={styles.arrow}
      >
        <Icon name={count > 0 ? 'chevron-right' : 'chevron-left'} size={22} color={THEME.arrowColor} />
      </Pressable>
    );
  };
  // The weekday names are taken from the grid's first seven days, so they match the columns. Seven
  // days in a row never share their last two digits, which therefore serve as keys. Screen readers
  // skip this row, as each day's label names its weekday.
  return (
    <View style={styles.calendar}>
      <View style={styles.header}>
        {arrow(-1)}
        <Text role="heading" aria-level={2} accessibilityLiveRegion="polite" style={styles.month}>
          {capital(title)}
        </Text>
        {arrow(1)}
      </View>
      <View style={styles.row} aria-hidden importantForAccessibility="no-hide-descendants">
        {days.slice(0, 7).map((day) => (
          <Text key={day.slice(-2)} numberOfLines={1} style={styles.weekday}>
            {formatDate(day, { weekday: 'short' }).slice(0, isTight ? 2 : 3)}
          </Text>
        ))}
      </View>
      <View role="radiogroup" aria-label={title} style={styles.row}>
        {days.map((day) => (
          <Day
            key={day}
            day={day}
            {...marks[day]}
            hint={hintOf?.(day) || undefined}
            isToday={day === today}
            isOfMonth={day.startsWith(month)}
            isEntry={day === entry}
            onPress={choose}
          />
        ))}
      </View>
    </View>
  );
}

/** A hair less than a seventh, or rounding sends every seventh day to the next row. */
const SEVENTH = '14.28%';

const keyOf = (date: Date) => date.toISOString().slice(0, 10);
/**
 * Midnight in UTC, like the methods used below: local time could shift a key to the day before.
 */
const firstOf = (month: string) => new Date(`${month}-01T00:00Z`);

function monthAfter(month: string, count: number): string {
  const date = firstOf(month);
  // Starting on the 1st, the date can't run over into a further month, as 31 January plus one
  // month would. Going back from January works too: "2027-01" and -1 give "2026-12".
  date.setUTCMonth(date.getUTCMonth() + count);
  return keyOf(date).slice(0, 7);
}

/** Whole weeks from Sunday on, with days of the months before and after. */
function daysOf(month: string): string[] {
  const date = firstOf(month);
  // Goes back to the Sunday on or before the 1st. 1 February 2027 is a Monday, so 1 - 1 = 0, which
  // means the last day of January; a month that begins on a Sunday stays at 1.
  date.setUTCDate(1 - date.getUTCDay());
  const days: string[] = [];
  // Runs until the month is over and the last week is full. February 2027 is over after 29 days,
  // and six of March fill the fifth row. The text comparison also holds across years, as "2027-01"
  // comes after "2026-12".
  while (days.length % 7 || keyOf(date).slice(0, 7) <= month) {
    days.push(keyOf(date));
    date.setUTCDate(date.getUTCDate() + 1);
  }
  return days;
}

/**
 * The mark's fields are separate props, not one object, because `memo` compares props one by one:
 * a rebuilt mark with equal values causes no new drawing.
 */
interface DayProps extends DayMark {
  day: string;
  isToday: boolean;
  isOfMonth: boolean;
  hint?: string;
  /** Whether the Tab key stops at it. */
  isEntry: boolean;
  /**
   * Gets the day as an argument, so one function serves the whole grid.
   */
  onPress: (day: string) => void;
}

const Day = memo(function Day({ day, isToday, isOfMonth, hint, isEntry, onPress, ...mark }: DayProps) {
  const {
    selected = false,
    selectedColor = THEME.selectedDayBackgroundColor,
    selectedTextColor = THEME.selectedDayTextColor,
    marked,
    dotColor = THEME.dotColor,
  } = mark;
  // The first that applies wins: a chosen day keeps its colour even outside the month, and today
  // looks like any other neighbour when it belongs to another month.
  const color =
    (selected && selectedTextColor) ||
    (!isOfMonth && THEME.textDisabledColor) ||
    (isToday && THEME.todayTextColor) ||
    THEME.dayTextColor;
  // The dot's view is there without a mark too, only colourless, so that the numbers stand at the
  // same height.
  return (
    <View style={styles.place}>
      <Pressable
        role="radio"
        aria-label={formatDate(day, { weekday: 'long', day: 'numeric', month: 'long', year: 'numeric' })}
        aria-checked={selected}
        {...spokenHint(hint)}
        tabIndex={Platform.OS === 'web' && !isEntry ? -1 : undefined}
        onPress={() => onPress(day)}
        style={[styles.day, selected && { backgroundColor: selectedColor }]}
      >
        <Text style={[styles.number, { color }]}>{Number(day.slice(-2))}</Text>
        <View style={[styles.dot, marked && { backgroundColor: dotColor }]} />
      </Pressable>
    </View>
  );
});

const styles = StyleSheet.create({
  calendar: {
    paddingHorizontal: 5,
    paddingBottom: SPACING.sm,
    borderRadius: RADIUS.lg,
    backgroundColor: THEME.calendarBackground,
  },
  header: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  arrow: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  month: {
    flexShrink: 1,
    fontFamily: THEME.textMonthFontFamily,
    fontSize: THEME.textMonthFontSize,
    color: THEME.monthTextColor,
    textAlign: 'center',
  },
  row: { flexDirection: 'row', flexWrap: 'wrap' },
  weekday: {
    width: SEVENTH,
    paddingVertical: SPACING.sm,
    fontFamily: THEME.textDayHeaderFontFamily,
    fontSize: THEME.textDayHeaderFontSize,
    color: THEME.textSectionTitleColor,
    textAlign: 'center',
  },
  place: { width: SEVENTH, alignItems: 'center' },
  day: {
    minWidth: 44,
    minHeight: 44,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 2,
    borderRadius: RADIUS.md,
  },
  number: { fontFamily: THEME.textDayFontFamily, fontSize: THEME.textDayFontSize },
  dot: { width: 5, height: 5, borderRadius: 3 },
});
