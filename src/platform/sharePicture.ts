import { Share as SystemShare, type ViewInstance } from 'react-native';
import { isAvailableAsync, shareAsync } from 'expo-sharing';
import Share from 'react-native-share';
import { captureRef } from 'react-native-view-shot';
import { logFailure } from '@/config/log';

/** A PNG of what the view shows, in a file. In pixels of the screen, unless a size is given. */
export async function takePicture(view: ViewInstance, size?: { width: number; height: number }): Promise<string> {
  const path = await captureRef(view, { format: 'png', quality: 1, result: 'tmpfile', ...size });
  return path.startsWith('file://') ? path : `file://${path}`;
}

export interface PictureToShare {
  /** Of a PNG on the device. */
  uri: string;
  /** Of the file, without an ending. */
  name: string;
  title: string;
  message: string;
}

/**
 * Hands a picture to other apps, and gives back the message if it could not go with it.
 * A sheet that the person closes again is no failure; anything else throws.
 */
export async function sharePicture({ uri: url, name, title, message }: PictureToShare): Promise<string> {
  try {
    await Share.open({
      url,
      type: 'image/png',
      filename: name,
      message: message || undefined,
      title,
      subject: title,
      failOnCancel: false,
      useInternalStorage: true, // other apps may read what is put there, and nowhere else
    });
  } catch (error) {
    logFailure('Share sheet:', error);
    if (await isAvailableAsync()) {
      await shareAsync(url, { mimeType: 'image/png', dialogTitle: title, UTI: 'public.png' });
      return message;
    }
    await SystemShare.share({ url, message });
  }
  return '';
}
