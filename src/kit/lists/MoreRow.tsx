import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '../Button';

export interface More {
  load: () => void;
  hasMore: boolean;
  failed: boolean;
  /** Said beside the spinner. */
  text?: string;
}

/** The end of a list that goes on. Its height never changes, or the list would ask again at each change. */
export function MoreRow({ more }: { more: More }) {
  const { t } = useTranslation();
  return (
    <View style={styles.row}>
      {more.failed ? (
        <Button title={t('states.retry')} variant="text" icon="refresh-cw" onPress={more.load} />
      ) : (
        <>
          <ActivityIndicator color={COLORS.accent} accessibilityLabel={t('states.loading')} />
          {!!more.text && <Text style={styles.text}>{more.text}</Text>}
        </>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { height: 64, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: SPACING.sm },
  text: TEXTS.small,
});
