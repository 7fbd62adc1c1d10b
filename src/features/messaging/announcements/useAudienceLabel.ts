import { TargetAudience } from '@/api/enums';
import { useTranslation } from '@/i18n/text';

/** The name of an audience, in one of three lengths. An unknown one is shown as the server calls it. */
export function useAudienceLabel() {
  const { t } = useTranslation('broadcasts');
  return (length: 'short' | 'long' | 'select', audience?: TargetAudience) =>
    audience && Object.hasOwn(TargetAudience, audience) ? t(`audience.${length}.${audience}`) : (audience ?? '');
}
