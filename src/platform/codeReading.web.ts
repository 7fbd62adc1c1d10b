import { prepareZXingModule } from 'barcode-detector';
import decoderAddress from 'zxing-wasm/reader/zxing_reader.wasm';

/** Browsers without a decoder get ours, which the camera would otherwise fetch from somebody else's server. */
export function prepareCodeReading() {
  prepareZXingModule({ overrides: { locateFile: () => decoderAddress } });
}

export async function hasCamera(): Promise<boolean> {
  // Missing on pages that didn't come over a safe connection.
  const devices = await navigator.mediaDevices?.enumerateDevices().catch(() => []);
  return !!devices?.some(({ kind }) => kind === 'videoinput');
}
