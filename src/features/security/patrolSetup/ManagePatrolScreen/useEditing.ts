import { useState } from 'react';

interface Editing<T> {
  /** Of this filling of the form: a new one starts it anew. */
  number: number;
  /** What is changed; nothing while something new is made. */
  record?: T;
}

/** What a form on the page is about. */
export function useEditing<T extends { _id: string }>() {
  const [editing, setEditing] = useState<Editing<T>>({ number: 0 });
  const endIf = (test: (now: Editing<T>) => boolean) =>
    setEditing((now) => (test(now) ? { number: now.number + 1 } : now));
  return {
    ...editing,
    start: (record: T) => setEditing((now) => ({ number: now.number + 1, record })),
    /** Empties the form, unless something else was opened in it meanwhile. */
    end: (number: number) => endIf((now) => now.number === number),
    /** Empties the form if it is about this record. */
    endOf: (id: string) => endIf((now) => now.record?._id === id),
  };
}
