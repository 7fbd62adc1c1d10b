import { fail, Failure } from './input';
import { readApart } from './reading';
import type { FileToRead } from './uploads';

/** A date comes as its day key, "2026-03-11": spreadsheets have no time zones. */
export type Cell = string | number | boolean | null;

/** Some 100,000 rows. */
const LARGEST = 10 * 1024 * 1024;

/** The rows of a workbook's first sheet. Any other file is refused, with what to do about it. */
export async function readSheet(file: FileToRead | undefined): Promise<Cell[][]> {
  if (!file) return fail(400, 'Elige el archivo de Excel.', 'NO_FILE');
  const { bytes, name, ending } = file;
  if (ending === 'xls') {
    return fail(400, `«${name}» es de un Excel antiguo (.xls). Guárdalo como .xlsx y súbelo de nuevo.`, 'FILE_TYPE');
  }
  if (ending !== 'xlsx')
    return fail(400, `«${name}» no es un archivo de Excel (.xlsx), o tiene contraseña.`, 'FILE_TYPE');
  if (bytes.length > LARGEST) return fail(413, `«${name}» es demasiado grande: puede tener hasta 10 MB.`, 'TOO_LARGE');
  try {
    return await readApart('readRows', file);
  } catch (error) {
    if (error instanceof Failure) throw error;
    return fail(400, `«${name}» está dañado: no se puede leer.`, 'FILE_TYPE');
  }
}

const keyOf = (cell: Cell | undefined) => cellText(cell).toLowerCase();

/** The column headings are looked for in so many rows: a title may stand above them. */
const HEAD_WITHIN = 20;

/**
 * The rows below a sheet's column headings, wherever those are; 400 with the names of needed columns that are missing.
 * `row` is the row's number in the spreadsheet, for messages about it.
 */
export function rowsUnder<N extends string, M extends string = never>(
  rows: readonly Cell[][],
  needed: readonly N[],
  others: readonly M[] = [],
) {
  const missingIn = (row: Cell[]) => {
    const found = new Set(row.map(keyOf));
    return needed.filter((name) => !found.has(keyOf(name)));
  };
  const heads = rows.slice(0, HEAD_WITHIN).map((row, at) => ({ at, row, missing: missingIn(row) }));
  const [head] = heads.sort((a, b) => a.missing.length - b.missing.length);
  const missing = head?.missing ?? needed;
  if (missing.length) fail(400, `Al archivo le faltan estas columnas: ${missing.join(', ')}.`, 'FOREIGN_SHEET');

  const names = [...needed, ...others];
  const places = names.map((name) => head.row.findIndex((cell) => keyOf(cell) === keyOf(name)));
  return rows.slice(head.at + 1).map((row, at) => ({
    row: head.at + 2 + at,
    cells: Object.fromEntries(names.map((name, index) => [name, row[places[index]] ?? null])) as Record<N | M, Cell>,
  }));
}

/** A cell as text, trimmed; the empty text for an empty one. */
export const cellText = (cell: Cell | undefined) => String(cell ?? '').trim();
