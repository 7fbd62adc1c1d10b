import type { CalendarItem, CalendarKind } from '@/api/calendar';
import { COLORS, ROLE_COLORS } from '@/config/theme';
import type { IconName } from '@/kit/Icon';

export const KINDS: Record<CalendarKind, { icon: IconName; color: string }> = {
  EVENTO: { icon: 'calendar', color: COLORS.accent },
  MANTENIMIENTO: { icon: 'wrench', color: COLORS.warning },
  RESERVA: { icon: 'ticket', color: COLORS.info },
  CLASE: { icon: 'party-popper', color: COLORS.success },
  ASAMBLEA: { icon: 'vote', color: ROLE_COLORS.BOARD },
};

/** The kind that an item is shown as: one that the app doesn't know is shown as an activity. */
export const kindOf = ({ kind }: CalendarItem): CalendarKind => (Object.hasOwn(KINDS, kind ?? '') ? kind : 'EVENTO');
