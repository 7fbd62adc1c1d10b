/*
 * Draws a file as a square with a fixed side, and lays small corner buttons over it. The caller
 * passes the buttons as children and the upload state as flags. During an upload a veil with a
 * spinner takes the place of the buttons and the tile can't be pressed, so a file can't be removed
 * from here until the upload has ended.
 */
import type { ReactNode } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, Text, View } from 'react-native';
import { COLORS, FONTS, RADIUS, SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Icon, type IconName } from '../Icon';
import { IconButton } from '../IconButton';
import { nameOf, type AnyFile } from './file';
import { FileIcon, Thumbnail } from './Thumbnail';

interface Props {
  file: AnyFile;
  /**
   * Handed on to `Thumbnail`, for callers that know the answer better than the file tells it.
   */
  isPicture?: boolean;
  size?: number;
  /** The name for screen readers: what it shows, or what a press does. */
  label?: string;
  /**
   * Without it the tile counts as an image for screen readers, not as a button.
   */
  onPress?: () => void;
  /** True while it is being uploaded. */
  uploading?: boolean;
  /** Whether its upload has failed. */
  failed?: boolean;
  /**
   * Gives the tile an accent border. If it has failed too, the danger border wins, because
   * `failed` comes later in the style list.
   */
  marked?: boolean;
  /** `TileButton`s. */
  children?: ReactNode;
}

/** A file in a square: the picture itself, or an icon and the name. */
export function FileTile({ file, isPicture, size = 96, label = nameOf(file), onPress, ...rest }: Props) {
  const { uploading, failed, marked, children } = rest;
  const { t } = useTranslation('files');
  // The children come after the `Pressable`, as its siblings: they lie on top and get their own
  // presses. A failed upload is added to the label, since the border alone would tell a screen
  // reader nothing.
  return (
    <View style={[styles.tile, { width: size, height: size }, marked && styles.marked, failed && styles.failed]}>
      <Pressable
        role={onPress ? 'button' : 'img'}
        aria-label={failed ? `${label}, ${t('notStored', { count: 1 })}` : label}
        disabled={!onPress || uploading}
        onPress={onPress}
        style={styles.content}
      >
        <Thumbnail file={file} isPicture={isPicture}>
          <View style={!!children && styles.besideButton}>
            <FileIcon file={file} size={26} />
          </View>
          <Text numberOfLines={2} style={styles.name}>
            {nameOf(file)}
          </Text>
        </Thumbnail>
      </Pressable>
      {uploading ? (
        <View accessible aria-live="polite" aria-label={t('uploading')} style={styles.uploading}>
          <ActivityIndicator color={COLORS.accent} />
        </View>
      ) : (
        children
      )}
    </View>
  );
}

interface ButtonProps {
  icon: IconName;
  label: string;
  /**
   * Used as the name of the style property: "left" gives `{ left: 4 }`.
   */
  corner?: 'left' | 'right';
  color?: string;
  /**
   * Fills the icon with the accent colour, whatever `color` says, and reports the button as
   * selected.
   */
  marked?: boolean;
  disabled?: boolean;
  onPress: () => void;
}

/** A small button in a corner of a `FileTile`. */
export const TileButton = ({ icon, label, corner = 'right', color = COLORS.white, marked, ...rest }: ButtonProps) => (
  <IconButton
    {...rest}
    icon={<Icon name={icon} size={16} color={marked ? COLORS.accent : color} fill={marked ? COLORS.accent : 'none'} />}
    accessibilityLabel={label}
    selected={marked}
    style={[styles.button, { [corner]: 4 }]}
  />
);

/**
 * `besideButton` moves the icon to the left when there are children, out from under a button in
 * the right corner. `uploading` covers the whole tile, and `overflow` keeps it within the round
 * corners.
 */
const styles = StyleSheet.create({
  tile: {
    borderRadius: RADIUS.md,
    borderWidth: 1,
    borderColor: COLORS.border,
    backgroundColor: COLORS.surfaceLight,
    overflow: 'hidden',
  },
  marked: { borderWidth: 2, borderColor: COLORS.accent },
  failed: { borderWidth: 2, borderColor: COLORS.danger },
  content: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: SPACING.xs },
  besideButton: { marginRight: SPACING.lg },
  name: {
    fontFamily: FONTS.medium,
    fontSize: 12,
    color: COLORS.textSecondary,
    textAlign: 'center',
    paddingHorizontal: SPACING.xs,
  },
  uploading: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: COLORS.overlay,
  },
  button: {
    position: 'absolute',
    top: 4,
    width: 32,
    height: 32,
    borderRadius: RADIUS.lg,
    borderWidth: 0,
    backgroundColor: COLORS.overlayHeavy,
  },
});
