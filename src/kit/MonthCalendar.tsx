import { useEffect } from 'react';
import { Pressable, StyleSheet, Text, View, type StyleProp, type ViewStyle } from 'react-native';
import Calendar from 'react-native-calendars/src/calendar';
import { getLocale } from 'react-native-calendars/src/dateutils';
import type { DateData } from 'react-native-calendars/src/types';
import { FONTS, RADIUS, SPACING } from '../config/theme';
import { formatDate, formatPeriod, parseDate } from '../i18n/format';
import { useTranslation } from '../i18n/text';
import { ADMIN_CALENDAR_THEME as THEME, type DayMark } from './calendarMarks';
import { Icon } from './Icon';

interface Props {
  /** The chosen day, whose month is shown first. */
  value: string;
  onChange: (day: string) => void;
  /** See `buildMarkedDates`. */
  marks?: Record<string, DayMark>;
  minDate?: string;
  maxDate?: string;
  /** Told each month that comes into view, as "2026-05". */
  onMonthChange?: (month: string) => void;
  style?: StyleProp<ViewStyle>;
}

/** A month of days to choose from, with a dot on those that have something. */
export function MonthCalendar({ value, onChange, marks, onMonthChange, style, ...rest }: Props) {
  const { t } = useTranslation();
  // The library itself tells screen readers each new month, by these names.
  useEffect(() => {
    const monthNames = MONTHS.map((month) => formatDate(`2026-${month}-01`, { month: 'long' }));
    Object.assign(getLocale(), { monthNames });
  }, [t]);

  return (
    <Calendar
      {...rest}
      style={[styles.calendar, style]}
      initialDate={parseDate(value) ? value.slice(0, 10) : undefined}
      markedDates={marks}
      theme={CALENDAR_THEME}
      customHeader={Header}
      dayComponent={Day}
      onDayPress={(day) => onChange(day.dateString)}
      onMonthChange={(month) => onMonthChange?.(month.dateString.slice(0, 7))}
    />
  );
}

const capitalised = (name: string) => name.charAt(0).toUpperCase() + name.slice(1);
const MONTHS = Array.from({ length: 12 }, (_, month) => String(month + 1).padStart(2, '0'));
const CALENDAR_THEME = { ...THEME, weekVerticalMargin: 0 };

interface HeaderProps {
  month: { toString: (format: string) => string };
  addMonth: (count: number) => void;
}

const monthAfter = (month: string, count: number) => {
  const [year, number] = month.split('-').map(Number);
  return new Date(Date.UTC(year, number - 1 + count)).toISOString().slice(0, 7);
};

function Header({ month, addMonth }: HeaderProps) {
  const shown = month.toString('yyyy-MM');
  const arrow = (count: 1 | -1) => (
    <Pressable
      role="button"
      aria-label={formatPeriod(monthAfter(shown, count))}
      onPress={() => addMonth(count)}
      style={styles.arrow}
    >
      <Icon name={count > 0 ? 'chevron-right' : 'chevron-left'} size={22} color={THEME.arrowColor} />
    </Pressable>
  );
  return (
    <View>
      <View style={styles.header}>
        {arrow(-1)}
        <Text role="heading" aria-level={2} style={styles.month}>
          {capitalised(formatPeriod(shown))}
        </Text>
        {arrow(1)}
      </View>
      <View style={styles.header} aria-hidden importantForAccessibility="no-hide-descendants">
        {WEEK.map((day) => (
          <Text key={day} numberOfLines={1} style={styles.weekday}>
            {formatDate(day, { weekday: 'short' }).replace('.', '')}
          </Text>
        ))}
      </View>
    </View>
  );
}

/** Any week, from its Sunday on. */
const WEEK = Array.from({ length: 7 }, (_, day) => `2026-02-0${day + 1}`);

interface DayProps {
  date?: string | DateData;
  state?: string;
  marking?: DayMark;
  onPress?: (date?: DateData) => void;
}

function Day({ date, state, marking = {}, onPress }: DayProps) {
  if (!date || typeof date === 'string') return null;
  const { selected, marked, dotColor = THEME.dotColor } = marking;
  const color =
    (selected && (marking.selectedTextColor ?? THEME.selectedDayTextColor)) ||
    (state === 'disabled' && THEME.textDisabledColor) ||
    (state === 'today' && THEME.todayTextColor) ||
    THEME.dayTextColor;
  return (
    <Pressable
      role="radio"
      aria-label={formatDate(date.dateString, { weekday: 'long', day: 'numeric', month: 'long', year: 'numeric' })}
      aria-checked={!!selected}
      onPress={() => onPress?.(date)}
      style={[styles.day, selected && { backgroundColor: marking.selectedColor ?? THEME.selectedDayBackgroundColor }]}
    >
      <Text style={[styles.number, { color }]}>{date.day}</Text>
      <View style={[styles.dot, marked && { backgroundColor: dotColor }]} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  calendar: { paddingBottom: SPACING.sm, borderRadius: RADIUS.lg, overflow: 'hidden' },
  header: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  arrow: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  month: {
    flexShrink: 1,
    fontFamily: THEME.textMonthFontFamily,
    fontSize: THEME.textMonthFontSize,
    color: THEME.monthTextColor,
    textAlign: 'center',
  },
  weekday: {
    flex: 1,
    textAlign: 'center',
    paddingVertical: SPACING.sm,
    fontFamily: FONTS.semiBold,
    fontSize: THEME.textDayHeaderFontSize,
    color: THEME.textSectionTitleColor,
  },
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
