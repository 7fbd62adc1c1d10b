/*
 * Shows one picture as a large button that opens the gallery, or a dashed frame with a camera
 * while there is none. The form holds the value as a list of files, of which only the first is
 * displayed. The stored picture arrives apart from it, as a URL, and is never put into the value,
 * so an empty list means that no new photo was picked.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { FilePart } from '@/api/multipart';
import { COLORS, FONTS, RADIUS, SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import type { FieldProps } from '@/kit/fields/FieldFrame';
import { Thumbnail } from '@/kit/files/Thumbnail';
import { useFiles } from '@/kit/files/useFiles';
import { Icon } from '@/kit/Icon';

interface Props extends Pick<FieldProps<readonly FilePart[]>, 'value' | 'onChange' | 'disabled' | 'ref'> {
  /** The photo that the point has. */
  present?: string;
}

/** How a point looks, for those who walk there. A new photo takes the place of the old one. */
export function PhotoField({ value, onChange, disabled, ref, present }: Props) {
  const { t } = useTranslation('adminUsers');
  const files = useFiles({ value, onChange, replaces: true });
  // A newly picked file wins over the stored picture. With value [] and present 'x.jpg' this is {
  // url: 'x.jpg' }; with neither it is falsy, which selects the dashed frame, the camera and the
  // "add" text below.
  const shown = value[0] ?? (present && { url: present });
  return (
    <Pressable
      ref={ref}
      role="button"
      aria-label={t('patrol.photoA11y')}
      disabled={disabled}
      onPress={() => files.add({ from: 'gallery', unnamed: 'punto.jpg' })}
      style={({ pressed }) => [!shown && styles.empty, (pressed || disabled) && styles.faint]}
    >
      {shown ? (
        <View style={styles.photo}>
          <Thumbnail isPicture file={shown}>
            <Icon name="image" size={34} color={COLORS.textTertiary} />
          </Thumbnail>
        </View>
      ) : (
        <Icon name="camera" size={26} color={COLORS.accent} />
      )}
      <Text style={styles.text}>{t(shown ? 'patrol.changePhoto' : 'patrol.addPhoto')}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  empty: {
    alignItems: 'center',
    padding: SPACING.lg,
    borderRadius: RADIUS.md,
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderColor: COLORS.accentDark,
  },
  faint: { opacity: 0.6 },
  photo: {
    height: 160,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: RADIUS.md,
    backgroundColor: COLORS.surfaceLight,
    overflow: 'hidden',
  },
  text: {
    marginTop: SPACING.sm,
    fontFamily: FONTS.medium,
    fontSize: 14,
    color: COLORS.textAccent,
    textAlign: 'center',
  },
});
