// The records on the wire that several features read. Types only: the local server compiles against them too.
// Instants travel as ISO texts, days as "2026-03-09", files as a media path of the server. A record keeps what it
// receives, also the fields not named here. What one service object alone sends stands in that object's file.

import type {
  AssemblyConvocation,
  AssemblyStatus,
  AssemblyType,
  MessagePriority,
  NotificationPreference,
  PackageStatus,
  ReportCategory,
  ReportStatus,
  ReservationStatus,
  TargetAudience,
  TopicCategory,
  UserRole,
  UserStatus,
  VisitStatus,
  VisitType,
} from './enums';
import type { EventFields } from './reservations';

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
  /** Whoever waits does so for their own answer, not the administration's. */
  needsAcceptance?: boolean;
  emailStatus?: string;
  emailBounce?: { at?: string; reason?: string };
  membershipId?: string;
  createdAt?: string;
}

/** A user's place in one building. */
export interface Membership {
  _id?: string;
  property: Ref<Property>;
  unit?: Ref<Unit> | null;
  role: UserRole;
  isTenant?: boolean;
  status?: 'PENDING' | 'APPROVED' | 'REJECTED' | 'INACTIVE';
}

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
  /** Made by the server, for units without the three parts above. */
  fullName?: string;
  label?: string;
  building?: string;
  area?: number;
  maintenanceFee?: number;
  /** The administration is also told who holds it. */
  owners?: Ref<UserRef>[];
  residents?: Ref<UserRef>[];
  memberCount?: number;
}

/** An owner or resident of a unit. */
export interface UnitMember {
  _id: string;
  firstName: string;
  lastName: string;
  role: UserRole;
  isTenant?: boolean;
  isActive?: boolean;
  email?: string;
  phone?: string;
  membershipId?: string;
  otherUnitsCount?: number;
}

export interface Visitor {
  name: string;
  document?: string;
  phone?: string;
  plate?: string;
  arrived?: boolean;
  arrivedAt?: string;
}

export interface Visit {
  _id: string;
  visitType: VisitType;
  status: VisitStatus | 'REJECTED';
  expectedDate: string;
  /** The first one names the visit. */
  visitors: Visitor[];
  unitId?: Ref<Unit> | null;
  forAdministration?: boolean;
  plate?: string;
  note?: string;
  qrToken?: string;
  createdBy?: Ref<UserRef>;
  /** The resident who is visited. */
  userId?: Ref<UserRef>;
  /** When the first visitor came in, and the guard who let them in. */
  checkedInAt?: string;
  checkedInBy?: Ref<UserRef>;
  /** The visit is an entry with a frequent visitor's pass. */
  frequentVisitorId?: string;
  /** The unit has nobody who could be notified. */
  noResidents?: boolean;
  createdAt: string;
  /** Of a visit that stayed too long: its unit in words, and by how many hours. */
  unit?: string;
  hoursElapsed?: number;
}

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

/** A booking of a common space; a class or event is one too. */
export interface Reservation {
  _id: string;
  spaceId: Ref<Space>;
  startTime: string;
  endTime: string;
  status: ReservationStatus;
  unitId?: Ref<Unit> | null;
  userId?: Ref<UserRef>;
  forAdministration?: boolean;
  /** For a unit, but nobody of it yet. */
  unassigned?: boolean;
  cancelledBy?: Ref<UserRef>;
  cancelledAt?: string;
  cancellationReason?: string;
  /** It came later than the space allows. */
  lateCancellation?: boolean;
  rejectionReason?: string;
  /** False for a shared slot; `spots` are this booking's people. */
  exclusive?: boolean;
  spots?: number;
  slotSpotsUsed?: number;
  isOpenEvent?: boolean;
  event?: Partial<EventFields>;
  /** The package it was let in, as it was then. */
  rentalOption?: { _id?: string; name?: string };
  people?: number;
  extraHours?: number;
  extraHoursAmount?: number;
  /** Of a rental: with the extra hours, without the deposit. */
  cost?: number;
  deposit?: number;
  totalAmount?: number;
  climate?: string;
  paymentProofUrl?: string;
  /** "pdf", or a picture. */
  paymentProofType?: string;
  createdAt?: string;
}

