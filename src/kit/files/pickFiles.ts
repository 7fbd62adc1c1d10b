import { Linking, Platform } from 'react-native';
import type { FilePart } from '@/api/multipart';
import { logFailure } from '@/config/log';
import { text } from '@/i18n/text';
import { openPicker, type Found } from '@/platform/picker';
import { choose, confirm, showMessage, toast } from '../feedback';
import { describeKinds, isOfKind, mimeTypeOf, toFilePart, type FileKind } from './file';

/** A message: a mere text is shown in a toast, one with a title in a dialog. */
export type Notice = string | { title: string; message?: string };

/** Where files may come from, and which ones a screen accepts. */
export interface FileSource {
  from: 'camera' | 'gallery' | 'documents';
  /** The button's text, instead of the usual one. */
  title?: string;
  /** The button's name for screen readers, if the title alone says too little. */
  label?: string;
  /** Unless set: pictures from camera and gallery, and any kind of document. */
  kinds?: readonly FileKind[];
  /** The quality of compressed photos, up to 1; 0.7 unless set. */
  quality?: number;
  /** On phones, the person crops the picture to this aspect ratio. */
  crop?: [width: number, height: number];
  megabytes?: number;
  /** A file's name, if the system gives it none. */
  unnamed?: string;
  /** The message if the person refuses access. */
  refused?: Notice;
  failed?: Notice;
  tooLarge?: Notice;
}

interface Options {
  /** How many files can be picked at once. */
  most?: number;
  /** Called if more were picked; the rest is left out. */
  tellTooMany?: () => void;
  /** Called when the picker closes: reading the chosen files takes a while. */
  onChosen?: () => void;
}

const LONGEST_VIDEO = 30;
/** The picker takes a moment to cover the button: a second press within this time, in ms, is ignored. */
const SECOND_PRESS = 500;
let opened = 0;

/**
 * Lets the person pick files, and shows them what went wrong. Returns an empty list if none were picked.
 *
 *     const [photo] = await pickFiles({ from: 'camera' });
 *     if (photo) await upload.run(photo);
 *
 * With several, it asks first: `pickFiles({ title: t('attach'), ways: [{ from: 'camera' }, { from: 'gallery' }] })`.
 * Call it directly in an `onPress`: otherwise browsers don't open a picker.
 */
export async function pickFiles(
  way: FileSource | { title: string; ways: readonly FileSource[] },
  { most = 1, tellTooMany = () => tellMost(most), onChosen }: Options = {},
): Promise<FilePart[]> {
  if (Date.now() - opened < SECOND_PRESS) return [];
  opened = Date.now();
  try {
    const source = 'ways' in way ? await chooseWay(way) : way;
    const kinds = source && (await kindsOf(source));
    if (!kinds) return [];
    const files = sift(await open(source, kinds, most, onChosen), kinds, source);
    if (files.length > most) tellTooMany();
    return files.slice(0, most);
  } finally {
    opened = 0;
  }
}

export const titleOf = ({ title, from }: FileSource) => title ?? text(`files:${from}`);

const chooseWay = ({ title, ways }: { title: string; ways: readonly FileSource[] }) =>
  choose({ title, options: ways.map((value) => ({ text: titleOf(value), value })) });

/** An empty list means any kind, null that the person has cancelled. */
async function kindsOf({ kinds, from }: FileSource): Promise<readonly FileKind[] | null> {
  // Android's camera takes either photos or videos.
  if (from === 'camera' && kinds?.includes('video') && kinds.length > 1 && Platform.OS !== 'web') {
    return choose({
      title: text('files:photoOrVideo'),
      options: [
        { text: text('files:photo'), value: ['image'] },
        { text: text('files:video'), value: ['video'] },
      ],
    });
  }
  return kinds ?? (from === 'documents' ? [] : ['image']);
}

async function open(
  source: FileSource,
  kinds: readonly FileKind[],
  most: number,
  onChosen?: () => void,
): Promise<Found[]> {
  const { from, quality = 0.7, crop, failed } = source;
  const types = kinds.length ? kinds.map(mimeTypeOf) : ['*/*'];
  try {
    const picked = await openPicker({ from, types, most, quality, crop, seconds: LONGEST_VIDEO, onChosen });
    if (Array.isArray(picked)) return picked;
    void tellRefusal(source, picked === 'refused for good');
  } catch (error) {
    logFailure(`Picking from ${from}:`, error);
    tell(failed ?? text(`files:failed.${from}`));
  }
  return [];
}

/** Shows a message. */
export const tell = (notice: Notice) =>
  typeof notice === 'string' ? toast.error(notice) : void showMessage(notice.title, notice.message);

export const tellMost = (max: number) => toast.info(text('files:tooMany', { max }));

/** Tells that access was refused. If that is final, only the settings of the phone or browser can allow it. */
export async function tellRefusal({ from, refused }: FileSource, forGood: boolean) {
  const notice = refused ?? text(`files:refused.${from === 'camera' ? from : 'gallery'}`);
  if (!forGood) return tell(notice);
  const question = typeof notice === 'string' ? { title: text('files:permissionTitle'), message: notice } : notice;
  if (Platform.OS === 'web') {
    const message = [question.message, text('components:camera.blocked')].filter(Boolean).join('\n');
    return tell({ ...question, message });
  }
  if (await confirm({ ...question, confirmText: text('files:settings') })) await Linking.openSettings();
}

/** Keeps the files that the screen accepts, and says what is wrong with the first of the others. */
function sift(found: Found[], kinds: readonly FileKind[], source: FileSource): FilePart[] {
  const { megabytes = Infinity, tooLarge, unnamed } = source;
  const problems: Notice[] = [];
  const named = found.map((file) => toFilePart({ ...file, name: file.name || unnamed }));
  const files = named.filter((file, index) => {
    const { size = 0, seconds = 0 } = found[index];
    const { name } = file;
    if (kinds.length && !isOfKind(file, kinds)) {
      problems.push(text('files:wrongKind', { name, kinds: describeKinds(kinds) }));
    } else if (size > megabytes * 1024 * 1024) {
      problems.push(tooLarge ?? text('files:tooLarge', { name, max: megabytes }));
    } else if (seconds > LONGEST_VIDEO + 1) {
      problems.push(text('files:tooLong', { seconds: LONGEST_VIDEO }));
    } else return true;
    return false;
  });
  if (problems.length) tell(problems[0]);
  return files;
}
