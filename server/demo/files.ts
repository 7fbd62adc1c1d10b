import { readFileSync } from 'node:fs';
import path from 'node:path';
import { deflateSync, crc32 } from 'node:zlib';

/** A file that lies beside this one, wherever the server was started. */
export const sample = (name: string) => readFileSync(path.join(__dirname, name));

type Colour = readonly [red: number, green: number, blue: number];

/** A PNG for demo records. `colourAt` gets positions from 0 to 1 and returns red, green and blue from 0 to 255. */
export function picture(width: number, height: number, colourAt: (x: number, y: number) => Colour): Buffer {
  const rows = Buffer.alloc(height * (1 + width * 3));
  for (let y = 0, at = 0; y < height; y++) {
    at++; // each row begins with its filter: none
    for (let x = 0; x < width; x++) for (const part of colourAt(x / width, y / height)) rows[at++] = part;
  }
  const chunk = (name: string, content: Buffer) => {
    const named = Buffer.concat([Buffer.from(name), content]);
    const [length, sum] = [Buffer.alloc(4), Buffer.alloc(4)];
    length.writeUInt32BE(content.length);
    sum.writeUInt32BE(crc32(named));
    return Buffer.concat([length, named, sum]);
  };
  const head = Buffer.from([0, 0, 0, 0, 0, 0, 0, 0, 8, 2, 0, 0, 0]); // 8 bits each of red, green and blue
  head.writeUInt32BE(width);
  head.writeUInt32BE(height, 4);
  const start = Buffer.from('\x89PNG\r\n\x1a\n', 'latin1');
  return Buffer.concat([start, chunk('IHDR', head), chunk('IDAT', deflateSync(rows)), chunk('IEND', Buffer.alloc(0))]);
}

interface Shape {
  /** A disc's centre, or the two ends of a bar. */
  at: readonly [x: number, y: number, x2?: number, y2?: number];
  /** The disc's radius, or half the bar's width. */
  reach: number;
  colour: Colour;
}

/** A simple picture of bars and discs, drawn in this order. Positions go from 0 to 4 across and from 0 to 3 down. */
export function drawing(ground: Colour, shapes: readonly Shape[], height = 180): Buffer {
  const above = shapes
    .map(({ at: [x1, y1, x2 = x1, y2 = y1], reach, colour }) => {
      const [dx, dy] = [x2 - x1, y2 - y1];
      const length = dx * dx + dy * dy || 1;
      const [left, right] = [Math.min(x1, x2) - reach, Math.max(x1, x2) + reach];
      const [top, bottom] = [Math.min(y1, y2) - reach, Math.max(y1, y2) + reach];
      const covers = (x: number, y: number) => {
        if (x < left || x > right || y < top || y > bottom) return false;
        const along = Math.min(1, Math.max(0, ((x - x1) * dx + (y - y1) * dy) / length));
        return (x - x1 - along * dx) ** 2 + (y - y1 - along * dy) ** 2 <= reach * reach;
      };
      return { colour, covers };
    })
    .reverse();
  return picture(
    (height * 4) / 3,
    height,
    (x, y) => above.find(({ covers }) => covers(x * 4, y * 3))?.colour ?? ground,
  );
}

/** A PDF of one page with a line of plain letters on it. */
export function document(line: string): Buffer {
  const text = `BT /F1 20 Tf 60 760 Td (${line.replace(/[\\()]/g, '\\$&')}) Tj ET`;
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 612 842] /Contents 4 0 R /Resources << /Font << /F1 5 0 R >> >> >>',
    `<< /Length ${text.length} >>\nstream\n${text}\nendstream`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding >>',
  ];
  let file = '%PDF-1.4\n';
  const places = objects.map((object, at) => {
    const place = file.length;
    file += `${at + 1} 0 obj\n${object}\nendobj\n`;
    return `${String(place).padStart(10, '0')} 00000 n \n`;
  });
  const table = `xref\n0 6\n0000000000 65535 f \n${places.join('')}`;
  return Buffer.from(`${file}${table}trailer\n<< /Size 6 /Root 1 0 R >>\nstartxref\n${file.length}\n%%EOF\n`, 'latin1');
}
