/*
 * Checks how a stored file field becomes an address that can be opened, or null.
 */
import { MEDIA_BASE, mediaUrl } from './media';

// Blanks are trimmed before the protocol is looked at, so the space before "JavaScript:" doesn't
// let it through as a path.
test.each([
  [' /uploads/a.jpg ', `${MEDIA_BASE}/uploads/a.jpg`],
  ['uploads/a.jpg', `${MEDIA_BASE}/uploads/a.jpg`],
  ['//cdn.example/a.jpg', 'https://cdn.example/a.jpg'],
  ['HTTPS://cdn.example/a.jpg', 'HTTPS://cdn.example/a.jpg'],
  ['file:///a.jpg', 'file:///a.jpg'],
  [' JavaScript:alert(1)', null],
  ['  ', null],
  [7, null],
  [undefined, null],
])('the address of %p', (stored, address) => expect(mediaUrl(stored)).toBe(address));

test('the media lie beside the API, not in it', () => expect(MEDIA_BASE).toMatch(/^https?:\/\/[^/]+$/));
