import { useState } from 'react';
import { Platform } from 'react-native';
import { logFailure } from '@/config/log';
import { text } from '@/i18n/text';
import { toast } from '../feedback';
import { buildDownloadUrl, ImageLightbox } from '../ImageLightbox';
import { leaveTo } from '../routing/openAddress';
import { addressOf, formatOf, isImageMedia, isPlayedSound, isVideoMedia, nameOf, type AnyFile } from './file';

interface Shown {
  uri: string;
  caption?: string;
  fileName?: string;
}

interface Options {
  caption?: string;
  /** For what is always a picture, whatever its address says. */
  isPicture?: boolean;
  /** The message if nothing on the device can open it. */
  failed?: string;
}

/**
 * Whether the server no longer has the file: the system would open an empty page. It waits for a second at most, since
 * browsers only open something shortly after a press.
 */
const isGone = (uri: string) =>
  Promise.race([
    fetch(uri, { method: 'HEAD' }).then(
      ({ status }) => status === 404 || status === 410,
      () => false, // without an answer, the file may be there all the same
    ),
    new Promise<boolean>((goOn) => setTimeout(goOn, 1000, false)),
  ]);

/** Opens an address outside the app, and shows a message if that fails. */
export async function openOutside(uri: string, failed?: string) {
  try {
    if (!/^https?:/i.test(uri)) throw new Error(`Not on the web: ${uri}`);
    if (await isGone(uri)) throw new Error('The server no longer has it');
    await leaveTo(uri);
  } catch (error) {
    logFailure('Opening a file:', error);
    toast.error(failed ?? text('files:failed.documents'));
  }
}

/** Opens a file outside the app. Browsers show PDFs and play videos and sounds; others are downloaded by name. */
export async function openFile(file: AnyFile, failed?: string) {
  const uri = addressOf(file);
  if (!uri) return;
  const isShown = isVideoMedia(file) || isPlayedSound(file) || formatOf(file) === 'PDF';
  await openOutside(isShown ? uri : buildDownloadUrl(uri, nameOf(file) || undefined), failed);
}

/**
 * Opens any file: pictures over the screen, all others outside the app.
 *
 *     const files = useFileViewer();
 *     <Button title={t('viewProof')} onPress={() => files.open(proof)} />
 *     {files.viewer}
 */
export function useFileViewer() {
  const [shown, setShown] = useState<Shown | null>(null);

  async function open(file: AnyFile, { caption, isPicture = isImageMedia(file), failed }: Options = {}) {
    const uri = addressOf(file);
    if (!uri) return;
    // Most browsers can't show the HEIC photos of some phones.
    const isForeign = Platform.OS === 'web' && formatOf(file).startsWith('HEI');
    if (isPicture && !isForeign) setShown({ uri, caption, fileName: nameOf(file) || undefined });
    else await openFile(file, failed);
  }

  return { open, viewer: <ImageLightbox uri={shown?.uri} {...shown} onClose={() => setShown(null)} /> };
}
