import { StyleSheet, View } from 'react-native';
import { SPACING } from '../../../../config/theme';
import { useTranslation } from '../../../../i18n/text';
import { Button } from '../../../../kit/Button';

interface Props {
  title: string;
  busy?: boolean;
  onPress: () => void;
  onCancel: () => void;
}

export function SheetButtons({ title, busy, onPress, onCancel }: Props) {
  const { t } = useTranslation('security');
  return (
    <View style={styles.row}>
      <Button title={t('common.cancel')} variant="outline" disabled={busy} onPress={onCancel} style={styles.half} />
      <Button title={title} loading={busy} onPress={onPress} style={styles.half} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: SPACING.md },
  half: { flex: 1 },
});
