import {
  AudioModule,
  createAudioPlayer,
  RecordingPresets,
  requestRecordingPermissionsAsync,
  setAudioModeAsync,
} from 'expo-audio';
import type { FilePart } from '@/api/multipart';

export interface Recording {
  /** Switches the microphone off, and gives what was recorded: nothing when there is no sound in it. */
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
        // Android names the file here only when it can be played, which its types don't tell; `recorder.uri` always does.
        const ended = (await recorder.stop()) as unknown as { url?: string } | undefined;
        const uri = ended ? ended.url : recorder.uri;
        return uri ? { uri, name: 'audio.m4a', type: 'audio/m4a' } : null;
      } finally {
        await release();
      }
    },
  };
}

/** Plays a sound. `onEnd` tells that it is over, also when it can't be played; what comes back stops it before. */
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
