import type { RefObject } from 'react';
import { Linking, Platform, Share, type ViewInstance } from 'react-native';
import type { Visit } from '@/api/visits';
import { WEB_ORIGIN } from '@/config';
import { logFailure } from '@/config/log';
import { formatDate, onlyDigits } from '@/i18n/format';
import { text } from '@/i18n/text';
import { copyText } from '@/platform/clipboard';
import { sharePicture, takePicture, type PictureToShare } from '@/platform/sharePicture';
import { showMessage, toast } from '../feedback';
import { shorten } from './cut';

const PANAMA = '507';
const MAP_SEARCH = 'https://www.google.com/maps/search/?api=1&query=';

/** Whether a phone begins with its country: "+507 6655-0142", "(+507) 6655-0142". */
const hasCountry = (phone?: string | null) => /^[^\d+]*\+\W*\d/.test(phone ?? '');

/** A phone as people write it, as WhatsApp wants it: digits only, the country first. */
export function toWhatsAppNumber(phone?: string | null): string {
  const digits = onlyDigits(phone ?? '');
  if (hasCountry(phone)) return digits;
  if (digits.startsWith('00')) return digits.slice(2);
  const local = digits.replace(/^0/, '');
  return /^\d{7,8}$/.test(local) ? PANAMA + local : local;
}

/** A phone as people write it, to be dialled. */
export const toTelNumber = (phone?: string | null): string => (hasCountry(phone) ? '+' : '') + onlyDigits(phone ?? '');

// For somebody's contact details as people typed them. If nothing on the device can open one, nothing happens.
const leadTo = (address: string) => Linking.openURL(address).catch((error) => logFailure('Contact:', error));

