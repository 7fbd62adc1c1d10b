import { PixelRatio } from 'react-native';

/** For `numberOfLines`: larger letters get all the lines they need, or a text would be cut after a few words. */
export const lineLimit = (most: number) => (PixelRatio.getFontScale() > 1 ? 0 : most);

/** What stays in one line, such as a phone number. */
export const unbroken = (text: string) => text.replace(/\s/g, '\u00a0').replace(/-/g, '-\u2060');

/** For an amount in very large letters: its currency takes a line of its own before the figure is broken in two. */
export const breakable = (amount: string) => amount.replace(/\s/, ' ');

/** A width that grows with the letters: as a `flexBasis` in a row that wraps, it gives a text a line of its own in time. */
export const letterRoom = (width: number) => width * PixelRatio.getFontScale();

/** Of a letter in the bold face of controls, as a part of its size. */
const widthOf = (letter: string) => (/[fijlrtIí]/.test(letter) ? 0.36 : /[mwMW]/.test(letter) ? 0.92 : 0.61);

/** The width that a control needs so that none of its words is broken in two; `size` is its text's. */
export const wordRoom = (label: string, size: number) =>
  letterRoom(
    size * Math.max(...label.split(' ').map((word) => [...word].reduce((sum, letter) => sum + widthOf(letter), 0))),
  );

/** A size that stays the same with the system's large letters: headers have no room for more. */
export const steady = (size: number) => Math.round(size / PixelRatio.getFontScale());
