/*
 * Draws the photo and the manuals of an area in the editor. Both components get the whole result
 * of useSpaceFiles and keep no state: the files, the flags for a transfer under way and the
 * functions that change them come from there. They don't touch the form's values.
 */
import { ActivityIndicator, Pressable, StyleSheet, Text, View } from 'react-native';
import { COLORS, RADIUS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { FieldFrame } from '@/kit/fields/FieldFrame';
import { Thumbnail } from '@/kit/files/Thumbnail';
import { Icon } from '@/kit/Icon';
import { lineLimit } from '@/kit/layout/letters';
import { RemoveButton } from '@/kit/RemoveButton';
import type { SpaceFiles } from './useSpaceFiles';

export function PhotoField({ files: { photo, isSendingPhoto, pickPhoto } }: { files: SpaceFiles }) {
  const { t } = useTranslation('adminUsers');
  // Used in two places: alone when there is no photo, and as the children of Thumbnail when there
  // is one.
  const invitation = (
    <>
      <Icon name="image" size={28} color={COLORS.textSecondary} />
      <Text style={styles.name}>{t('spaceForm.imageAdd')}</Text>
    </>
  );
  // A transfer is tested first, so the spinner takes the place even of an existing photo.
  // Meanwhile the frame is disabled and the text button below is gone, which keeps a second pick
  // from starting here.
  return (
    <FieldFrame label={t('spaceForm.imageLabel')}>
      <Pressable
        role="button"
        aria-label={t(photo ? 'spaceForm.imageChange' : 'spaceForm.imageAdd')}
        aria-busy={isSendingPhoto}
        disabled={isSendingPhoto}
        onPress={pickPhoto}
        style={styles.photo}
      >
        {isSendingPhoto ? (
          <ActivityIndicator color={COLORS.accent} />
        ) : photo ? (
          <Thumbnail isPicture file={photo}>
            {invitation}
          </Thumbnail>
        ) : (
          invitation
        )}
      </Pressable>
      {!!photo && !isSendingPhoto && (
        <Button title={t('spaceForm.imageChange')} variant="text" size="small" onPress={pickPhoto} />
      )}
    </FieldFrame>
  );
}

export function ManualsField({ files }: { files: SpaceFiles }) {
  const { t } = useTranslation('adminUsers');
  const { manuals, isSendingManuals, pickManuals, removeManual } = files;
  return (
    <FieldFrame label={t('spaceForm.manual.label')}>
      <View style={styles.manuals}>
        <Text style={styles.help}>{t('spaceForm.manual.help')}</Text>
        {manuals.map((manual) => {
          // The fallback keeps a manual without a file name readable, and the name also tells the
          // remove buttons apart for screen readers.
          const name = manual.originalName || t('spaceForm.manual.label');
          // A manual without an _id is keyed by its url and gets no remove button. The !! matters:
          // an empty string left as a child of a View is an error in React Native.
          return (
            <View key={manual._id ?? manual.url} style={styles.manual}>
              <Icon name="file-text" size={18} color={COLORS.accent} />
              <Text numberOfLines={lineLimit(1)} style={styles.name}>
                {name}
              </Text>
              {!!manual._id && (
                <RemoveButton
                  accessibilityLabel={t('spaceForm.manual.deleteA11y', { name })}
                  onPress={() => void removeManual(manual)}
                  style={styles.end}
                />
              )}
            </View>
          );
        })}
        <Button
          title={t(isSendingManuals ? 'spaceForm.manual.uploading' : 'spaceForm.manual.add')}
          icon="upload"
          variant="outline"
          fullWidth
          loading={isSendingManuals}
          onPress={pickManuals}
        />
      </View>
    </FieldFrame>
  );
}

/**
 * Hiding the overflow clips the picture to the rounded corners. A long manual name shrinks to
 * leave room for the remove button, which the automatic margin pushes to the end.
 */
const styles = StyleSheet.create({
  photo: {
    height: 170,
    alignItems: 'center',
    justifyContent: 'center',
    gap: SPACING.xs,
    borderRadius: RADIUS.lg,
    borderWidth: 1,
    borderColor: COLORS.border,
    backgroundColor: COLORS.surfaceLight,
    overflow: 'hidden',
  },
  manuals: { gap: SPACING.sm },
  manual: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm, minHeight: 44 },
  name: { ...TEXTS.plain, flexShrink: 1 },
  help: TEXTS.small,
  end: { marginLeft: 'auto' },
});
