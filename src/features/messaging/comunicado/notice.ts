import type { Comunicado } from '@/api/comunicados';
import { cut } from '@/kit/values/cut';
import { CONTENT_MAX } from '../announcements/sending';
import type { NoticeDraft } from './records';
import type { SheetCard } from './sheet/words';

/** The notice itself, as its writer corrects it. */
export interface Notice {
  subtitle: string;
  intro: string;
  cards: SheetCard[];
  note: string;
}

export const MAX_CARDS = 3;
export const EMPTY_NOTICE: Notice = { subtitle: '', intro: '', cards: [], note: '' };

/** From what the server worded, or the device kept. */
export const noticeOf = ({ subtitle, intro, cards, note }: Comunicado | Partial<NoticeDraft>): Notice => ({
  subtitle: subtitle ?? '',
  intro: intro ?? '',
  cards: Array.isArray(cards) ? cards.slice(0, MAX_CARDS) : [],
  note: note ?? '',
});

/** All that the notice says, for those who read it in the app. */
export function textOf({ intro, cards, note }: Notice): string {
  const facts = cards
    .filter(({ label, value }) => label && value)
    .map(({ label, value }) => `• ${label}: ${value.replace(/\r?\n/g, ' ')}`);
  return [intro.trim(), facts.join('\n'), note.trim()].filter(Boolean).join('\n\n');
}

/** As much of it as an announcement takes. */
export const buildContent = (notice: Notice) => cut(textOf(notice), CONTENT_MAX);
