/** @jest-environment node */
import axios from 'axios';
import { startServer, type LocalServer } from './app';
import { assemblyTable, isOver } from './domains/assembly';
import { listingTable } from './domains/broker/records';
import { spaceTable } from './domains/spaces';

let server: LocalServer;
// All tests here share this one server and its records, and they run in file order, so what one
// changes stays for the next: an account deleted in one test is gone for those below it. `void`
// drops the assigned server, so the hook returns nothing.
beforeAll(async () => void (server = await startServer()));
afterAll(() => server.close());

/**
 * With latin1 each character becomes one byte, so `\x89` stays the single byte that `judge`
 * compares; UTF-8 would turn it into two. Only the first eight bytes are the signature, so the
 * text behind them doesn't matter.
 */
const PNG = Buffer.from('\x89PNG\r\n\x1a\n and so on', 'latin1');
/**
 * Axios rejects on a 404, so a bare `await fetchFile(url)` is itself the check that a file still
 * opens.
 */
const fetchFile = (url: string) => axios.get(server.url + url, { responseType: 'text' });

// Columns: title, bytes, file name, claimed type, then the expected disposition and type.
// `<script>1</script>` matches no signature, so `judge` calls it text under
// `application/octet-stream`; that kind isn't in `SHOWN`, hence the download.
test.each([
  ['a picture opens in place', PNG, 'casa.png', 'image/png', 'inline', 'image/png'],
  [
    'so does a PDF, whatever it claims to be',
    Buffer.from('%PDF-1.7'),
    'acta.html',
    'text/html',
    'inline',
    'application/pdf',
  ],
  [
    'a page that claims to be a picture downloads',
    Buffer.from('<script>1</script>'),
    'a.png',
    'image/png',
    'attachment',
    'application/octet-stream',
  ],
  [
    'an SVG downloads, since it can run as the app',
    Buffer.from('<svg/>'),
    'a.svg',
    'image/svg+xml',
    'attachment',
    'application/octet-stream',
  ],
])('%s', async (_, bytes, name, claimed, place, type) => {
  const { headers } = await fetchFile(server.uploads.keep(bytes, name, claimed).url);
  expect(headers['content-type']).toBe(type);
  expect(headers['content-disposition']).toMatch(new RegExp(`^${place};`));
  expect(headers['x-content-type-options']).toBe('nosniff');
});

// Each sample holds just enough for `judge`: in `....ftypM4A ` bytes 4 to 7 say `ftyp` and 8 to 11
// are the brand. WebM begins alike for sound and video, so there the claimed `audio/` decides. The
// zeros in the old spreadsheet spell `Workbook` in UTF-16LE.
test.each([
  ['a voice note from a phone', '....ftypM4A ', 'audio/m4a', 'audio/mp4'],
  ['one from a browser, which records WebM whatever the file is called', '\x1aE\xdf\xa3', 'audio/m4a', 'audio/webm'],
  [
    'a Word document',
    'PK\x03\x04 word/document.xml',
    '',
    'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
  ],
  [
    'a spreadsheet',
    'PK\x03\x04 xl/workbook.xml',
    '',
    'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
  ],
  [
    'an old spreadsheet that claims to be a new one',
    '\xd0\xcf\x11\xe0 W\0o\0r\0k\0b\0o\0o\0k\0',
    'text/csv',
    'application/vnd.ms-excel',
  ],
  ['a table as text', 'Unidad;Año\r\n12B;2027', 'text/csv', 'text/csv'],
])('%s is known by its bytes', (_, bytes, claimed, type) => {
  // This is the type in the record, not the one served. They differ for the table as text: the
  // record keeps the claimed `text/csv`, while `serve` would send `application/octet-stream`.
  expect(server.uploads.keep(Buffer.from(bytes, 'latin1'), 'archivo', claimed).mimetype).toBe(type);
});

