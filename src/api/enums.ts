// The server's vocabulary: every value is the exact text on the wire. Records may hold others; they stay as they came.

/** An enumeration whose values are its names: `VisitStatus.PENDING` is 'PENDING'. */
const named = <T extends string>(...names: T[]) =>
  Object.fromEntries(names.map((name) => [name, name])) as { readonly [Name in T]: Name };

/**
 * The literal names given to `named` are inferred as a union rather than as `string`, so
 * `UserRole.OWNER` has the type 'OWNER' and a misspelt role fails to compile. The object is
 * read-only to the compiler only; nothing freezes it at run time.
 */
export const UserRole = named('OWNER', 'RESIDENT', 'ADMIN', 'SECURITY', 'BOARD', 'SUPER_ADMIN');
/**
 * A type and a constant may share a name, so one import serves both. `keyof` yields the right
 * values only because each key equals its value here.
 */
export type UserRole = keyof typeof UserRole;
/** Whoever acts for a building: books for others, answers its mail. */
export const ADMINISTRATION: readonly UserRole[] = ['ADMIN', 'SUPER_ADMIN'];
/** Who works for a building. */
export const STAFF: readonly UserRole[] = ['ADMIN', 'SECURITY', 'SUPER_ADMIN'];
/** Who runs a building. */
export const MANAGERS: readonly UserRole[] = ['ADMIN', 'BOARD', 'SUPER_ADMIN'];

export const UserStatus = named('PENDING', 'APPROVED', 'REJECTED');
export type UserStatus = keyof typeof UserStatus;

export const VisitType = named('PROVIDER', 'VISIT', 'DELIVERY');
export type VisitType = keyof typeof VisitType;

/**
 * Statuses are plain string literals, so the compiler doesn't tell enumerations apart where they
 * overlap: a reservation's 'PENDING' also passes as a visit's, while its 'ACTIVE' does not.
 */
export const VisitStatus = named('PENDING', 'CHECKED_IN', 'EXPIRED', 'CANCELLED', 'AWAITING_VALIDATION');
export type VisitStatus = keyof typeof VisitStatus;

export const ReservationStatus = named('ACTIVE', 'PENDING', 'REJECTED', 'CANCELLED', 'COMPLETED');
export type ReservationStatus = keyof typeof ReservationStatus;

export const PackageStatus = named('PENDING', 'NOTIFIED', 'DELIVERED');
export type PackageStatus = keyof typeof PackageStatus;

export const PatrolRoundStatus = named('IN_PROGRESS', 'COMPLETED', 'INCOMPLETE');
export type PatrolRoundStatus = keyof typeof PatrolRoundStatus;

export const IncidentSeverity = named('LOW', 'MEDIUM', 'HIGH', 'CRITICAL');
export type IncidentSeverity = keyof typeof IncidentSeverity;

/**
 * Translating or tidying a name changes what is sent and compared, since the name itself is the
 * value.
 */
export const ScanPointStatus = named('OK', 'NOVEDAD');
export type ScanPointStatus = keyof typeof ScanPointStatus;

export const ChatType = named('GUARD_TO_RESIDENT', 'RESIDENT_TO_GUARD');
export type ChatType = keyof typeof ChatType;

export const ChatStatus = named('ACTIVE', 'CLOSED');
export type ChatStatus = keyof typeof ChatStatus;

export const TargetAudience = named('ALL', 'OWNERS', 'RESIDENTS', 'SECURITY', 'OWNERS_RESIDENTS');
export type TargetAudience = keyof typeof TargetAudience;

export const MessagePriority = named('NORMAL', 'URGENT');
export type MessagePriority = keyof typeof MessagePriority;

export const ProtocolCategory = named('EMERGENCY', 'MAINTENANCE', 'DAILY');
export type ProtocolCategory = keyof typeof ProtocolCategory;

export const StepType = named('INSTRUCTION', 'DECISION', 'INPUT', 'PHOTO', 'CHECKLIST');
export type StepType = keyof typeof StepType;

