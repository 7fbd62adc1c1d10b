/** The five looks of the printed notice, named like the styles in which the app shows an announcement. */
export interface SheetTheme {
  /**
   * Colours are plain strings in any notation that React Native reads, here hex, `rgba()` and
   * `transparent`. The type doesn't check them, so a mistyped colour still compiles.
   */
  bg: string;
  text: string;
  body: string;
  muted: string;
  accent: string;
  line: string;
  /**
   * `transparent` for both `bg` and `border`, as in `official`, leaves just the text visible.
   */
  logo: { bg: string; border: string; text: string };
  kicker: { bg: string; border: string; text: string };
  /**
   * Must be the exact name of a font that the app has loaded. The type accepts any string, so a
   * new name here needs its font loaded too.
   */
  titleFont: string;
  align: 'center' | 'left';
  /**
   * Kept apart from `align` because `official` and `celebration` centre the one and set the other
   * to the left.
   */
  bodyAlign: 'center' | 'left';
  /** Makes consecutive words in capitals bold. */
  strongCaps: boolean;
  /**
   * A closed set of arrangements, not one for each look: `official` and `maintenance` share
   * `boxes`. A new arrangement has to be added to this union before a look can name it.
   */
  cards: 'joined' | 'boxes' | 'rows' | 'notes';
  /**
   * `border`, `borderWidth` and `iconBg` stand outside `CardColors`, so `hot` has no values for
   * them. A width of 0, as in `celebration`, means no border.
   */
  card: CardColors & { border: string; borderWidth: number; iconBg: string };
  /** The colours of a card that warns of something. */
  hot?: CardColors;
  /**
   * `bell` and `centered` are switches, not colours. `classic` and `official` turn the bell on;
   * `celebration` alone centres the note.
   */
  note: { bg: string; border: string; text: string; icon: string; bell: boolean; centered: boolean };
  /**
   * `line` can be `transparent`, as in `celebration`, so the field stays required even where no
   * line is to be seen.
   */
  foot: { line: string; who: string; admin: string; via: string; brand: string };
}

/**
 * The four colours that a warning card has of its own. All are required, so a look with `hot` must
 * give the full set and can't leave, say, a dark label on a dark background by omission.
 */
interface CardColors {
  bg: string;
  label: string;
  /** The value's colour. If it were called `value`, a development build would load an animation library to draw it. */
  text: string;
  icon: string;
}

/**
 * `satisfies` checks every look against `SheetTheme` but keeps the five keys in the type.
 * Annotated as `Record<string, SheetTheme>`, the keys would widen to `string`, and `SheetVariant`
 * would accept any name. The price is that `hot` is known on `alert` alone: to read it from
 * whichever look was chosen, type that look as `SheetTheme` first.
 */
