import { useState } from 'react';

interface Editing<T> {
  /** The form's `key`: another number resets it. */
  number: number;
  /** The record that is edited. There is none while a new one is made. */
  record?: T;
}

/** Which record a form on the page edits. */
export function useEditing<T extends { _id: string }>() {
  const [editing, setEditing] = useState<Editing<T>>({ number: 0 });
  const endIf = (test: (now: Editing<T>) => boolean) =>
    setEditing((now) => (test(now) ? { number: now.number + 1 } : now));
  return {
    ...editing,
    start: (record: T) => setEditing((now) => ({ number: now.number + 1, record })),
    /** Resets the form, unless another record was opened in it meanwhile. */
    end: (number: number) => endIf((now) => now.number === number),
    /** Resets the form if it edits this record. */
    endOf: (id: string) => endIf((now) => now.record?._id === id),
  };
}
