/*
 * Provides a sheet that lists who voted what, as a pair: `open` to start it and `sheet` to be
 * rendered by the caller. Opening clears the former rows, shows the sheet with a spinner and sends
 * the request; the rows then take the spinner's place. A failure closes the sheet again.
 */
import { useState } from 'react';
import { ActivityIndicator, FlatList, StyleSheet, Text, View } from 'react-native';
import { assemblyAPI, type VoteBreakdownRow } from '@/api/assembly';
import { COLORS, FONTS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { showMessage } from '@/kit/feedback';
import { useAction } from '@/kit/forms/useAction';
import { Sheet } from '@/kit/layout/Sheet';

/** A sheet with each unit's vote, loaded each time it is opened. */
export function useBreakdown(assemblyId: string, pollId: string) {
  const { t } = useTranslation('assemblies');
  const [isOpen, setOpen] = useState(false);
  const [rows, setRows] = useState<VoteBreakdownRow[]>();
  // A response without a breakdown becomes an empty list. Left undefined, it would keep the
  // spinner turning for good.
  const { run } = useAction(async () => (await assemblyAPI.getVoteBreakdown(assemblyId, pollId)).breakdown ?? [], {
    done: setRows,
    failure: ({ status }) => {
      // Closed before anything is reported, since no rows will come to replace the spinner.
      setOpen(false);
      // Only a 403 gets its own message with a title, and the `null` after it leaves nothing more
      // to report. Other failures hand back a text.
      if (status !== 403) return t('poll.breakdownError');
      void showMessage(t('poll.breakdownUnavailableTitle'), t('poll.breakdownUnavailableMsg'));
      return null;
    },
  });
  return {
    open() {
      // Without this, the votes of the last opening would be shown as current until the new ones
      // arrive.
      setRows(undefined);
      setOpen(true);
      void run();
    },
    sheet: (
      <Sheet tall scroll={false} visible={isOpen} onClose={() => setOpen(false)} title={t('poll.breakdownTitle')}>
        {rows ? <Rows rows={rows} /> : <ActivityIndicator color={COLORS.accent} />}
      </Sheet>
    ),
  };
}

/**
 * The key joins unit and position, so a unit that is listed twice still gets two distinct keys,
 * such as "x 0" and "x 1".
 */
function Rows({ rows }: { rows: readonly VoteBreakdownRow[] }) {
  const { t } = useTranslation('assemblies');
  if (!rows.length) return <Text style={styles.text}>{t('poll.breakdownEmpty')}</Text>;
  return (
    <FlatList
      data={rows}
      keyExtractor={({ unitId }, at) => `${unitId} ${at}`}
      initialNumToRender={15}
      renderItem={({ item }) => (
        <View style={styles.row}>
          <View style={styles.line}>
            <Text style={styles.unit}>{item.unitLabel}</Text>
            <Text style={styles.option}>{item.optionLabel}</Text>
          </View>
          <Text style={styles.text}>{item.voterName}</Text>
          {item.isProxy && (
            <Badge
              size="small"
              variant="info"
              text={item.onBehalfOf ? t('poll.proxyChipOnBehalf', { name: item.onBehalfOf }) : t('poll.proxyChip')}
            />
          )}
        </View>
      )}
    />
  );
}

const styles = StyleSheet.create({
  row: {
    gap: SPACING.xs,
    paddingVertical: SPACING.md,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: COLORS.border,
  },
  line: { flexDirection: 'row', justifyContent: 'space-between', gap: SPACING.md },
  unit: { ...TEXTS.strong, flex: 1 },
  option: { ...TYPOGRAPHY.body, fontFamily: FONTS.semiBold, color: COLORS.accent, maxWidth: '50%', textAlign: 'right' },
  text: TEXTS.small,
});
