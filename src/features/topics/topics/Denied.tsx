import { StyleSheet, View } from 'react-native';
import { COLORS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { EmptyState } from '@/kit/loading/states';

/** Shown in place of topics to people who may not read any. */
export function Denied() {
  const { t } = useTranslation('topics');
  return (
    <View style={styles.page}>
      <EmptyState icon="lock" title={t('detail.deny')} />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, justifyContent: 'center', backgroundColor: COLORS.background } });