/** Opens the phone's keypad with the number in it. */
export const callPhone = (phone: string) => leadTo(`tel:${toTelNumber(phone)}`);
/** Opens an empty WhatsApp chat; `openWhatsApp` also fills in a message. */
export const openChatWith = (phone: string) => leadTo(`https://wa.me/${toWhatsAppNumber(phone)}`);
export const writeEmail = (email: string) => leadTo(`mailto:${email}`);
/** Adds "https://" if the address has no protocol. */
export const openWebsite = (address: string) => leadTo(/^https?:\/\//i.test(address) ? address : `https://${address}`);
export const findOnMap = (place: string) => leadTo(MAP_SEARCH + encodeURIComponent(place));

type Location = { latitude?: unknown; longitude?: unknown } | null | undefined;

export function buildDirectionsLinks(location: Location): { waze: string; maps: string } | null {
  const { latitude, longitude } = location ?? {};
  if (!Number.isFinite(latitude) || !Number.isFinite(longitude)) return null;
  const place = `${latitude},${longitude}`;
  return {
    waze: `https://waze.com/ul?ll=${place}&navigate=yes`,
    maps: MAP_SEARCH + place,
  };
}

/** The invitation that goes with a visit's code. In Spanish, but for the date, whatever the app's language. */
export function generateVisitMessage(
  { expectedDate, visitors }: Pick<Visit, 'expectedDate' | 'visitors'>,
  buildingName?: string | null,
  unitLabel?: string | null,
  location?: Location,
): string {
  const date = formatDate(expectedDate, { weekday: 'long', day: 'numeric', month: 'long', year: 'numeric' });
  const links = buildDirectionsLinks(location);
  return [
    '¡Hola! Te comparto tu código de acceso para tu visita.',
    '',
    visitors.length > 1 ? `Visita para ${visitors.length} personas` : `Visitante: ${visitors[0]?.name ?? ''}`,
    `Fecha: ${date}`,
    ...(buildingName ? [`Edificio: ${buildingName}`] : []),
    ...(unitLabel ? [`Unidad: ${unitLabel}`] : []),
    ...(links ? ['', 'Cómo llegar:', `Waze: ${links.waze}`, `Google Maps: ${links.maps}`] : []),
    '',
    'Muestra este código QR al guardia de seguridad al momento de tu llegada.',
  ].join('\n');
}

/** Opens a chat with the message written in it; without a phone, WhatsApp asks who it is for. */
export async function openWhatsApp(message: string, phone?: string | null): Promise<boolean> {
  const content = `text=${encodeURIComponent(message)}`;
  const hasPhone = phone !== undefined && phone !== null;
  const number = toWhatsAppNumber(phone);
  const appLink = `whatsapp://send?${hasPhone ? `phone=${number}&` : ''}${content}`;
  try {
    // A browser can't tell whether the app is there, and says nothing when it isn't.
    const installed = Platform.OS !== 'web' && (await Linking.canOpenURL(appLink));
    await Linking.openURL(installed ? appLink : `https://wa.me/${number}?${content}`);
    return true;
  } catch (error) {
    logFailure('WhatsApp:', error);
    void showMessage(text('components:whatsapp.errorTitle'), text('components:whatsapp.openError'));
    return false;
  }
}

/** Opens WhatsApp with a visit's invitation for that phone. False if that failed. */
export const shareVisitViaWhatsApp = (
  visit: Pick<Visit, 'expectedDate' | 'visitors'>,
  buildingName?: string | null,
  unitLabel?: string | null,
  phone?: string | null,
  location?: Location,
) => openWhatsApp(generateVisitMessage(visit, buildingName, unitLabel, location), phone);

/** Shows no message itself. After a failure, callers show `components:clipboard.copyError`. */
export async function copyToClipboard(content: string): Promise<boolean> {
  try {
    return await copyText(content);
  } catch (error) {
    logFailure('Clipboard:', error);
    return false;
  }
}

/** Copies a link or a text, and says so in a toast. */
export async function copyAndTell(content: string) {
  if (!(await copyToClipboard(content))) return toast.error(text('components:clipboard.copyError'));
  const [line] = content.split('\n');
  const isLink = /^https?:\S+$/.test(content); // unreadable in a toast
  toast.success(
    isLink ? text('owner:createResident.copied') : text('owner:paymentNotices.copied', { field: shorten(line, 40) }),
  );
}

/**
 * The link to a screen, for people outside the app: it opens the app where there is one, else the web app.
 * `path` is the screen's address without its first slash.
 */
export const smartLink = (path: string) =>
  `${WEB_ORIGIN}/abrir.html?to=${encodeURIComponent(path).replaceAll('%2F', '/')}`;

/** Shares a text with other apps. If the device can't, it copies the `link`, or else the text. */
export async function shareText(message: string, link = message) {
  try {
    await Share.share({ message });
  } catch (error) {
    if ((error as Error).name === 'AbortError') return; // closed again by the person
    logFailure('Share sheet:', error);
    await copyAndTell(link);
  }
}

/** Shares a picture that is on the device. False if that failed. */
export async function shareImage(picture: PictureToShare): Promise<boolean> {
  try {
    const left = await sharePicture(picture);
    if (left) await copyAndTell(left); // a message that can't go with the picture can be pasted
    return true;
  } catch (error) {
    logFailure('Picture:', error);
    return false;
  }
}

const dataUrlOf = (content: Blob) =>
  new Promise<string>((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(reader.result as string);
    reader.onerror = () => reject(new Error('No se pudo leer la imagen'));
    reader.readAsDataURL(content);
  });

/** Shares a picture that is on the server. False if that failed. */
export async function shareRemoteImage(
  address: string,
  { fileName = 'comunicado.png', message = '', dialogTitle = 'Compartir' } = {},
): Promise<boolean> {
  try {
    const answer = await fetch(address);
    if (!answer.ok) throw new Error(String(answer.status));
    const uri = await dataUrlOf(await answer.blob());
    return await shareImage({ uri, name: fileName.replace(/\.[a-z0-9]+$/i, ''), title: dialogTitle, message });
  } catch (error) {
    logFailure('shareRemoteImage error:', error);
    return false;
  }
}

interface ShareOptions {
  dialogTitle?: string;
  message?: string;
}

/** Shares a picture of what the view shows, a `QrShareCard` most of the time. False when nothing could be shared. */
export async function shareQrImage(view: RefObject<ViewInstance | null>, options: ShareOptions = {}): Promise<boolean> {
  if (!view.current) return false;
  const name = 'telqa-qr';
  const uri = await takePicture(view.current, name).catch((error) => logFailure('QR card:', error));
  if (!uri) return false;
  const title = options.dialogTitle || 'Compartir código QR';
  return shareImage({ uri, name, title, message: options.message ?? '' });
}
