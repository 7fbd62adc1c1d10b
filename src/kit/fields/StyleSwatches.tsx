/*
 * Shows each option as a small sample of its look, with its own background, gradient, icon and
 * typeface, and lets one be chosen. The parent holds the value. `radiosOf` turns the values, the
 * choice and `onChange` into the props of each radio, and FieldGroup gets the remaining field
 * props.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { COLORS, FONTS, RADIUS, SPACING } from '@/config/theme';
import { EVENT_FONTS, useEventFonts } from '../displayFonts';
import { GradientFill } from '../GradientFill';
import { Icon, type IconName } from '../Icon';
import { letterRoom } from '../layout/letters';
import type { FieldProps } from './FieldFrame';
import { FieldGroup } from './FieldGroup';
import { radiosOf } from './radios';

export interface Swatch {
  background: string;
  /** A diagonal gradient over the background. */
  gradient?: readonly [string, string];
  /**
   * Used for both the icon and the caption, so it has to be readable on the background and the
   * gradient.
   */
  color: string;
  /** The caption's typeface. */
  face?: keyof typeof EVENT_FONTS;
  icon?: IconName;
}

interface Props<S extends string> extends Omit<FieldProps<S>, 'onNext'> {
  /** `caption` is the visible text, for names that are too long for it. */
  options: readonly (Swatch & { value: S; name: string; caption?: string })[];
}

/**
 * These two are also added to the width of a swatch: the room for its letters plus 2 × (2 + 2) =
 * 8. Changed only in the styles, they would leave the caption too little or too much room.
 */
const PADDING = 2;
const BORDER = 2;

/** A field for choosing the look of an event or announcement. Pressing the chosen one calls `onChange`, too. */
export function StyleSwatches<S extends string>(props: Props<S>) {
  const { options, value, onChange, disabled, ...field } = props;
  // Until the fonts are ready, captions keep the bold face of `styles.caption`.
  const fontsReady = useEventFonts();
  const radio = radiosOf(
    options.map((option) => option.value),
    { value, onChange, disabled },
  );
  // The caption falls back to the name, but screen readers get the full name either way. A
  // gradient has exactly two colors, so their indexes 0 and 1 serve as offsets for its start and
  // end. It comes first in the swatch, so that icon and caption are drawn over it.
  return (
    <FieldGroup {...field} role="radiogroup" layout={styles.row}>
      {options.map(({ value: each, name, caption = name, background, gradient, color, face, icon }) => {
        const checked = each === value;
        return (
          <Pressable
            key={each}
            {...radio(each)}
            aria-label={name}
            style={({ pressed }) => [
              styles.swatch,
              { backgroundColor: background, flexBasis: letterRoom(46) + 2 * (PADDING + BORDER) },
              checked && styles.checked,
              (pressed || disabled) && styles.faint,
            ]}
          >
            {gradient && (
              <GradientFill direction="diagonal" stops={gradient.map((stop, offset) => ({ offset, color: stop }))} />
            )}
            {icon && <Icon name={icon} size={18} color={color} />}
            <Text numberOfLines={1} style={[styles.caption, { color }, fontsReady && face && faces[face]]}>
              {caption}
            </Text>
            {checked && (
              <View style={styles.tick}>
                <Icon name="check" size={10} color={COLORS.onAccent} strokeWidth={3.5} />
              </View>
            )}
          </Pressable>
        );
      })}
    </FieldGroup>
  );
}

/**
 * Keyed like EVENT_FONTS, as `face` is looked up here. These follow `caption` in the list of
 * styles, so a size of 15 replaces its 11, while the two serif faces keep 11.
 */
const faces = StyleSheet.create({
  script: { fontFamily: EVENT_FONTS.script, fontSize: 15 },
  serif: { fontFamily: EVENT_FONTS.serif },
  serifItalic: { fontFamily: EVENT_FONTS.serifItalic },
  poster: { fontFamily: EVENT_FONTS.poster, fontSize: 15, letterSpacing: 0.6 },
});

/**
 * The border is equally wide whether chosen or not, so choosing changes its color without moving
 * anything. `overflow` cuts the gradient off at the round corners.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.sm },
  swatch: {
    flexGrow: 1,
    minHeight: 64,
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: SPACING.xs,
    paddingVertical: SPACING.sm,
    paddingHorizontal: PADDING,
    borderRadius: RADIUS.md,
    borderWidth: BORDER,
    borderColor: COLORS.border,
    overflow: 'hidden',
  },
  checked: { borderColor: COLORS.accent },
  faint: { opacity: 0.7 },
  caption: { fontFamily: FONTS.bold, fontSize: 11 },
  tick: {
    position: 'absolute',
    top: 4,
    right: 4,
    width: 16,
    height: 16,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: RADIUS.full,
    backgroundColor: COLORS.accent,
  },
});
