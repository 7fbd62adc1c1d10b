import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '../Button';

export interface More {
  load: () => void;
  hasMore: boolean;
  failed: boolean;
  /** Shown beside the spinner. */
  text?: string;
}

/** The last row of a list with more pages. Its height is fixed, or the list would ask for a page at each change. */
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
