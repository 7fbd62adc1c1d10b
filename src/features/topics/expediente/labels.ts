import type { Expediente, ExpedienteStatus } from '@/api/expediente';
import type { Property } from '@/api/records';
import { COLORS } from '@/config/theme';
import type { Translate } from '@/i18n/text';

const DAY = 86_400_000;

/** Days until a deadline, rounded up: 0 for up to a day after it, then -1 and less. */
export function daysLeft(deadline?: string | null): number | null {
  if (!deadline) return null;
  return Math.ceil((Date.parse(deadline) - Date.now()) / DAY) || 0; // never -0
}

/** The same for a measure's defence; null once that was submitted. */
export const daysToRespond = ({ status, descargoDeadline }: Pick<Expediente, 'status' | 'descargoDeadline'>) =>
  status === 'EMITIDO' ? daysLeft(descargoDeadline) : null;

export const countdownColor = (days: number) =>
  days < 0 ? COLORS.danger : days < 3 ? COLORS.warning : COLORS.textSecondary;

const STATUS_TONES = {
  EMITIDO: 'warning',
  DESCARGO: 'info',
  EN_VOTACION: 'accent',
  RESUELTO: 'success',
  CERRADO: 'neutral',
} as const satisfies Record<ExpedienteStatus, string>;

/** `<Badge {...expedienteStatusBadge(status, t)} />`; a status that we don't know shows as its code. */
export const expedienteStatusBadge = (status: ExpedienteStatus, t: Translate<'expediente'>) => ({
  text: t(`status.${status}`, { defaultValue: status }),
  variant: STATUS_TONES[status] ?? ('neutral' as const),
});

export const expedienteTypeColor = (type?: string) => (type === 'MULTA' ? COLORS.danger : COLORS.warning);

/** How many days a building's owners have to respond to a measure. */
export const descargoDaysOf = (property?: Property | null) => property?.settings?.descargoDays ?? 5;
