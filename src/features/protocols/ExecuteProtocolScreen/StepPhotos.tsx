/*
 * Lets a guard take photos at a step, uploads them, and shows them as tiles that can be opened or
 * removed. The parent owns the finished photos: they arrive in `value` and changes leave through
 * `onChange`. Uploads in progress live in `useFiles`, so the grid draws two lists, the finished
 * photos first. Whether anything is still under way is reported upwards separately.
 */
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { protocolsAPI } from '@/api/protocols';
import { RADIUS, SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { FileTile } from '@/kit/files/FileTile';
import { PhotoButton } from '@/kit/files/PhotoButton';
import { UndoRemoval } from '@/kit/files/UndoRemoval';
import { useFiles } from '@/kit/files/useFiles';
import { useFileViewer } from '@/kit/files/useFileViewer';
import { IconButton } from '@/kit/IconButton';
import { noting, type Entered } from './run';

interface Props {
  runId: string;
  /**
   * Each url is a React key in the grid, so the list must not hold the same one twice.
   */
  value: Entered['photos'];
  onChange: (photos: Entered['photos']) => void;
  /** Called with whether photos are on their way to the server: the step can't be sent until they are there. */
  onUploading: (isUploading: boolean) => void;
  /**
   * Stops taking, removing and undoing. Finished photos can still be opened.
   */
  disabled: boolean;
}

/** What a guard photographs at a step. Each photo goes to the server at once. */
export function StepPhotos({ runId, value, onChange, onUploading, disabled }: Props) {
  const { t } = useTranslation('protocols');
  const { t: ofFiles } = useTranslation('files');
  const { open, viewer } = useFileViewer();
  const { add, remove, undo, uploading, isReading } = useFiles({
    value,
    onChange,
    max: Infinity,
    // Takes the first file of the list it is given and answers with a list of one. `noting` logs a
    // failure and throws it again, so `useFiles` still sees a rejected upload rather than a
    // missing result.
    upload: ([photo]) =>
      protocolsAPI
        .uploadStepPhoto(runId, photo)
        .then(({ url }) => [{ url }])
        .catch(noting('Error uploading photo:')),
    uploadFailed: () => t('execute.photoUploadError'),
  });
  // A photo that is still being read counts too, even while `uploading` is empty.
  const isUploading = isReading || uploading.length > 0;
  // Reports after mounting, then whenever the state or the callback changes, so the parent should
  // pass a stable function. Its result goes back to React as the effect's cleanup, which is why it
  // must return nothing.
  useEffect(() => onUploading(isUploading), [isUploading, onUploading]);

  return (
    <View>
      <PhotoButton
        title={t('execute.takePhoto')}
        disabled={disabled}
        refused={t('execute.cameraPermissionMessage')}
        failed={t('execute.photoError')}
        unnamed="evidencia.jpg"
        onAdd={add}
      />
      {(value.length > 0 || uploading.length > 0) && (
        <View style={styles.photos}>
          {value.map((photo, at) => (
            <View key={photo.url} style={styles.photo}>
              <FileTile
                file={photo}
                isPicture
                size={88}
                label={t('execute.viewPhoto', { number: at + 1 })}
                onPress={() => void open(photo, { isPicture: true })}
              />
              <IconButton
                icon="x"
                size="small"
                accessibilityLabel={t('execute.removePhoto', { number: at + 1 })}
                disabled={disabled}
                onPress={() => remove(at)}
                style={styles.remove}
              />
            </View>
          ))}
          {uploading.map((photo) => (
            <View key={photo.uri} style={styles.photo}>
              <FileTile file={photo} isPicture size={88} uploading />
            </View>
          ))}
        </View>
      )}
      <UndoRemoval text={ofFiles('photoRemoved')} undoLabel={ofFiles('undo')} disabled={disabled} onUndo={undo} />
      {viewer}
    </View>
  );
}

/** How far the button that removes a photo stands out over its corner, so that the photo itself can be hit. */
const OUT = 14;

/**
 * The padding makes room for the remove button inside the photo's own box: a tile of 88 with 14 at
 * the top and right takes 102 each way.
 */
const styles = StyleSheet.create({
  photos: { flexDirection: 'row', flexWrap: 'wrap', marginTop: SPACING.xs },
  photo: { paddingTop: OUT, paddingRight: OUT },
  remove: { position: 'absolute', top: 0, right: 0, borderRadius: RADIUS.full },
});
