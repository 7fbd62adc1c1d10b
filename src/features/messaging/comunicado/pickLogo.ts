import type { FilePart } from '@/api/multipart';
import { logFailure } from '@/config/log';
import { text } from '@/i18n/text';
import { showMessage, toast } from '@/kit/feedback';
import { pickFiles } from '@/kit/files/pickFiles';

/** The longest data URI that is accepted: about 1.1 MB of picture. */
const MAX_LENGTH = 1_500_000;

/** Reads a file of the device. `fetch` can't do that on every phone, XMLHttpRequest can. */
const read = (uri: string) =>
  new Promise<Blob>((resolve, reject) => {
    const request = new XMLHttpRequest();
    request.responseType = 'blob';
    request.onload = () => resolve(request.response as Blob);
    request.onerror = () => reject(new Error(`Unreadable: ${uri}`));
    request.open('GET', uri);
    request.send();
  });

async function dataUriOf({ uri, type }: FilePart): Promise<string> {
  const content = await read(uri);
  const encoded = await new Promise<string>((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(reader.result as string);
    reader.onerror = () => reject(new Error('Unreadable'));
    reader.readAsDataURL(content);
  });
  return `data:${type || 'image/png'};base64,${encoded.slice(encoded.indexOf(',') + 1)}`;
}

/** Lets the person pick a square picture and returns its data URI; undefined if they pick none, or one too large. */
export async function pickLogo(): Promise<string | undefined> {
  const alerts = (key: 'permissionTitle' | 'permissionMessage' | 'imageTooLargeTitle' | 'imageTooLargeMessage') =>
    text(`adminOps:comunicado.alerts.${key}`);
  try {
    const [file] = await pickFiles({
      from: 'gallery',
      crop: [1, 1],
      quality: 0.8,
      refused: { title: alerts('permissionTitle'), message: alerts('permissionMessage') },
      failed: text('adminOps:comunicado.alerts.imageError'),
    });
    if (!file) return undefined;
    const logo = await dataUriOf(file);
    if (logo.length <= MAX_LENGTH) return logo;
    void showMessage(alerts('imageTooLargeTitle'), alerts('imageTooLargeMessage'));
  } catch (error) {
    logFailure('Logo:', error);
    toast.error(text('adminOps:comunicado.alerts.imageError'));
  }
  return undefined;
}
