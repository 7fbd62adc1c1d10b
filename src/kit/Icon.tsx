import { cloneElement, isValidElement, memo, type ComponentType, type ReactElement } from 'react';
import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import { COLORS } from '@/config/theme';
import { drawingsAtHand, type Drawings } from './drawings';
import { Drawn } from './Drawn';

export type IconName = keyof Drawings['icons'];

/** What the kit's components take as an icon: a name, an element or a component. */
export type IconSource =
  IconName | ReactElement<{ color?: string; size?: number }> | ComponentType<{ color?: string; size?: number }>;

interface Props {
  name: IconName;
  size?: number;
  color?: string;
  strokeWidth?: number;
  fill?: string;
  style?: StyleProp<ViewStyle>;
}

/** Hidden from screen readers: the label belongs to the button or row that has the icon. */
export const Icon = memo(function Icon({ name, size = 20, color = COLORS.text, style, ...rest }: Props) {
  const draw = ({ icons }: Drawings) => {
    const Glyph: Drawings['icons'][IconName] | undefined = icons[name];
    return Glyph ? <Glyph size={size} color={color} aria-hidden style={[styles.icon, style]} {...rest} /> : null;
  };
  const drawings = drawingsAtHand();
  return drawings ? draw(drawings) : <Drawn>{draw}</Drawn>;
});

/** At the end of a row or card that opens something. */
export const Chevron = () => <Icon name="chevron-right" color={COLORS.textTertiary} />;

/** Renders an icon in the given colour and size. An element that has its own `size` keeps it. */
export function renderIcon(icon: IconSource | null | undefined, color: string, size: number): ReactElement | null {
  if (!icon) return null;
  if (typeof icon === 'string') return <Icon name={icon} color={color} size={size} />;
  if (isValidElement<{ size?: number }>(icon)) {
    return cloneElement(icon as ReactElement<{ color?: string; size?: number }>, {
      color,
      size: icon.props.size ?? size,
    });
  }
  const Glyph = icon as ComponentType<{ color?: string; size?: number }>;
  return <Glyph color={color} size={size} />;
}

// Otherwise browsers shrink an icon beside a long text.
const styles = StyleSheet.create({ icon: { flexShrink: 0 } });
