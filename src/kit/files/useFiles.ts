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
  /** 1 unless set. */
  max?: number;
  /** Picked files replace those in the list, instead of being added. */
  replaces?: boolean;
  /** Uploads picked files at once. What it returns is added to the list instead of them. */
  upload?: (files: FilePart[]) => Promise<NoInfer<T>[]>;
  /** The `failure` of that action: see `useAction`. */
  uploadFailed?: string | (() => string);
  /** The message for somebody who picks more than `max`, instead of the usual one. */
  tooMany?: Notice;
}

/**
 * The list of files behind a `FilesField`, for screens that need another look.
 *
 *     const files = useFiles({ value: attachments, onChange: setAttachments, max: 5 });
 *     <IconButton icon="paperclip" onPress={() => files.add({ from: 'documents' })} … />
 */
export function useFiles<T extends AnyFile = FilePart>(options: FilesOptions<T>) {
  const { value, max = 1, replaces = false, upload, uploadFailed, tooMany } = options;
  const onChange = useLatest(options.onChange);
  const listRef = useRef(value);
  useLayoutEffect(() => void (listRef.current = value), [value]);
  const press = useDoubleTapGuard(); // the next file moves to where the removed one was
  const [removed, setRemoved] = useState<{ file: T; at: number } | null>(null);
  const [isReading, setReading] = useState(false);
  const [uploading, setUploading] = useState<readonly FilePart[]>([]);
  const [failed, setFailed] = useState<readonly FilePart[]>([]);
  const without = (files: readonly FilePart[]) => (all: readonly FilePart[]) =>
    all.filter((file) => !files.includes(file));

  const change = (next: T[]) => {
    listRef.current = next; // two uploads may end before the next render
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
        join(stored); // before `uploading` changes, for which a form may be waiting
      } catch (failure) {
        setFailed((all) => [...all, ...files]);
        throw failure;
      } finally {
        setUploading(without(files));
      }
    },
    { busyKey: ([first]) => first, failure: uploadFailed }, // the same at another attempt
  );

  const room = replaces ? max : max - value.length - uploading.length - failed.length;
  const tellTooMany = () => (tooMany ? tell(tooMany) : tellMost(max));
  return {
    /** Files that are being uploaded. */
    uploading,
    /** Files whose upload has failed. They aren't in the list: a form that needs them waits until this is empty. */
    failed,
    /** Uploads those again, one by one, so that one that the server refuses doesn't stop the others. */
    retry: () => failed.forEach((file) => void store.run([file])),
    drop: (file: FilePart) => setFailed(without([file])),
    /** True while chosen files are being read. */
    isReading,
    isFull: room <= 0,
    /** Adds a file, or lets the person pick some. */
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
    /** Puts back the file that was removed last; null if there is none, or no more room for it. */
    undo:
      removed && room > 0
        ? () => {
            setRemoved(null);
            change([...listRef.current.slice(0, removed.at), removed.file, ...listRef.current.slice(removed.at)]);
          }
        : null,
  };
}