/** A class or community event, under the `_id` of its booking. Its title is its description. */
export interface Event {
  _id: string;
  description: string;
  /** In place of it, in older records. */
  title?: string;
  startTime: string;
  endTime?: string;
  creator?: UserRef;
  instructor?: string;
  notes?: string;
  style?: string;
  scriptTitle?: string;
  coverUrl?: string;
  spaceId?: Ref<Pick<Space, 'name'>>;
  spaceName?: string;
  spaceIcon?: string;
  spaceImageUrl?: string;
  spaceDescription?: string;
  spaceSecurityInstructions?: string;
  costType?: CostType;
  cost?: number;
  minCapacity?: number;
  maxCapacity?: number;
  registeredPeople?: number;
  /** Absent: no limit. */
  spotsLeft?: number | null;
  isRegistered?: boolean;
  myPeopleCount?: number;
  /** People of the organiser's own unit. */
  ownUnitParticipants?: number;
  registrationCutoffHours?: number;
  registrants?: EventRegistrant[];
  registrantsPublic?: boolean;
  canManage?: boolean;
  shareCode?: string;
}

export type CostType = 'NONE' | 'PER_PERSON' | 'GLOBAL';

export interface EventRegistrant {
  userId: string;
  name?: string;
  peopleCount?: number;
  isOrganizer?: boolean;
}

export interface Space {
  _id: string;
  name: string;
  description?: string;
  usageRules?: string;
  securityInstructions?: string;
  securityReminderMinutes?: number;
  icon?: string | null;
  imageUrl?: string;
  isActive?: boolean;
  cost?: number | string;
  requiresApproval?: boolean;
  /** Of this and the limits below, null and 0 mean that there is none. */
  capacity?: number | null;
  /** 60 when absent. */
  slotDurationMinutes?: number;
  bufferMinutes?: number;
  cancellationCutoffHours?: number;
  maxAdvanceDays?: number;
  windowOpenTime?: string;
  maxReservationsPerDay?: number | null;
  maxReservationsPerWeek?: number | null;
  allowPartial?: boolean;
  allowMultiSlot?: boolean;
  maxSlotsPerReservation?: number | null;
  allowEvents?: boolean;
  /** A day that is missing is open from 08:00 to 22:00. */
  schedule?: Partial<Record<Weekday, DaySchedule>>;
  rentalOptions?: RentalOption[];
  suspension?: Suspension | null;
  manuals?: Attachment[];
}

export type Weekday = 'monday' | 'tuesday' | 'wednesday' | 'thursday' | 'friday' | 'saturday' | 'sunday';

/** A closing time at or before the opening time lies on the next day. */
export interface DaySchedule {
  isOpen: boolean;
  openTime: string;
  closeTime: string;
}

/** A package that a space is let in. */
export interface RentalOption {
  _id?: string;
  name: string;
  description?: string;
  isActive?: boolean;
  maxPeople?: number;
  fullDay?: boolean;
  /** null for a full day. */
  durationMinutes?: number | null;
  price: number;
  deposit?: number;
  /** Both null where there are no extra hours. */
  extraHoursPrice?: number | null;
  maxExtraHours?: number | null;
}

/** Days without bookings. */
export interface Suspension {
  startDate: string;
  endDate: string;
  reason?: string;
}

export type CalendarKind = 'EVENTO' | 'MANTENIMIENTO' | 'RESERVA' | 'CLASE' | 'ASAMBLEA';

export interface CalendarItem {
  /** A booking's own id for "RESERVA". */
  id: string;
  kind: CalendarKind;
  title: string;
  description?: string;
  /** An instant, or a day. */
  date: string;
  endDate?: string;
  /** "18:30"; may be empty. */
  time?: string;
  /** Null follows the building. */
  reminderOffsetsHours?: number[] | null;
  /** Written by the administration, which may change it. */
  editable?: boolean;
  /** A booking of one's own. */
  mine?: boolean;
  eventId?: string;
  assemblyId?: string;
}

/** A notice in the inbox. */
export interface Notification {
  _id: string;
  type: string;
  title: string;
  message: string;
  createdAt: string;
  isRead: boolean;
  data?: NotificationData;
}

/** Where a notice leads. */
export interface NotificationData {
  screen?: string;
  reportId?: string;
  chatId?: string;
  topicId?: string;
  eventId?: string;
  eventCode?: string;
  expedienteId?: string;
  financialStatementId?: string;
  focusVoteId?: string;
  broadcastId?: string;
}

/** An announcement. */
export interface Broadcast {
  _id: string;
  title: string;
  content?: string;
  priority: MessagePriority;
  targetAudience?: TargetAudience;
  isRead?: boolean;
  senderRole?: UserRole;
  senderId?: Ref<UserRef>;
  createdAt: string;
  style?: BroadcastStyle;
  coverUrl?: string;
  imageUrl?: string;
  keyFacts?: KeyFacts;
  /** The common areas that a maintenance concerns. */
  areas?: { spaceId: string; name: string }[];
  /** What is announced. */
  link?: (BroadcastLink & { label?: string }) | null;
  editedAt?: string;
  /** What the person who asks may do with it. */
  canEdit?: boolean;
  isSender?: boolean;
  canSeeStats?: boolean;
  stats?: { totalRecipients: number; totalRead: number };
  readPercentage?: number;
}

