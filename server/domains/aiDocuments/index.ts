/*
 * Lets the administration list, upload and remove the assistant's documents. An upload is checked,
 * hashed and read in one call, then stored with a `readAt` slightly in the future; its status is
 * worked out from the clock at each response, so nothing has to update it later. A file that fails
 * the checks is not stored, while one whose text can't be read is kept with its error message.
 */
import { createHash } from 'node:crypto';
import { ADMINISTRATION, domain, fail, only, optional, readApart, text } from '../../domain';
import { documentTable, standingOf } from './records';

export { searchDocuments } from './search';

/**
 * The refusal below says "10 MB" in words, so the two have to change together.
 */
const LARGEST = 10 * 1024 * 1024;
/** In letters. No phone or computer has longer names. */
const LONGEST_NAME = 255;
/** How long a document counts as being read, as with a real assistant. */
const READING = 12_000;

export const aiDocuments = domain(({ store, clock }) => {
  const documents = store.table(documentTable);
  return {
    'GET /ai/documents': only(ADMINISTRATION, ({ user }) => ({
      documents: documents
        .of(user.propertyId)
        .reverse()
        .map((each) => standingOf(each, clock)),
    })),

    'POST /ai/documents/upload-file': only(ADMINISTRATION, async ({ user, body, fileToRead }) => {
      const file = fileToRead('file') ?? fail(400, 'Elige un documento.', 'NO_FILE');
      const { bytes, name, ending } = file;
      if (name.length > LONGEST_NAME) {
        fail(400, `El nombre del documento es demasiado largo: puede tener hasta ${LONGEST_NAME} letras.`, 'FILE_NAME');
      }
      if (bytes.length > LARGEST) fail(413, `«${name}» es demasiado grande: puede tener hasta 10 MB.`, 'TOO_LARGE');
      if (!['pdf', 'docx', 'txt'].includes(ending)) {
        fail(400, `«${name}» no se puede leer. Sube un PDF, DOCX, TXT o MD sin contraseña.`, 'FILE_TYPE');
      }
      const description = optional(body.description, text, 'descripción', 500);
      // The name counts, so the same content under another name is a separate document. The
      // description doesn't: sending the file again with a new one returns the stored document
      // unchanged.
      const print = createHash('sha256').update(name).update(bytes).digest('hex');
      // The same file again: the first response got lost, or somebody forgot that it is there already.
      const known = () => documents.of(user.propertyId).find((each) => each.print === print);
      // The lookup is repeated after the wait because the same file may have been stored
      // meanwhile. If the first lookup finds it, nothing is awaited, so the second does too and
      // `read` isn't needed.
      const read = known() ? undefined : await readApart('readDocument', file);
      const document =
        known() ??
        documents.add({
          ...read!,
          name,
          description,
          source: 'upload',
          fileSize: bytes.length,
          readAt: clock.iso(READING),
          print,
          addedBy: user._id,
          propertyId: user.propertyId,
        });
      return { document: standingOf(document, clock) };
    }),

    'DELETE /ai/documents/:id': only(ADMINISTRATION, ({ user, params }) => {
      if (documents.get(params.id)) documents.remove(documents.need(params.id, user));
    }),
  };
});
