/*
 * Lets the owner add, remove and reorder the unit's photos around a cover, with one removal that
 * can be undone. The photo list itself belongs to the form and every change goes out through
 * onChange, while this field remembers just the last removal. The rules for the cover and for
 * places in the list live in photos.ts. Uploads report their progress and failures to the parent,
 * which passes isUploading back in.
 */
import { memo, useState } from 'react';
import { View } from 'react-native';
import { brokerAPI, type BrokerPhoto } from '@/api/broker';
import type { FilePart } from '@/api/multipart';
import { useTranslation } from '@/i18n/text';
import type { FieldProps } from '@/kit/fields/FieldFrame';
import { FilesField } from '@/kit/files/FilesField';
import { TileButton } from '@/kit/files/FileTile';
import { UndoRemoval } from '@/kit/files/UndoRemoval';
import { afterAdding, afterRemoving, afterUndoing, MOST_PHOTOS, withCover, type Removal } from './photos';

/**
 * onUploadFailed is called for each upload that fails, while onFailed is handed to FilesField,
 * which reports through it whether there are failed files.
 */
interface Props extends FieldProps<BrokerPhoto[]> {
  unitId: string;
  isUploading: boolean;
  onUploading: (isUploading: boolean) => void;
  onUploadFailed: () => void;
  onFailed: (hasFailed: boolean) => void;
}

/**
 * The unit's photos, one of them the cover. They are uploaded at once; the listing gets them when it is published.
 * Memoized: typing elsewhere in the form must not re-render twenty photos with each letter.
 */
export const PhotosField = memo(function PhotosField(props: Props) {
  const { unitId, isUploading, onUploading, onUploadFailed, onFailed, ...field } = props;
  const { t } = useTranslation('broker');
  const { value: photos, onChange, disabled } = field;
  // Holds a single removal: removing another photo replaces it, and the earlier one can no longer
  // be brought back.
  const [removed, setRemoved] = useState<Removal | null>(null);

  const upload = async (files: FilePart[]) => {
    try {
      // The await matters: returning the bare promise would let a rejection pass by the catch
      // below.
      return await brokerAPI.uploadPhotos(unitId, files);
    } catch (failure) {
      onUploadFailed();
      // Thrown on so that FilesField learns of the failure too; swallowing it would look like a
      // finished upload without photos.
      throw failure;
    }
  };
  // FilesField reports just the new list, so its length tells what happened: longer means photos
  // were added, otherwise one was removed.
  const change = (next: BrokerPhoto[]) => {
    if (next.length > photos.length) return onChange(afterAdding(next, photos));
    // Compares by identity, so the remaining photos must be the same objects as before. From [A,
    // B, C] to [A, C] this finds B at 1, which is kept with its place for undoing.
    const at = photos.findIndex((photo) => !next.includes(photo));
    const removal = { photo: photos[at], at };
    setRemoved(removal);
    onChange(afterRemoving(next, removal));
  };
  // Works on the photos as they are now, so those added since the removal stay. The button below
  // is offered only while there is room for one more.
  const undo = (removal: Removal) => {
    setRemoved(null);
    onChange(afterUndoing(photos, removal));
  };

  return (
    <View>
      <FilesField<BrokerPhoto>
        {...field}
        accessibilityLabel={t('form.photos')}
        addsInGrid
        max={MOST_PHOTOS}
        tooMany={{ title: t('form.photos'), message: t('form.photosMax') }}
        onChange={change}
        ways={[
          {
            from: 'gallery',
            title: t('form.addPhotos'),
            refused: { title: t('form.photos'), message: t('form.photosPermission') },
          },
        ]}
        upload={upload}
        uploadFailed={t('form.photosUploadFail')}
        onUploading={onUploading}
        onFailed={onFailed}
        removeLabel={(_, n) => t('form.deletePhoto', { n })}
        isMarked={({ isPrimary }) => !!isPrimary}
        tileButtons={(photo, n) => (
          <TileButton
            icon="star"
            corner="left"
            marked={!!photo.isPrimary}
            label={t(photo.isPrimary ? 'form.isCover' : 'form.setCover', { n })}
            disabled={disabled}
            onPress={() => onChange(withCover(photos, photo))}
          />
        )}
        help={isUploading ? t('form.photosUploading') : t('form.photosHint', { n: photos.length })}
      />
      <UndoRemoval
        text={t('form.photoRemoved')}
        undoLabel={t('form.undo')}
        disabled={disabled}
        onUndo={removed && photos.length < MOST_PHOTOS ? () => undo(removed) : null}
      />
    </View>
  );
});
