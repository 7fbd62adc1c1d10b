import { useEffect, useState } from 'react';
import { Asset } from 'expo-asset';
import { fontFiles } from './fontFiles';

let loaded = false;

// Asked for as soon as this file runs: by the time the app draws first, they are usually there.
const loading = Promise.all(
  Object.entries(fontFiles).map(async ([name, file]) => {
    const face = new FontFace(name, `url(${Asset.fromModule(file).uri})`);
    document.fonts.add(await face.load());
  }),
).then(() => {
  loaded = true;
});

/** Starts the app once they are there, and without them if that takes longer than anybody would notice. */
export function startWithTypeface(start: () => void) {
  const moment = new Promise((resolve) => setTimeout(resolve, 100));
  Promise.race([loading, moment]).then(start, start);
}

export function useTypeface(): boolean {
  const [ready, setReady] = useState(loaded);
  useEffect(() => {
    loading.then(
      () => setReady(true),
      () => undefined, // the app goes on without them after a while
    );
  }, []);
  return ready;
}