test('only the address of a file kept here is taken back', () => {
  const { url } = server.uploads.keep(PNG, 'casa.png');
  expect(server.uploads.own(url)).toBe(url);
  // The second has the right prefix but names no stored file; the third contains a real address,
  // but not at its start.
  for (const other of ['https://example.com/casa.png', '/api/uploads/other.png', `https://example.com${url}`, null]) {
    expect(() => server.uploads.own(other)).toThrow('Revisa este dato');
  }
});

test('a picture is downloaded under the name asked for', async () => {
  const { url } = server.uploads.keep(PNG, 'casa.png');
  const { headers } = await fetchFile(`${url}?download=1&name=Sal%C3%B3n.png`);
  // The query arrives decoded as `Salón.png`, and `serve` encodes it again. Without `download=1` a
  // picture would come as `inline`.
  expect(headers['content-disposition']).toBe("attachment; filename*=UTF-8''Sal%C3%B3n.png");
});

test("a form keeps accents in file names, a browser's and a phone's, and a picture must be one", async () => {
  // `nameOf` decodes the second name and leaves the first alone, since it has no percent sign.
  // Both end up the same, with the brackets as `%28` and `%29`, which `encodeURIComponent` alone
  // would leave as they are.
  for (const name of ['Añoranza (2).png', 'A%C3%B1oranza%20(2).png']) {
    const form = new FormData();
    form.append('avatar', new File([PNG], name, { type: 'image/png' }) as never);
    const { profileImage } = await server.as('owner').post('/auth/profile/avatar', form);
    expect((await fetchFile(profileImage)).headers['content-disposition']).toContain('A%C3%B1oranza%20%282%29.png');
  }

  const wrong = new FormData();
  // Name and type both claim a PNG, but the bytes are judged as text.
  wrong.append('avatar', new File(['<svg/>'], 'yo.png', { type: 'image/png' }) as never);
  await expect(server.as('owner').post('/auth/profile/avatar', wrong)).rejects.toMatchObject({ status: 400 });
});

const form = (part: string, fields: Record<string, string> = {}, count = 1) => {
  const body = new FormData();
  for (let at = 0; at < count; at++) body.append(part, new File([PNG], 'pago.png', { type: 'image/png' }) as never);
  Object.entries(fields).forEach(([name, value]) => body.append(name, value));
  return body;
};

test('a deleted payment proof or message takes its files along, also for a browser that has seen them', async () => {
  const owner = server.as('owner');
  const { proof } = await owner.post('/comprobantes', form('file'));
  const { topics } = await owner.get('/topics');
  const thread = `/topics/${topics.find(({ status }: { status: string }) => status !== 'CERRADO')._id}/messages`;
  const { topic } = await owner.post(thread, form('media'));
  const { _id, media } = topic.messages.at(-1);
  for (const [url, record] of [
    [proof.fileUrl, `/comprobantes/${proof._id}`],
    [media[0].url, `${thread}/${_id}`],
  ]) {
    const { headers } = await fetchFile(url);
    // Axios would reject a 304 as well as a 404, so every status is let through to be compared.
    const again = () =>
      axios.get(server.url + url, { headers: { 'if-none-match': headers.etag }, validateStatus: () => true });
    expect(headers['cache-control']).toContain('no-cache');
    expect((await again()).status).toBe(304);
    await owner.delete(record);
    // The same ETag that just gave a 304 must not help now: `serve` looks the file up before it
    // sets any header, so a deleted one is a 404 even for a cached copy.
    expect((await again()).status).toBe(404);
  }
});

