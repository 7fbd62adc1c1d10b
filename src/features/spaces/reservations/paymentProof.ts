import type { Reservation } from '@/api/reservations';
import { scanOf } from '@/kit/files/file';

/** The payment proof that came with a booking: a PDF or a picture. */
export const proofOf = ({ paymentProofUrl, paymentProofType }: Partial<Reservation>) =>
  scanOf(paymentProofUrl, paymentProofType);