export const ExecutionStatus = named('IN_PROGRESS', 'COMPLETED', 'ABORTED');
export type ExecutionStatus = keyof typeof ExecutionStatus;

export const ReportStatus = named('ABIERTO', 'EN_PROCESO', 'RESUELTO', 'CERRADO');
export type ReportStatus = keyof typeof ReportStatus;

/**
 * Incident log entries use these categories too, both as a field and as a filter of the list.
 */
export const ReportCategory = named(
  'SEGURIDAD',
  'INCIDENTE',
  'REPORTE_EQUIPO',
  'REPORTE_MANTENIMIENTO',
  'OTRA_SITUACION',
);
export type ReportCategory = keyof typeof ReportCategory;

/**
 * Written out because keys and values differ: `named` would give 'USER', not 'user'. Without `as
 * const` the values would widen to `string`, and the type derived from them with it.
 */
export const AIMessageRole = {
  USER: 'user',
  ASSISTANT: 'assistant',
  SYSTEM: 'system',
} as const;
/**
 * Indexing by the keys gives the union of the values, 'user' | 'assistant' | 'system'. `keyof`
 * alone, as used for the others, would give the upper-case keys.
 */
export type AIMessageRole = (typeof AIMessageRole)[keyof typeof AIMessageRole];

/**
 * Lower-case values again: `AIToolCallStatus.PENDING` is 'pending' and never equals
 * `VisitStatus.PENDING`.
 */
export const AIToolCallStatus = {
  PENDING: 'pending',
  CONFIRMED: 'confirmed',
  REJECTED: 'rejected',
  EXECUTED: 'executed',
  ERROR: 'error',
} as const;
export type AIToolCallStatus = (typeof AIToolCallStatus)[keyof typeof AIToolCallStatus];

export const AssemblyType = named('ORDINARY', 'EXTRAORDINARY');
export type AssemblyType = keyof typeof AssemblyType;

export const AssemblyConvocation = named('FIRST', 'SECOND');
export type AssemblyConvocation = keyof typeof AssemblyConvocation;

export const AssemblyStatus = named('DRAFT', 'CONVENED', 'IN_PROGRESS', 'SUSPENDED', 'COMPLETED', 'CANCELLED');
export type AssemblyStatus = keyof typeof AssemblyStatus;

export const PollStatus = named('PENDING', 'OPEN', 'CLOSED');
export type PollStatus = keyof typeof PollStatus;

export const ProxyStatus = named('PENDING', 'APPROVED', 'REJECTED');
export type ProxyStatus = keyof typeof ProxyStatus;

export const ProxyType = named('INTERNAL', 'EXTERNAL');
export type ProxyType = keyof typeof ProxyType;

/** What a person may be notified of, in the order in which the app lists it. */
export const NOTIFICATION_PREFERENCES = [
  'visits',
  'packages',
  'reservations',
  'messages',
  'reports',
  'financial',
  'security',
  'assemblies',
  'ai',
] as const;
/**
 * Derived from the list, so a new entry there extends the type as well.
 */
export type NotificationPreference = (typeof NOTIFICATION_PREFERENCES)[number];

/** In the order in which screens offer them. */
export const TOPIC_CATEGORIES = ['GENERAL', 'HANDYMAN', 'LIMPIEZA', 'COTIZACIONES'] as const;
export type TopicCategory = (typeof TOPIC_CATEGORIES)[number];

/**
 * Gives a category the app knows for whatever the record holds. The match is exact: 'LIMPIEZA' is
 * kept, while 'limpieza', an unknown text, a null category or a missing topic all become
 * 'GENERAL'.
 */
export function topicCategoryOf(topic?: { category?: string | null } | null): TopicCategory {
  // `find` returns the list's own element, which already has the narrow type, so the record's free
  // text needs no cast.
  return TOPIC_CATEGORIES.find((category) => category === topic?.category) ?? 'GENERAL';
}
