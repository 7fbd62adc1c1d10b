import Svg, { Circle, Ellipse, G, Path, Polygon, Rect } from 'react-native-svg';

interface Props {
  size: number;
  color?: string;
}

const Box = ({ size, children }: { size: number; children: React.ReactNode }) => (
  <Svg width={size} height={size} viewBox="0 0 100 100" pointerEvents="none">
    {children}
  </Svg>
);

/** A witch's hat. */
export const HalloweenLogo = ({ size, color = '#E8792B' }: Props) => (
  <Box size={size}>
    <G rotation={-12} originX={50} originY={30}>
      <Ellipse cx={50} cy={40} rx={34} ry={8} fill="#241B33" />
      <Path d="M50 2 C44 16 38 30 32 40 L68 40 C62 30 56 16 50 2 Z" fill="#2E2340" />
      <Polygon points="36,34 64,34 61,40 39,40" fill={color} />
      <Rect x={46} y={34} width={8} height={6} rx={1.5} fill="#F4C542" />
    </G>
  </Box>
);

const STAR = [
  [64, 11],
  [65.4, 15],
  [69.5, 15],
  [66.2, 17.6],
  [67.5, 21.6],
  [64, 19.1],
  [60.5, 21.6],
  [61.8, 17.6],
  [58.5, 15],
  [62.6, 15],
];
const starAt = (dx: number, dy: number) => STAR.map(([x, y]) => `${x + dx},${y + dy}`).join(' ');

/** Panama's flag on its pole. */
export const PatriasLogo = ({ size }: Props) => (
  <Box size={size}>
    <Rect x={52} y={6} width={3} height={54} rx={1.5} fill="#7A7F8C" />
    <Rect x={55} y={8} width={37} height={32} fill="#FFFFFF" />
    <Rect x={73.5} y={8} width={18.5} height={16} fill="#DA121A" />
    <Rect x={55} y={24} width={18.5} height={16} fill="#072357" />
    <Polygon points={starAt(0, 0)} fill="#072357" />
    <Polygon points={starAt(18.7, 16)} fill="#DA121A" />
  </Box>
);

/** A Christmas cap. */
export const NavidadLogo = ({ size, color = '#D32F2F' }: Props) => (
  <Box size={size}>
    <G rotation={10} originX={50} originY={28}>
      <Path d="M30 40 C34 20 52 4 72 10 C66 22 52 34 34 42 Z" fill={color} />
      <Ellipse cx={34} cy={41} rx={18} ry={7} fill="#F6F7FB" />
      <Circle cx={73} cy={10} r={7} fill="#F6F7FB" />
    </G>
  </Box>
);
