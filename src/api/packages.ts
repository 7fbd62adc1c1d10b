import { get, patch, path, post } from './client';
import type { PackageStatus } from './enums';
import { appendUpload, Multipart, type PickedFile } from './multipart';
import type { Ref, Unit, UserRef } from './records';

/** A parcel at the front desk. */
export interface Package {
  _id: string;
  status: PackageStatus;
  unitId: Ref<Unit>;
  senderName: string;
  description?: string;
  trackingNumber?: string;
  carrier?: string;
  notes?: string;
  photoUrl?: string;
  /** The pickup code, for the people of the unit. */
  qrToken?: string;
  receivedAt: string;
  receivedBy?: Ref<UserRef>;
  /** Whom it is addressed to, when that is one person of the unit. */
  recipientId?: Ref<UserRef>;
  deliveredAt?: string;
  /** Somebody of the unit, or else the name of another person. */
  deliveredTo?: Ref<UserRef>;
  deliveredToName?: string;
}

export interface PackageFields {
  unitId: string;
  senderName: string;
  description?: string;
  trackingNumber?: string;
  notes?: string;
  /** Some members of the unit; all its residents when empty. */
  recipientIds?: string[];
  photo?: PickedFile | null;
}

export const packagesAPI = {
  register: ({ unitId, senderName, description, trackingNumber, notes, recipientIds, photo }: PackageFields) => {
    const form = new Multipart({
      unitId,
      senderName,
      description: description || undefined,
      trackingNumber: trackingNumber || undefined,
      notes: notes || undefined,
      recipientIds,
    });
    if (photo) appendUpload(form, 'photo', photo, 'package.jpg');
    return post<{ package: Package }>('/packages', form);
  },
  getMyPackages: (status?: PackageStatus) => get<{ packages?: Package[] }>('/packages/my-packages', { status }),
  getAll: (query?: { status?: PackageStatus }) => get<{ packages?: Package[] }>('/packages/all', query),
  getById: (id: string) => get<{ package: Package }>(path`/packages/${id}`),
  validateQR: (code: string) => get<{ package: Package }>(path`/packages/validate/${code}`),
  /** To a member of the unit, or to the person of that name. */
  markAsDelivered: (id: string, deliveredToId?: string, notes?: string, deliveredToName?: string) =>
    patch<{ package: Package }>(path`/packages/${id}/deliver`, { deliveredToId, notes, deliveredToName }),
};
