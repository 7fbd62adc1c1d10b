import { formFile } from '@/platform/formFile';

/** A file on the device, as a form sends it. */
export interface FilePart {
  uri: string;
  name: string;
  type: string;
  /** When it was last saved, where the system tells. It isn't sent. */
  lastModified?: number;
}

/** A picked file: not every picker tells a name and a type. */
export interface PickedFile {
  uri: string;
  name?: string | null;
  type?: string | null;
  lastModified?: number;
}

type Value = string | number | boolean | FilePart | null | undefined;

/**
 * The body of a call that carries files: `new Multipart({ name, tags, image })`, in that order. A list becomes one
 * part per item; what is absent or null is left out.
 */
export class Multipart {
  readonly parts: [name: string, value: string | FilePart][] = [];

  constructor(values: Record<string, Value | readonly Value[]> = {}) {
    for (const [name, value] of Object.entries(values)) {
      for (const item of Array.isArray(value) ? (value as Value[]) : [value as Value]) this.append(name, item);
    }
  }

  append(name: string, value: Value): this {
    if (value === undefined || value === null) return this;
    // Only what a form needs: a picked file has more members.
    const part = typeof value === 'object' ? { uri: value.uri, name: value.name, type: value.type } : String(value);
    this.parts.push([name, part]);
    return this;
  }

  async toFormData(): Promise<FormData> {
    const form = new FormData();
    for (const [name, value] of this.parts) {
      form.append(name, typeof value === 'string' ? value : await formFile(value));
    }
    return form;
  }
}

/** Adds a picked file, with a name and a type for what the picker didn't tell. */
export const appendUpload = (
  form: Multipart,
  part: string,
  file: PickedFile,
  defaultName: string,
  defaultType = 'image/jpeg',
): Multipart => form.append(part, { uri: file.uri, name: file.name || defaultName, type: file.type || defaultType });

/** A scanned document. It is sent as a PDF or a PNG, whatever type the picker names. */
export interface ProofFile {
  uri: string;
  fileType: 'pdf' | 'image';
}

export const proofPart = ({ uri, fileType }: ProofFile, name: string): FilePart =>
  fileType === 'pdf'
    ? { uri, name: `${name}.pdf`, type: 'application/pdf' }
    : { uri, name: `${name}.png`, type: 'image/png' };

/** Spreadsheets are sent as .xlsx files, whatever type the picker names. */
export const spreadsheetPart = (uri: string, name: string): FilePart => ({
  uri,
  name,
  type: 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
});

/** Adds a message's attachments. */
export function appendMedia(form: Multipart, files: readonly FilePart[] = []): Multipart {
  files.forEach((file) => form.append('media', file));
  return form;
}

/** A message is sent as JSON, and as a form once it has attachments; then its text may be empty. */
export function messageBody(textName: string, text: string, files: readonly FilePart[] = []) {
  return files.length ? appendMedia(new Multipart({ [textName]: text || undefined }), files) : { [textName]: text };
}
