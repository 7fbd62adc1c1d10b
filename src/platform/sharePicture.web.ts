import type { ViewInstance } from 'react-native';
import type { PictureToShare } from './sharePicture';

/** The renderer waits for every typeface that the page still loads. On a bad connection, one may never arrive. */
const LONGEST = 30_000;

export async function takePicture(
  view: ViewInstance,
  _fileName: string, // the address holds the picture itself
  size?: { width: number; height: number },
): Promise<string> {
  // Only loaded when a picture is taken: it brings a whole renderer.
  const picture = import('react-native-view-shot').then(({ captureRef }) =>
    captureRef(view, { format: 'png', quality: 1, result: 'data-uri', ...size }),
  );
  const tooLong = new Promise<never>((_, reject) => {
    setTimeout(reject, LONGEST, new Error('The picture took too long'));
  });
  return Promise.race([picture, tooLong]);
}

/** Uses the browser's share sheet. Without one, it saves the picture as a file and returns the message. */
export async function sharePicture({ uri, name, title, message }: PictureToShare): Promise<string> {
  const file = new File([await (await fetch(uri)).blob()], `${name}.png`, { type: 'image/png' });
  const content = { files: [file], title, text: message || undefined };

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
