import type { FrequentVisitor } from '@/api/frequentVisitors';
import { text } from '@/i18n/text';

/**
 * Whether a frequent visitor may enter now, as the page for their entry is opened with it. With a scanned pass, nobody
 * enters without a verdict of the server's.
 */
export function admissionOf(visitor: FrequentVisitor, qrToken?: string) {
  const { allowed = !qrToken, reason } = visitor.accessCheck ?? {};
  const welcome = text(qrToken ? 'security:scanner.accessAllowed' : 'security:frequentCheckIn.accessAllowed');
  const verdict = { visitor, canAccess: allowed, message: reason || (allowed ? welcome : undefined) };
  return qrToken ? { ...verdict, qrToken } : { ...verdict, visitorId: visitor._id };
}
