import { COLORS } from '@/config/theme';
import { capital } from '@/i18n/format';
import type { IconName } from '../Icon';
import { searchKey } from '../lists/search';
import { labelOf } from './labels';

export type Tone = 'neutral' | 'accent' | 'info' | 'success' | 'warning' | 'danger';

/** A tone's colour for texts and icons outside a badge. */
export const VARIANT_COLORS: Record<Tone, string> = {
  neutral: COLORS.textSecondary,
  accent: COLORS.accent,
  info: COLORS.info,
  success: COLORS.success,
  warning: COLORS.warning,
  danger: COLORS.danger,
};

interface Row {
  tone: Tone;
  icon?: IconName;
  color?: string;
}
const row = (tone: Tone, icon?: IconName, color?: string): Row => ({ tone, icon, color });

const SEVERITY = {
  LOW: row('neutral'),
  MEDIUM: row('warning'),
  HIGH: row('warning', 'triangle-alert', '#FB923C'),
  CRITICAL: row('danger', 'triangle-alert'),
};

/** How every status of the app looks. Its label is the text `status.<kind>.<code>` of the `labels` catalog. */
const STATUSES = {
  visit: {
    PENDING: row('info', 'clock'),
    CHECKED_IN: row('success', 'user-check'),
    AWAITING_VALIDATION: row('warning', 'shield-alert'),
    EXPIRED: row('neutral', 'clock'),
    CANCELLED: row('danger', 'ban'),
    REJECTED: row('danger', 'circle-x'),
  },
  reservation: {
    ACTIVE: row('success'),
    PENDING: row('warning'),
    REJECTED: row('danger'),
    CANCELLED: row('danger'),
    COMPLETED: row('neutral'),
    IN_PROGRESS: row('accent'),
    FINISHED: row('neutral'),
  },
  report: {
    ABIERTO: row('info'),
    EN_PROCESO: row('warning'),
    RESUELTO: row('success', 'circle-check'),
    CERRADO: row('neutral'),
  },
  topic: { ABIERTO: row('info'), EN_PROCESO: row('warning'), CERRADO: row('neutral') },
  package: { PENDING: row('info'), NOTIFIED: row('warning'), DELIVERED: row('success', 'circle-check') },
  poll: { PENDING: row('warning'), OPEN: row('success'), CLOSED: row('neutral') },
  assembly: {
    DRAFT: row('neutral'),
    CONVENED: row('info'),
    IN_PROGRESS: row('success'),
    SUSPENDED: row('warning'),
    COMPLETED: row('neutral'),
    CANCELLED: row('danger'),
  },
  patrolSeverity: SEVERITY,
  incidentSeverity: SEVERITY,
  patrolRound: { IN_PROGRESS: row('info'), COMPLETED: row('success'), INCOMPLETE: row('warning') },
  membership: {
    PENDING: row('warning'),
    APPROVED: row('success'),
    REJECTED: row('danger'),
    INACTIVE: row('neutral'),
  },
  proxy: { PENDING: row('warning'), APPROVED: row('success'), REJECTED: row('danger') },
  payment: { ENVIADO: row('info'), REFLEJADO: row('success'), REVISAR: row('warning') },
  protocolCategory: {
    EMERGENCY: row('danger', 'triangle-alert'),
    MAINTENANCE: row('warning', 'wrench'),
    DAILY: row('accent', 'calendar'),
  },
  reportCategory: {
    SEGURIDAD: row('danger', 'shield'),
    INCIDENTE: row('warning', 'triangle-alert'),
    REPORTE_EQUIPO: row('info', 'settings'),
    REPORTE_MANTENIMIENTO: row('accent', 'wrench'),
    OTRA_SITUACION: row('neutral', 'circle-question-mark'),
  },
};

export type StatusKind = keyof typeof STATUSES;
type Code = string | null | undefined;

/** Empty for a kind that isn't known. */
const rowsOf = (kind: StatusKind): Record<string, Row> => (Object.hasOwn(STATUSES, kind) ? STATUSES[kind] : {});

export const getRoleLabel = (role: Code) => (role ? labelOf(`role.${role}`, role) : '');
export const getVisitTypeLabel = (type: Code) => (type ? labelOf(`visitType.${type}`, type) : '');

/** "EN_PROCESO" → "En proceso" */
export const humanizeEnum = (code: Code) => capital((code ?? '').replaceAll('_', ' ').trim().toLowerCase());

export const getStatusLabel = (kind: StatusKind, code: Code) =>
  code ? labelOf(`status.${kind}.${code}`, humanizeEnum(code)) : '';

const SPANISH_SEVERITIES: Record<string, string> = {
  BAJA: 'LOW',
  BAJO: 'LOW',
  MEDIA: 'MEDIUM',
  MEDIO: 'MEDIUM',
  ALTA: 'HIGH',
  ALTO: 'HIGH',
  CRITICA: 'CRITICAL',
  CRITICO: 'CRITICAL',
};

/** Severities were also stored in Spanish, in either gender, with and without accents. */
export function normalizeSeverity(word: Code): string {
  const plain = searchKey(word).toUpperCase();
  return SPANISH_SEVERITIES[plain] ?? plain;
}

interface StatusMeta {
  /** The code as the table has it: "HIGH" for " alta ". */
  status: string;
  label: string;
  variant: Tone;
  /** For texts and icons. */
  color: string;
  /** Set only if the status has a colour of its own. */
  badgeColor?: string;
  icon?: IconName;
}

/** Everything about a status as the server sent it. One we don't know is shown as words, in the neutral tone. */
export function getStatusMeta(kind: StatusKind, code: Code): StatusMeta {
  const severity = kind === 'patrolSeverity' || kind === 'incidentSeverity';
  const status = severity ? normalizeSeverity(code) : (code ?? '').trim().toUpperCase();
  const { tone, icon, color }: Row = rowsOf(kind)[status] ?? { tone: 'neutral' };
  return {
    status,
    label: getStatusLabel(severity ? 'patrolSeverity' : kind, status),
    variant: tone,
    color: color ?? VARIANT_COLORS[tone],
    // Left out where there is none, so that a default of the caller's stays.
    ...(color && { badgeColor: color }),
    ...(icon && { icon }),
  };
}

export const statusBadgeProps = ({ label, variant, badgeColor }: StatusMeta) => ({
  text: label,
  variant,
  color: badgeColor,
});

/** `<Badge {...getStatusBadge('visit', visit.status)} />` */
export const getStatusBadge = (kind: StatusKind, code: Code) => statusBadgeProps(getStatusMeta(kind, code));

/** A kind's codes in their usual order, for filters and choices. */
export const getStatusKeys = (kind: StatusKind) => Object.keys(rowsOf(kind));
