/*
 * Heads the page of one uploaded month: its label, file and upload date, then tiles with the total
 * and the counts of units. It keeps no state and loads nothing, so what it shows changes only with
 * the `statement` it is given.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { AccountStatement } from '@/api/accountStatement';
import { fullNameOf } from '@/api/refs';
import { withAlpha } from '@/config/color';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { formatCurrency, formatDate } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { FigureTile } from '@/kit/FigureTile';
import { Heading } from '@/kit/Heading';
import { letterRoom } from '@/kit/layout/letters';

/** What an uploaded month adds up to. */
export function Summary({ statement }: { statement: AccountStatement }) {
  const { t } = useTranslation('adminOps');
  const { periodLabel, fileName, uploadDate, uploadedBy, grandTotal, totalUnitsWithDebt } = statement;
  // A count that the statement leaves undefined becomes 0: the matched tile then reads 0, and the
  // tile for unmatched accounts, which needs more than 0, is left out.
  const { totalUnitsMatched = 0, totalUnitsUnmatched = 0 } = statement;
  // Without a name the "uploaded by" text is dropped. JSX puts no space between the two texts, so
  // any separator has to come from the translation itself.
  const name = fullNameOf(uploadedBy);
  // The basis is the width at which a tile wraps to the next row, and `flexGrow` shares out what
  // is left of a row. The total doesn't use it: at full width it has a row to itself.
  const tile = [styles.tile, { flexBasis: letterRoom(150) }];
  return (
    <>
      <View style={styles.texts}>
        <Heading level={1}>{periodLabel}</Heading>
        {!!fileName && <Text style={styles.soft}>{fileName}</Text>}
        <Text style={styles.soft}>
          {t('statements.detail.uploadedOn', { date: formatDate(uploadDate) })}
          {!!name && t('statements.detail.uploadedBy', { name })}
        </Text>
      </View>
      <View style={styles.tiles}>
        <FigureTile
          icon="wallet"
          color={COLORS.danger}
          value={formatCurrency(grandTotal)}
          label={t('statements.detail.totalGeneral')}
          style={styles.whole}
        />
        <FigureTile icon="users" value={totalUnitsWithDebt} label={t('statements.detail.withDebt')} style={tile} />
        <FigureTile
          icon="circle-check"
          color={COLORS.success}
          value={totalUnitsMatched}
          label={t('statements.detail.matched')}
          style={tile}
        />
        {totalUnitsUnmatched > 0 && (
          <FigureTile
            icon="triangle-alert"
            color={COLORS.warning}
            value={totalUnitsUnmatched}
            label={t('statements.detail.unmatched')}
            style={[tile, styles.unmatched]}
          />
        )}
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  texts: { gap: SPACING.xs },
  soft: TEXTS.small,
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.md },
  whole: { width: '100%' }, // amounts may be long
  tile: { flexGrow: 1 },
  unmatched: { borderColor: withAlpha(COLORS.warning, 0.3) },
});
