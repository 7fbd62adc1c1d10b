import type { IncidentSeverity, ScanPointStatus } from '@/api/enums';
import { patrolAPI } from '@/api/patrol';
import { logSlip } from '@/config/log';
import { answerOf, isBuildingOff, isRefusal, toAsyncDataError } from '@/kit/loading/asyncDataError';
import { storage } from '@/platform/storage';

/** One list for the whole device; it outlasts a sign-out. */
export const PENDING_SCANS_KEY = 'patrol_pending_scans';

/** A scan that an earlier version of the app kept on the device until it could be sent. */
export interface PendingScan {
  roundId: string;
  qrCode: string;
  status: ScanPointStatus;
  notes?: string;
  severity?: IncidentSeverity;
  clientTimestamp: string;
  photoUri?: string;
  audioUri?: string;
}

async function readAll(): Promise<PendingScan[]> {
  try {
    const kept: unknown = JSON.parse((await storage.get(PENDING_SCANS_KEY)) || '[]');
    return Array.isArray(kept) ? kept : [];
  } catch {
    return [];
  }
}

const writeAll = (scans: PendingScan[]) =>
  scans.length ? storage.set(PENDING_SCANS_KEY, JSON.stringify(scans)) : storage.remove(PENDING_SCANS_KEY);

export async function getPendingScans(roundId?: string): Promise<PendingScan[]> {
  const all = await readAll();
  return roundId === undefined ? all : all.filter((scan) => scan.roundId === roundId);
}

/** After these statuses a later try may succeed: the session has ended, a timeout, too many requests. */
const NOT_NOW = [401, 408, 429];

/** Whether the server will never accept the scan. An HTML page as the response isn't the server's, but some proxy's. */
function isRefused(failure: unknown): boolean {
  const problem = toAsyncDataError(failure);
  const isPage = typeof answerOf(failure) === 'string';
  return isRefusal(problem) && !NOT_NOW.includes(problem.status!) && !isPage && !isBuildingOff(failure);
}

const send = ({ roundId, qrCode, status, notes = '', severity, clientTimestamp, photoUri, audioUri }: PendingScan) =>
  patrolAPI.scanPoint(roundId, {
    qrCode,
    status,
    notes,
    severity,
    clientTimestamp,
    photo: photoUri ? { uri: photoUri, type: 'image/jpeg', name: `patrol-${Date.now()}.jpg` } : undefined,
    audio: audioUri ? { uri: audioUri, type: 'audio/m4a', name: `patrol-audio-${Date.now()}.m4a` } : undefined,
  });

/**
 * Sends a round's kept scans, one after the other. Those that the server accepted or refused for good leave the list.
 * Never run it twice at a time: it writes back the list that it read.
 */
export async function flushPendingScans(roundId: string) {
  const result = { sent: 0, rejected: 0, pending: 0 };
  const all = await readAll();
  const kept: PendingScan[] = [];
  let signedOut: unknown;
  for (const scan of all) {
    if (scan.roundId !== roundId) {
      kept.push(scan);
      continue;
    }
    try {
      if (signedOut) throw signedOut;
      await send(scan);
      result.sent++;
    } catch (failure) {
      logSlip(failure);
      if (toAsyncDataError(failure).status === 401) signedOut = failure;
      if (isRefused(failure)) {
        result.rejected++;
      } else {
        kept.push(scan);
        result.pending++;
      }
    }
  }
  // A list that couldn't be read counts as empty, and must not be overwritten.
  if (kept.length < all.length) await writeAll(kept);
  return result;
}
