/*
 * Shows codes to the scanner in two ways: `scan` hands a code to a function in the page, while
 * `cameraSeeing` draws a QR code into a video file that Chromium plays as its camera.
 */
import { rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import QRCode from 'qrcode';

const [WIDTH, HEIGHT, DOT] = [640, 480, 10];
const [BLACK, WHITE, NO_COLOUR] = [16, 235, 128];

/** What the scanner's camera would read. */
export async function scan(page: Page, text: string, type = 'qr') {
  // This button shows that the scanner is open; only then is the code fed.
  await page.getByRole('button', { name: 'Ingreso manual' }).waitFor();
  await page.evaluate((code) => (globalThis as unknown as { feedCode(code: object): void }).feedCode(code), {
    type,
    text,
  });
}

/** Chromium's arguments for a camera that somebody holds this QR code before. */
export function cameraSeeing(code: string): string[] {
  const { size, data } = QRCode.create(code).modules;
  // Centres the code: 21 modules take 210 pixels, which leaves 215 on the left and 135 above. The
  // white around it is the margin that readers need.
  const [left, top] = [WIDTH - size * DOT, HEIGHT - size * DOT].map((free) => free >> 1);
  const light = Buffer.alloc(WIDTH * HEIGHT, WHITE);
  for (let at = 0; at < (size * DOT) ** 2; at++) {
    const [x, y] = [at % (size * DOT), Math.floor(at / (size * DOT))];
    if (data[Math.floor(y / DOT) * size + Math.floor(x / DOT)]) light[(top + y) * WIDTH + left + x] = BLACK;
  }
  // A frame has one brightness byte per pixel, then two colour planes of a quarter each, together
  // half as many.
  const frame = Buffer.concat([Buffer.from('FRAME\n'), light, Buffer.alloc((WIDTH * HEIGHT) / 2, NO_COLOUR)]);
  const file = join(tmpdir(), `camera-${process.pid}.y4m`);
  writeFileSync(file, Buffer.concat([Buffer.from(`YUV4MPEG2 W${WIDTH} H${HEIGHT} F10:1\n`), frame, frame]));
  // The file has to outlast this call, as the browser reads it later; the process id keeps
  // parallel runs apart.
  process.once('exit', () => rmSync(file, { force: true }));
  return [
    '--use-fake-device-for-media-stream',
    '--use-fake-ui-for-media-stream',
    `--use-file-for-fake-video-capture=${file}`,
  ];
}
