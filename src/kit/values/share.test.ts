/*
 * Checks the helpers that hand something to another app: phone numbers, map links, a visit's
 * invitation, WhatsApp, texts and pictures. The first tests compare plain results. The later ones
 * make mocked platform calls fail and then look at the returned boolean, or at the fallback that
 * was called. Within such a test the order of steps matters, because a mock keeps its recorded
 * calls and its last behaviour.
 */
import { Linking, Share as SystemShare, type ViewInstance } from 'react-native';
import { setStringAsync } from 'expo-clipboard';
import { shareAsync } from 'expo-sharing';
import Share from 'react-native-share';
import { captureRef } from 'react-native-view-shot';
import { initI18n } from '@/i18n/i18n';
import {
  buildDirectionsLinks,
  generateVisitMessage,
  openWhatsApp,
  shareQrImage,
  shareText,
  smartLink,
  toTelNumber,
  toWhatsAppNumber,
} from './share';

jest.mock('expo-clipboard', () => ({ setStringAsync: jest.fn(async () => true) }));
jest.mock('expo-sharing', () => ({ isAvailableAsync: async () => true, shareAsync: jest.fn() }));

beforeAll(() => void initI18n('es'));

// Without a country, a leading 00 is cut; otherwise a single 0 goes, and 507 is put in front only
// if seven or eight digits remain. So 061234567 becomes 61234567 and then 50761234567, while
// 0001234567 just loses its 00. A plus counts only before the first digit and with no letters
// between them, which is why the one in "casa + oficina" is ignored. The number to dial keeps its
// zeros.
test.each([
  ['223 4567', '5072234567', '2234567'],
  ['6123-4567', '50761234567', '61234567'],
  ['061234567', '50761234567', '061234567'],
  [' +1 (305) 555-0100', '13055550100', '+13055550100'],
  ['(+507) 6655-0142', '50766550142', '+50766550142'],
  ['(+1) 555 0100', '15550100', '+15550100'],
  ['casa + oficina 223 4567', '5072234567', '2234567'],
  ['0057 300 1234567', '573001234567', '00573001234567'],
  ['0001234567', '01234567', '0001234567'],
  ['50761234567', '50761234567', '50761234567'],
  ['sin número', '', ''],
  [' +', '', ''],
  [undefined, '', ''],
])('%p is written to and called', (phone, whatsApp, tel) =>
  expect([toWhatsAppNumber(phone), toTelNumber(phone)]).toEqual([whatsApp, tel]),
);

test('directions need real coordinates, and 0 is one', () => {
  // The check is for finite numbers without conversion: 0 passes, though it is falsy, and numeric
  // strings give null.
  expect(buildDirectionsLinks({ latitude: 0, longitude: 0 })?.maps).toMatch(/query=0,0$/);
  expect(buildDirectionsLinks({ latitude: '8.9', longitude: '-79.5' })).toBeNull();
  expect(buildDirectionsLinks(null)).toBeNull();
});

test('the invitation holds only what is known', () => {
  // 03:00 UTC on 4 May is 22:00 on 3 May in Panama, hence the Sunday in the expected text.
  const visit = {
    expectedDate: '2026-05-04T03:00:00Z',
    visitors: [{ name: 'Ana' }, { name: 'Leo' }, { name: 'Íñigo' }],
  };
  expect(generateVisitMessage(visit).split('\n')).toEqual([
    '¡Hola! Te comparto tu código de acceso para tu visita.',
    '',
    'Visita para 3 personas',
    'Fecha: domingo, 3 de mayo de 2026',
    '',
    'Muestra este código QR al guardia de seguridad al momento de tu llegada.',
  ]);
  // Only more than one visitor is counted in words, so an empty list takes the line for a single
  // visitor, with no name.
  const full = generateVisitMessage({ ...visit, visitors: [] }, 'Mar 1', '12B', { latitude: 9, longitude: -79.5 });
  expect(full).toContain('\nVisitante: \n');
  expect(full).toContain('\nEdificio: Mar 1\nUnidad: 12B\n\nCómo llegar:\nWaze: https://');
});

test('without the app, WhatsApp opens in the browser; a failure is told', async () => {
  jest.spyOn(Linking, 'canOpenURL').mockResolvedValue(false);
  const open = jest.spyOn(Linking, 'openURL').mockResolvedValue();
  expect(await openWhatsApp('Hola & adiós', '6123-4567')).toBe(true);
  expect(open).toHaveBeenCalledWith('https://wa.me/50761234567?text=Hola%20%26%20adi%C3%B3s');

  // The same spy now rejects, and the error is caught and returned as false instead of reaching
  // the caller.
  open.mockRejectedValue(new Error('no browser'));
  expect(await openWhatsApp('Hola')).toBe(false);
});

test('a link is copied where nothing can be shared, but not when the person closes the sheet', async () => {
  const link = smartLink('ir/tema?id=t1&vote=v1');
  // The slashes are restored after encoding, but ?, = and & stay escaped, or "vote" would become a
  // parameter of the outer address.
  expect(link).toMatch(/\/abrir\.html\?to=ir\/tema%3Fid%3Dt1%26vote%3Dv1$/);
  const share = jest.spyOn(SystemShare, 'share').mockRejectedValueOnce({ name: 'AbortError' });
  await shareText(`Yoga — ${link}`, link);
  // This has to come before the second share, which does copy the link.
  expect(setStringAsync).not.toHaveBeenCalled();
  share.mockRejectedValueOnce(new Error('Share is not supported in this browser'));
  await shareText(`Yoga — ${link}`, link);
  expect(setStringAsync).toHaveBeenCalledWith(link);
});

test('a card is shared with its message; the second road takes over when the first fails', async () => {
  const card = { current: {} as ViewInstance };
  expect(await shareQrImage(card, { dialogTitle: 'Pase', message: 'Hola' })).toBe(true);
  expect(captureRef).toHaveBeenCalledWith(card.current, expect.objectContaining({ fileName: 'telqa-qr' }));
  expect(Share.open).toHaveBeenCalledWith(
    expect.objectContaining({ url: 'file:///cache/picture.png', message: 'Hola', title: 'Pase', failOnCancel: false }),
  );

  // The rejection stays in force from here on, so the next call has to go through expo-sharing.
  jest.mocked(Share.open).mockRejectedValue(new Error('no sheet'));
  expect(await shareQrImage(card)).toBe(true);
  expect(shareAsync).toHaveBeenCalledWith(
    'file:///cache/picture.png',
    expect.objectContaining({ mimeType: 'image/png' }),
  );

  // Without a picture there is nothing to share, and an unmounted view returns false before a
  // capture is tried.
  jest.mocked(captureRef).mockRejectedValue(new Error('not drawn yet'));
  expect(await shareQrImage(card)).toBe(false);
  expect(await shareQrImage({ current: null })).toBe(false);
});
