import {
  AudioModule,
  createAudioPlayer,
  RecordingPresets,
  requestRecordingPermissionsAsync,
  setAudioModeAsync,
} from 'expo-audio';
import type { FilePart } from '@/api/multipart';

export interface Recording {
  /** Switches the microphone off and gives the recording, or null when there is no sound in it. */
  stop(): Promise<FilePart | null>;
}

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
  return {
    async stop() {
      try {
        // Android returns the file's address here, but only if it can be played; `recorder.uri` always has one.
        const ended = (await recorder.stop()) as unknown as { url?: string } | undefined;
        const uri = ended ? ended.url : recorder.uri;
        return uri ? { uri, name: 'audio.m4a', type: 'audio/m4a' } : null;
      } finally {
        await release();
      }
    },
  };
}

/** Plays a sound. `onEnd` is called when it is over, with an error if it can't be played. Returns how to stop it. */
export function playSound(uri: string, onEnd: (error?: string) => void): () => void {
  const player = createAudioPlayer(uri);
  const listener = player.addListener('playbackStatusUpdate', ({ didJustFinish, error }) => {
    if (didJustFinish || error) onEnd(error ?? undefined);
  });
  player.play();
  return () => {
    listener.remove();
    player.release(); // after `remove` Android would play on
  };
}
