/*
 * Passes a picture's file on to a small tile; for a PDF or no usable file it passes none.
 */
import type { PaymentProof } from '@/api/comprobantes';
import { scanOf } from '@/kit/files/file';
import { PictureTile } from '@/kit/files/PictureTile';

/** A proof's thumbnail for lists. */
export function ProofPicture({ proof: { fileUrl, fileType } }: { proof: PaymentProof }) {
  const scan = scanOf(fileUrl, fileType);
  return <PictureTile file={scan?.isPdf ? null : scan?.file} icon="file-text" size={52} />;
}
