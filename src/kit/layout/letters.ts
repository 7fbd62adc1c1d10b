import { Dimensions, PixelRatio } from 'react-native';

/** For `numberOfLines`: no limit for enlarged letters, of which a few words would already fill it. */
export const lineLimit = (most: number) => (PixelRatio.getFontScale() > 1 ? 0 : most);

/** Whether words would be broken in two if they shared a row with an icon: with very large letters on a small phone. */
export const areHuge = () => Dimensions.get('window').width < letterRoom(215);

/** Keeps a phone number in one line, and so each of several facts with dots between them. Huge letters may need two. */
export const unbroken = (text: string) =>
  areHuge() ? text : text.replace(/([^·])\s(?=[^·])/g, '$1\u00a0').replace(/-/g, '-\u2060');

/** Lets an amount wrap after its currency: in very large letters, the figure itself would be broken in two. */
export const breakable = (amount: string) => amount.replace(/\s/, ' ');

/** A length that grows with the letters. As a `flexBasis` in a row that wraps, it keeps words from being broken. */
export const letterRoom = (width: number) => width * PixelRatio.getFontScale();

/** A letter's width as a share of the font size, in the bold font of controls. */
const widthOf = (letter: string) => (/[fijlrtIí]/.test(letter) ? 0.36 : /[mwMW]/.test(letter) ? 0.92 : 0.61);

/** The width that a control needs so that none of its words is broken in two; `size` is its text's. */
export const wordRoom = (label: string, size: number) =>
  letterRoom(
    size * Math.max(...label.split(' ').map((word) => [...word].reduce((sum, letter) => sum + widthOf(letter), 0))),
  );

/** A font size that ignores the phone's text size setting, for headers, which have no room for more. */
export const steady = (size: number) => Math.round(size / PixelRatio.getFontScale());
