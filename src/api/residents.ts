import { del, get, patch, path, post } from './client';
import type { UnitMember } from './units';

export interface ResidentFields {
  firstName: string;
  lastName: string;
  phone: string;
  email?: string;
}

export interface ResidentInvite {
  inviteLink: string;
  residentName: string;
  residentPhone: string;
}

/** Somebody who lives in the owner's unit, or is invited to. */
export interface UnitResident extends UnitMember {
  /** They are invited and haven't accepted yet. */
  pendingAcceptance?: boolean;
}

/** The unit that an invitation link is for, in the server's words. */
export interface LinkedUnit {
  isTenant?: boolean;
  unitLabel?: string;
  propertyName?: string;
}

export interface Activation extends LinkedUnit {
  firstName?: string;
  lastName?: string;
  phone?: string;
  email?: string;
  emailRequired?: boolean;
}

/** What people fill in who sign up through such a link. */
interface SignUpFields extends ResidentFields {
  password: string;
  acceptPrivacy: true;
}

type SignedUp = { message?: string; email?: string };

export const residentsAPI = {
  create: (fields: ResidentFields & { isTenant: boolean }) =>
    post<Partial<ResidentInvite> & { message?: string; invited?: boolean }>('/residents', fields),
  sendInvite: (id: string) => post<ResidentInvite>(path`/residents/${id}/invite`),
  getMyResidents: () => get<{ residents?: UnitResident[]; owners?: UnitMember[] }>('/residents'),
  update: (id: string, fields: ResidentFields) => patch(path`/residents/${id}`, fields),
  deactivate: (id: string) => del(path`/residents/${id}`),
  reactivate: (id: string) => post(path`/residents/${id}/reactivate`),

  createInviteLink: (fields: { maxUses: number; isTenant: boolean }) =>
    post<{ link: string }>('/residents/invite-link', fields),
  getInviteLink: (token: string) => get<LinkedUnit>(path`/residents/invite-link/${token}`),
  registerByInviteLink: (token: string, fields: SignUpFields) =>
    post<SignedUp>(path`/residents/invite-link/${token}/register`, fields),

  getActivation: (token: string) => get<Activation>(path`/residents/activation/${token}`),
  completeActivation: (token: string, fields: SignUpFields) =>
    post<SignedUp>(path`/residents/activation/${token}`, fields),
};
