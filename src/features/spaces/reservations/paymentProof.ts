import type { Attachment, Reservation } from '../../../api/records';
import { mediaUrl } from '../../../kit/media';

/** The payment proof that came with a booking: a PDF or a picture. */
export function proofOf({ paymentProofUrl: url = '', paymentProofType: type }: Partial<Reservation>) {
  if (!mediaUrl(url)) return null;
  const isPdf = type === 'pdf' || /\.pdf(\?|$)/i.test(url);
  const file: Attachment = { url, originalName: url.split('/').pop(), ...(isPdf && { mimetype: 'application/pdf' }) };
  return { isPdf, file };
}
