import { useCallback, useRef, useState } from 'react';
import { logFailure } from '@/config/log';
import { playSound } from '@/platform/sound';
import { useInFront } from './layout/focus';

/** Plays one sound at a time, and stops when the person leaves the screen. `playing` is the sound's address. */
export function usePlayer() {
  const [playing, setPlaying] = useState<string | null>(null);
  const silence = useRef<() => void>(undefined);

  const stop = useCallback(() => {
    silence.current?.();
    silence.current = undefined;
    setPlaying(null);
  }, []);
  const play = useCallback(
    (uri: string) => {
      stop();
      setPlaying(uri);
      try {
        silence.current = playSound(uri, (error) => {
          if (error) logFailure('Error playing audio:', error);
          stop();
        });
      } catch (error) {
        logFailure('Error playing audio:', error);
        stop();
      }
    },
    [stop],
  );
  useInFront(useCallback(() => stop, [stop]));

  return { playing, play, stop };
}
