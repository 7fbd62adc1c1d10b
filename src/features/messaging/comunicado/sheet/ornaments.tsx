/*
 * Holds the sheet's drawings, made as vectors so that they stay sharp at any size. The icons go
 * through `Strokes`, which sets colour and line once for the paths inside it. The hazard tape and
 * the confetti are drawn in the page's own measures and laid over its top left corner, outside the
 * flow, so they push nothing aside. `Crest` combines an outline with initials set as text.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Circle, G, Path, Polygon, Rect } from 'react-native-svg';
import { EVENT_FONTS } from '@/kit/displayFonts';
import { SheetText } from './SheetText';
import type { CardSymbol } from './words';

interface StrokesProps {
  size: number;
  color: string;
  /**
   * In units of the grid, not of the screen, so lines grow with the drawing: 2 on a size of 32
   * comes to about 2.7, and the wrench's 1.4 on 150 to 8.75.
   */
  width?: number;
  children: ReactNode;
}

/** A drawing in lines, on a grid of 24 by 24. */
const Strokes = ({ size, color, width = 2, children }: StrokesProps) => (
  <Svg
    width={size}
    height={size}
    viewBox="0 0 24 24"
    fill="none"
    stroke={color}
    strokeWidth={width}
    strokeLinecap="round"
    strokeLinejoin="round"
  >
    {children}
  </Svg>
);

/**
 * A circle of radius 9 around the grid's middle, in two half arcs because a single arc that ends
 * where it starts isn't drawn. The path that follows must begin with an absolute `M`.
 */
const RING = 'M3 12a9 9 0 1 0 18 0a9 9 0 1 0 -18 0';
/**
 * The `Record` type demands a drawing for every `CardSymbol`, so a symbol added there won't
 * compile until it has one here. Each is a single path, as `CardDrawing` draws just one. The tiny
 * `v.01` in `info` is a dot: the round line ends make it visible.
 */
const SYMBOLS: Record<CardSymbol, string> = {
  valve: 'M2 17h4M18 17h4M6 13v8l12 -8v8zM12 17v-11M7.5 6h9',
  noWater: 'M12 3c3.500 4 6 7 6 10.500a6 6 0 0 1 -12 0c0 -3.500 2.500 -6.500 6 -10.500zM4 4l16 17',
  tap: 'M3 8h10a5 5 0 0 1 5 5v1h-4v-1a1 1 0 0 0 -1 -1h-10zM9 8v-4M6 4h6M16 17.500c1.300 1.600 1.800 2.300 1.800 3a1.800 1.800 0 0 1 -3.600 0c0 -.7 .5 -1.400 1.800 -3z',
  calendar: 'M4 6h16v14h-16zM4 10.500h16M8 3v5M16 3v5',
  clock: `${RING}M12 7v5l3.500 2`,
  pin: 'M12 21.500c-4.700 -4.500 -7 -8 -7 -11.500a7 7 0 0 1 14 0c0 3.500 -2.300 7 -7 11.500zM9.500 10a2.500 2.500 0 1 0 5 0a2.500 2.500 0 1 0 -5 0',
  water:
    'M12 2.500c2.600 2.800 4 4.700 4 6.800a4 4 0 0 1 -8 0c0 -2.100 1.400 -4 4 -6.800zM2.500 19c1.600 -1.500 3.200 -1.500 4.750 0s3.200 1.500 4.750 0s3.200 -1.500 4.750 0s3.200 1.500 4.750 0',
  buildings: 'M4 21v-18h9v18M13 11h7v10M2 21h20M7 7h3M7 11h3M7 15h3M16 15h1M16 18h1',
  info: `${RING}M12 11v5.500M12 7.500v.01`,
  check: `${RING}M8 12.500l2.800 2.800l5.200 -5.800`,
};

interface SymbolProps {
  symbol: CardSymbol;
  color: string;
  size: number;
}

export const CardDrawing = ({ symbol, ...rest }: SymbolProps) => (
  <Strokes {...rest}>
    <Path d={SYMBOLS[symbol]} />
  </Strokes>
);

/**
 * The two filled circles switch off the stroke they would inherit, which would make them larger.
 */
export const TelqaLogo = ({ color }: { color: string }) => (
  <Strokes size={22} color={color}>
    <Rect x={4} y={2} width={16} height={20} rx={4} />
    <Circle cx={9} cy={12} r={1.4} fill={color} stroke="none" />
    <Circle cx={15} cy={12} r={1.4} fill={color} stroke="none" />
    <Path d="M8 16h8" />
  </Strokes>
);

export const BellIcon = ({ color }: { color: string }) => (
  <Strokes size={30} color={color}>
    <Path d="M6 9.500a6 6 0 0 1 12 0c0 5.500 2.500 7.500 2.500 7.500h-17s2.500 -2 2.500 -7.500zM10 20.500a2.300 2.300 0 0 0 4 0" />
  </Strokes>
);

