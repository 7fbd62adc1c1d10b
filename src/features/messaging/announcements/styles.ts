import type { BroadcastStyle, KeyFacts } from '@/api/broadcasts';
import { COLORS } from '@/config/theme';
import type { IconName } from '@/kit/Icon';
import { cut } from '@/kit/values/cut';

/** In the order in which the forms offer them. */
export const BROADCAST_STYLES = [
  'classic',
  'official',
  'alert',
  'maintenance',
  'celebration',
] as const satisfies BroadcastStyle[];

/** An announcement's style; "classic" where the server holds none, or one that the app doesn't know. */
export const normalizeBroadcastStyle = (style?: string | null): BroadcastStyle =>
  BROADCAST_STYLES.find((each) => each === style) ?? 'classic';

interface FactColors {
  bg: string;
  border: string;
  text: string;
  head: string;
  icon: string;
  copyBg: string;
  copyText: string;
  /** Tilts the card, like a note stuck on the page. */
  tilt?: boolean;
}

export interface BroadcastTheme {
  icon: IconName;
  /** Shown in place of a picture. */
  banner: { bg: string; text: string };
  accent: string;
  facts: FactColors;
  /** The button that opens the class, event or assembly. */
  cta: { bg: string; text: string };
  header?: { bg: string; tint: string };
}

const GOLD = { bg: '#C9A96E', text: '#0B0F1A' };
const ON_DARK = { bg: '#1A2035', text: '#E2E5EC' };

export const BROADCAST_THEMES: Record<BroadcastStyle, BroadcastTheme> = {
  classic: {
    icon: 'megaphone',
    banner: { bg: '#1F2740', text: '#DFC291' },
    accent: '#C9A96E',
    facts: {
      ...ON_DARK,
      border: 'rgba(201,169,110,0.35)',
      head: '#C9A96E',
      icon: '#C9A96E',
      copyBg: 'rgba(201,169,110,0.16)',
      copyText: '#DFC291',
    },
    cta: GOLD,
  },
  official: {
    icon: 'scroll-text',
    banner: { bg: '#FBF8F1', text: '#8A6A1E' },
    accent: '#8A6A1E',
    facts: {
      bg: '#F1EADB',
      border: '#E2D5B8',
      text: '#3A3220',
      head: '#8A6A1E',
      icon: '#8A6A1E',
      copyBg: '#3A3220',
      copyText: '#F1EADB',
    },
    cta: GOLD,
  },
  alert: {
    icon: 'triangle-alert',
    banner: { bg: '#C2322B', text: '#FFFFFF' },
    accent: '#FF8A80',
    facts: {
      bg: '#2A1416',
      border: '#E5534B',
      text: '#FFE3E0',
      head: '#FF8A80',
      icon: '#FF8A80',
      copyBg: '#E5534B',
      copyText: '#FFFFFF',
    },
    cta: { bg: '#E5534B', text: '#FFFFFF' },
    header: { bg: '#C2322B', tint: '#FFFFFF' },
  },
  maintenance: {
    icon: 'wrench',
    banner: { bg: '#E8792B', text: '#1A0E05' },
    accent: '#F2A65A',
    facts: {
      ...ON_DARK,
      border: 'rgba(232,121,43,0.35)',
      head: '#F2A65A',
      icon: '#F2A65A',
      copyBg: 'rgba(232,121,43,0.18)',
      copyText: '#F7B47A',
    },
    cta: { bg: '#E8792B', text: '#1A0E05' },
  },
  celebration: {
    icon: 'party-popper',
    banner: { bg: '#6D28D9', text: '#FFF4E0' },
    accent: '#F97316',
    facts: {
      bg: '#FFE7A6',
      border: '#FFE7A6',
      text: '#3A2A05',
      head: '#7A4B00',
      icon: '#7A4B00',
      copyBg: '#3A2A05',
      copyText: '#FFE7A6',
      tilt: true,
    },
    cta: { bg: '#F97316', text: '#1A0E05' },
    header: { bg: '#6D28D9', tint: '#FFF4E0' },
  },
};

/** For styles without a header of their own. */
export const DEFAULT_HEADER = { bg: COLORS.surface, tint: COLORS.text };

/** The caution tape's yellow. */
export const TAPE_YELLOW = '#F4C430';

/** In the order in which they are shown, with their icons. */
export const KEY_FACTS = [
  ['when', 'clock'],
  ['where', 'map-pin'],
  ['action', 'circle-check'],
  ['contact', 'phone'],
] as const satisfies [keyof KeyFacts, IconName][];

/** The longest text of a key fact. */
export const FACT_MAX = 140;

export const hasKeyFacts = (facts?: KeyFacts | null): facts is KeyFacts =>
  KEY_FACTS.some(([fact]) => Boolean(facts?.[fact]));

/** Which key fact a highlight is, by its label: the first match counts. Without a match it is `action`. */
const LABELS: readonly [keyof KeyFacts, RegExp][] = [
  ['contact', /CONTACT|TEL[EÉ]F|WHATSAPP|YAPPY|LLAM|CORREO/],
  ['when', /FECHA|HORA|D[IÍ]A|CU[AÁ]NDO|HORARIO|DURACI|INICIO|PLAZO/],
  ['where', /LUGAR|[AÁ]REA|D[OÓ]NDE|UBICACI|TORRE|PISO|ZONA|SALA/],
];

/** Makes key facts of a printed notice's highlights. */
export function keyFactsFromCards(cards?: readonly { label?: string; value?: string }[] | null): KeyFacts {
  const told: Record<keyof KeyFacts, string[]> = { when: [], where: [], action: [], contact: [] };
  for (const { label = '', value = '' } of cards ?? []) {
    const text = value.replace(/\s*\n\s*/g, ' ').trim();
    if (!text) continue;
    const fact = LABELS.find(([, words]) => words.test(label.toUpperCase()))?.[0] ?? 'action';
    const named = fact === 'action' && label;
    told[fact].push(named ? `${label.charAt(0)}${label.slice(1).toLowerCase()}: ${text}` : text);
  }
  const facts = KEY_FACTS.map(([fact]) => [fact, cut(told[fact].join(' · '), FACT_MAX)] as const);
  return Object.fromEntries(facts.filter(([, text]) => text));
}
