/*
 * Lays the scanning frame over the middle of its parent and shows a text in it while `processing`
 * is true.
 */
import { StyleSheet, Text, View } from 'react-native';
import { COLORS, RADIUS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { ScanFrame as Frame } from '@/kit/codes/ScanFrame';
import { LiveRegion } from '@/kit/LiveRegion';

export function ScanFrame({ processing }: { processing: boolean }) {
  const { t } = useTranslation('security');
  // The live region stays mounted and just its text comes and goes, as screen readers announce
  // changes inside a region they already know.
  return (
    <View style={styles.middle}>
      <Frame size={280}>
        <LiveRegion style={styles.processing}>
          {processing && <Text style={styles.text}>{t('scanner.processing')}</Text>}
        </LiveRegion>
      </Frame>
    </View>
  );
}

/**
 * `middle` covers the whole parent, so without `pointerEvents: 'none'` it would catch touches
 * meant for what lies beneath.
 */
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
