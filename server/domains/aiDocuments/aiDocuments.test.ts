/** @jest-environment node */
import { strToU8, zipSync } from 'fflate';
import { startServer, type LocalServer } from '../../app';
import { searchDocuments } from '.';

/**
 * One server serves the whole set, so a document that a test uploads and doesn't delete can still
 * be found by the tests after it.
 */
let server: LocalServer;
beforeAll(async () => void (server = await startServer()));
afterAll(() => server.close());

/**
 * Longer than the 12 seconds that an upload counts as being read, so one step of this size settles
 * its status.
 */
const MINUTE = 60_000;
const upload = (name: string, content: string | Uint8Array<ArrayBuffer>) => {
  const form = new FormData();
  form.append('file', new File([content], name));
  return server.as('admin').post('/ai/documents/upload-file', form);
};
const standing = async (name: string) => {
  const { documents } = await server.as('admin').get('/ai/documents');
  return documents.filter((each: { name: string }) => each.name === name);
};
/**
 * Gives one name per passage found: a document with two matching passages would be listed twice,
 * so the exact lists below also check how many passages matched.
 */
const sources = (question: string) =>
  searchDocuments(server.store, server.clock, server.building._id, question).map(({ documentName }) => documentName);

/**
 * The smallest archive that the Word reader accepts, as it looks for this one entry. The words go
 * in as raw XML, which lets a case contain an entity such as `&amp;`.
 */
const word = (words: string) =>
  zipSync({ 'word/document.xml': strToU8(`<w:p><w:r><w:t>${words}</w:t></w:r></w:p>`) }) as Uint8Array<ArrayBuffer>;

test.each([
  ['Bodegas.docx', word('Las bodegas &amp; trasteros se alquilan por semestre.'), '¿Se alquilan bodegas?'],
  ['Huerto.md', '# Huerto\n\nEl huerto se riega de noche.', '¿Quién riega el huerto?'],
])('%s is read, and answers from then on until it is removed', async (name, content, question) => {
  const { document } = await upload(name, content);
  expect(document.status).toBe('pending');
  expect(sources(question)).toEqual([]);
  await upload(name, content); // the first answer got lost
  server.clock.move(MINUTE);
  // A list of exactly one, with the first id: the second upload returned the stored document and
  // added none.
  expect(await standing(name)).toEqual([expect.objectContaining({ status: 'indexed', _id: document._id })]);
  expect(sources(question)).toEqual([name]);

  await server.as('admin').delete(`/ai/documents/${document._id}`);
  // Deleting an id that is already gone must succeed quietly, as a repeated call would.
  await server.as('admin').delete(`/ai/documents/${document._id}`);
  expect(sources(question)).toEqual([]);
});

test('of a text whose lines break at the page’s edge, the paragraph that answers is quoted, under its heading', async () => {
  const lines = [
    'Reglamento del salón\nLimpieza\nEl salón se entrega barrido y con las sillas en su lugar, como estaba cuando se',
    'recibió de la garita.\nNiños\nLos niños entran al salón con un adulto.\nMantel\nEl mantel se lava en casa.\n',
  ].join('\n');
  // In latin1 the accented letters aren't valid UTF-8, so this also takes the reader through its
  // fallback. The 200 repetitions make a paragraph of some 3,200 letters without any full stop.
  await upload('Salón.txt', new Uint8Array(Buffer.from(lines + 'Sin punto final '.repeat(200), 'latin1')));
  server.clock.move(MINUTE);
  const quoted = (question: string) =>
    searchDocuments(server.store, server.clock, server.building._id, question)[0]?.text;
  expect(quoted('¿Los niños pueden entrar al salón?')).toBe('Niños\nLos niños entran al salón con un adulto.');
  expect(quoted('¿Hay que dejar barrido el salón?')).toMatch(
    /^Limpieza\nEl salón .* cuando se recibió de la garita\.$/,
  );
  // With no sentence to split at, the long paragraph is cut at spaces into pieces of up to 600
  // letters, and the heading above it is added to each.
  expect(quoted('¿Y el punto final?').length).toBeLessThan(700);
});

test('what cannot be read says why', async () => {
  // It starts like a zip archive but can't be unpacked. Such an upload is accepted and stored with
  // an error, unlike the two refused at the end.
  await upload('Roto.docx', 'PK\x03\x04 word/document.xml');
  // These are 40,000 paragraphs, over the limit of 30,000, although the text stays far below the
  // limit of 2,000,000 letters.
  await upload('Lista.txt', 'Sí.\n\n'.repeat(40_000));
  server.clock.move(MINUTE);
  for (const [name, why] of [
    ['Roto.docx', 'dañado'],
    ['Lista.txt', 'demasiado largo'],
  ]) {
    expect(await standing(name)).toMatchObject([{ status: 'error', errorMessage: expect.stringContaining(why) }]);
  }
  await expect(upload('Foto.png', '\x89PNG\r\n\x1a\n')).rejects.toMatchObject({
    data: { code: 'FILE_TYPE', error: expect.stringContaining('Foto.png') },
  });
  // 252 letters and ".txt" make 256, one more than a name may have.
  await expect(upload(`${'a'.repeat(252)}.txt`, 'Hola.')).rejects.toMatchObject({ code: 'FILE_NAME' });
});

// These run against the demo documents. In the second case "reglamento" is in the document's name,
// so each of its passages has half of the question's words, below the 0.6 needed; the paragraph on
// pets has both. "hola" leaves no word to search for.
test.each([
  ['¿A qué hora puedo mudarme?', ['Reglamento de copropiedad.pdf']],
  ['¿Qué dice el reglamento sobre mascotas?', ['Reglamento de copropiedad.pdf']],
  ['¿Dónde boto el vidrio?', ['Basura y reciclaje']],
  ['¿Puedo instalar un toldo en el balcón?', []],
  ['hola', []],
])('%s: %j', (question, names) => expect(sources(question)).toEqual(names));

test('only the administration sees and changes them', async () => {
  for (const person of ['owner', 'board', 'guard'] as const) {
    await expect(server.as(person).get('/ai/documents')).rejects.toMatchObject({ status: 403 });
  }
});