test('so do manuals, photos of people and papers of an assembly, once no second call shows them either', async () => {
  const [admin, owner] = [server.as('admin'), server.as('owner')];
  const gone = { response: { status: 404 } };

  const manuals = `/spaces/${server.store.table(spaceTable).of(server.building._id)[0]._id}/manuals`;
  const { space } = await admin.post(manuals, form('files'));
  await admin.delete(`${manuals}/${space.manuals[0]._id}`);
  await expect(fetchFile(space.manuals[0].url)).rejects.toMatchObject(gone);

  const photo = async () => (await owner.post('/auth/profile/avatar', form('avatar'))).profileImage;
  // The array's elements are awaited in turn, so the second photo replaces the first, whose file
  // must then be gone.
  const [first, second] = [await photo(), await photo()];
  await expect(fetchFile(first)).rejects.toMatchObject(gone);
  await fetchFile(second);
  await owner.patch('/auth/profile', { profileImage: null });
  await expect(fetchFile(second)).rejects.toMatchObject(gone);

  const [call, secondCall] = server.store.table(assemblyTable).where((each) => !isOver(each));
  const papers = `/assemblies/${call._id}/documents`;
  const { document } = await admin.post(papers, form('file', { kind: 'GENERAL' }));
  // `where` hands out the stored records themselves, so this assignment changes the second
  // assembly in the store. Both now name the same address under different ids, and `remove` spares
  // the file until the second entry is deleted too.
  secondCall.documents = [{ ...document, _id: 'copy' }];
  await admin.delete(`${papers}/${document._id}`);
  await fetchFile(document.url);
  await admin.delete(`/assemblies/${secondCall._id}/documents/copy`);
  await expect(fetchFile(document.url)).rejects.toMatchObject(gone);
});

test('a refused request leaves no files behind', async () => {
  const kept = jest.spyOn(server.uploads, 'keep');
  const report = form('media', { category: 'INCIDENTE', description: 'Un vidrio roto' }, 6);
  await expect(server.as('owner').post('/reports', report)).rejects.toMatchObject({ code: 'TOO_MANY_FILES' });
  // The spy still calls the real `keep`. Six calls show that the files had been stored before the
  // refusal, so the 404s below prove a clean-up and not merely that nothing was kept.
  expect(kept).toHaveBeenCalledTimes(6);
  for (const { value } of kept.mock.results) {
    await expect(fetchFile(value.url)).rejects.toMatchObject({ response: { status: 404 } });
  }
});

test('the pictures of the listing of somebody who has left open no more', async () => {
  const photoOf = (unit: string) =>
    server.store.table(listingTable).find(({ unitId }) => unitId === server.units[unit]._id)!.fields.media.photos[0]
      .url;
  // The addresses are read before the account goes, while both listings can still be found.
  const [own, neighbors] = [photoOf('A-5B'), photoOf('A-5A')];
  await fetchFile(own);
  await server.as('owner').delete('/auth/me');
  await expect(fetchFile(own)).rejects.toMatchObject({ response: { status: 404 } });
  await fetchFile(neighbors);
});

test('whoever leaves takes no files along that other records name, nor those of a deleted announcement', async () => {
  const [admin, neighbor] = [server.as('admin'), server.as('neighbor')];
  const call = server.store.table(assemblyTable).find((each) => !isOver(each))!;
  const { document } = await admin.post(`/assemblies/${call._id}/documents`, form('file', { kind: 'GENERAL' }));
  const { coverUrl } = await admin.post('/broadcasts/cover', form('image'));
  const announcement = { title: 'Fiesta', content: 'El sábado', targetAudience: 'ALL', coverUrl };
  const { message } = await admin.post('/broadcasts', announcement);
  const { profileImage } = await neighbor.post('/auth/profile/avatar', form('avatar'));

  const unitId = server.units['A-5A']._id;
  const listing = server.store.table(listingTable).find((each) => each.unitId === unitId)!;
  // The neighbor's listing now names three files: one an assembly also names, one from an
  // announcement and their own profile photo. Deleting the announcement first leaves the cover
  // named by the listing alone when the neighbor leaves.
  const photos = [document.url, coverUrl, profileImage].map((url) => ({ url, isPrimary: false }));
  await neighbor.put(`/broker/listings/${unitId}`, { ...listing.fields, media: { photos }, consent: true });
  await admin.delete(`/broadcasts/${message._id}`);
  await neighbor.delete('/auth/me');

  await fetchFile(document.url);
  // Posting the announcement again checks the cover: `own` refuses an address whose file is gone,
  // and the call would reject.
  await admin.post('/broadcasts', announcement);
  await expect(fetchFile(profileImage)).rejects.toMatchObject({ response: { status: 404 } });
});
