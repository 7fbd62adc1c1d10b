import { StyleSheet, View } from 'react-native';
import { COLORS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { EmptyState } from '@/kit/loading/states';

/** In place of topics, for whom there are none. */
export function Denied() {
  const { t } = useTranslation('topics');
  return (
    <View style={styles.page}>
      <EmptyState icon="lock" title={t('detail.deny')} />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, justifyContent: 'center', backgroundColor: COLORS.background } });
