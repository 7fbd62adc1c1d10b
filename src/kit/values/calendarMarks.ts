import { COLORS, FONTS } from '@/config/theme';

export interface DayMark {
  marked?: boolean;
  dotColor?: string;
  selected?: boolean;
  /** The chosen day's background and number. */
  selectedColor?: string;
  selectedTextColor?: string;
}

/** The look of the administration's month calendars. */
export const ADMIN_CALENDAR_THEME = {
  calendarBackground: COLORS.surface,
  textSectionTitleColor: COLORS.textSecondary,
  selectedDayBackgroundColor: COLORS.accent,
  selectedDayTextColor: COLORS.onAccent,
  todayTextColor: COLORS.accent,
  dayTextColor: COLORS.text,
  textDisabledColor: COLORS.textTertiary,
  dotColor: COLORS.accent,
  arrowColor: COLORS.accent,
  monthTextColor: COLORS.text,
  textDayFontFamily: FONTS.medium,
  textMonthFontFamily: FONTS.bold,
  textDayHeaderFontFamily: FONTS.semiBold,
  textDayFontSize: 14,
  textMonthFontSize: 16,
  textDayHeaderFontSize: 12,
};

/** A dot on each day that has items, red where all of them are cancelled, and the chosen day filled. */
export function buildMarkedDates(
  days: readonly string[],
  chosen?: string | null,
  cancelledDays: readonly string[] = [],
): Record<string, DayMark> {
  const marks: Record<string, DayMark> = {};
  const mark = (keys: readonly string[], dotColor: string) => {
    for (const key of keys) if (key) marks[key] ??= { marked: true, dotColor };
  };
  mark(days, COLORS.accent);
  mark(cancelledDays, COLORS.danger);
  if (chosen) {
    marks[chosen] = {
      ...marks[chosen],
      selected: true,
      selectedColor: COLORS.accent,
      selectedTextColor: COLORS.onAccent,
      dotColor: COLORS.onAccent,
    };
  }
  return marks;
}
