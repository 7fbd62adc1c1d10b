/*
 * Shows a file as a bordered row: a thumbnail or spinner, the name, and a line with its format or
 * the state of its upload. The row has two separate targets, the content, which opens the file,
 * and a remove button; each works only if its callback is given. The caller owns the file and its
 * upload state, and the chip merely displays them.
 */
import { ActivityIndicator, Pressable, StyleSheet, Text, View } from 'react-native';
import { COLORS, FONTS, RADIUS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { IconButton } from '../IconButton';
import { lineLimit } from '../layout/letters';
import { formatOf, nameOf, type AnyFile } from './file';
import { FileIcon, Thumbnail } from './Thumbnail';

interface Props {
  file: AnyFile;
  /**
   * What screen readers say for the content, by default the file's name. The visible text stays
   * the name either way.
   */
  label?: string;
  /**
   * Without it the content has no link role and can't be pressed.
   */
  onPress?: () => void;
  /**
   * Without it there is no remove button.
   */
  onRemove?: () => void;
  /** The remove button's label for screen readers, instead of "Quitar" and the name. */
  removeLabel?: string;
  /**
   * Blocks only the remove button: a file in a disabled field can still be opened.
   */
  disabled?: boolean;
  /** True while it is being uploaded. */
  uploading?: boolean;
  /** Whether its upload has failed. */
  failed?: boolean;
}

/** A file on one line: a small picture or an icon, its name and format. */
export function FileChip({ file, onPress, onRemove, disabled, uploading, failed, ...labels }: Props) {
  const { t } = useTranslation('files');
  // `||` rather than `??`, so that an empty name is replaced by the general word as well.
  const name = nameOf(file) || t('file');
  // The remove button stands beside the `Pressable`, not inside it, so a press on it doesn't open
  // the file too. In the second line `uploading` goes before `failed`, and the format appears only
  // if neither is set.
  return (
    <View style={[styles.chip, failed && styles.failed]}>
      <Pressable
        role={onPress && 'link'}
        aria-label={labels.label ?? name}
        disabled={!onPress}
        onPress={onPress}
        style={({ pressed }) => [styles.content, pressed && styles.pressed]}
      >
        <View style={styles.thumbnail}>
          {uploading ? (
            <ActivityIndicator color={COLORS.accent} />
          ) : (
            <Thumbnail file={file}>
              <FileIcon file={file} size={20} />
            </Thumbnail>
          )}
        </View>
        <View style={styles.texts}>
          <Text numberOfLines={lineLimit(1)} style={styles.name}>
            {name}
          </Text>
          <Text style={styles.format}>
            {uploading ? t('uploading') : failed ? t('notStored', { count: 1 }) : formatOf(file)}
          </Text>
        </View>
      </Pressable>
      {onRemove && (
        <IconButton
          icon="x"
          variant="ghost"
          color={COLORS.textSecondary}
          accessibilityLabel={labels.removeLabel ?? t('remove', { name })}
          disabled={disabled}
          onPress={onRemove}
        />
      )}
    </View>
  );
}

/**
 * `content` and `texts` may shrink, so a long name is shortened instead of pushing the remove
 * button out of the row. `content` also grows, which makes the free space next to a short name
 * pressable.
 */
const styles = StyleSheet.create({
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    width: '100%', // several below each other end alike
    maxWidth: 420,
    minHeight: 52,
    borderRadius: RADIUS.md,
    borderWidth: 1,
    borderColor: COLORS.border,
    backgroundColor: COLORS.surfaceLight,
  },
  failed: { borderColor: COLORS.danger },
  content: {
    flexGrow: 1,
    flexShrink: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.sm,
    padding: SPACING.sm,
  },
  pressed: { opacity: 0.7 },
  thumbnail: {
    width: 36,
    height: 36,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: RADIUS.sm,
    overflow: 'hidden',
  },
  texts: { flexShrink: 1 },
  name: { fontFamily: FONTS.medium, fontSize: 14, color: COLORS.text },
  format: { ...TYPOGRAPHY.caption, color: COLORS.textSecondary },
});
