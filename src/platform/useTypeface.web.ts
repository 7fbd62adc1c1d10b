import { useEffect, useState } from 'react';
import { Asset } from 'expo-asset';
import { fontFiles } from './fontFiles';

let loaded = false;

// Style rules, not `new FontFace`: a picture of a screen is drawn from a copy of the page, which gets only its styles.
const rules = document.createElement('style');
rules.textContent = Object.entries(fontFiles)
  .map(([name, file]) => {
    const address = Asset.fromModule(file).uri;
    return `@font-face { font-family: ${name}; src: url("${address}"); font-display: swap }`;
  })
  .join('\n');
document.head.append(rules);

// Asked for as soon as this file runs: by the time the app draws first, they are usually there.
const loading = Promise.all(Object.keys(fontFiles).map((name) => document.fonts.load(`1em ${name}`))).then(() => {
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
