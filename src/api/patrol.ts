/*
 * Calls and records for guard patrols: control points are set up, strung into routes, and visited
 * in rounds. A round is started first, and its id is then needed to scan points, report incidents
 * and complete it. Calls that may carry a photo or a voice note send a Multipart form, the others
 * plain fields.
 */
import { del, get, patch, path, post } from './client';
import type { IncidentSeverity, PatrolRoundStatus, ScanPointStatus, UserRole } from './enums';
import { appendUpload, Multipart, type FilePart, type PickedFile } from './multipart';
import type { Pagination, Ref, UserRef } from './records';

export interface ControlPoint {
  _id: string;
  name: string;
  location?: string;
  /** What is to be verified there. */
  description?: string;
  imageUrl?: string;
  /** Given by the server; begins with "CP-". */
  qrCode?: string;
  photoPrompt?: string;
  verificationDescription?: string;
}

export interface PatrolRoute {
  _id: string;
  name: string;
  description?: string;
  /** In walking order. */
  controlPoints: Ref<ControlPoint>[];
  assignedRoles: UserRole[];
}

export interface PointScan {
  pointId: Ref<ControlPoint>;
  /**
   * The outcome belongs to this visit, not to the point: the same point can have another status in
   * another round.
   */
  status: ScanPointStatus;
  serverTimestamp?: string;
  scannedAt?: string;
  syncedLate?: boolean;
  notes?: string;
  photoUrl?: string;
  /** The voice note of an issue. */
  audioUrl?: string;
}

export interface RoundIncident {
  _id: string;
  severity: IncidentSeverity;
  description: string;
  location?: string;
  reportedAt: string;
  photoUrl?: string;
}

export interface PatrolRound {
  _id: string;
  status: PatrolRoundStatus;
  startedAt: string;
  completedAt?: string;
  guardId?: Ref<UserRef>;
  completionPercentage?: number;
  expectedPoints?: Ref<ControlPoint>[];
  scannedPoints?: PointScan[];
  incidents?: RoundIncident[];
  notes?: string;
}

/**
 * The text members a screen may edit. The id travels in the path and the picture as a separate
 * argument.
 */
type ControlPointFields = Partial<Pick<ControlPoint, 'name' | 'location' | 'description'>>;

export interface RouteFields {
  name: string;
  description?: string;
  /**
   * Ids only, in walking order, whereas a route that is read may hold the points themselves. Map
   * them back to ids before saving.
   */
  controlPoints: string[];
  assignedRoles: UserRole[];
}

interface Scan {
  qrCode: string;
  status: ScanPointStatus;
  /** When the photo was taken, or else when the scan is sent. */
  clientTimestamp: string;
  notes?: string;
  severity?: IncidentSeverity;
  photo?: FilePart;
  audio?: FilePart;
}

/**
 * Members that are undefined are left out of the form, but an empty text is sent as an empty part.
 * A picture without a `uri` counts as none, so no broken file part is added.
 */
function pointForm(fields: ControlPointFields, image?: PickedFile | null) {
  const form = new Multipart({ ...fields });
  return image?.uri ? appendUpload(form, 'image', image, 'point.jpg') : form;
}

export const patrolAPI = {
  createControlPoint: (fields: ControlPointFields, image?: PickedFile | null) =>
    post('/patrol/control-points', pointForm(fields, image)),
  getControlPoints: (includeInactive?: boolean) =>
    get<{ controlPoints?: ControlPoint[] }>('/patrol/control-points', { includeInactive }),
  // Without a new picture the fields go as they are; with one, everything has to go as a form,
  // since a file can't travel in plain fields. Creating a point uses a form in both cases.
  updateControlPoint: (id: string, fields: ControlPointFields, image?: PickedFile | null) =>
    patch(path`/patrol/control-points/${id}`, image?.uri ? pointForm(fields, image) : fields),
  deleteControlPoint: (id: string) => del(path`/patrol/control-points/${id}`),
  getControlPointByQR: (qrCode: string) =>
    get<{ controlPoint: ControlPoint }>(path`/patrol/control-points/qr/${qrCode}`),

  createRoute: (fields: RouteFields) => post('/patrol/routes', fields),
  getRoutes: () => get<{ routes?: PatrolRoute[] }>('/patrol/routes'),
  getMyRoutes: () => get<{ routes?: PatrolRoute[] }>('/patrol/routes/mine'),
  updateRoute: (id: string, fields: Partial<RouteFields>) => patch(path`/patrol/routes/${id}`, fields),
  deleteRoute: (id: string) => del(path`/patrol/routes/${id}`),

  /** Managers choose the role they patrol as. */
  startRound: (fields: { assignedRole?: UserRole; routeId?: string } = {}) =>
    post<{ round: PatrolRound }>('/patrol/rounds', fields),
  // `round` may be absent, so check for it before reading its id.
  getActiveRound: () => get<{ round?: PatrolRound }>('/patrol/rounds/active'),
  scanPoint: (roundId: string, scan: Scan) => {
    const { qrCode, status, clientTimestamp, notes, severity, photo, audio } = scan;
    // An empty note is turned into undefined, which Multipart skips. A scan with just the three
    // required members and notes '' thus becomes three parts. The photo and the recording come
    // last, after the texts.
    const parts = { qrCode, status, clientTimestamp, notes: notes || undefined, severity, photo, audio };
    return post(path`/patrol/rounds/${roundId}/scan`, new Multipart(parts));
  },
  reportIncident: (roundId: string, fields: { description: string; location?: string; severity: IncidentSeverity }) =>
    post(path`/patrol/rounds/${roundId}/incident`, fields),
  completeRound: (roundId: string, notes?: string) => patch(path`/patrol/rounds/${roundId}/complete`, { notes }),
  getRoundHistory: (query: { limit: number; page?: number }) =>
    get<{ rounds?: PatrolRound[]; pagination?: Pagination }>('/patrol/rounds', query),
  getRoundById: (roundId: string) => get<{ round: PatrolRound }>(path`/patrol/rounds/${roundId}`),
};
