import QRCode from 'qrcode';
import { newToken } from './store';

/** The gate tells passes apart by how they begin: a frequent visitor's with "FV-", a visit's never. */
export const newFrequentPass = () => `FV-${newToken()}`;
export const newPass = () => `V${newToken()}`;

/** A pass as the picture that the app shows: PNG, since React Native draws no SVG. */
export const qrImage = (pass: string): Promise<string> => QRCode.toDataURL(pass, { margin: 1, width: 480 });
