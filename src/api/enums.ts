// The server's vocabulary: every value is the exact text on the wire. Records may hold others; they stay as they came.

export const UserRole = {
  OWNER: 'OWNER',
  RESIDENT: 'RESIDENT',
  ADMIN: 'ADMIN',
  SECURITY: 'SECURITY',
  BOARD: 'BOARD',
  SUPER_ADMIN: 'SUPER_ADMIN',
} as const;
export type UserRole = (typeof UserRole)[keyof typeof UserRole];

export const UserStatus = {
  PENDING: 'PENDING',
  APPROVED: 'APPROVED',
  REJECTED: 'REJECTED',
} as const;
export type UserStatus = (typeof UserStatus)[keyof typeof UserStatus];

export const VisitType = {
  PROVIDER: 'PROVIDER',
  VISIT: 'VISIT',
  DELIVERY: 'DELIVERY',
} as const;
export type VisitType = (typeof VisitType)[keyof typeof VisitType];

export const VisitStatus = {
  PENDING: 'PENDING',
  CHECKED_IN: 'CHECKED_IN',
  EXPIRED: 'EXPIRED',
  CANCELLED: 'CANCELLED',
  AWAITING_VALIDATION: 'AWAITING_VALIDATION',
} as const;
export type VisitStatus = (typeof VisitStatus)[keyof typeof VisitStatus];

export const ReservationStatus = {
  ACTIVE: 'ACTIVE',
  PENDING: 'PENDING',
  REJECTED: 'REJECTED',
  CANCELLED: 'CANCELLED',
  COMPLETED: 'COMPLETED',
} as const;
export type ReservationStatus = (typeof ReservationStatus)[keyof typeof ReservationStatus];

export const PackageStatus = {
  PENDING: 'PENDING',
  NOTIFIED: 'NOTIFIED',
  DELIVERED: 'DELIVERED',
} as const;
export type PackageStatus = (typeof PackageStatus)[keyof typeof PackageStatus];

export const PatrolRoundStatus = {
  IN_PROGRESS: 'IN_PROGRESS',
  COMPLETED: 'COMPLETED',
  INCOMPLETE: 'INCOMPLETE',
} as const;
export type PatrolRoundStatus = (typeof PatrolRoundStatus)[keyof typeof PatrolRoundStatus];

export const IncidentSeverity = {
  LOW: 'LOW',
  MEDIUM: 'MEDIUM',
  HIGH: 'HIGH',
  CRITICAL: 'CRITICAL',
} as const;
export type IncidentSeverity = (typeof IncidentSeverity)[keyof typeof IncidentSeverity];

export const ScanPointStatus = {
  OK: 'OK',
  NOVEDAD: 'NOVEDAD',
} as const;
export type ScanPointStatus = (typeof ScanPointStatus)[keyof typeof ScanPointStatus];

export const ChatType = {
  GUARD_TO_RESIDENT: 'GUARD_TO_RESIDENT',
  RESIDENT_TO_GUARD: 'RESIDENT_TO_GUARD',
} as const;
export type ChatType = (typeof ChatType)[keyof typeof ChatType];

export const ChatStatus = {
  ACTIVE: 'ACTIVE',
  CLOSED: 'CLOSED',
} as const;
export type ChatStatus = (typeof ChatStatus)[keyof typeof ChatStatus];

export const TargetAudience = {
  ALL: 'ALL',
  OWNERS: 'OWNERS',
  RESIDENTS: 'RESIDENTS',
  SECURITY: 'SECURITY',
  OWNERS_RESIDENTS: 'OWNERS_RESIDENTS',
} as const;
export type TargetAudience = (typeof TargetAudience)[keyof typeof TargetAudience];

export const MessagePriority = {
  NORMAL: 'NORMAL',
  URGENT: 'URGENT',
} as const;
export type MessagePriority = (typeof MessagePriority)[keyof typeof MessagePriority];

export const ProtocolCategory = {
  EMERGENCY: 'EMERGENCY',
  MAINTENANCE: 'MAINTENANCE',
  DAILY: 'DAILY',
} as const;
export type ProtocolCategory = (typeof ProtocolCategory)[keyof typeof ProtocolCategory];

