/*
 * Loads the list of published reports, settles on one of them, and then loads that one's HTML. The
 * choice links the two loads: an effect sets it when the list or the route's wish changes, the
 * chips set it on a press, and the second load depends on it. While the list is empty, its own
 * load decides between waiting, failure and the empty state.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { financialStatementAPI, type FinancialStatement } from '@/api/financialStatement';
import { COLORS, SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { ScreenContainer } from '@/kit/layout/ScreenContainer';
import { FilterChips } from '@/kit/lists/FilterChips';
import { AsyncScreen } from '@/kit/loading/AsyncScreen';
import { EmptyState, ErrorState, LoadingState } from '@/kit/loading/states';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import type { ScreenProps } from '@/kit/routing/screens';
import { periodLabelShort } from '@/kit/values/periods';
import { FinancialReportView } from './FinancialReportView';

/** The report that the route asks for, else the one that is already shown, else the latest. */
function chooseFrom(published: readonly FinancialStatement[], asked?: string, shown?: string): string | undefined {
  const ids = published.map(({ _id }) => _id);
  // A wish counts only if it is on the list. With the ids c and b, an asked x and a shown b, the
  // result is b. An empty list gives undefined.
  return [asked, shown, ids[0]].find((id) => id && ids.includes(id));
}

/** The building's published reports, one at a time. */
export default function FinancialReportScreen({ route }: ScreenProps<'FinancialReport'>) {
  const { t } = useTranslation('owner');
  const asked = route.params?.statementId;
  const list = useAsyncData(() => financialStatementAPI.getPublished(), [], { initial: [], reloadOnFocus: false });
  const published = list.data;
  const [chosen, setChosen] = useState<string>();
  // The shown report is read through the updater and is not a dependency. If it were one, the
  // effect would run after each press on a chip and put the asked report back.
  useEffect(() => setChosen((shown) => chooseFrom(published, asked, shown)), [published, asked]);
  // The assertion on the chosen id relies on the load being disabled until there is one.
  const report = useAsyncData(() => financialStatementAPI.getHtml(chosen!), [chosen], {
    initial: '',
    enabled: !!chosen,
    reloadOnFocus: false,
    fresh: true, // or the former period's report would be shown under the new one's name
  });

  // Also true before the first answer and after a failed one, as the list starts out empty.
  // AsyncScreen is given the load to tell these cases apart.
  if (!published.length) {
    return (
      <AsyncScreen load={list} refreshable={false}>
        {() => (
          <EmptyState
            icon="chart-column"
            title={t('financialReport.emptyTitle')}
            message={t('financialReport.empty')}
          />
        )}
      </AsyncScreen>
    );
  }
  // The chips stay in place while a report loads or fails, so another period can be chosen
  // meanwhile. The key mounts a new view for each period, which brings its loading cover back.
  return (
    <ScreenContainer scroll={false} width="full">
      <FilterChips
        accessibilityLabel={t('financialReport.periodsLabel')}
        options={published.map(({ _id, closingMonth, year }) => ({
          value: _id,
          label: periodLabelShort(closingMonth, year),
        }))}
        value={chosen}
        onChange={setChosen}
        style={styles.bar}
        contentContainerStyle={styles.chips}
      />
      {report.data ? (
        <FinancialReportView key={chosen} html={report.data} />
      ) : (
        <View style={styles.meanwhile}>
          {report.error && !report.loading ? (
            <ErrorState title={t('financialReport.loadError')} error={report.error} onRetry={report.reload} />
          ) : (
            <LoadingState variant="detail" />
          )}
        </View>
      )}
    </ScreenContainer>
  );
}

const styles = StyleSheet.create({
  bar: { borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: COLORS.border },
  chips: { paddingHorizontal: SPACING.lg, paddingVertical: SPACING.sm },
  meanwhile: { padding: SPACING.lg },
});