export const SHEET_THEMES = {
  classic: {
    bg: '#0B0F1A',
    text: '#F1F3F8',
    body: '#DCE3F0',
    muted: '#9AA6BF',
    accent: '#DFC291',
    line: 'rgba(223,194,145,0.22)',
    logo: {
      bg: '#141d31',
      border: 'rgba(223,194,145,0.22)',
      text: '#DFC291',
    },
    kicker: {
      bg: 'transparent',
      border: '#DFC291',
      text: '#DFC291',
    },
    titleFont: 'Inter_900Black',
    align: 'center',
    bodyAlign: 'center',
    strongCaps: false,
    cards: 'joined',
    card: {
      bg: '#182135',
      border: 'rgba(223,194,145,0.22)',
      borderWidth: 1,
      label: '#9AA6BF',
      text: '#F1F3F8',
      iconBg: 'rgba(223,194,145,0.10)',
      icon: '#DFC291',
    },
    note: {
      bg: 'rgba(223,194,145,0.07)',
      border: 'rgba(223,194,145,0.22)',
      text: '#DCE3F0',
      icon: '#DFC291',
      bell: true,
      centered: false,
    },
    foot: {
      line: 'rgba(223,194,145,0.22)',
      who: '#F1F3F8',
      admin: '#DFC291',
      via: '#9AA6BF',
      brand: '#DFC291',
    },
  },
  official: {
    bg: '#FBF8F1',
    text: '#2B2416',
    body: '#3A3220',
    muted: '#6B5E45',
    accent: '#8A6A1E',
    line: '#D9C9A3',
    logo: {
      bg: 'transparent',
      border: 'transparent',
      text: '#8A6A1E',
    },
    kicker: {
      bg: 'transparent',
      border: 'transparent',
      text: '#3A3220',
    },
    titleFont: 'PlayfairDisplay_700Bold',
    align: 'center',
    bodyAlign: 'left',
    strongCaps: true,
    cards: 'boxes',
    card: {
      bg: '#F1EADB',
      border: '#E2D5B8',
      borderWidth: 2,
      label: '#8A6A1E',
      text: '#2B2416',
      iconBg: 'transparent',
      icon: '#8A6A1E',
    },
    note: {
      bg: 'transparent',
      border: '#B99A57',
      text: '#3A3220',
      icon: '#8A6A1E',
      bell: true,
      centered: false,
    },
    foot: {
      line: '#B99A57',
      who: '#3A3220',
      admin: '#3A3220',
      via: '#3A3220',
      brand: '#8A6A1E',
    },
  },
  alert: {
    bg: '#2A1416',
    text: '#FFFFFF',
    body: '#FFE3E0',
    muted: '#FFD3CE',
    accent: '#FFFFFF',
    line: '#E5534B',
    logo: {
      bg: 'transparent',
      border: '#FFFFFF',
      text: '#FFFFFF',
    },
    kicker: {
      bg: '#FFE3E0',
      border: '#FFE3E0',
      text: '#B3261E',
    },
    titleFont: 'Inter_900Black',
    align: 'left',
    bodyAlign: 'left',
    strongCaps: true,
    cards: 'rows',
    card: {
      bg: 'transparent',
      border: '#E5534B',
      borderWidth: 3,
      label: '#FFC9C3',
      text: '#FFFFFF',
      iconBg: 'transparent',
      icon: '#FFFFFF',
    },
    hot: {
      bg: '#D23A33',
      label: '#FFFFFF',
      text: '#FFFFFF',
      icon: '#FFFFFF',
    },
    note: {
      bg: 'transparent',
      border: '#E5534B',
      text: '#FFE3E0',
      icon: '#FF8A80',
      bell: false,
      centered: false,
    },
    foot: {
      line: '#E5534B',
      who: '#FFE3E0',
      admin: '#FFFFFF',
      via: '#FFE3E0',
      brand: '#FFFFFF',
    },
  },
  maintenance: {
    bg: '#1A2035',
    text: '#FFFFFF',
    body: '#E2E5EC',
    muted: '#B9C1D3',
    accent: '#F2A65A',
    line: '#E8792B',
    logo: {
      bg: 'transparent',
      border: '#E8792B',
      text: '#F2A65A',
    },
    kicker: {
      bg: 'transparent',
      border: '#E8792B',
      text: '#F2A65A',
    },
    titleFont: 'Inter_900Black',
    align: 'left',
    bodyAlign: 'left',
    strongCaps: true,
    cards: 'boxes',
    card: {
      bg: 'transparent',
      border: '#E8792B',
      borderWidth: 3,
      label: '#FFFFFF',
      text: '#F7B47A',
      iconBg: 'transparent',
      icon: '#F2A65A',
    },
    note: {
      bg: 'transparent',
      border: 'transparent',
      text: '#FFFFFF',
      icon: '#F2A65A',
      bell: false,
      centered: false,
    },
    foot: {
      line: '#E8792B',
      who: '#FFFFFF',
      admin: '#FFFFFF',
      via: '#FFFFFF',
      brand: '#F2A65A',
    },
  },
  celebration: {
    bg: '#6D28D9',
    text: '#FFFFFF',
    body: '#FFFFFF',
    muted: '#EDE4FF',
    accent: '#F97316',
    line: '#F97316',
    logo: {
      bg: '#F97316',
      border: '#F97316',
      text: '#FFFFFF',
    },
    kicker: {
      bg: '#F97316',
      border: '#F97316',
      text: '#FFFFFF',
    },
    titleFont: 'Inter_900Black',
    align: 'center',
    bodyAlign: 'left',
    strongCaps: true,
    cards: 'notes',
    card: {
      bg: '#FFE7A6',
      border: '#FFE7A6',
      borderWidth: 0,
      label: '#3A2A05',
      text: '#5A3A05',
      iconBg: 'transparent',
      icon: '#EA580C',
    },
    note: {
      bg: '#FDBA74',
      border: '#FDBA74',
      text: '#2A1405',
      icon: '#2A1405',
      bell: false,
      centered: true,
    },
    foot: {
      line: 'transparent',
      who: '#FFFFFF',
      admin: '#FFFFFF',
      via: '#FFFFFF',
      brand: '#FFFFFF',
    },
  },
} satisfies Record<string, SheetTheme>;

/**
 * Derived from the keys above, so a look that is added or removed there changes this union by
 * itself.
 */
export type SheetVariant = keyof typeof SHEET_THEMES;

/**
 * Turns a name from outside into a key that surely exists. Undefined, an empty string and unknown
 * names all give `classic`, and case counts: `alert` is found, `Alert` is not. `Object.hasOwn`
 * matters here, as `in` would also accept inherited names such as `toString`. It doesn't narrow
 * the type, hence the cast.
 */
export const variantOf = (name?: string): SheetVariant =>
  name && Object.hasOwn(SHEET_THEMES, name) ? (name as SheetVariant) : 'classic';
