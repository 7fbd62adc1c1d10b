import {
  AudioModule,
  createAudioPlayer,
  RecordingPresets,
  requestRecordingPermissionsAsync,
  setAudioModeAsync,
} from 'expo-audio';
import type { FilePart } from '../api/multipart';

export interface Recording {
  /** Switches the microphone off, and gives what was recorded: nothing when there is no sound in it. */
  stop(): Promise<FilePart | null>;
}

/** A phone's recorder that is stopped sooner has written a file that nothing plays. */
const SHORTEST = 500;

/** Starts recording; null when the person doesn't allow it. */
export async function record(): Promise<Recording | null> {
  const { granted } = await requestRecordingPermissionsAsync();
  if (!granted) return null;
  const preset = RecordingPresets.HIGH_QUALITY;
  const recorder = new AudioModule.AudioRecorder({ ...preset, ...preset.android });
  const release = async () => {
    recorder.release();
    await setAudioModeAsync({ allowsRecording: false });
  };
  try {
    await setAudioModeAsync({ allowsRecording: true, playsInSilentMode: true });
    await recorder.prepareToRecordAsync();
    recorder.record();
  } catch (error) {
    await release();
    throw error;
  }
  const began = Date.now();
  return {
    async stop() {
      try {
        const isTooShort = Date.now() - began < SHORTEST;
        await recorder.stop();
        const { uri } = recorder;
        return uri && !isTooShort ? { uri, name: 'audio.m4a', type: 'audio/m4a' } : null;
      } finally {
        await release();
      }
    },
  };
}

/** Plays a sound. `onEnd` tells that it is over, also when it can't be played; what comes back stops it before. */
export function playSound(uri: string, onEnd: (error?: string) => void): () => void {
  const player = createAudioPlayer(uri);
  player.addListener('playbackStatusUpdate', ({ didJustFinish, error }) => {
    if (didJustFinish || error) onEnd(error ?? undefined);
  });
  player.play();
  return () => player.remove();
}
