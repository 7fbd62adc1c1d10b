import type { PatrolRound } from '@/api/patrol';
import { capital, formatDate } from '@/i18n/format';
import type { Section } from '@/kit/lists/listRows';

const DAY = { weekday: 'short', day: '2-digit', month: 'short', year: 'numeric' } as const;

/** Rounds that follow each other and began on the same day. They keep the server's order. */
export function byDay(rounds: readonly PatrolRound[]): Section<PatrolRound>[] {
  const sections: { key: string; title: string; data: PatrolRound[] }[] = [];
  for (const round of rounds) {
    const title = capital(formatDate(round.startedAt, DAY));
    const last = sections.at(-1);
    if (last?.title === title) last.data.push(round);
    else sections.push({ key: round._id, title, data: [round] });
  }
  return sections;
}