/** A class, an event or an assembly, by its id. */
export interface BroadcastLink {
  kind: 'EVENT' | 'ASSEMBLY';
  refId: string;
}

export type BroadcastStyle = 'classic' | 'official' | 'alert' | 'maintenance' | 'celebration';

export interface KeyFacts {
  when?: string;
  where?: string;
  action?: string;
  contact?: string;
}

/** A message in a chat, report or topic. */
export interface Message {
  _id: string;
  senderId?: Ref<UserRef> | null;
  content?: string;
  media?: Attachment[];
  sentAt: string;
  readAt?: string;
  kind?: string;
}

/** A resident's report to the administration. */
export interface Report {
  _id: string;
  category: ReportCategory;
  status: ReportStatus;
  isUrgent?: boolean;
  description: string;
  createdAt: string;
  reporterId?: Ref<UserRef> | null;
  unitId?: Ref<Unit> | null;
  media?: Attachment[];
  /** The topic that handles it; without one it is handled by hand. */
  linkedTopicId?: Ref<Topic> | null;
  messages?: Message[];
}

export type TopicStatus = 'ABIERTO' | 'EN_PROCESO' | 'CERRADO';
/** Who reads it: everybody in the building, or the board and the administration. */
export type TopicAudience = 'PUBLIC' | 'BOARD';

/** A matter of the building, with a thread of its own. */
export interface Topic {
  _id: string;
  title: string;
  description?: string;
  status: TopicStatus;
  /** Read through `topicCategoryOf`. */
  category?: TopicCategory;
  audience?: TopicAudience;
  createdAt?: string;
  lastMessageAt?: string;
  /** Messages that the person has yet to read. */
  unreadCount?: number;
  messageCount?: number;
  mediaCount?: number;
  hasOpenVote?: boolean;
  linkedReportsCount?: number;
  /** What came with it when it was opened. */
  media?: Attachment[];
  /** Oldest first. */
  updates?: TopicUpdate[];
  /** The building's e-mail that it was made from. */
  sourceMail?: { gmailLink?: string; subject?: string } | null;
  messages?: TopicMessage[];
}

/** A note on how the matter goes on. */
export interface TopicUpdate {
  _id: string;
  text: string;
  createdAt: string;
}

export interface TopicMessage extends Message {
  reactions?: Reaction[];
  readBy?: { userId: Ref<UserRef>; at?: string }[];
  /** With the kind "VOTE": the vote it stands for. */
  voteId?: string;
}

export interface Reaction {
  userId: Ref<UserRef>;
  value: 'UP' | 'DOWN';
  at?: string;
}

/** What the assistant makes of the open topics or reports. */
export interface AiSummaryResponse {
  /** The last digest that was made; none before the first. */
  summary?: AiSummaryDigest | null;
  generatedAt?: string;
  /** What is open has changed since. */
  stale?: boolean;
  /** Nothing is open. */
  empty?: boolean;
  /** The building has no assistant. */
  aiDisabled?: boolean;
}

export interface AiSummaryDigest {
  estadoGeneral: string;
  /** Figures by their name, in the order in which they are shown. */
  counts: Record<string, number>;
  /** What to handle first. */
  prioridad: AiSummaryPriority[];
  sinMovimiento: { id: string; titulo: string; dias: number }[];
}

/** All its ids are of topics in a digest of topics, and of reports in one of reports. */
export interface AiSummaryPriority {
  id: string;
  titulo: string;
  urgencia: 'alta' | 'media' | 'baja';
  porQue?: string;
  accionSugerida?: string;
  temas?: AiSummaryRef[];
  reportes?: AiSummaryRef[];
}

export interface AiSummaryRef {
  id: string;
  titulo: string;
  unidad?: string;
  status: string;
  isUrgent?: boolean;
}

export interface Assembly {
  _id: string;
  title: string;
  status: AssemblyStatus;
  description?: string;
  type?: AssemblyType;
  convocation?: AssemblyConvocation;
  scheduledDate?: string;
  streamUrl?: string;
  agenda?: AgendaItem[];
  rules?: AssemblyRules;
  documents?: AssemblyDocument[];
  /** The second call that was made of this one. */
  secondCallAssemblyId?: Ref<Assembly>;
}

export interface AgendaItem {
  _id?: string;
  /** From 1. */
  order: number;
  title: string;
  description?: string;
}

export type QuorumType = 'OWNERS' | 'UNITS' | 'ALIQUOT';

