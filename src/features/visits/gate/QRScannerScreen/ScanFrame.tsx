import { StyleSheet, Text, View } from 'react-native';
import { COLORS, RADIUS, TYPOGRAPHY } from '../../../../config/theme';
import { useTranslation } from '../../../../i18n/text';

/** Guides the eye only: codes are read anywhere in the picture. */
export function ScanFrame({ processing }: { processing: boolean }) {
  const { t } = useTranslation('security');
  return (
    <View style={styles.middle}>
      <View style={styles.frame}>
        {CORNERS.map((corner, index) => (
          <View key={index} style={[styles.corner, corner]} />
        ))}
        {processing && (
          <View role="status" aria-live="polite" style={styles.processing}>
            <Text style={styles.text}>{t('scanner.processing')}</Text>
          </View>
        )}
      </View>
    </View>
  );
}

const WIDTH = 4;
const CORNERS = [
  { top: 0, left: 0, borderTopWidth: WIDTH, borderLeftWidth: WIDTH, borderTopLeftRadius: RADIUS.lg },
  { top: 0, right: 0, borderTopWidth: WIDTH, borderRightWidth: WIDTH, borderTopRightRadius: RADIUS.lg },
  { bottom: 0, left: 0, borderBottomWidth: WIDTH, borderLeftWidth: WIDTH, borderBottomLeftRadius: RADIUS.lg },
  { bottom: 0, right: 0, borderBottomWidth: WIDTH, borderRightWidth: WIDTH, borderBottomRightRadius: RADIUS.lg },
];

const styles = StyleSheet.create({
  middle: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center', pointerEvents: 'none' },
  frame: { width: 280, height: 280, maxWidth: '80%' },
  corner: { position: 'absolute', width: 40, height: 40, borderColor: COLORS.accent },
  processing: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: RADIUS.lg,
    backgroundColor: COLORS.overlayHeavy,
  },
  text: { ...TYPOGRAPHY.h4, color: COLORS.text },
});
