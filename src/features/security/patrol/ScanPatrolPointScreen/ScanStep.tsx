/*
 * Shows the camera with a dimmed surround and a clear window, and passes the codes it reads to
 * `onCode`. The parent decides what a code means and answers through `isLooking` and `error`,
 * which change the text and the notice below the window. The camera is inactive during a lookup,
 * and the overlay is drawn only once `CodeCamera` reports that it has a camera.
 */
import { StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { COLORS, RADIUS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { CodeCamera, type ScannedCode } from '@/kit/codes/CodeCamera';
import { ScanFrame } from '@/kit/codes/ScanFrame';
import { IconButton } from '@/kit/IconButton';
import { Notice } from '@/kit/Notice';

interface Props {
  onCode: (code: ScannedCode) => void;
  isLooking: boolean;
  error: string | null;
  /**
   * Kept by the parent, since the photo step that follows uses the same light; the button here
   * just asks for the opposite value.
   */
  torch: boolean;
  onTorch: (on: boolean) => void;
  onBack: () => void;
}

const WINDOW = 250;

export function ScanStep({ onCode, isLooking, error, torch, onTorch, onBack }: Props) {
  const { t } = useTranslation('patrol');
  // Added to the lower padding so that the torch button, pushed to the bottom edge, stays clear of
  // the system's own bar.
  const { bottom } = useSafeAreaInsets();
  return (
    <CodeCamera
      onCode={onCode}
      everySight
      active={!isLooking}
      torch={torch}
      askAtOnce
      waiting={t('scan.requestingCamera')}
      access={{
        icon: 'qr-code',
        title: t('scan.cameraAccessTitle'),
        message: t('scan.cameraAccessText'),
        action: t('back'),
        onAction: onBack,
      }}
    >
      {(hasCamera) =>
        hasCamera && (
          <>
            <View style={[styles.dim, styles.above]} />
            <View style={styles.row}>
              <View style={[styles.dim, styles.grow]} />
              <ScanFrame size={WINDOW} />
              <View style={[styles.dim, styles.grow]} />
            </View>
            <View style={[styles.dim, styles.below, { paddingBottom: SPACING.lg + bottom }]}>
              <Text accessibilityLiveRegion="polite" style={styles.text}>
                {t(isLooking ? 'scan.processing' : 'scan.instruction')}
              </Text>
              <Notice tone="warning" alert text={error} style={styles.error} />
              <IconButton
                icon={torch ? 'flashlight-off' : 'flashlight'}
                size="large"
                variant={torch ? 'filled' : 'default'}
                accessibilityLabel={t(torch ? 'scan.torchOff' : 'scan.torchOn')}
                onPress={() => onTorch(!torch)}
                style={styles.torch}
              />
            </View>
          </>
        )
      }
    </CodeCamera>
  );
}

/**
 * The parts above and below share the spare height 1 to 2: padding aside, of 300 spare, 100 goes
 * above and 200 below. So the window sits above the middle and leaves room for the text, notice
 * and torch button.
 */
const styles = StyleSheet.create({
  dim: { backgroundColor: 'rgba(0, 0, 0, 0.6)' },
  above: { flexGrow: 1, flexBasis: 0 },
  row: { flexDirection: 'row' },
  grow: { flex: 1 },
  below: { flexGrow: 2, flexBasis: 0, alignItems: 'center', gap: SPACING.lg, padding: SPACING.lg },
  text: { ...TEXTS.plain, textAlign: 'center' },
  error: { backgroundColor: COLORS.background }, // the picture behind it may be bright
  torch: { marginTop: 'auto', borderRadius: RADIUS.full },
});