export const StepType = {
  INSTRUCTION: 'INSTRUCTION',
  DECISION: 'DECISION',
  INPUT: 'INPUT',
  PHOTO: 'PHOTO',
  CHECKLIST: 'CHECKLIST',
} as const;
export type StepType = (typeof StepType)[keyof typeof StepType];

export const ExecutionStatus = {
  IN_PROGRESS: 'IN_PROGRESS',
  COMPLETED: 'COMPLETED',
  ABORTED: 'ABORTED',
} as const;
export type ExecutionStatus = (typeof ExecutionStatus)[keyof typeof ExecutionStatus];

export const ReportStatus = {
  ABIERTO: 'ABIERTO',
  EN_PROCESO: 'EN_PROCESO',
  RESUELTO: 'RESUELTO',
  CERRADO: 'CERRADO',
} as const;
export type ReportStatus = (typeof ReportStatus)[keyof typeof ReportStatus];

export const ReportCategory = {
  SEGURIDAD: 'SEGURIDAD',
  INCIDENTE: 'INCIDENTE',
  REPORTE_EQUIPO: 'REPORTE_EQUIPO',
  REPORTE_MANTENIMIENTO: 'REPORTE_MANTENIMIENTO',
  OTRA_SITUACION: 'OTRA_SITUACION',
} as const;
export type ReportCategory = (typeof ReportCategory)[keyof typeof ReportCategory];

export const AIMessageRole = {
  USER: 'user',
  ASSISTANT: 'assistant',
  SYSTEM: 'system',
} as const;
export type AIMessageRole = (typeof AIMessageRole)[keyof typeof AIMessageRole];

export const AIToolCallStatus = {
  PENDING: 'pending',
  CONFIRMED: 'confirmed',
  REJECTED: 'rejected',
  EXECUTED: 'executed',
  ERROR: 'error',
} as const;
export type AIToolCallStatus = (typeof AIToolCallStatus)[keyof typeof AIToolCallStatus];

export const AssemblyType = {
  ORDINARY: 'ORDINARY',
  EXTRAORDINARY: 'EXTRAORDINARY',
} as const;
export type AssemblyType = (typeof AssemblyType)[keyof typeof AssemblyType];

export const AssemblyConvocation = {
  FIRST: 'FIRST',
  SECOND: 'SECOND',
} as const;
export type AssemblyConvocation = (typeof AssemblyConvocation)[keyof typeof AssemblyConvocation];

export const AssemblyStatus = {
  DRAFT: 'DRAFT',
  CONVENED: 'CONVENED',
  IN_PROGRESS: 'IN_PROGRESS',
  SUSPENDED: 'SUSPENDED',
  COMPLETED: 'COMPLETED',
  CANCELLED: 'CANCELLED',
} as const;
export type AssemblyStatus = (typeof AssemblyStatus)[keyof typeof AssemblyStatus];

export const PollStatus = {
  PENDING: 'PENDING',
  OPEN: 'OPEN',
  CLOSED: 'CLOSED',
} as const;
export type PollStatus = (typeof PollStatus)[keyof typeof PollStatus];

export const ProxyStatus = {
  PENDING: 'PENDING',
  APPROVED: 'APPROVED',
  REJECTED: 'REJECTED',
} as const;
export type ProxyStatus = (typeof ProxyStatus)[keyof typeof ProxyStatus];

export const ProxyType = {
  INTERNAL: 'INTERNAL',
  EXTERNAL: 'EXTERNAL',
} as const;
export type ProxyType = (typeof ProxyType)[keyof typeof ProxyType];

/** In the order in which screens offer them. */
export const TOPIC_CATEGORIES = ['GENERAL', 'HANDYMAN', 'LIMPIEZA', 'COTIZACIONES'] as const;
export type TopicCategory = (typeof TOPIC_CATEGORIES)[number];

export function topicCategoryOf(topic?: { category?: string | null } | null): TopicCategory {
  return TOPIC_CATEGORIES.find((category) => category === topic?.category) ?? 'GENERAL';
}
