import type { Topic } from '@/api/topics';
import { useTranslation } from '@/i18n/text';
import { IconLine } from '@/kit/IconLine';
import { useTopicRights } from './rights';

type WithAudience = Pick<Topic, 'audience'>;

/**
 * Who reads a topic. Only people who see the board's topics as well as everybody's are told: before they write about a
 * neighbour, they must know whether that neighbour reads along. For all others it is empty.
 */
export function useReaders({ audience }: WithAudience): string {
  const { t } = useTranslation('topics');
  const { canManage } = useTopicRights();
  if (!canManage || !audience) return '';
  return t(audience === 'PUBLIC' ? 'everybodyReads' : 'create.audienceBoard');
}

export function Readers({ topic }: { topic: WithAudience }) {
  const isPublic = topic.audience === 'PUBLIC';
  return (
    <IconLine icon={isPublic ? 'eye' : 'lock'} tone={isPublic ? 'accent' : undefined}>
      {useReaders(topic)}
    </IconLine>
  );
}
