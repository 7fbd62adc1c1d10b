/*
 * Defines the looks an event can have: their names, the colours of page and card, and the samples
 * shown in the form. The list of names is the source. The type is derived from it and both tables
 * are records over that type, so a name without a theme or a swatch doesn't compile. Stored values
 * go through the one function here before they are used as keys.
 */
import { COLORS } from '@/config/theme';
import { EVENT_FONTS } from '@/kit/displayFonts';
import type { Swatch } from '@/kit/fields/StyleSwatches';

/** What an organiser chooses from, in this order. */
export const EVENT_STYLES = ['classic', 'neon', 'editorial', 'poster', 'light'] as const;
/**
 * The union of the names in the array; `as const` keeps them from widening to `string`.
 */
export type EventStyle = (typeof EVENT_STYLES)[number];

/**
 * Returns the member it found and not its argument, so the result has the narrow type without a
 * cast. `null`, `undefined`, an empty string and 'Neon' all give 'classic'.
 */
export const normalizeEventStyle = (style?: string | null): EventStyle =>
  EVENT_STYLES.find((each) => each === style) ?? 'classic';

/**
 * The colours are read in pairs, such as `text` on `bg`, `copyText` on `copyBg` and `cta.text` on
 * `cta.bg`, so change one only with an eye on the other.
 */
export interface EventTheme {
  /**
   * Tells the tone of the bar's own signs, so it is the opposite of what lies behind them. The
   * poster has 'dark' despite its nearly black page, because its header is orange.
   */
  statusBar: 'light' | 'dark';
  bg: string;
  text: string;
  muted: string;
  icon: string;
  accent: string;
  /**
   * Can be translucent, as in neon, so what lies behind it shows through.
   */
  card: { bg: string; border: string };
  /** The organiser's notes: `leftRule` has a line at the left in place of a frame, `tilt` looks like a pinned note. */
  notes: {
    bg: string;
    border: string;
    text: string;
    head: string;
    copyBg: string;
    copyText: string;
    leftRule?: boolean;
    tilt?: boolean;
  };
  /**
   * The optional parts are each used by one style: neon has the `gradient`, and the poster the
   * `font` with its `size`.
   */
  cta: { bg: string; text: string; gradient?: readonly [string, string]; font?: string; size?: number };
  /**
   * Has a text colour of its own because it may be the reverse of the page: in the light style the
   * panel's background equals the page's `text`, which would vanish on it.
   */
  panel: { bg: string; border: string; text: string };
  /** Of the plain buttons at the end of the page. Absent where the app's own are readable on it. */
  buttons?: { text: string; danger: string };
  /** Absent where the page keeps the app's own header colours. */
  header?: { bg: string; tint: string };
}

/**
 * Classic takes its page background and text from the app's colours and has no `header`. The light
 * style alone sets `buttons`, being the one with a light page.
 */
