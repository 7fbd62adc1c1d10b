import type { ReactNode } from 'react';
import { StyleSheet, Text, View, type StyleProp, type ViewStyle } from 'react-native';
import { withAlpha } from '@/config/color';
import { COLORS, FONTS, RADIUS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { BADGE_TONES } from './Badge';
import { renderIcon, type IconName, type IconSource } from './Icon';
import { letterRoom } from './layout/letters';
import { LiveRegion } from './LiveRegion';
import type { Tone } from './values/status';

const SIGNS: Record<Tone, IconName> = {
  neutral: 'info',
  accent: 'info',
  info: 'info',
  success: 'circle-check',
  warning: 'triangle-alert',
  danger: 'circle-alert',
};

interface Props {
  tone?: Tone;
  /** Replaces the tone's icon. Null for none, where the text itself begins with a symbol like "⚠". */
  icon?: IconSource | null;
  title?: string | false | null;
  text?: string | false | null;
  /** Below the text: further lines, a button. */
  children?: ReactNode;
  /**
   * Screen readers speak it as soon as it appears: for the result of what the person just did. Keep it mounted without
   * title and text before that.
   */
  alert?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** A hint, warning or confirmation within a page, in a box of the tone's colour. */
export function Notice({ tone = 'accent', icon = SIGNS[tone], title, text, children, alert, style, testID }: Props) {
  const { base, text: ink } = BADGE_TONES[tone];
  const box = (
    <View
      testID={testID}
      style={[styles.box, { borderColor: withAlpha(base, 0.3), backgroundColor: withAlpha(base, 0.12) }, style]}
    >
      {icon && <View style={styles.icon}>{renderIcon(icon, base, 20)}</View>}
      <View style={styles.texts}>
        {!!title && <Text style={[styles.title, { color: ink }]}>{title}</Text>}
        {!!text && <Text style={styles.text}>{text}</Text>}
        {children}
      </View>
    </View>
  );
  if (!alert) return box;
  return <LiveRegion alert>{(title || text) && box}</LiveRegion>;
}

const styles = StyleSheet.create({
  box: { flexDirection: 'row', gap: SPACING.md, padding: SPACING.md, borderRadius: RADIUS.md, borderWidth: 1 },
  icon: { marginTop: (letterRoom(22) - 20) / 2 }, // level with the first line
  texts: { flex: 1, gap: SPACING.xs },
  title: { ...TYPOGRAPHY.body, fontFamily: FONTS.semiBold },
  text: { ...TYPOGRAPHY.bodySm, color: COLORS.text },
});
