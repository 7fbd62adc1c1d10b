import { IncidentSeverity, ScanPointStatus } from '@/api/enums';
import type { FilePart } from '@/api/multipart';
import { patrolAPI } from '@/api/patrol';
import { idOf } from '@/api/refs';
import { useSendOnce } from '@/kit/forms/useSendOnce';
import type { VoiceNote } from '@/kit/useRecorder';
import type { FoundPoint } from './usePointScanner';

export interface Evidence {
  photo: FilePart;
  /** When the photo was taken. It stays the scan's time, however often the scan is sent. */
  takenAt: string;
}

/** What the guard found wrong. */
export interface Issue {
  description: string;
  severity: IncidentSeverity;
  note: VoiceNote | null;
}

export const canSubmitNovedad = (description: string, audioUri?: string | null) => !!(description.trim() || audioUri);

interface Scan extends Evidence {
  pointId: string;
  code: string;
  /** Null when all was in order. */
  issue: Issue | null;
}
const endingOf = ({ name }: FilePart) => name.slice(name.lastIndexOf('.'));

const send = (roundId: string, { code, photo, takenAt, issue }: Scan) => {
  const note = issue?.note;
  return patrolAPI.scanPoint(roundId, {
    qrCode: code,
    status: issue ? ScanPointStatus.NOVEDAD : ScanPointStatus.OK,
    clientTimestamp: takenAt,
    notes: issue?.description.trim() ?? '',
    severity: issue?.severity,
    photo: { uri: photo.uri, type: 'image/jpeg', name: `patrol-${Date.now()}.jpg` },
    audio: note ? { ...note, name: `patrol-audio-${Date.now()}${endingOf(note)}` } : undefined,
  });
};

interface Received {
  _id: string;
  pointId: string;
  issue: { description: string; note?: unknown };
  receivedAt?: string;
}

/** Tells a point's scan from the one with the finding that the guard has added since. */
const saidBy = ({ pointId, issue }: Omit<Received, '_id'> | Scan) =>
  JSON.stringify([pointId, issue?.description.trim() ?? '', !!issue?.note]);

/** Sends a scan once, even if its answer gets lost; with a finding that the guard has added since, once more. */
export function useSendScan(roundId: string) {
  const sendOnce = useSendOnce<Scan, Received, void>({
    kind: `scan of ${roundId}`,
    send: (scan) => send(roundId, scan),
    list: async () => {
      const { round } = await patrolAPI.getRoundById(roundId);
      return (round.scannedPoints ?? []).map(({ pointId, notes = '', audioUrl, serverTimestamp }) => {
        const scan = {
          pointId: idOf(pointId),
          issue: { description: notes, note: audioUrl },
          receivedAt: serverTimestamp,
        };
        return { _id: `${roundId} ${saidBy(scan)}`, ...scan };
      });
    },
    isSame: (received, sent) => saidBy(received) === saidBy(sent),
    madeAt: ({ receivedAt }) => receivedAt,
    about: ({ pointId, takenAt, issue }) => JSON.stringify([pointId, takenAt, issue]),
  });
  return ({ code, point }: FoundPoint, { photo, takenAt }: Evidence, issue: Issue | null) =>
    sendOnce({ pointId: point._id, code, photo, takenAt, issue });
}
