import { useLayoutEffect, useRef, useState } from 'react';
import type { FilePart } from '@/api/multipart';
import { useAction } from '../forms/useAction';
import { useDoubleTapGuard } from '../useDoubleTapGuard';
import { useLatest } from '../useLatest';
import { keepCopy, type AnyFile } from './file';
import { pickFiles, tell, tellMost, type Notice } from './pickFiles';

type Way = Parameters<typeof pickFiles>[0];

export interface FilesOptions<T> {
  value: readonly T[];
  onChange: (value: T[]) => void;
  /** One when not told. */
  max?: number;
  /** What is picked takes the place of what was there. */
  replaces?: boolean;
  /** Stores the picked files at once; what it gives back joins the list in their place. */
  upload?: (files: FilePart[]) => Promise<NoInfer<T>[]>;
  /** Told when the server gives no reason of its own; a function decides alone. */
  uploadFailed?: string | (() => string);
  /** Told to whoever picks more than there is room for, when not the usual words. */
  tooMany?: Notice;
}

/**
 * A growing list of files, for forms of their own look; the others have the `FilesField`.
 *
 *     const files = useFiles({ value: attachments, onChange: setAttachments, max: 5 });
 *     <IconButton icon="paperclip" onPress={() => files.add({ from: 'documents' })} … />
 */
export function useFiles<T extends AnyFile = FilePart>(options: FilesOptions<T>) {
  const { value, max = 1, replaces = false, upload, uploadFailed, tooMany } = options;
  const onChange = useLatest(options.onChange);
  const listRef = useRef(value);
  useLayoutEffect(() => void (listRef.current = value), [value]);
  const press = useDoubleTapGuard(); // the next file moves to where the one taken out was
  const [removed, setRemoved] = useState<{ file: T; at: number } | null>(null);
  const [isReading, setReading] = useState(false);
  const [uploading, setUploading] = useState<readonly FilePart[]>([]);
  const [failed, setFailed] = useState<readonly FilePart[]>([]);
  const without = (files: readonly FilePart[]) => (all: readonly FilePart[]) =>
    all.filter((file) => !files.includes(file));

  const change = (next: T[]) => {
    listRef.current = next; // two uploads may end before anything is drawn anew
    onChange.current(next);
  };
  const join = (added: readonly T[]) => change([...(replaces ? [] : listRef.current), ...added].slice(0, max));

  const store = useAction(
    async (files: FilePart[]) => {
      setFailed(without(files));
      setUploading((all) => [...all, ...files]);
      try {
        const stored = await upload!(files);
        if (stored.length === files.length) stored.forEach((each, index) => keepCopy(each, files[index]));
        join(stored); // before it no longer counts as being stored: a form may wait for that
      } catch (failure) {
        setFailed((all) => [...all, ...files]);
        throw failure;
      } finally {
        setUploading(without(files));
      }
    },
    { busyKey: ([first]) => first, failure: uploadFailed }, // the same again at another try
  );

  const room = replaces ? max : max - value.length - uploading.length - failed.length;
  const tellTooMany = () => (tooMany ? tell(tooMany) : tellMost(max));
  return {
    /** Being stored right now. */
    uploading,
    /** Could not be stored. They aren't in the list: a form that needs them waits until they are, or were taken out. */
    failed,
    /** One by one: what the server refuses doesn't hold up the others. */
    retry: () => failed.forEach((file) => void store.run([file])),
    drop: (file: FilePart) => setFailed(without([file])),
    /** From when something was chosen until it is there. */
    isReading,
    isFull: room <= 0,
    /** A file that is there already, or the way to some. */
    async add(from: FilePart | Way) {
      if (room <= 0) return tellTooMany();
      const files =
        'uri' in from ? [from] : await pickFiles(from, { most: room, tellTooMany, onChosen: () => setReading(true) });
      setReading(false);
      if (!files.length) return;
      if (upload) await store.run(files);
      else join(files as T[]);
    },
    remove: (index: number) =>
      press(() => {
        setRemoved({ file: listRef.current[index], at: index });
        change(listRef.current.filter((_, at) => at !== index));
      })(),
    /** Puts the file back that was taken out last; null when there is none, or no more room for it. */
    undo:
      removed && room > 0
        ? () => {
            setRemoved(null);
            change([...listRef.current.slice(0, removed.at), removed.file, ...listRef.current.slice(removed.at)]);
          }
        : null,
  };
}
