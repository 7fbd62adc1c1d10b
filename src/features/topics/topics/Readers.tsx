import type { Topic } from '@/api/topics';
import { useTranslation } from '@/i18n/text';
import { IconLine } from '@/kit/IconLine';
import { useTopicRights } from './rights';

type Read = Pick<Topic, 'audience'>;

/**
 * Who reads a topic, for those who read the board's as well as everybody's: they may write about a neighbour there. The
 * others read one kind only.
 */
export function useReaders({ audience }: Read): string {
  const { t } = useTranslation('topics');
  const { canManage } = useTopicRights();
  if (!canManage || !audience) return '';
  return t(audience === 'PUBLIC' ? 'everybodyReads' : 'create.audienceBoard');
}

export function Readers({ topic }: { topic: Read }) {
  const isPublic = topic.audience === 'PUBLIC';
  return (
    <IconLine icon={isPublic ? 'eye' : 'lock'} tone={isPublic ? 'accent' : undefined}>
      {useReaders(topic)}
    </IconLine>
  );
}
