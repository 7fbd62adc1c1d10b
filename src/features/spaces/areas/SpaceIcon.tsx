import type { StyleProp, ViewStyle } from 'react-native';
import { Icon, type IconName } from '@/kit/Icon';

/** The icons that the administration chooses from, in this order. An area's record holds the name. */
export const SPACE_ICON_NAMES = [
  'bubbles',
  'droplets',
  'waves-ladder',
  'waves',
  'flame',
  'beef',
  'utensils-crossed',
  'utensils',
  'bike',
  'activity',
  'zap',
  'person-standing',
  'heart-pulse',
  'dumbbell',
  'clapperboard',
  'popcorn',
  'film',
  'tv',
  'music',
  'snowflake',
  'thermometer-snowflake',
  'wind',
  'bath',
  'toy-brick',
  'baby',
  'blocks',
  'gamepad-2',
  'sofa',
  'armchair',
  'martini',
  'sun',
  'moon',
  'sunrise',
  'volleyball',
  'target',
  'trophy',
  'medal',
  'thermometer-sun',
  'bed-single',
  'hand-heart',
  'heart-handshake',
  'flower-2',
  'leaf',
  'sparkles',
  'footprints',
  'timer',
] as const satisfies readonly IconName[];

interface Props {
  /** As the area's record holds it. */
  name?: string | null;
  size?: number;
  color?: string;
  /** A map pin for an area without an icon. */
  fallback?: boolean;
  style?: StyleProp<ViewStyle>;
}

export function SpaceIcon({ name, size = 18, color, fallback, style }: Props) {
  const glyph = SPACE_ICON_NAMES.find((each) => each === name) ?? (fallback && 'map-pin');
  return glyph ? <Icon name={glyph} size={size} color={color} style={style} /> : null;
}
