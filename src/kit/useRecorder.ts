import { useCallback, useEffect, useRef, useState } from 'react';
import type { FilePart } from '../api/multipart';
import { logFailure } from '../config/log';
import { record, type Recording } from '../platform/sound';
import { useInFront } from './focus';
import { useLatest } from './useLatest';

export interface VoiceNote extends FilePart {
  seconds: number;
}

interface Attempt {
  began: number;
  /** Missing while the person is still asked for the microphone. */
  recording?: Recording;
}

interface Options {
  /** What was recorded, also when that ended because the person went on to another screen. */
  onRecorded: (note: VoiceNote) => void;
  onRefused: () => void;
  onFailed: () => void;
}

const secondsSince = (began: number) => Math.floor((Date.now() - began) / 1000);
/** 75 seconds are "1:15". */
export const formatSeconds = (seconds: number) =>
  `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`;

/**
 * Records one voice note at a time. The microphone goes off with the screen.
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
    const own: Attempt = { began: Date.now() };
    current.current = own;
    const isWanted = () => current.current === own;
    try {
      const recording = await record();
      if (!isWanted()) return void (await recording?.stop());
      if (recording) {
        Object.assign(own, { recording, began: Date.now() });
        return setSeconds(0);
      }
      latest.current.onRefused();
    } catch (error) {
      logFailure('Error starting recording:', error);
      if (isWanted()) latest.current.onFailed();
    }
    if (isWanted()) current.current = null;
  }, [latest]);

  const stop = useCallback(async (): Promise<VoiceNote | null> => {
    const own = current.current;
    current.current = null;
    setSeconds(null);
    if (!own?.recording) return null;
    const seconds = secondsSince(own.began);
    try {
      const file = await own.recording.stop();
      if (!file) return null;
      const note = { ...file, seconds };
      latest.current.onRecorded(note);
      return note;
    } catch (error) {
      logFailure('Error stopping recording:', error);
      return null;
    }
  }, [latest]);

  const isRecording = seconds !== null;
  useEffect(() => {
    if (!isRecording) return;
    const count = () => current.current && setSeconds(secondsSince(current.current.began));
    const timer = setInterval(count, 1000);
    return () => clearInterval(timer);
  }, [isRecording]);
  useInFront(useCallback(() => () => void stop(), [stop]));

  return { isRecording, seconds: seconds ?? 0, start, stop };
}
