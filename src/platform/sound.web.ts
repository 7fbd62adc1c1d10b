/*
 * Records and plays sound with the browser's own MediaRecorder and Audio. A recording gathers its
 * chunks in memory; stopping it releases the microphone, waits for the recorder's last event and
 * joins the chunks into a blob with an address of its own.
 */
import type { Recording } from './sound';

/** Safari and new Chromes record what phones play too; the others WebM, whatever the file would be called. */
const FORMATS = [
  { type: 'audio/mp4', name: 'audio.m4a' },
  { type: 'audio/webm', name: 'audio.webm' },
  { type: 'audio/ogg', name: 'audio.ogg' },
];

export async function record(): Promise<Recording | null> {
  let microphone: MediaStream;
  try {
    microphone = await navigator.mediaDevices.getUserMedia({ audio: true });
  } catch (error) {
    // A refusal becomes null; other failures, such as a missing microphone, are thrown to the
    // caller.
    if ((error as Error).name === 'NotAllowedError') return null;
    throw error;
  }
  const switchOff = () => microphone.getTracks().forEach((track) => track.stop());
  try {
    const { type, name } = FORMATS.find((format) => MediaRecorder.isTypeSupported(format.type)) ?? FORMATS[1];
    const recorder = new MediaRecorder(microphone, { mimeType: type });
    const parts: Blob[] = [];
    recorder.addEventListener('dataavailable', ({ data }) => parts.push(data));
    // Listened for before the start, so it is also caught when the recorder ends before `stop` is
    // called. The last chunk comes ahead of this event.
    const ended = new Promise((resolve) => recorder.addEventListener('stop', resolve));
    recorder.start();
    return {
      async stop() {
        if (recorder.state !== 'inactive') recorder.stop(); // it ends by itself when the microphone is unplugged
        switchOff();
        await ended;
        const sound = new Blob(parts, { type });
        return sound.size ? { uri: URL.createObjectURL(sound), name, type } : null;
      },
    };
  } catch (error) {
    switchOff();
    throw error;
  }
}

export function playSound(uri: string, onEnd: (error?: string) => void): () => void {
  const player = new Audio(uri);
  player.addEventListener('ended', () => onEnd());
  player.play().catch((error: Error) => {
    if (error.name !== 'AbortError') onEnd(error.message); // stopped before it had begun
  });
  // Pausing before playback has begun rejects `play()` with an AbortError, which is why that one
  // is ignored above.
  return () => player.pause();
}
