import type { Found, Picked, Wish } from './picker';

/** The chooser that was opened last. Without this reference, it could be garbage-collected before the choice. */
let open: { input: HTMLInputElement; close: () => void } | undefined;

/**
 * Opens the browser's file chooser, or the camera of a phone. A browser does so only within seconds of a press: nothing
 * slow may come before.
 */
export function openPicker({ from, types, most, quality, onChosen }: Wish): Promise<Picked> {
  // Not every browser has the "cancel" event.
  open?.close();
  if (navigator.userActivation?.isActive === false) {
    return Promise.reject(new Error('A browser opens its file chooser only upon a press'));
  }
  const input = document.createElement('input');
  input.type = 'file';
  input.accept = types.includes('*/*') ? '' : types.join();
  input.multiple = most > 1;
  if (from === 'camera') input.setAttribute('capture', 'environment');

  return new Promise((resolve, reject) => {
    const close = () => resolve([]);
    open = { input, close };
    input.addEventListener('cancel', close);
    input.addEventListener('change', () => {
      onChosen?.();
      const files = [...(input.files ?? [])];
      read(files, from === 'documents' ? 1 : quality).then(resolve, reject);
    });
    input.click();
  });
}

/** One after the other: a phone's photo takes 50 MB while it is compressed. */
async function read(files: File[], quality: number): Promise<Found[]> {
  const found: Found[] = [];
  for (const file of files) {
    const { name, type, lastModified } = file;
    const content = await compress(file, quality);
    found.push({ uri: URL.createObjectURL(content), name, type, lastModified, size: content.size });
  }
  return found;
}

/** Safari draws nothing on a larger canvas, and doesn't say so. */
const LARGEST = 16 * 1024 * 1024;

async function compress(file: File, quality: number): Promise<Blob> {
  if (quality >= 1 || file.type !== 'image/jpeg') return file;
  try {
    const picture = await createImageBitmap(file);
    const { width, height } = picture;
    if (width * height > LARGEST) return file;
    const canvas = Object.assign(document.createElement('canvas'), { width, height });
    canvas.getContext('2d')!.drawImage(picture, 0, 0);
    picture.close();
    const smaller = await new Promise<Blob | null>((done) => canvas.toBlob(done, file.type, quality));
    return smaller && smaller.size < file.size ? smaller : file;
  } catch {
    return file; // not a picture, whatever it is called: the server says so
  }
}
