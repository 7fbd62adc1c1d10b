import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { protocolsAPI } from '../../../api/protocols';
import { SPACING } from '../../../config/theme';
import { useTranslation } from '../../../i18n/text';
import { Button } from '../../../kit/Button';
import { FileTile, TileButton } from '../../../kit/files/FileTile';
import { useFiles } from '../../../kit/files/useFiles';
import { useFileViewer } from '../../../kit/files/useFileViewer';
import { noting, type Entered } from './run';

interface Props {
  runId: string;
  value: Entered['photos'];
  onChange: (photos: Entered['photos']) => void;
  /** The step waits for its photos. */
  onUploading: (isUploading: boolean) => void;
  disabled: boolean;
}

/** What a guard photographs at a step. Each photo goes to the server at once. */
export function StepPhotos({ runId, value, onChange, onUploading, disabled }: Props) {
  const { t } = useTranslation('protocols');
  const { open, viewer } = useFileViewer();
  const { add, remove, uploading, isReading } = useFiles({
    value,
    onChange,
    max: Infinity,
    upload: ([photo]) =>
      protocolsAPI
        .uploadStepPhoto(runId, photo)
        .then(({ url }) => [{ url }])
        .catch(noting('Error uploading photo:')),
    uploadFailed: t('execute.photoUploadError'),
  });
  const isUploading = isReading || uploading.length > 0;
  useEffect(() => onUploading(isUploading), [isUploading, onUploading]);

  return (
    <>
      <Button
        title={t('execute.takePhoto')}
        icon="camera"
        variant="outline"
        size="large"
        fullWidth
        disabled={disabled}
        onPress={() =>
          void add({
            from: 'camera',
            refused: t('execute.cameraPermissionMessage'),
            failed: t('execute.photoError'),
            unnamed: 'evidencia.jpg',
          })
        }
      />
      {(value.length > 0 || uploading.length > 0) && (
        <View style={styles.photos}>
          {value.map((photo, at) => (
            <FileTile
              key={photo.url}
              file={photo}
              isPicture
              size={88}
              label={t('execute.viewPhoto', { number: at + 1 })}
              onPress={() => void open(photo, { isPicture: true })}
            >
              <TileButton
                icon="x"
                label={t('execute.removePhoto', { number: at + 1 })}
                disabled={disabled}
                onPress={() => remove(at)}
              />
            </FileTile>
          ))}
          {uploading.map((photo) => (
            <FileTile key={photo.uri} file={photo} isPicture size={88} uploading />
          ))}
        </View>
      )}
      {viewer}
    </>
  );
}

const styles = StyleSheet.create({ photos: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.sm } });