export const EVENT_THEMES: Record<EventStyle, EventTheme> = {
  classic: {
    statusBar: 'light',
    bg: COLORS.background,
    text: COLORS.text,
    muted: '#C7CEDB',
    icon: '#C9A96E',
    accent: '#C9A96E',
    card: { bg: '#1A2035', border: 'rgba(255,255,255,0.08)' },
    notes: {
      bg: '#1A2035',
      border: 'rgba(201,169,110,0.35)',
      text: '#E2E5EC',
      head: '#C9A96E',
      copyBg: 'rgba(201,169,110,0.16)',
      copyText: '#DFC291',
    },
    cta: { bg: '#C9A96E', text: '#0B0F1A' },
    panel: { bg: '#1A2035', border: 'rgba(255,255,255,0.08)', text: COLORS.text },
  },
  neon: {
    statusBar: 'light',
    bg: '#0B0F1A',
    text: '#F1F3F8',
    muted: '#D8DDF0',
    icon: '#A9B8FF',
    accent: '#9FE6FF',
    card: { bg: 'rgba(30,36,70,0.72)', border: 'rgba(110,150,255,0.55)' },
    notes: {
      bg: 'rgba(70,30,120,0.45)',
      border: 'rgba(190,120,255,0.6)',
      text: '#EDE3FF',
      head: '#D9C2FF',
      copyBg: 'rgba(255,255,255,0.12)',
      copyText: '#FFFFFF',
    },
    cta: { bg: '#5B6CF6', text: '#FFFFFF', gradient: ['#3B82F6', '#8B5CF6'] },
    panel: { bg: 'rgba(30,36,70,0.6)', border: 'rgba(110,150,255,0.35)', text: '#E9ECFF' },
    header: { bg: '#0B0F1A', tint: '#F1F3F8' },
  },
  editorial: {
    statusBar: 'light',
    bg: '#0B0F1A',
    text: '#F1F3F8',
    muted: '#D4DCD3',
    icon: '#9BB59A',
    accent: '#9BB59A',
    card: { bg: '#151C2B', border: 'rgba(155,181,154,0.25)' },
    notes: {
      bg: '#151C2B',
      border: '#9BB59A',
      text: '#DDE5DC',
      head: '#9BB59A',
      copyBg: 'rgba(155,181,154,0.18)',
      copyText: '#CFE0CE',
      leftRule: true,
    },
    cta: { bg: '#9BB59A', text: '#0E1A12' },
    panel: { bg: '#151C2B', border: 'rgba(155,181,154,0.25)', text: '#F1F3F8' },
    header: { bg: '#0B0F1A', tint: '#F1F3F8' },
  },
  poster: {
    statusBar: 'dark',
    bg: '#120C08',
    text: '#FFF1E4',
    muted: '#E9DCCF',
    icon: '#E8792B',
    accent: '#E8792B',
    card: { bg: '#1F1610', border: 'rgba(232,121,43,0.3)' },
    notes: {
      bg: '#FFE7A6',
      border: '#FFE7A6',
      text: '#3A2A05',
      head: '#7A4B00',
      copyBg: '#3A2A05',
      copyText: '#FFE7A6',
      tilt: true,
    },
    cta: { bg: '#E8792B', text: '#1A0E05', font: EVENT_FONTS.poster, size: 22 },
    panel: { bg: '#1F1610', border: 'rgba(232,121,43,0.3)', text: '#FFF1E4' },
    header: { bg: '#E8792B', tint: '#1A0E05' },
  },
  light: {
    statusBar: 'dark',
    bg: '#F6F7FA',
    text: '#151A26',
    muted: '#3A4256',
    icon: '#9A7A3A',
    accent: '#9A7A3A',
    card: { bg: '#FFFFFF', border: '#E3E6EE' },
    notes: {
      bg: '#FFF6DF',
      border: '#F0D99B',
      text: '#4A3A12',
      head: '#8A6A1E',
      copyBg: '#4A3A12',
      copyText: '#FFF6DF',
    },
    cta: { bg: '#C9A96E', text: '#151A26' },
    panel: { bg: '#151A26', border: '#151A26', text: '#F6F7FA' },
    buttons: { text: '#151A26', danger: COLORS.dangerPressed },
    header: { bg: '#F6F7FA', tint: '#151A26' },
  },
};

/**
 * The form spreads these into the picker's options after `value` and `name`, so a key of either
 * name here would overwrite them. Classic and light name no `face` and leave it to the picker.
 */
export const STYLE_SWATCHES: Record<EventStyle, Swatch> = {
  classic: { background: '#1A2035', color: '#DFC291' },
  neon: { background: '#1B1850', color: '#9FE6FF', face: 'script', gradient: ['#2B1B66', '#0B1640'] },
  editorial: { background: '#16201A', color: '#B9D2B8', face: 'serif' },
  poster: { background: '#E8792B', color: '#1A0E05', face: 'poster' },
  light: { background: '#F6F7FA', color: '#151A26' },
};
