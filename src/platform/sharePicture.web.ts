import type { ViewInstance } from 'react-native';
import type { PictureToShare } from './sharePicture';

/** The renderer waits for every typeface that the page still loads. On a bad line one may never come. */
const LONGEST = 30_000;

export async function takePicture(view: ViewInstance, size?: { width: number; height: number }): Promise<string> {
  // Only loaded when a picture is taken: it brings a whole renderer.
  const picture = import('react-native-view-shot').then(({ captureRef }) =>
    captureRef(view, { format: 'png', quality: 1, result: 'data-uri', ...size }),
  );
  const tooLong = new Promise<never>((_, reject) => {
    setTimeout(reject, LONGEST, new Error('The picture took too long'));
  });
  return Promise.race([picture, tooLong]);
}

/** Through the browser's share sheet. Where there is none, the picture is saved as a file, and its message given back. */
export async function sharePicture({ uri, name, title, message }: PictureToShare): Promise<string> {
  const file = new File([await (await fetch(uri)).blob()], `${name}.png`, { type: 'image/png' });
  const content = { files: [file], title, ...(message && { text: message }) };

  if (navigator.canShare?.(content)) {
    try {
      await navigator.share(content);
      return '';
    } catch (error) {
      if ((error as Error).name === 'AbortError') return ''; // closed again by the person
    }
  }
  save(file);
  return message;
}

function save(file: File) {
  const address = URL.createObjectURL(file);
  const link = document.createElement('a');
  link.href = address;
  link.download = file.name;
  document.body.append(link);
  link.click();
  link.remove();
  // The browser reads the address after the click.
  setTimeout(() => URL.revokeObjectURL(address), 60_000);
}
