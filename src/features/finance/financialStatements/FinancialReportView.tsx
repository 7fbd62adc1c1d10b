/*
 * Shows a report's HTML under an opaque cover with a spinner until the page says that it has
 * loaded. The page is mounted from the start, as it could not load otherwise.
 */
import { useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { COLORS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { HtmlPage } from '@/platform/HtmlPage';

/** A report as the server has written it. Fills its parent, which needs a height. */
export function FinancialReportView({ html }: { html: string }) {
  const { t } = useTranslation('owner');
  // Goes from true to false and never back. A parent that swaps one report for another has to
  // change the key to get the cover again.
  const [loading, setLoading] = useState(true);
  return (
    <View style={styles.box}>
      <HtmlPage html={html} title={t('financialReport.title')} onLoadEnd={() => setLoading(false)} />
      {loading && (
        <View style={styles.cover}>
          <ActivityIndicator size="large" color={COLORS.accent} />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  box: { flex: 1, backgroundColor: COLORS.background },
  cover: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: COLORS.background,
  },
});
