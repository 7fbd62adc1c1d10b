import { useState, type ReactNode } from 'react';
import { Image, StyleSheet } from 'react-native';
import { COLORS } from '@/config/theme';
import { Icon } from '../Icon';
import { addressOf, copyOf, formatOf, isImageMedia, isVideoMedia, type AnyFile } from './file';

interface Props {
  file: AnyFile;
  /** For files that are always pictures, though neither their type nor their name may say so. */
  isPicture?: boolean;
  /** Shows the whole picture instead of cropping it. */
  whole?: boolean;
  /** Shown instead if the file is no picture, or can't be loaded. */
  children: ReactNode;
}

/** A picture that fills its parent. */
export function Thumbnail({ file, isPicture = isImageMedia(file), whole = false, children }: Props) {
  const [broken, setBroken] = useState<readonly string[]>([]);
  const uri = [copyOf(file), addressOf(file)].find((each) => each && !broken.includes(each));
  if (!isPicture || !uri) return children;
  return (
    <Image
      source={{ uri }}
      resizeMethod="resize" // Android would otherwise take a phone's photo into memory whole
      resizeMode={whole ? 'contain' : 'cover'}
      accessibilityIgnoresInvertColors
      onError={() => setBroken((all) => [...all, uri])}
      style={styles.picture}
    />
  );
}

export function FileIcon({ file, size }: { file: AnyFile; size: number }) {
  const document = formatOf(file).startsWith('XLS') ? 'file-spreadsheet' : 'file-text';
  return (
    <Icon
      name={isImageMedia(file) ? 'image' : isVideoMedia(file) ? 'play' : document}
      size={size}
      color={COLORS.accent}
    />
  );
}

const styles = StyleSheet.create({ picture: { width: '100%', height: '100%' } });
