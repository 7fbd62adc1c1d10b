/*
 * Decides what a notice opens and which icon it gets. A screen named in the data is tried first;
 * if it is unknown or yields no target, the type of the notice decides, and if that fails too the
 * result is undefined.
 */
import type { Notification } from '@/api/notifications';
import { COLORS } from '@/config/theme';
import { NAMED_SCREENS, NOTICES } from '@/kit/routing/entrances';
import type { IconName } from '@/kit/Icon';

/**
 * Looks at own keys only, so a name such as 'toString' from the data can't pick up an inherited
 * function.
 */
const entryOf = <T>(table: Record<string, T>, key = '') => (Object.hasOwn(table, key) ? table[key] : undefined);

/** The screen that a notice opens; some lead nowhere. */
export const getNavTarget = ({ type, data }: Pick<Notification, 'type' | 'data'>) =>
  entryOf(NAMED_SCREENS, data?.screen)?.(data ?? {}) ?? entryOf(NOTICES, type)?.(data ?? {});

const ICONS: Record<string, [IconName, string]> = {
  VISIT_VALIDATION: ['triangle-alert', COLORS.warning],
  VISIT_APPROVED: ['circle-check', COLORS.success],
  VISIT_REJECTED: ['circle-x', COLORS.error],
  PACKAGE_ARRIVED: ['package', COLORS.accent],
  PACKAGE_DELIVERED: ['circle-check', COLORS.success],
  INTERCOM_MESSAGE: ['bell', COLORS.info],
  AI_QUESTION: ['circle-question-mark', COLORS.accent],
  AI_ANSWER: ['circle-question-mark', COLORS.accent],
};

/**
 * Types without an entry get the bell in the accent colour.
 */
export function getNotificationIcon(type: string): { name: IconName; color: string } {
  const [name, color] = ICONS[type] ?? ['bell', COLORS.accent];
  return { name, color };
}
