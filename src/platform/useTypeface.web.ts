import { useEffect, useState } from 'react';
import { FONTS } from '@/config/theme';

let loaded = false;

// public/index.html declares the file and preloads it, so that it arrives together with the app.
const loading = Promise.all(Object.values(FONTS).map((name) => document.fonts.load(`1em ${name}`))).then(() => {
  loaded = true;
});

/** Starts the app once the typeface is there, and without it if that takes longer than anybody would notice. */
export function startWithTypeface(start: () => void) {
  const waitedEnough = new Promise((resolve) => setTimeout(resolve, 100));
  Promise.race([loading, waitedEnough]).then(start, start);
}

export function useTypeface(): boolean {
  const [ready, setReady] = useState(loaded);
  useEffect(() => {
    loading.then(
      () => setReady(true),
      () => undefined, // the app goes on without it after a while
    );
  }, []);
  return ready;
}