/**
 * The exclamation mark has a heavier line than the triangle, and its dot is again a line of almost
 * no length.
 */
export const WarningIcon = ({ color, size }: { color: string; size: number }) => (
  <Strokes size={size} color={color}>
    <Path d="M12 3.500l10 17.500h-20z" />
    <Path d="M12 10v5M12 18v.01" strokeWidth={2.4} />
  </Strokes>
);

export const WrenchIcon = ({ color }: { color: string }) => (
  <Strokes size={150} color={color} width={1.4}>
    <Path d="M12.900 5.200a4.800 4.800 0 0 0 -6.300 -2l3 3l-.7 2.700l-2.700 .7l-3 -3a4.800 4.800 0 0 0 6.400 6.100l7.800 7.800a2.050 2.050 0 0 0 2.900 -2.900l-7.800 -7.800a4.800 4.800 0 0 0 .4 -4.600z" />
    <Path d="M18.500 3c1.900 2.200 2.700 3.400 2.700 4.600a2.700 2.700 0 0 1 -5.400 0c0 -1.200 .8 -2.400 2.700 -4.600z" />
  </Strokes>
);

/** Shown on an official notice in place of a missing logo of the building. */
export const Crest = ({ text, color }: { text: string; color: string }) => (
  <View style={styles.crest}>
    <Svg width={84} height={96} style={StyleSheet.absoluteFill}>
      <Path
        d="M42 4L78 14V46C78 70 62 84 42 92C22 84 6 70 6 46V14Z"
        fill="none"
        stroke={color}
        strokeWidth={3}
        strokeLinejoin="round"
      />
    </Svg>
    <SheetText style={[styles.initials, { color }]}>{text}</SheetText>
  </View>
);

/**
 * The left bottom corner of each stripe, from -40 to 1,352. Beginning before the edge and ending
 * past 1,080 leaves no gap at either side; the surplus is clipped. Stripes are 24 wide and 48
 * apart, so dark gaps of 24 lie between them.
 */
const STRIPES = Array.from({ length: 30 }, (_, index) => 48 * index - 40);

/**
 * With a height of 26 it stays within the page's top padding of 66, clear of the letterhead.
 */
export const HazardTape = () => (
  <Svg width={1080} height={26} style={styles.corner}>
    <Rect width={1080} height={26} fill="#1A2035" />
    {STRIPES.map((x) => (
      <Polygon key={x} points={`${x},26 ${x + 24},0 ${x + 48},0 ${x + 24},26`} fill="#E8792B" />
    ))}
  </Svg>
);

const YELLOW = '#FACC15';
const ORANGE = '#F97316';
/**
 * Each entry is a piece's centre on the page, its turn in degrees, and its colour, which also
 * decides the shape: yellow gives a bar, anything else a triangle. The first is a bar of 12 by 36
 * drawn from 24, 6 and turned by 30 degrees around its centre 30, 24; without that centre it would
 * swing around the page's corner. The position serves as React key, so no two pieces may share
 * one.
 */
const CONFETTI: readonly (readonly [x: number, y: number, angle: number, color: string])[] = [
  [30, 24, 30, YELLOW],
  [1010, 36, -30, YELLOW],
  [960, 70, 20, ORANGE],
  [26, 1540, 10, ORANGE],
  [1020, 1500, -20, YELLOW],
  [990, 1570, 40, ORANGE],
  [36, 1270, -40, YELLOW],
  [1036, 1240, 35, YELLOW],
];

/** Yellow bars and orange triangles. */
export const Confetti = () => (
  <Svg width={1080} height={1620} style={styles.corner}>
    {CONFETTI.map(([x, y, angle, color]) => (
      <G key={`${x} ${y}`} transform={`rotate(${angle} ${x} ${y})`}>
        {color === YELLOW ? (
          <Rect x={x - 6} y={y - 18} width={12} height={36} rx={6} fill={color} />
        ) : (
          <Polygon points={`${x - 14},${y + 12} ${x + 14},${y + 12} ${x},${y - 14}`} fill={color} />
        )}
      </G>
    ))}
  </Svg>
);

/**
 * `crest` has the same measures as the outline drawn in it. The bottom margin lifts the centred
 * initials by 6, towards the wider part of the shield.
 */
const styles = StyleSheet.create({
  crest: { width: 84, height: 96, marginRight: 18, alignItems: 'center', justifyContent: 'center' },
  initials: { fontFamily: EVENT_FONTS.serif, fontSize: 34, marginBottom: 12 },
  corner: { position: 'absolute', top: 0, left: 0 },
});
