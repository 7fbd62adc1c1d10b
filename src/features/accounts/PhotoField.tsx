/*
 * Lets a person change or remove their photo, each change going to the server straight away and
 * not with a surrounding form. usePhoto holds the logic: it keeps the path being shown, runs
 * upload and removal as two actions, and refreshes the session's user after either. PhotoField
 * only draws that state and calls back into it, so the component using it must call the hook and
 * pass the result down.
 */
import { useState } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, View } from 'react-native';
import { authAPI } from '@/api/auth';
import type { FilePart } from '@/api/multipart';
import type { User } from '@/api/records';
import { COLORS, SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Avatar } from '@/kit/Avatar';
import { Button } from '@/kit/Button';
import { pickFiles } from '@/kit/files/pickFiles';
import { replaceFile } from '@/kit/forms/lostAnswer';
import { useAction } from '@/kit/forms/useAction';
import { Icon } from '@/kit/Icon';
import { useAuth } from '@/session/session';

const SIZE = 112;

/** The person's photo, stored on the server with each change. */
export function usePhoto() {
  const { t } = useTranslation('profile');
  const { user, readUser, refreshUser } = useAuth();
  // The session's user gives only the starting value. Later changes of that user do not reach this
  // state, which is why both actions set the path themselves.
  const [path, setPath] = useState(user?.profileImage ?? null);

  // replaceFile gets the upload, a way to read the user again and a way to pick the photo out of
  // that user, so the photo on the server can be compared or fetched apart from the upload's own
  // answer.
  const upload = useAction(
    (file: FilePart) =>
      replaceFile<Pick<User, 'profileImage'>>(
        () => authAPI.uploadAvatar(file),
        readUser,
        (person) => person?.profileImage,
      ),
    {
      success: t('edit.photoUpdated'),
      failure: t('edit.photoError'),
      done: async (person) => {
        // The path is set before the refresh, so the new photo does not wait for the second
        // request.
        setPath(person?.profileImage ?? null);
        await refreshUser();
      },
    },
  );
  const pick = async () => {
    // The crop is square because the avatar is drawn as a circle of equal width and height.
    const [image] = await pickFiles({
      from: 'gallery',
      crop: [1, 1],
      refused: { title: t('edit.galleryPermissionTitle'), message: t('edit.galleryPermission') },
      failed: t('edit.photoError'),
    });
    // When nothing was picked the list is empty, image is undefined and no upload starts.
    if (image) await upload.run(image);
  };
  // Sending null clears the photo; the action asks for confirmation first.
  const remove = useAction(() => authAPI.updateProfile({ profileImage: null }), {
    ask: () => ({
      title: t('edit.removePhotoConfirmTitle'),
      message: t('edit.removePhotoConfirmBody'),
      confirmText: t('edit.removePhoto'),
      destructive: true,
    }),
    repeatable: true,
    success: t('edit.photoRemoved'),
    failure: t('edit.photoError'),
    done: async () => {
      setPath(null);
      await refreshUser();
    },
  });

  // One flag covers both actions, so an upload and a removal cannot be started from the field at
  // the same time.
  return { path, busy: upload.busy || remove.busy, pick, remove: remove.run };
}

export function PhotoField({ photo }: { photo: ReturnType<typeof usePhoto> }) {
  const { t } = useTranslation('profile');
  const { user } = useAuth();
  return (
    <View style={styles.area}>
      <Pressable
        role="button"
        aria-label={t('edit.avatarA11y')}
        aria-disabled={photo.busy}
        aria-busy={photo.busy}
        disabled={photo.busy}
        onPress={photo.pick}
      >
        {photo.busy ? (
          <View style={styles.busy}>
            <ActivityIndicator color={COLORS.accent} size="large" />
          </View>
        ) : (
          <Avatar name={[user?.firstName, user?.lastName]} photo={photo.path} size={SIZE} />
        )}
        <View style={styles.camera}>
          <Icon name="camera" size={16} color={COLORS.onAccent} />
        </View>
      </Pressable>
      <View style={styles.buttons}>
        <Button title={t('edit.changePhoto')} variant="ghost" size="small" disabled={photo.busy} onPress={photo.pick} />
        {!!photo.path && (
          <Button
            title={t('edit.removePhoto')}
            variant="danger"
            size="small"
            disabled={photo.busy}
            onPress={photo.remove}
          />
        )}
      </View>
    </View>
  );
}

/**
 * The spinner's area has the size of the avatar, so the layout does not jump: 112 wide with a
 * radius of 56 is a circle. The camera badge does the same with 34 and 17.
 */
const styles = StyleSheet.create({
  area: { alignItems: 'center', gap: SPACING.sm },
  busy: {
    width: SIZE,
    height: SIZE,
    borderRadius: SIZE / 2,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: COLORS.surfaceHighlight,
  },
  camera: {
    position: 'absolute',
    right: 0,
    bottom: 0,
    width: 34,
    height: 34,
    borderRadius: 17,
    borderWidth: 3,
    borderColor: COLORS.background,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: COLORS.accent,
  },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: SPACING.sm },
});
