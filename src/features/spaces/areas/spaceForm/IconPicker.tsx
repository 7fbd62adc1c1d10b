/*
 * Offers the icons as a grid of radio buttons, with a dash in front for no icon. The picker keeps
 * no choice of its own: `value` marks the cell, and a press reports the cell's name through
 * `onChange`.
 */
import { memo } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { COLORS, RADIUS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { FieldFrame, type FieldProps } from '@/kit/fields/FieldFrame';
import { radiosOf } from '@/kit/fields/radios';
import { SPACE_ICON_NAMES, SpaceIcon } from '../SpaceIcon';

interface Props extends Pick<FieldProps<string>, 'value' | 'onChange' | 'disabled' | 'ref'> {
  /** Screen readers hear an icon's number in place of its name. */
  numbered?: boolean;
}

/**
 * The empty name stands for no icon and has to come first. It takes index 0, so an icon's index is
 * also its number when counted from 1.
 */
const CHOICES = ['', ...SPACE_ICON_NAMES];

/** One icon for the area, or none. */
export const IconPicker = memo(function IconPicker({ value, onChange, disabled, ref, numbered }: Props) {
  const { t } = useTranslation('adminUsers');
  const label = t('spaceForm.iconLabel');
  // With `numbered`, "bubbles" at index 1 is read as number 1 of 46. The total leaves out the
  // choice of no icon.
  const spoken = (name: string, n: number) => {
    if (!name) return t('spaceForm.iconNone');
    return numbered ? t('spaceForm.iconOption', { n, total: SPACE_ICON_NAMES.length }) : name;
  };
  const radio = radiosOf(CHOICES, { value, onChange, disabled });
  return (
    <FieldFrame label={label}>
      <View ref={ref} role="radiogroup" aria-label={label} style={styles.grid}>
        {CHOICES.map((name, at) => {
          // A stored name that isn't among the choices marks no cell, not even the dash.
          const chosen = name === value;
          return (
            <Pressable
              key={name}
              {...radio(name)}
              aria-label={spoken(name, at)}
              style={[styles.cell, chosen && styles.chosen]}
            >
              {name ? (
                <SpaceIcon name={name} size={20} color={chosen ? COLORS.accent : COLORS.textSecondary} />
              ) : (
                <Text style={[styles.none, chosen && { color: COLORS.accent }]}>—</Text>
              )}
            </Pressable>
          );
        })}
      </View>
    </FieldFrame>
  );
});

const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.sm },
  cell: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: RADIUS.md,
    borderWidth: 1,
    borderColor: COLORS.border,
    backgroundColor: COLORS.surfaceLight,
  },
  chosen: { borderColor: COLORS.accent, backgroundColor: COLORS.overlayAccent },
  none: TEXTS.quiet,
});
