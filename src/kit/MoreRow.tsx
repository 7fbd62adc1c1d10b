import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { COLORS } from '../config/theme';
import { useTranslation } from '../i18n/text';
import { Button } from './Button';

export interface More {
  load: () => void;
  hasMore: boolean;
  failed: boolean;
}

/** The end of a list that goes on. Its height never changes, or the list would ask again at each change. */
export function MoreRow({ more }: { more: More }) {
  const { t } = useTranslation();
  return (
    <View style={styles.row}>
      {more.failed ? (
        <Button title={t('states.retry')} variant="text" icon="refresh-cw" onPress={more.load} />
      ) : (
        <ActivityIndicator color={COLORS.accent} accessibilityLabel={t('states.loading')} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ row: { height: 64, alignItems: 'center', justifyContent: 'center' } });
