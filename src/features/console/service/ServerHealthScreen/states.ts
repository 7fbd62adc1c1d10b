/*
 * Maps each health state to its tone, colour and icon; the Record type makes a state without a
 * look a compile error.
 */
import { COLORS } from '../../../../config/theme';
import type { IconName } from '../../../../kit/Icon';
import type { Tone } from '../../../../kit/status';
import type { HealthState } from './health';

export const LOOKS: Record<HealthState, { tone: Tone; color: string; icon: IconName }> = {
  ok: { tone: 'success', color: COLORS.success, icon: 'circle-check' },
  warning: { tone: 'warning', color: COLORS.warning, icon: 'triangle-alert' },
  critical: { tone: 'danger', color: COLORS.danger, icon: 'circle-x' },
};
