// The records that many others embed. Every other one is declared beside the calls that return it: `Visit` in
// visits.ts. Types only: the local server compiles against them too. Instants are ISO texts, days "2026-03-09", files a
// media path of the server. Records may have more fields than are declared. Null occurs only in what the app sends and
// in the local server: the client removes null members from every response.

import type { NotificationPreference, UserRole, UserStatus } from './enums';

/** Another record: its id, or the record itself. `refs.ts` reads both. */
export type Ref<T> = string | T;

/** A person embedded in another record. */
export interface UserRef {
  _id: string;
  firstName: string;
  lastName: string;
  role?: UserRole;
  phone?: string;
}

/** A user's profile; the administration's lists carry the last group as well. */
export interface User {
  _id: string;
  id?: string;
  firstName: string;
  lastName: string;
  email: string;
  phone?: string;
  profileImage?: string | null;
  role: UserRole;
  /** The role held in the current building. */
  activeRole?: UserRole;
  propertyId?: Ref<Property> | null;
  unitId?: Ref<Unit> | null;
  properties?: Membership[];
  isBoardMember?: boolean;
  needsPrivacyAcceptance?: boolean;
  privacyUrl?: string;
  /** A missing key counts as true. */
  notificationPreferences?: Partial<Record<NotificationPreference, boolean>>;

  status?: UserStatus;
  isActive?: boolean;
  isTenant?: boolean;
  isSupervisor?: boolean;
  canMakeReservations?: boolean;
  acceptsResidentMessages?: boolean;
  unitIds?: Ref<Unit>[];
  /** While pending: they were invited and have to accept, the administration has nothing to approve. */
  needsAcceptance?: boolean;
  emailStatus?: string;
  emailBounce?: { at?: string; reason?: string };
  membershipId?: string;
  createdAt?: string;
}

/** A user's place in one building. */
export interface Membership {
  property: Ref<Property>;
  unit?: Ref<Unit> | null;
  role: UserRole;
  isTenant?: boolean;
  status?: UserStatus | 'INACTIVE';
}

export interface Property {
  _id: string;
  name: string;
  address?: string;
  city?: string;
  country?: string;
  phone?: string;
  email?: string;
  emailAlias?: string;
  isActive?: boolean;
  settings?: PropertySettings;
  maintenance?: {
    mode?: string;
    pricePerM2?: number | null;
    currency?: string;
    dueDay?: number | null;
    note?: string;
  };
  accountStatement?: { reminderDays?: number[] };
  bankAccount?: BankAccount;
}

export interface BankAccount {
  bankName?: string;
  accountType?: string;
  accountNumber?: string;
  holder?: string;
  idNumber?: string;
  notes?: string;
}

/** The seasonal look: by the calendar, none, or one of the seasons. */
export type SeasonMode = 'auto' | 'off' | 'halloween' | 'patrias' | 'navidad';

/** Every screen that edits settings sends its own keys only; the server keeps the others. */
export interface PropertySettings {
  season?: SeasonMode | 'inherit';
  brokerLocation?: { latitude: number; longitude: number } | null;
  /** Only false switches listings off. */
  allowBrokerListings?: boolean;
  brokerAmenities?: string[];
  maxAdvanceReservationDays?: number;
  /** null: no limit. */
  visitTimeLimitHours?: number | null;
  /** Hours before an entry, from the largest; 24 and 2 when absent. */
  calendar?: { reminderOffsetsHours?: number[] };
  /** 5 when absent. */
  descargoDays?: number;
}

export interface Unit {
  _id: string;
  tower?: string | number;
  floor?: string | number;
  number?: string | number;
  /** This and the label name units that lack the three parts above. */
  fullName?: string;
  label?: string;
  building?: string;
  area?: number;
  maintenanceFee?: number;
  /** The people of the unit come only in the administration's lists. */
  owners?: Ref<UserRef>[];
  residents?: Ref<UserRef>[];
  memberCount?: number;
}

/** An uploaded file. */
export interface Attachment {
  _id?: string;
  url: string;
  mimetype?: string;
  originalName?: string;
  filename?: string;
}

/** Comes with each page of a list. */
export interface Pagination {
  page: number;
  pages: number;
  total: number;
}
