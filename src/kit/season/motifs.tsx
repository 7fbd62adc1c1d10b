import Svg, { Circle, Path, Polygon } from 'react-native-svg';

const Box = ({ children }: { children: React.ReactNode }) => (
  <Svg width={170} height={72} viewBox="0 0 170 72" pointerEvents="none">
    {children}
  </Svg>
);

/** A bat's outline, curve by curve, from where it hangs. */
const BAT = [
  [4, -6, 8, -1],
  [2, -3, 4, 0],
  [4, -5, 8, 1],
  [-4, 1, -6, 4],
  [-2, -2, -6, 0],
  [-4, -3, -8, -4],
];
const Bat = ({ x, y, scale }: { x: number; y: number; scale: number }) => (
  <Path
    d={`M${x} ${y} ${BAT.map((curve) => `q${curve.map((value) => value * scale).join(' ')}`).join(' ')} Z`}
    fill="#DFC291"
  />
);

export const HalloweenMotif = () => (
  <Box>
    <Bat x={120} y={18} scale={1.1} />
    <Bat x={146} y={34} scale={0.8} />
    <Bat x={104} y={44} scale={0.7} />
    <Circle cx={156} cy={14} r={8} fill="#E8792B" opacity={0.9} />
  </Box>
);

function starPoints(x: number, y: number, radius: number) {
  const corner = (index: number) => {
    const angle = (index * Math.PI) / 5;
    const reach = index % 2 ? radius * 0.45 : radius;
    return `${(x + reach * Math.sin(angle)).toFixed(1)},${(y - reach * Math.cos(angle)).toFixed(1)}`;
  };
  return Array.from({ length: 10 }, (_, index) => corner(index)).join(' ');
}

export const PatriasMotif = () => (
  <Box>
    <Polygon points={starPoints(110, 20, 6)} fill="#072357" />
    <Polygon points={starPoints(132, 34, 5)} fill="#DA121A" />
    <Polygon points={starPoints(154, 18, 6)} fill="#072357" />
    <Polygon points={starPoints(150, 44, 4.5)} fill="#DA121A" />
  </Box>
);

const SNOW = '#F6F7FB';
const Snowflake = ({ x, y, radius }: { x: number; y: number; radius: number }) => {
  const d = radius * 0.7;
  return (
    <Path
      d={`M${x} ${y - radius} V${y + radius} M${x - radius} ${y} H${x + radius} M${x - d} ${y - d} L${x + d} ${y + d} M${x - d} ${y + d} L${x + d} ${y - d}`}
      stroke={SNOW}
      strokeWidth={1.4}
      strokeLinecap="round"
    />
  );
};

export const NavidadMotif = () => (
  <Box>
    <Snowflake x={118} y={20} radius={6} />
    <Snowflake x={144} y={16} radius={4.5} />
    <Snowflake x={132} y={40} radius={5} />
    <Snowflake x={156} y={38} radius={4} />
    <Circle cx={106} cy={30} r={2} fill={SNOW} />
    <Circle cx={160} cy={54} r={2} fill={SNOW} />
  </Box>
);
