import { TargetAudience } from '@/api/enums';
import { useTranslation } from '@/i18n/text';

/** An audience in words, in one of three lengths; one that has no words as it is. */
export function useAudienceLabel() {
  const { t } = useTranslation('broadcasts');
  return (length: 'short' | 'long' | 'select', audience?: TargetAudience) =>
    audience && Object.hasOwn(TargetAudience, audience) ? t(`audience.${length}.${audience}`) : (audience ?? '');
}
