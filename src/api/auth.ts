import { del, get, patch, path, post } from './client';
import type { NotificationPreference, UserRole, UserStatus } from './enums';
import { appendUpload, Multipart, type PickedFile } from './multipart';
import type { Property, Ref, Unit, User, UserRef } from './records';

/** A place in a building that the signed-in user may accept or refuse. */
export interface Invitation {
  membershipId: string;
  property: Property;
  unit?: Ref<Unit> | null;
  unitLabel?: string;
  isTenant?: boolean;
  /** The name of whoever sent it. */
  invitedBy?: string;
}

export interface NewUser {
  email: string;
  password: string;
  firstName: string;
  lastName: string;
  phone: string;
  role: UserRole;
  unitIds?: string[];
}

export interface Registration extends NewUser {
  propertyId: string;
  unitIds: string[];
  acceptPrivacy: boolean;
}

/** The building behind a registration link. */
export interface RegistrationBuilding {
  propertyId: string;
  name: string;
  units?: Unit[];
}

interface ProfileFields {
  firstName?: string;
  lastName?: string;
  phone?: string;
  email?: string;
  /** null removes the photo. */
  profileImage?: null;
}

/** Somebody who asks to join a unit. */
export interface PendingMembership {
  _id: string;
  user: UserRef & { email?: string };
  role?: UserRole;
  unitLabel?: string;
}

type Decision = Extract<UserStatus, 'APPROVED' | 'REJECTED'>;
/** Somebody is signed in only when both are there. */
type SignedIn = { token?: string; user?: User };

export const authAPI = {
  login: (email: string, password: string) => post<SignedIn>('/auth/login', { email, password }),
  register: (fields: Registration) => post<SignedIn>('/auth/register', fields),
  /** Gives up soon: people can also sign out without a connection. */
  logout: () => post('/auth/logout', undefined, { timeout: 5000 }),

  /** With a token, the profile in that token's building. */
  getProfile: (token?: string) => get<{ user: User }>('/auth/profile', undefined, { token }),
  updateProfile: (fields: ProfileFields) => patch('/auth/profile', fields),
  uploadAvatar: (file: PickedFile) =>
    post<{ profileImage: string }>('/auth/profile/avatar', appendUpload(new Multipart(), 'avatar', file, 'avatar.jpg')),
  changePassword: (currentPassword: string, newPassword: string) =>
    post('/auth/change-password', { currentPassword, newPassword }),
  forgotPassword: (email: string) => post('/auth/forgot-password', { email }),
  resetPassword: (email: string, code: string, newPassword: string) =>
    post('/auth/reset-password', { email, code, newPassword }),
  updateNotificationPreferences: (preferences: Partial<Record<NotificationPreference, boolean>>) =>
    patch('/auth/notification-preferences', preferences),
  deleteMyAccount: () => del('/auth/me'),
  acceptPrivacy: () => post('/auth/accept-privacy'),

  getBuildingByRegistrationToken: (token: string) =>
    get<RegistrationBuilding>(path`/properties/by-registration-token/${token}`),
  joinByToken: (token: string, unitIds: string[]) =>
    post<{ message?: string }>('/properties/join-by-token', { token, unitIds }),

  getInvitations: () => get<{ invitations?: Invitation[] }>('/auth/invitations'),
  acceptInvitation: (membershipId: string) => post(path`/auth/invitations/${membershipId}/accept`),
  rejectInvitation: (membershipId: string) => post(path`/auth/invitations/${membershipId}/reject`),

  getPendingMemberships: () => get<{ memberships?: PendingMembership[] }>('/auth/pending-memberships'),
  approveUser: (userId: string, status: Decision) => patch(path`/auth/approve/${userId}`, { status }),
  approveMembership: (membershipId: string, status: Decision) =>
    patch(path`/auth/memberships/${membershipId}`, { status }),
  createUser: (fields: NewUser) => post('/auth/create-user', fields),

  switchProperty: (propertyId: string, unitId?: string) =>
    post<{ token?: string }>('/auth/switch-property', { propertyId, unitId }),
  /** A token with which the operator sees that one building. */
  scopedToken: (propertyId: string) => post<{ token: string }>('/auth/scoped-token', { propertyId }),
};