export interface AssemblyRules {
  quorumType: QuorumType;
  quorumFirstCall: number;
  quorumSecondCall: number;
  quorumWaitMinutes: number;
  onlyUpToDateCanVote: boolean;
  onlyUpToDateCountForQuorum: boolean;
  allowProxies: boolean;
  allowExternalProxies: boolean;
  /** null: no limit. */
  maxProxiesPerPerson: number | null;
}

export type AssemblyDocumentKind = 'GENERAL' | 'CONVOCATION' | 'POINT';

export interface AssemblyDocument {
  _id: string;
  name: string;
  kind: AssemblyDocumentKind;
  linkedLabel?: string;
  url: string;
}

/** A month's receivables. */
export interface AccountStatement {
  _id: string;
  periodLabel: string;
  uploadDate: string;
  uploadedBy?: Ref<UserRef>;
  fileName?: string;
  grandTotal: number;
  totalUnitsWithDebt: number;
  totalUnitsMatched?: number;
  totalUnitsUnmatched?: number;
  unmatchedCustomerIds?: string[];
  notifiedAllAt?: string | null;
  notifiedDebtorsAt?: string | null;
  unitStatements?: UnitStatement[];
}

/** One account of the accountant's list. */
export interface UnitStatement {
  /** Absent where no unit of the building has this account. */
  unitId?: Ref<Unit> | null;
  customerIdRaw?: string;
  customerName?: string;
  contact?: string;
  telephone?: string;
  totalDue: number;
  aging?: AgingBreakdown;
  invoices?: StatementInvoice[];
}

/** What a unit owes, for lists that show no more of it. */
export type UnitDebt = Pick<UnitStatement, 'unitId' | 'totalDue' | 'customerName'>;

/** A debt by its age in days. */
export interface AgingBreakdown {
  current?: number;
  days31to60?: number;
  days61to90?: number;
  over90?: number;
}

export interface StatementInvoice {
  invoiceNumber?: string;
  type?: string;
  date?: string;
  dueDate?: string;
  /** Owed when above 0. */
  amount: number;
}

/** A neighbour's service offer. */
export interface ServiceListing {
  _id: string;
  name: string;
  category: string;
  /** Shown instead of the category "OTRO". */
  categoryOther?: string;
  phone?: string;
  email?: string;
  website?: string;
  address?: string;
  comment?: string;
  image?: { url: string } | null;
  isPromotional?: boolean;
  expiresAt?: string | null;
  createdBy?: Ref<UserRef>;
  propertyId?: Ref<Property>;
  /** "ACTIVE", or "SUSPENDED" once a neighbour has reported it. */
  status?: string;
  /** Why, for those who may put it right. */
  reports?: { reason?: string }[];
}

/** An air conditioner with its programme. */
export interface ClimateAc {
  id: string;
  name: string;
  /** The areas it serves. */
  spaces: { id: string; name: string }[];
  config: ClimateConfig;
  /** What the programme does now. */
  state?: {
    on: boolean;
    kind?: 'reservation' | 'schedule' | 'manual';
    windowEnd?: string;
    lastActions?: { at: string; ok: boolean; detail?: string }[];
  };
  live?: ClimateReadings;
  manual?: TimedRun | null;
}

/** What somebody has switched on for a while. */
export interface TimedRun {
  targetTemp: number;
  until: string;
  /** The person who asks started it. */
  mine?: boolean;
}

export interface ClimateConfig {
  spaceIds?: string[];
  /** On around each booking of a linked area. */
  enabled: boolean;
  preMinutes: number;
  postMinutes: number;
  targetTemp: number;
  scheduleEnabled: boolean;
  schedules: ClimateSlot[];
  hourlyOff: boolean;
  /** Residents may run it for a while. */
  freeRun?: boolean;
}

/** Days from 0, Sunday; an end before the start lies on the next day. */
export interface ClimateSlot {
  days: number[];
  start: string;
  end: string;
  targetTemp: number;
}

export interface ClimateReadings {
  on: boolean;
  setpoint?: number;
  fan?: string;
  roomTemp?: number | null;
  thermostat?: {
    min: number;
    max: number;
    accelerating?: boolean;
    /** In milliseconds since the epoch, as are the adjustments. */
    ready?: number;
    reason?: string;
    adjustments?: { at: number; detail: string; reason?: string }[];
  };
}

/** An uploaded file. */
export interface Attachment {
  _id?: string;
  url: string;
  mimetype?: string;
  originalName?: string;
  filename?: string;
}

/** Beside a paged list. */
export interface Pagination {
  page: number;
  pages: number;
  total: number;
}

/** Which versions may run, and the look of the season. */
export interface AppVersionPolicy {
  minVersion?: string;
  latestVersion?: string;
  message?: string;
  season?: SeasonMode;
}
