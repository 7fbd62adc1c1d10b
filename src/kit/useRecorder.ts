import { useCallback, useEffect, useRef, useState } from 'react';
import type { FilePart } from '@/api/multipart';
import { logFailure } from '@/config/log';
import { record, type Recording } from '@/platform/sound';
import { useInFront } from './layout/focus';
import { useLatest } from './useLatest';

export interface VoiceNote extends FilePart {
  seconds: number;
}

interface Attempt {
  seconds: number;
  /** Undefined while the person is still being asked for access to the microphone. */
  recording?: Recording;
  /** Set once the recording was stopped: a phone takes a moment to write the file. */
  note?: Promise<VoiceNote | null>;
}

interface Options {
  /** Called with every recording, also with one that ended because the person left the screen. */
  onRecorded?: (note: VoiceNote) => void;
  onRefused: () => void;
  onFailed: () => void;
  /** Called when a recording was lost, because stopping it failed. */
  onLost?: () => void;
}

/** 75 seconds are "1:15". */
export const formatSeconds = (seconds: number) =>
  `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`;

async function finish(recording: Recording, seconds: number, onLost?: () => void): Promise<VoiceNote | null> {
  try {
    const file = await recording.stop();
    return file && { ...file, seconds };
  } catch (error) {
    logFailure('Error stopping recording:', error);
    onLost?.();
    return null;
  }
}

/**
 * Records one voice note at a time. Leaving the screen stops the recording.
 *
 *     const recorder = useRecorder({ onRecorded: setNote, onRefused: …, onFailed: … });
 *     {recorder.isRecording
 *       ? <Button title={formatSeconds(recorder.seconds)} onPress={recorder.stop} />
 *       : <Button title={t('record')} onPress={recorder.start} />}
 */
export function useRecorder(options: Options) {
  const latest = useLatest(options);
  const [seconds, setSeconds] = useState<number | null>(null);
  const current = useRef<Attempt | null>(null);

  const start = useCallback(async () => {
    if (current.current) return;
    const own: Attempt = { seconds: 0 };
    current.current = own;
    const isWanted = () => current.current === own;
    try {
      const recording = await record();
      if (!isWanted()) return void (await recording?.stop());
      if (recording) {
        own.recording = recording;
        return setSeconds(0);
      }
      latest.current.onRefused();
    } catch (error) {
      logFailure('Error starting recording:', error);
      if (isWanted()) latest.current.onFailed();
    }
    if (isWanted()) current.current = null;
  }, [latest]);

  /** Called twice, it returns the same note twice. */
  const stop = useCallback(async (): Promise<VoiceNote | null> => {
    const own = current.current;
    if (!own?.recording) {
      current.current = null;
      return null;
    }
    own.note ??= finish(own.recording, own.seconds, latest.current.onLost).then((note) => {
      current.current = null;
      setSeconds(null);
      if (note) latest.current.onRecorded?.(note);
      return note;
    });
    return own.note;
  }, [latest]);

  const isRecording = seconds !== null;
  useEffect(() => {
    if (!isRecording) return;
    // Counted, not read off the clock: while a phone's screen is off, neither this nor the recording goes on.
    const timer = setInterval(() => {
      const own = current.current;
      if (own && !own.note) setSeconds(++own.seconds);
    }, 1000);
    return () => clearInterval(timer);
  }, [isRecording]);
  useInFront(useCallback(() => () => void stop(), [stop]));

  return { isRecording, seconds: seconds ?? 0, start, stop };
}
