import { useEffect, useState } from 'react';
import { loadAsync } from 'expo-font';

const arrived = new Set<string>();

async function load(files: Record<string, number>) {
  const names = Object.keys(files);
  // `loadAsync` declares the files. It gives up after a while, and takes those that somebody else has declared for loaded.
  await loadAsync(files).catch(() => undefined);
  await Promise.all(names.map((name) => document.fonts.load(`1em ${name}`)));
  names.forEach((name) => arrived.add(name));
}

export function useFontFiles(files: Record<string, number>): boolean {
  const [ready, setReady] = useState(() => Object.keys(files).every((name) => arrived.has(name)));
  useEffect(() => {
    load(files).then(
      () => setReady(true),
      () => undefined, // texts keep the app's own typeface
    );
  }, [files]);
  return ready;
}
