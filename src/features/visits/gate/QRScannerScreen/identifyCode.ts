/*
 * Works out what a scanned code stands for. Codes other than QR are read on the device as identity
 * documents; QR codes are looked up on the server, either as a frequent visitor's pass or as a
 * visit, then a parcel, and last read as a document. Failed look-ups are logged and come back as
 * `nothing` with a title and a message ready to show, so the caller handles one kind of result.
 */
import { frequentVisitorsAPI } from '@/api/frequentVisitors';
import { packagesAPI, type Package } from '@/api/packages';
import { visitsAPI, type Visit } from '@/api/visits';
import { logSlip } from '@/config/log';
import { text } from '@/i18n/text';
import type { ScannedCode } from '@/kit/codes/CodeCamera';
import { toAsyncDataError } from '@/kit/loading/asyncDataError';
import { admissionOf } from '../admission';
import { parseLicenseData, type IdentityDocument } from './identityDocument';

/** What a code turned out to be. */
export type Identified =
  | { kind: 'visit'; visit: Visit }
  | { kind: 'frequentVisitor'; pass: ReturnType<typeof admissionOf> }
  | { kind: 'package'; package: Package }
  | { kind: 'document'; document: IdentityDocument }
  | { kind: 'nothing'; title: string; message: string };

// Each type under both names that a camera may report.
const QR_TYPES = ['qr', 'org.iso.QRCode'];
const LINEAR_CODE_TYPES = ['code128', 'org.iso.Code128', 'code39', 'org.iso.Code39'];
/**
 * Decides just the wording when nothing could be read: these types get the message about a
 * licence, others the one that names the type.
 */
const ID_CODE_TYPES = [...LINEAR_CODE_TYPES, 'pdf417', 'org.iso.PDF417', 'datamatrix', 'org.iso.DataMatrix'];

/** A bar code too short for an identity document: the label of some product in the picture. */
export const isProductLabel = ({ type, text: code }: ScannedCode) =>
  LINEAR_CODE_TYPES.includes(type) && code.length < 50;

/**
 * The prefix settles the path: a code starting with `FV-` that isn't found is not tried as a
 * visit, parcel or document.
 */
export async function identifyCode(code: ScannedCode): Promise<Identified> {
  if (!QR_TYPES.includes(code.type)) return readDocument(code);
  return code.text.startsWith('FV-') ? findFrequentVisitor(code.text) : findVisit(code.text);
}

const nothing = (title: string, message: string): Identified => ({ kind: 'nothing', title, message });
const invalid = (message: string) => nothing(text('security:scanner.invalidQrTitle'), message);
const notConnected = () =>
  nothing(text('security:scanner.networkErrorTitle'), text('security:scanner.networkErrorText'));

/**
 * Reads loosely, so any text of more than five characters gives a document, if need be a raw one.
 * A text such as "12345" gives null and ends in one of the two messages.
 */
function readDocument({ type, text: code }: ScannedCode): Identified {
  const document = parseLicenseData(code, false, text('security:common.defaultVisitor'));
  if (document) return { kind: 'document', document };
  return ID_CODE_TYPES.includes(type)
    ? nothing(text('security:common.error'), text('security:scanner.licenseReadError'))
    : nothing(text('security:scanner.unrecognizedTitle'), text('security:scanner.unrecognizedMessage', { type }));
}

async function findFrequentVisitor(qrToken: string): Promise<Identified> {
  try {
    const { frequentVisitor, accessCheck } = await frequentVisitorsAPI.validateQR(qrToken);
    return { kind: 'frequentVisitor', pass: admissionOf({ ...frequentVisitor, accessCheck }, qrToken) };
  } catch (error) {
    logSlip(error);
    // What the error itself says goes before the general text, except when the network failed.
    const { kind, said } = toAsyncDataError(error);
    if (kind === 'network') return notConnected();
    return invalid(said ?? text('security:scanner.frequentNotFound'));
  }
}

/** A visit's pass. When no visit has it: a parcel's code, or an identity document printed as a QR code. */
async function findVisit(code: string): Promise<Identified> {
  const notFound = text('security:scanner.visitNotFound');
  try {
    const { visit } = await visitsAPI.validateQR(code);
    // An answer without a visit ends the search here; parcels are tried after an error.
    return visit ? { kind: 'visit', visit } : invalid(notFound);
  } catch (error) {
    logSlip(error);
    const { kind, status, said } = toAsyncDataError(error);
    if (kind === 'network') return notConnected();
    // A 404, or an error without a status, goes on to the parcels. Another status, such as 403 or
    // 500, stops here, because it doesn't show that the code is unknown.
    if (status !== undefined && status !== 404) return invalid(said ?? notFound);
  }

  // A lost connection is remembered instead of returned at once, as the text may still be read as
  // a document without the network.
  let cutOff = false;
  const parcel = await packagesAPI.validateQR(code).catch((error) => {
    logSlip(error);
    cutOff = toAsyncDataError(error).kind === 'network';
    return null;
  });
  if (parcel?.package) return { kind: 'package', package: parcel.package };
  // Strict, because a loose reading would turn any unknown QR text of more than five characters,
  // such as a web address, into a document.
  const document = parseLicenseData(code, true, text('security:common.defaultVisitor'));
  if (document) return { kind: 'document', document };
  return cutOff ? notConnected() : invalid(notFound); // the code may be a parcel's, which couldn't be looked up
}
