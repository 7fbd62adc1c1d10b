import type { Comunicado } from '@/api/comunicados';
import { cut } from '@/kit/values/cut';
import { CONTENT_MAX } from '../announcements/sending';
import type { NoticeDraft } from './records';
import type { SheetCard } from './sheet/words';

/** The text of a notice, as it is edited and printed. */
export interface Notice {
  subtitle: string;
  intro: string;
  cards: SheetCard[];
  note: string;
}

export const MAX_CARDS = 3;
export const EMPTY_NOTICE: Notice = { subtitle: '', intro: '', cards: [], note: '' };

/** Reads a notice from the server's answer, or from a draft kept on the device. */
export const noticeOf = ({ subtitle, intro, cards, note }: Comunicado | Partial<NoticeDraft>): Notice => ({
  subtitle: subtitle ?? '',
  intro: intro ?? '',
  cards: Array.isArray(cards) ? cards.slice(0, MAX_CARDS) : [],
  note: note ?? '',
});

/** The whole notice as one text, for those who read it in the app. */
export function textOf({ intro, cards, note }: Notice): string {
  const facts = cards
    .filter(({ label, value }) => label && value)
    .map(({ label, value }) => `• ${label}: ${value.replace(/\r?\n/g, ' ')}`);
  return [intro.trim(), facts.join('\n'), note.trim()].filter(Boolean).join('\n\n');
}

/** The same text, cut to the length that an announcement may have. */
export const buildContent = (notice: Notice) => cut(textOf(notice), CONTENT_MAX);
