import QRCode from 'qrcode';
import { newToken } from './store';

// The app tells scanned codes apart by how they begin.
export const newPass = () => `V${newToken()}`;
export const newFrequentPass = () => `FV-${newToken()}`;
export const newPickupCode = () => `PKG-${newToken()}`;
export const newPointCode = () => `CP-${newToken()}`;

/** A pass as the picture that the app shows: PNG, since React Native draws no SVG. */
export const qrImage = (pass: string): Promise<string> => QRCode.toDataURL(pass, { margin: 1, width: 480 });
