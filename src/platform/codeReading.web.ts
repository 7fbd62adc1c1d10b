import { BarcodeDetector, prepareZXingModule } from 'barcode-detector';
import decoderAddress from 'zxing-wasm/reader/zxing_reader.wasm';

let decoder: Promise<void> | undefined;

/** Loads our own copy for browsers without a decoder: the camera would fetch one from a stranger's server. */
async function loadDecoder() {
  // Where the browser has a decoder, the library leaves it in place and needs nothing more.
  if ((globalThis as { BarcodeDetector?: unknown }).BarcodeDetector !== BarcodeDetector) return;
  const answer = await fetch(decoderAddress);
  if (!answer.ok) throw new Error(`The decoder was answered with ${answer.status}`);
  await prepareZXingModule({ overrides: { wasmBinary: await answer.arrayBuffer() }, fireImmediately: true });
}

/** Once loaded, the decoder also works without a connection. After a failure, the next call tries again. */
export function prepareCodeReading(): Promise<void> {
  decoder ??= loadDecoder().catch((failure: unknown) => {
    decoder = undefined;
    throw failure;
  });
  return decoder;
}

export async function hasCamera(): Promise<boolean> {
  // `mediaDevices` is missing on pages without https.
  const devices = await navigator.mediaDevices?.enumerateDevices().catch(() => []);
  return !!devices?.some(({ kind }) => kind === 'videoinput');
}
