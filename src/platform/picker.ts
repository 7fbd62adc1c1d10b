import { getDocumentAsync } from 'expo-document-picker';
import {
  launchCameraAsync,
  launchImageLibraryAsync,
  requestCameraPermissionsAsync,
  requestMediaLibraryPermissionsAsync,
  type ImagePickerOptions,
} from 'expo-image-picker';
import type { PickedFile } from '@/api/multipart';

export interface Wish {
  from: 'camera' | 'gallery' | 'documents';
  /** MIME types, like "image/*". */
  types: string[];
  /** How many at once; Infinity for as many as the person likes. */
  most: number;
  /** Photos are compressed to this quality, from 0 to 1. */
  quality: number;
  /** The proportions to which the person crops the picture. Browsers can't crop. */
  crop?: [width: number, height: number];
  /** The longest a video may be. */
  seconds: number;
  /** Called before the chosen files are read, which takes a while: on phones already before the choice. */
  onChosen?: () => void;
}

/** A picked file, with what the system tells of it. */
export interface Found extends PickedFile {
  /** In bytes. */
  size?: number;
  /** Of a video. Browsers don't tell. */
  seconds?: number;
}

/** An empty list when the person cancelled. After 'refused for good', the system won't ask for the permission again. */
export type Picked = Found[] | 'refused' | 'refused for good';

/**
 * Opens the phone's camera, gallery or documents. Android may close the app behind its camera when memory is short: the
 * screen and all that was written there is gone then, and with it the place for the photo, so nobody asks for it later.
 */
export async function openPicker({ from, types, most, quality, crop, seconds, onChosen }: Wish): Promise<Picked> {
  if (from === 'documents') {
    onChosen?.();
    const { assets } = await getDocumentAsync({ type: types, multiple: most > 1, base64: false });
    return (assets ?? []).map(({ mimeType, ...file }) => ({ ...file, type: mimeType }));
  }

  const ask = from === 'camera' ? requestCameraPermissionsAsync : requestMediaLibraryPermissionsAsync;
  const { granted, canAskAgain } = await ask();
  if (!granted) return canAskAgain ? 'refused' : 'refused for good';

  onChosen?.();
  const options: ImagePickerOptions = {
    mediaTypes: types.map((type) => (type === 'video/*' ? 'videos' : 'images')),
    quality,
    videoMaxDuration: seconds,
    allowsEditing: !!crop,
    aspect: crop,
  };
  const { assets } = await (from === 'camera'
    ? launchCameraAsync(options)
    : launchImageLibraryAsync({
        ...options,
        allowsMultipleSelection: most > 1,
        selectionLimit: most === Infinity ? 0 : most,
      }));
  return (assets ?? []).map(({ uri, fileName, mimeType, duration }) => {
    // Name and type are those of the original, but the compression turns everything except PNGs into JPEGs.
    const isConverted = quality < 1 && /^image\/(?!png|jpeg)/.test(mimeType ?? '');
    const isUnknown = !mimeType && !/\.\w+$/.test(fileName || uri); // most likely a photo
    return {
      uri,
      name: isConverted ? fileName?.replace(/(\.\w+)?$/, '.jpg') : fileName,
      type: isConverted || isUnknown ? 'image/jpeg' : mimeType,
      seconds: duration ? duration / 1000 : undefined,
    };
  });
}
