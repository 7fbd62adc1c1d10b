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
  /** Of a photo's compression, from 0 to 1. */
  quality: number;
  /** The shape to which the person cuts the picture. Browsers have nothing to cut with. */
  crop?: [width: number, height: number];
  /** The longest a video may be. */
  seconds: number;
  /** Called once the person may have chosen: reading what they chose takes a while. */
  onChosen?: () => void;
}

/** What the system tells of a picked file: not always all of it. */
export interface Found extends PickedFile {
  /** In bytes. */
  size?: number;
  /** Of a video. Browsers don't tell. */
  seconds?: number;
}

/** An empty list when the person thought better of it. Refused for good, the system won't ask them again. */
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
    ...(crop && { allowsEditing: true, aspect: crop }),
  };
  const { assets } = await (from === 'camera'
    ? launchCameraAsync(options)
    : launchImageLibraryAsync({
        ...options,
        allowsMultipleSelection: most > 1,
        selectionLimit: most === Infinity ? 0 : most,
      }));
  return (assets ?? []).map(({ uri, fileName, mimeType, duration }) => {
    // Name, type and size are told of what was picked; the compression makes a JPEG of all that is no PNG.
    const isMadeAnew = quality < 1 && /^image\/(?!png|jpeg)/.test(mimeType ?? '');
    const isUntold = !mimeType && !/\.\w+$/.test(fileName || uri); // a photo, as all but a few are
    return {
      uri,
      name: isMadeAnew ? fileName?.replace(/(\.\w+)?$/, '.jpg') : fileName,
      type: isMadeAnew || isUntold ? 'image/jpeg' : mimeType,
      seconds: duration ? duration / 1000 : undefined,
    };
  });
}
