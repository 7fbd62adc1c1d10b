/*
 * Lists the areas that can be booked as a group of radio buttons, each row with its icon, name,
 * price and whether it needs approval. The chosen area comes in by its id, is looked up in the
 * list once, and from then on is compared by reference in each row. The list holds no choice of
 * its own: a press goes through `radiosOf` to `onChoose`, and the mark moves when the caller
 * passes a new `selectedId`.
 */
import { memo } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Space } from '@/api/spaces';
import { COLORS, FONTS, RADIUS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { formatCurrency } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { radiosOf } from '@/kit/fields/radios';
import { Icon } from '@/kit/Icon';
import { IconTile } from '@/kit/IconTile';
import { lineLimit } from '@/kit/layout/letters';
import { SpaceIcon } from '../areas/SpaceIcon';
import { priceOf } from './rentals';

interface Props {
  spaces: Space[];
  /**
   * Without an id, or with one that isn't in `spaces`, no row is marked.
   */
  selectedId?: string;
  disabled: boolean;
  onChoose: (space: Space) => void;
}

/**
 * `memo` compares the props by reference. It helps only while the caller passes the same `spaces`
 * and the same `onChoose` from one render to the next.
 */
export const SpaceRows = memo(function SpaceRows({ spaces, selectedId, disabled, onChoose }: Props) {
  const { t } = useTranslation('reservations');
  // Taken out of `spaces` itself, so `space === selected` holds below for the very same object. An
  // equal copy from elsewhere would mark no row.
  const selected = spaces.find(({ _id }) => _id === selectedId);
  const radio = radiosOf(spaces, { value: selected, onChange: onChoose, disabled });
  return (
    <View role="radiogroup" aria-label={t('create.selectSpace')} style={styles.rows}>
      {spaces.map((space) => {
        // For an area with packages this can be a lowest price: packages that come to 50, 40 and
        // 200 give an amount of 40 with `isFrom` set, which is shown with the "from" wording.
        const { amount, isFrom } = priceOf(space);
        const money = formatCurrency(amount);
        // An amount of 0 gives an empty text, not a formatted zero, so neither the label nor the
        // row's second line mentions a price.
        const price = amount > 0 ? (isFrom ? t('rental.from', { amount: money }) : money) : '';
        const approval = space.requiresApproval ? t('create.badge.approval') : '';
        // `aria-label` and `style` come after the spread and so win over anything of that name in
        // it. The label joins what the row shows into one sentence; empty parts are filtered out
        // first, or an area without a price would be read with a stray comma. The line with the
        // facts is left out when there is neither a price nor an approval.
        return (
          <Pressable
            key={space._id}
            {...radio(space)}
            aria-label={[space.name, price, approval].filter(Boolean).join(', ')}
            style={({ pressed }) => [styles.row, space === selected && styles.selected, pressed && styles.pressed]}
          >
            <IconTile givesWay round icon={<SpaceIcon name={space.icon} size={19} fallback />} />
            <View style={styles.texts}>
              <Text numberOfLines={lineLimit(1)} style={styles.name}>
                {space.name}
              </Text>
              {!!(price || approval) && (
                <View style={styles.facts}>
                  <Badge size="small" variant="accent" text={price} />
                  {!!approval && (
                    <View style={styles.approval}>
                      <Icon name="shield" size={14} color={COLORS.textSecondary} />
                      <Text style={styles.small}>{approval}</Text>
                    </View>
                  )}
                </View>
              )}
            </View>
            <Icon
              name={space === selected ? 'check' : 'chevron-right'}
              color={space === selected ? COLORS.accent : COLORS.textTertiary}
            />
          </Pressable>
        );
      })}
    </View>
  );
});

/**
 * `texts` takes all the width that is left, which keeps the last icon at the row's end. `small`
 * may shrink, so a long approval text wraps within the row.
 */
const styles = StyleSheet.create({
  rows: { gap: SPACING.sm },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.md,
    minHeight: 60,
    paddingVertical: SPACING.sm,
    paddingHorizontal: SPACING.md,
    borderRadius: RADIUS.lg,
    borderWidth: 1,
    borderColor: COLORS.border,
    backgroundColor: COLORS.surface,
  },
  selected: { borderColor: COLORS.accent },
  pressed: { backgroundColor: COLORS.surfaceLight },
  texts: { flex: 1, gap: 2 },
  name: { fontFamily: FONTS.semiBold, fontSize: 16, color: COLORS.text },
  facts: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: SPACING.sm, rowGap: 2 },
  approval: { flexDirection: 'row', alignItems: 'center', gap: SPACING.xs },
  small: { ...TYPOGRAPHY.caption, color: COLORS.textSecondary, flexShrink: 1 },
});
