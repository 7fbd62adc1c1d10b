import { BarcodeDetector, prepareZXingModule } from 'barcode-detector';
import decoderAddress from 'zxing-wasm/reader/zxing_reader.wasm';

let decoder: Promise<void> | undefined;

/** Browsers without a decoder get ours, which the camera would otherwise fetch from somebody else's server. */
async function loadDecoder() {
  // The library has put its own in the place of a missing one.
  if ((globalThis as { BarcodeDetector?: unknown }).BarcodeDetector !== BarcodeDetector) return;
  const answer = await fetch(decoderAddress);
  if (!answer.ok) throw new Error(`The decoder was answered with ${answer.status}`);
  await prepareZXingModule({ overrides: { wasmBinary: await answer.arrayBuffer() }, fireImmediately: true });
}

/** Once it is there it stays, also without a line. Fails when it can't be had; then another try may help. */
export function prepareCodeReading(): Promise<void> {
  decoder ??= loadDecoder().catch((failure: unknown) => {
    decoder = undefined;
    throw failure;
  });
  return decoder;
}

export async function hasCamera(): Promise<boolean> {
  // Missing on pages that didn't come over a safe connection.
  const devices = await navigator.mediaDevices?.enumerateDevices().catch(() => []);
  return !!devices?.some(({ kind }) => kind === 'videoinput');
}
