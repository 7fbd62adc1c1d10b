import { StyleSheet, Text, View } from 'react-native';
import { COLORS, RADIUS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { ScanFrame as Frame } from '@/kit/codes/ScanFrame';

export function ScanFrame({ processing }: { processing: boolean }) {
  const { t } = useTranslation('security');
  return (
    <View style={styles.middle}>
      <Frame size={280}>
        <View role="status" aria-live="polite" collapsable={false} style={processing && styles.processing}>
          {processing && <Text style={styles.text}>{t('scanner.processing')}</Text>}
        </View>
      </Frame>
    </View>
  );
}

const styles = StyleSheet.create({
  middle: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    padding: SPACING.xl,
    pointerEvents: 'none',
  },
  processing: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: RADIUS.lg,
    backgroundColor: COLORS.overlayHeavy,
  },
  text: { ...TYPOGRAPHY.h4, color: COLORS.text },
});
