/*
 * Builds the row's content once and wraps it in a Pressable if there is an `onPress`, otherwise in
 * a plain View. The badge text is worked out first, because both the badge and the spoken label
 * depend on it. The width check only decides where the badge goes.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View, type StyleProp, type ViewStyle } from 'react-native';
import { COLORS, FONTS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { text } from '@/i18n/text';
import { CountBadge, formatBadgeCount } from '../CountBadge';
import { Chevron, type IconSource } from '../Icon';
import { IconTile } from '../IconTile';
import { lineLimit } from '../layout/letters';
import { useIsTight } from '../layout/useIsTight';

interface Props {
  title: string;
  subtitle?: string;
  /** 2 unless set; 0 shows all of it. */
  subtitleLines?: number;
  icon?: IconSource;
  iconColor?: string;
  /** How many items wait on the screen that the row opens. */
  badgeCount?: number;
  /** At the end of the row, instead of the chevron. */
  right?: ReactNode;
  /**
   * Without it the row has no chevron, and `disabled` changes nothing.
   */
  onPress?: () => void;
  disabled?: boolean;
  accessibilityLabel?: string;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** A row of a menu or of settings. */
export function ListRow(props: Props) {
  const { title, subtitle, icon, badgeCount, right, onPress, disabled = false } = props;
  const isNarrow = useIsTight(260); // otherwise words would be broken between the icon and the badge
  const badge = formatBadgeCount(badgeCount);
  const pending = badge && text('components:listRow.pending', { count: badgeCount });
  // With the title "Rounds", the subtitle "Today" and no badge text this gives "Rounds, Today", as
  // filter drops the empty parts. An `accessibilityLabel` replaces all of it, so it has to mention
  // the count itself if that matters.
  const spoken = props.accessibilityLabel ?? [title, subtitle, pending].filter(Boolean).join(', ');

  // One element for two places: beside the title in a narrow row, otherwise after the texts.
  const count = <CountBadge text={badge} />;
  const content = (
    <>
      {!!icon && <IconTile givesWay icon={icon} color={props.iconColor} />}
      <View style={styles.texts}>
        <View style={styles.head}>
          <Text style={styles.title} numberOfLines={lineLimit(2)}>
            {title}
          </Text>
          {isNarrow && count}
        </View>
        {!!subtitle && (
          <Text style={styles.subtitle} numberOfLines={lineLimit(props.subtitleLines ?? 2)}>
            {subtitle}
          </Text>
        )}
      </View>
      {!isNarrow && count}
      {typeof right === 'string' ? <Text style={TEXTS.small}>{right}</Text> : right}
      {!!onPress && !right && <Chevron />}
    </>
  );

  if (!onPress) {
    return (
      <View accessible aria-label={spoken} testID={props.testID} style={[styles.row, props.style]}>
        {content}
      </View>
    );
  }
  // `props.style` comes last, so a background or opacity set there also wins over the pressed and
  // disabled looks.
  return (
    <Pressable
      role="button"
      aria-label={spoken}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={() => onPress()}
      testID={props.testID}
      style={({ pressed }) => [styles.row, pressed && styles.pressed, disabled && styles.disabled, props.style]}
    >
      {content}
    </Pressable>
  );
}

/**
 * In `head`, wrapping lets the badge drop below a title that leaves no space beside it, and the
 * title's maxWidth keeps it within the column.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.md,
    minHeight: 52,
    paddingVertical: SPACING.sm,
    paddingHorizontal: SPACING.lg,
  },
  pressed: { backgroundColor: COLORS.surfaceLight },
  disabled: { opacity: 0.5 },
  texts: { flex: 1 },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: SPACING.sm },
  title: { ...TYPOGRAPHY.body, maxWidth: '100%', fontFamily: FONTS.medium, color: COLORS.text },
  subtitle: TEXTS.small,
});
