import { logFailure } from '@/config/log';

export interface IdentityDocument {
  name: string;
  document: string;
  /** No name could be read, or letters of it are lost. */
  nameIsDefault: boolean;
  /** The document number is a piece of the barcode's text, not one of its fields. */
  documentIsRaw?: boolean;
}

const DOCUMENT_NUMBER = /^[A-Z0-9]{0,4}-\d{1,3}-\d{1,6}$/i;

/**
 * What the barcode of an identity card or a driving licence says. `strict`: nothing unless it has the form of one.
 */
export function parseLicenseData(text: string, strict = false, defaultName = 'Visitante'): IdentityDocument | null {
  try {
    const found = readIdentityCard(text, defaultName) ?? readDrivingLicence(text, defaultName);
    if (found || strict || text.length <= 5) return found;
    return { name: defaultName, document: text.slice(0, 30).trim(), nameIsDefault: true, documentIsRaw: true };
  } catch (error) {
    logFailure('Error parsing license:', error);
    return null;
  }
}

/** The national card: fields between "|", found by the one that looks like a document number. */
function readIdentityCard(text: string, defaultName: string): IdentityDocument | null {
  if (!text.includes('|')) return null;
  const fields = text.split('|').map((field) => field.trim());
  const at = fields.findIndex((field) => DOCUMENT_NUMBER.test(field));
  if (at < 0) return null;

  const names = at === 0 ? fields.slice(1, 3) : fields.slice(at + 2, at + 4);
  const name = names.map((part) => toTitleCase(restoreLetters(part).replaceAll('_', ' ')).trim()).join(' ');
  return { ...named(name, defaultName), document: fields[at] };
}

/** The American standard for driving licences (AAMVA): one element a line, each behind its three letters. */
function readDrivingLicence(text: string, defaultName: string): IdentityDocument | null {
  let [family, given, number] = ['', '', ''];
  for (const line of text.split(/[\r\n]+/)) {
    const value = line.slice(3).trim();
    if (line.startsWith('DCS')) family = value;
    else if (line.startsWith('DCT') || line.startsWith('DAC')) given = value;
    else if (line.startsWith('DAQ')) number = value;
  }
  if (!family && !given && !number) return null;
  return {
    ...named(restoreLetters(`${given} ${family}`), defaultName),
    document: number || text.slice(0, 20),
    documentIsRaw: !number,
  };
}

function named(read: string, defaultName: string) {
  const name = read.trim();
  return { name: name || defaultName, nameIsDefault: !name || name.includes('\ufffd') };
}

const toTitleCase = (text: string) => text.toLowerCase().replace(/(^|\s)\S/g, (letter) => letter.toUpperCase());

/** These barcodes don't say which alphabet their bytes are in, and a decoder that guesses wrong turns "Ñ" into these. */
const MISREAD: Record<string, string[]> = {
  Á: ['Ã\u0081', '┴'],
  É: ['Ã\u0089', 'Ã‰', '╔'],
  Í: ['Ã\u008d', '═'],
  Ó: ['Ã\u0093', 'Ã“', '╙'],
  Ú: ['Ã\u009a', 'Ãš', '┌'],
  Ü: ['Ã\u009c', 'Ãœ', '▄'],
  Ñ: ['Ã\u0091', 'Ã‘', '╤', '¥'],
  á: ['Ã¡'],
  é: ['Ã©'],
  í: ['Ã\u00ad'],
  ó: ['Ã³'],
  ú: ['Ãº'],
  ü: ['Ã¼'],
  ñ: ['Ã±'],
};
const LETTERS = new Map(Object.entries(MISREAD).flatMap(([letter, forms]) => forms.map((form) => [form, letter])));
const MISREAD_FORMS = new RegExp([...LETTERS.keys()].join('|'), 'g');

const restoreLetters = (text: string) => text.replace(MISREAD_FORMS, (form) => LETTERS.get(form) ?? form);
