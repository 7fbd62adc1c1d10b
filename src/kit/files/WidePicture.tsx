import { Pressable, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { COLORS, RADIUS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Icon, type IconName } from '../Icon';
import type { AnyFile } from './file';
import { Thumbnail } from './Thumbnail';
import { useFileViewer } from './useFileViewer';

interface Props {
  /** Its address on the server or on the device. */
  url?: string | null;
  /** What it shows: for screen readers, and as a caption when it is opened. */
  label: string;
  /** Shown if there is no picture, or it can't be loaded. */
  icon?: IconName;
  height?: number;
  /** Shows the whole picture instead of cropping it. */
  whole?: boolean;
  /** Whether a press opens it over the screen. True unless set. */
  opens?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** A picture as wide as its parent. */
export function WidePicture({ url, label, icon = 'image', height = 180, whole, opens = true, style }: Props) {
  const { t } = useTranslation('files');
  const { open, viewer } = useFileViewer();
  const file: AnyFile = { url: url ?? '' };
  const canOpen = opens && !!url;
  return (
    <View style={[styles.frame, { height }, style]}>
      <Pressable
        role={canOpen ? 'button' : 'img'}
        aria-label={canOpen ? t('openImage', { name: label }) : label}
        disabled={!canOpen}
        onPress={() => open(file, { caption: label, isPicture: true })}
        style={styles.content}
      >
        <Thumbnail isPicture whole={whole} file={file}>
          <Icon name={icon} size={34} color={COLORS.textTertiary} />
        </Thumbnail>
      </Pressable>
      {viewer}
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { alignSelf: 'stretch', borderRadius: RADIUS.md, backgroundColor: COLORS.surfaceLight, overflow: 'hidden' },
  content: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
