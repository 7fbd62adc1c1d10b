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
interface Received {
  _id: string;
  pointId: string;
  receivedAt?: string;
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

/** Sends a scan so that the round holds it once, as it was sent last, even if responses get lost. */
export function useSendScan(roundId: string) {
  const sendOnce = useSendOnce<Scan, Received, void>({
    kind: `scan of ${roundId}`,
    send: (scan) => send(roundId, scan),
    list: async () => {
      const { round } = await patrolAPI.getRoundById(roundId);
      return (round.scannedPoints ?? []).map((scan) => {
        const pointId = idOf(scan.pointId);
        return { _id: `${roundId} ${pointId}`, pointId, receivedAt: scan.serverTimestamp };
      });
    },
    isSame: (received, sent) => received.pointId === sent.pointId,
    madeAt: ({ receivedAt }) => receivedAt,
    about: ({ pointId }) => pointId,
    correct: (_, scan) => send(roundId, scan),
  });
  return ({ code, point }: FoundPoint, { photo, takenAt }: Evidence, issue: Issue | null) =>
    sendOnce({ pointId: point._id, code, photo, takenAt, issue });
}
