/*
 * Gives each visit one section by its status, its age and its day in Panama. The chosen view then
 * picks which sections to build and in what order. Sections without visits are dropped, so an
 * empty result means that the view has nothing to show.
 */
import type { Visit } from '@/api/visits';
import { panamaDateKey } from '@/i18n/format';

/** Three days after its time, a visit moves to the history. */
const HISTORY_CUTOFF_MS = 72 * 3_600_000;

export type VisitsView = 'upcoming' | 'history';
type SectionKey = 'awaiting' | 'today' | 'upcoming' | 'recent' | 'history';
interface VisitSection {
  key: SectionKey;
  data: Visit[];
}

export function groupVisits(visits: Visit[], view: VisitsView, now: number | Date = Date.now()): VisitSection[] {
  const today = panamaDateKey(now);
  const cutoff = Number(now) - HISTORY_CUTOFF_MS;

  // The first match wins, so the order matters: a request from last week stays in awaiting because
  // its status is checked before the cutoff. A missing date parses to NaN, which is never below
  // the cutoff, and ends in upcoming.
  const sectionOf = (visit: Visit): SectionKey => {
    if (visit.status === 'AWAITING_VALIDATION') return 'awaiting'; // until somebody decides, however old
    if (Date.parse(visit.expectedDate) < cutoff) return 'history';
    const day = panamaDateKey(visit.expectedDate || null); // left out, it would be today
    if (day === today) return 'today';
    return day && day < today ? 'recent' : 'upcoming';
  };
  const placed = visits.map((visit) => ({
    visit,
    key: sectionOf(visit),
    time: Date.parse(visit.expectedDate) || 0,
  }));
  // Undated visits have time 0 and so lead a section sorted by the earliest.
  const section = (wanted: SectionKey, order: 'earliest' | 'latest' = 'earliest'): VisitSection => ({
    key: wanted,
    data: placed
      .filter(({ key }) => key === wanted)
      .sort((a, b) => (order === 'latest' ? b.time - a.time : a.time - b.time))
      .map(({ visit }) => visit),
  });

  const sections =
    view === 'history'
      ? [section('history', 'latest')]
      : [section('awaiting'), section('today'), section('upcoming'), section('recent', 'latest')];
  return sections.filter(({ data }) => data.length > 0);
}
