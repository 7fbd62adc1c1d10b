/*
 * Draws a pressable line of one or two icons and a title, all in the colour it is given. It holds
 * no state: whether it is expanded or disabled comes from its parent.
 */
import { Pressable, StyleSheet, Text } from 'react-native';
import { FONTS, SPACING } from '@/config/theme';
import { Icon, type IconName } from '@/kit/Icon';
import { useMeantPress } from '@/kit/useMeantPress';

interface Props {
  title: string;
  icon: IconName;
  /** Shown after the first icon. */
  second?: IconName;
  color: string;
  role?: 'button' | 'link';
  /**
   * For a button that folds something out. Left undefined elsewhere, so that no such state is
   * announced.
   */
  expanded?: boolean;
  /**
   * Blocks the press and fades the button just as pressing does.
   */
  disabled?: boolean;
  onPress: () => void;
}

/** A small button for one of a case's actions. */
export const LinkButton = ({ title, icon, second, color, role = 'button', expanded, disabled, onPress }: Props) => (
  <Pressable
    role={role}
    aria-label={title}
    aria-expanded={expanded}
    aria-disabled={disabled}
    disabled={disabled}
    onPress={useMeantPress(onPress)}
    style={({ pressed }) => [styles.button, (pressed || disabled) && styles.faint]}
  >
    <Icon name={icon} size={16} color={color} />
    {second && <Icon name={second} size={16} color={color} />}
    <Text style={[styles.text, { color }]}>{title}</Text>
  </Pressable>
);

/**
 * `flexShrink` lets a long title wrap beside the icons instead of running past the edge.
 */
const styles = StyleSheet.create({
  button: { flexDirection: 'row', alignItems: 'center', alignSelf: 'flex-start', gap: SPACING.xs, minHeight: 44 },
  faint: { opacity: 0.6 },
  text: { fontFamily: FONTS.medium, fontSize: 14, flexShrink: 1 },
});
