/*
 * Draws the category choice of the protocol form as a radio group of tiles. The tiles follow
 * `CATEGORY_ORDER`, and `categoryMeta` supplies the icon and colour of each. The field keeps no
 * state: the chosen value comes in through the props, and a press goes out through the handlers
 * that `radiosOf` builds.
 */
import { memo } from 'react';
import { Pressable, StyleSheet, Text } from 'react-native';
import type { ProtocolCategory } from '@/api/enums';
import { withAlpha } from '@/config/color';
import { COLORS, FONTS, RADIUS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import type { FieldProps } from '@/kit/fields/FieldFrame';
import { FieldGroup } from '@/kit/fields/FieldGroup';
import { radiosOf } from '@/kit/fields/radios';
import { Icon } from '@/kit/Icon';
import { letterRoom } from '@/kit/layout/letters';
import { CATEGORY_ORDER, categoryMeta } from '../categories';

/** One of the three categories, each with its icon on a tile. */
export const CategoryField = memo(function CategoryField(props: FieldProps<ProtocolCategory>) {
  const { t } = useTranslation('protocols');
  // These three drive the tiles; what is left over belongs to the frame and goes to `FieldGroup`.
  const { value, onChange, disabled, ...field } = props;
  // Built once per render for the whole group; `radio(category)` then gives the props of a single
  // tile.
  const radio = radiosOf(CATEGORY_ORDER, { value, onChange, disabled });
  return (
    <FieldGroup {...field} label={t('create.fieldCategory')} role="radiogroup" layout={styles.tiles}>
      {CATEGORY_ORDER.map((category) => {
        // A value that matches no category leaves all the tiles unchosen.
        const isChosen = category === value;
        const { icon, color } = categoryMeta(category);
        // Icon and name share this colour: the category's own when chosen, the secondary text
        // colour otherwise.
        const ink = isChosen ? color : COLORS.textSecondary;
        return (
          <Pressable
            key={category}
            {...radio(category)}
            style={[
              styles.tile,
              { flexBasis: letterRoom(88) },
              isChosen && { borderColor: color, backgroundColor: withAlpha(color, 0.12) },
              disabled && styles.disabled,
            ]}
          >
            <Icon name={icon} color={ink} />
            <Text style={[styles.name, { color: ink }]}>{t(`categorySingular.${category}`)}</Text>
          </Pressable>
        );
      })}
    </FieldGroup>
  );
});

/**
 * Every tile has the same border width, so choosing one changes its colours but not its size.
 */
const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.sm },
  tile: {
    flexGrow: 1,
    alignItems: 'center',
    gap: SPACING.xs,
    minHeight: 72,
    justifyContent: 'center',
    padding: SPACING.xs,
    borderRadius: RADIUS.md,
    borderWidth: 1.5,
    borderColor: COLORS.border,
    backgroundColor: COLORS.surface,
  },
  disabled: { opacity: 0.5 },
  name: { ...TYPOGRAPHY.caption, fontFamily: FONTS.semiBold, letterSpacing: 0, textAlign: 'center' },
});
