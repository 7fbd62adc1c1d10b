/*
 * Turns rows of cells into an Excel workbook held in one buffer. The rows become the sheet's XML,
 * the other parts are short texts that refer to each other by path and position, and all are
 * packed into an archive built byte by byte. Nothing is kept between calls.
 */
import { crc32 } from 'node:zlib';
import { DAY } from '../clock';
import type { Cell } from '../sheets';

/** A ZIP archive without compression. */
function zip(files: [name: string, text: string][]): Buffer {
  const entries: Buffer[] = [];
  const directory: Buffer[] = [];
  let place = 0;
  for (const [name, text] of files) {
    const content = Buffer.from(text);
    // An entry's own header and its record in the directory share these 26 bytes, so they are
    // filled once. The method field stays 0, which means stored uncompressed.
    const facts = Buffer.alloc(26);
    facts.writeUInt16LE(20, 0); // the version that reads it
    facts.writeUInt16LE(0x21, 8); // 1 January 1980
    facts.writeUInt32LE(crc32(content), 10);
    facts.writeUInt32LE(content.length, 14);
    facts.writeUInt32LE(content.length, 18);
    // The format wants bytes here, so names have to be ASCII.
    facts.writeUInt16LE(name.length, 22);
    const whereabouts = Buffer.alloc(14);
    whereabouts.writeUInt32LE(place, 10);
    directory.push(Buffer.from('PK\x01\x02\x14\0'), facts, whereabouts, Buffer.from(name));
    entries.push(Buffer.from('PK\x03\x04'), facts, Buffer.from(name), content);
    // Where the next entry starts: a name of 19 characters and 1000 bytes of content add 4 + 26 +
    // 19 + 1000 = 1049. After the loop, it is where the directory starts.
    place += 4 + facts.length + name.length + content.length;
  }
  const listed = Buffer.concat(directory);
  const end = Buffer.alloc(18);
  end.writeUInt16LE(files.length, 4);
  end.writeUInt16LE(files.length, 6);
  end.writeUInt32LE(listed.length, 8);
  end.writeUInt32LE(place, 12);
  return Buffer.concat([...entries, listed, Buffer.from('PK\x05\x06'), end]);
}

const OFFICE = 'http://schemas.openxmlformats.org';
const TYPES = 'application/vnd.openxmlformats-officedocument.spreadsheetml';

/** One XML file of the workbook: its root element, with its namespace and content. */
const part = (name: string, space: string, content: string) =>
  `<?xml version="1.0" encoding="UTF-8" standalone="yes"?><${name} xmlns="${OFFICE}/${space}">${content}</${name}>`;

const links = (...targets: [kind: string, target: string][]) =>
  part(
    'Relationships',
    'package/2006/relationships',
    targets
      .map(
        ([kind, target], at) =>
          `<Relationship Id="r${at + 1}" Type="${OFFICE}/officeDocument/2006/relationships/${kind}" Target="${target}"/>`,
      )
      .join(''),
  );

function cellOf(cell: Cell, place: string): string {
  // Empty cells can be left out because the others carry their own place. A 0 is still written.
  if (cell === null || cell === '') return '';
  if (typeof cell === 'number') return `<c r="${place}"><v>${cell}</v></c>`;
  // Days are counted from the end of 1899.
  if (/^\d{4}-\d\d-\d\d$/.test(String(cell))) {
    // A date alone is read as midnight UTC, so the day is a whole number in any time zone:
    // 2026-03-11 gives 20523 + 25569 = 46092.
    return `<c r="${place}" s="1"><v>${Date.parse(String(cell)) / DAY + 25_569}</v></c>`;
  }
  // A single pass, so the & that a replacement brings in isn't escaped again.
  const text = String(cell).replace(/[&<>]/g, (sign) => `&#${sign.charCodeAt(0)};`);
  return `<c r="${place}" t="inlineStr"><is><t>${text}</t></is></c>`;
}

/** An Excel file (.xlsx) of one sheet with up to 26 columns. Texts like "2026-03-11" become days. */
export function spreadsheet(rows: readonly Cell[][]): Buffer {
  const sheet = rows.map((cells, row) => {
    // The third cell of the second row gets the place C2.
    const line = cells.map((cell, column) => cellOf(cell, `${String.fromCharCode(65 + column)}${row + 1}`));
    return `<row r="${row + 1}">${line.join('')}</row>`;
  });
  const main = 'spreadsheetml/2006/main';
  const kinds = [
    ['workbook', 'sheet.main'],
    ['styles', 'styles'],
    ['sheet', 'worksheet'],
  ].map(([name, kind]) => `<Override PartName="/xl/${name}.xml" ContentType="${TYPES}.${kind}+xml"/>`);
  const xml = '<Default Extension="xml" ContentType="application/xml"/>';
  const rels = '<Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/>';
  // `links` numbers its targets from r1, so the worksheet has to stay first in
  // xl/_rels/workbook.xml.rels.
  const workbook = `<sheets><sheet name="Hoja1" sheetId="1" r:id="r1" xmlns:r="${OFFICE}/officeDocument/2006/relationships"/></sheets>`;
  // Cells choose from `cellXfs` by position, counted from 0: s="1" is the second entry, the one
  // with the date format.
  const styles = [
    '<fonts count="1"><font/></fonts>',
    '<fills count="1"><fill/></fills>',
    '<borders count="1"><border/></borders>',
    '<cellStyleXfs count="1"><xf/></cellStyleXfs>',
    '<cellXfs count="2"><xf/><xf numFmtId="14" applyNumberFormat="1"/></cellXfs>',
  ];
  return zip([
    ['[Content_Types].xml', part('Types', 'package/2006/content-types', [rels, xml, ...kinds].join(''))],
    ['_rels/.rels', links(['officeDocument', 'xl/workbook.xml'])],
    ['xl/workbook.xml', part('workbook', main, workbook)],
    ['xl/_rels/workbook.xml.rels', links(['worksheet', 'sheet.xml'], ['styles', 'styles.xml'])],
    ['xl/styles.xml', part('styleSheet', main, styles.join(''))],
    ['xl/sheet.xml', part('worksheet', main, `<sheetData>${sheet.join('')}</sheetData>`)],
  ]);
}
