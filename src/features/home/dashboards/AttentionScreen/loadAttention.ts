import { calendarAPI, type CalendarItem } from '@/api/calendar';
import { reportAPI, type Report } from '@/api/report';
import { statsAPI, type AttentionAlert } from '@/api/stats';
import { logSlip } from '@/config/log';
import { daysOf, minutesOf } from '../../today';

/** A part whose request failed is `null`. */
interface AttentionData {
  alerts: AttentionAlert[] | null;
  todayItems: CalendarItem[] | null;
  openReports: Report[] | null;
}

const isOpen = ({ status }: Report) => status === 'ABIERTO' || status === 'EN_PROCESO';

/** What the calendar has for a day, in the order in which it happens; entries without a time come first. */
export const itemsOfDay = (items: CalendarItem[], day: string) =>
  items
    .filter((item) => daysOf(item).first <= day && day <= daysOf(item).last)
    .sort((a, b) => minutesOf(a.time) - minutesOf(b.time));

/** Fails only if every request fails. */
export async function loadAttention(today: string, withReports: boolean): Promise<AttentionData> {
  const [alerts, calendar, reports] = await Promise.allSettled([
    statsAPI.getAlerts(),
    calendarAPI.list({ from: today, to: today }),
    withReports ? reportAPI.getAll({ status: 'ACTIVE' }) : [],
  ]);
  for (const part of [alerts, calendar, reports]) if (part.status === 'rejected') logSlip(part.reason);
  if (alerts.status === 'rejected' && calendar.status === 'rejected' && reports.status === 'rejected') {
    throw alerts.reason;
  }
  return {
    alerts: alerts.status === 'fulfilled' ? (alerts.value.alerts ?? []) : null,
    todayItems: calendar.status === 'fulfilled' ? itemsOfDay(calendar.value.items ?? [], today) : null,
    openReports: reports.status === 'fulfilled' ? oldestFirst(reports.value) : null,
  };
}

/** The server may send the bare list, or an object that holds it. */
function oldestFirst(answer: Report[] | { reports?: Report[] }): Report[] {
  const reports = Array.isArray(answer) ? answer : (answer.reports ?? []);
  return reports.filter(isOpen).sort((a, b) => Date.parse(a.createdAt) - Date.parse(b.createdAt));
}
