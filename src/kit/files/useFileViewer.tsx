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
  /** Told when nothing on the device opens it. */
  failed?: string;
}

/**
 * Whether the server says that it no longer has the file: the system would open an empty page on it. Not asked for long,
 * since browsers open nothing any more once the press is some seconds old.
 */
const isGone = (uri: string) =>
  Promise.race([
    fetch(uri, { method: 'HEAD' }).then(
      ({ status }) => status === 404 || status === 410,
      () => false, // who can't be asked may have it all the same
    ),
    new Promise<boolean>((goOn) => setTimeout(goOn, 1000, false)),
  ]);

/** Leaves an address to the system, and tells when nothing comes of it. */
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

/** Leaves a file to the system. Browsers play it or show a PDF in place; the rest comes as a file, under its name. */
export async function openFile(file: AnyFile, failed?: string) {
  const uri = addressOf(file);
  if (!uri) return;
  const isShown = isVideoMedia(file) || isPlayedSound(file) || formatOf(file) === 'PDF';
  await openOutside(isShown ? uri : buildDownloadUrl(uri, nameOf(file) || undefined), failed);
}

/**
 * Opens any file the one way it is done: pictures over the screen, everything else by the system.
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
    // Of a phone's own kind of photo, most browsers know nothing.
    const isForeign = Platform.OS === 'web' && formatOf(file).startsWith('HEI');
    if (isPicture && !isForeign) setShown({ uri, caption, fileName: nameOf(file) || undefined });
    else await openFile(file, failed);
  }

  return { open, viewer: <ImageLightbox uri={shown?.uri} {...shown} onClose={() => setShown(null)} /> };
}
