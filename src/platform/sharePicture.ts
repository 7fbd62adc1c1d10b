import { Share as SystemShare, type ViewInstance } from 'react-native';
import { isAvailableAsync, shareAsync } from 'expo-sharing';
import Share from 'react-native-share';
import { captureRef } from 'react-native-view-shot';
import { logFailure } from '@/config/log';

/**
 * Saves what the view shows as a PNG, as large as on the screen unless a size is given. Gives the file's address. Whoever
 * the picture is shared with sees the file's name, to which Android adds digits.
 */
export async function takePicture(
  view: ViewInstance,
  fileName: string,
  size?: { width: number; height: number },
): Promise<string> {
  const path = await captureRef(view, { format: 'png', quality: 1, result: 'tmpfile', fileName, ...size });
  return path.startsWith('file://') ? path : `file://${path}`;
}

export interface PictureToShare {
  /** The address of a PNG on the device. */
  uri: string;
  /** The name without its extension that the file gets if `uri` holds the picture itself. */
  name: string;
  title: string;
  message: string;
}

/**
 * Shares a picture with other apps. Returns the message if it could not be shared along with the picture, else an empty
 * text. It is no failure when the person closes the share sheet.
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
