import { useState } from 'react';
import { ActivityIndicator, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { COLORS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { HtmlPage } from '@/platform/HtmlPage';

interface Props {
  html: string;
  style?: StyleProp<ViewStyle>;
}

/** A report as the server wrote it, in the room that its parent gives it. */
export function FinancialReportView({ html, style }: Props) {
  const { t } = useTranslation('owner');
  const [loading, setLoading] = useState(true);
  return (
    <View style={[styles.box, style]}>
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
