import type { Broadcast, BroadcastStyle } from '@/api/broadcasts';
import { fullNameOf, recordOf } from '@/api/refs';
import { formatDateTime } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { getRoleLabel } from '@/kit/values/status';
import { useAuth } from '@/session/session';
import { useAudienceLabel } from '../useAudienceLabel';

const LONG = {
  weekday: 'long',
  day: 'numeric',
  month: 'long',
  year: 'numeric',
  hour: '2-digit',
  minute: '2-digit',
} as const;
const SHORT = { day: 'numeric', month: 'short', year: 'numeric' } as const;

/** What the head of an announcement shows besides its title and text: sender, date, audience and building. */
export function useHeroInfo() {
  const { t } = useTranslation('broadcasts');
  const { user } = useAuth();
  const audienceLabel = useAudienceLabel();
  return ({ senderId, senderRole, createdAt, targetAudience }: Broadcast) => ({
    senderName: fullNameOf(senderId) || t('detail.systemSender'),
    roleLabel: getRoleLabel(senderRole),
    isSecurity: senderRole === 'SECURITY',
    dateLabel: formatDateTime(createdAt, LONG),
    shortDate: formatDateTime(createdAt, SHORT),
    audienceLabel: audienceLabel('long', targetAudience),
    buildingName: recordOf(user?.propertyId)?.name ?? '',
  });
}

export interface HeroProps {
  message: Broadcast;
  style: BroadcastStyle;
  info: ReturnType<ReturnType<typeof useHeroInfo>>;
  /** False until the display fonts are loaded: texts use the app's own font meanwhile. */
  fontsReady: boolean;
}
