import { useRef } from 'react';
import {
  broadcastsAPI,
  type Broadcast,
  type BroadcastLink,
  type BroadcastStyle,
  type KeyFacts,
  type NewBroadcast,
} from '@/api/broadcasts';
import type { MessagePriority } from '@/api/enums';
import { useSendOnce } from '@/kit/forms/useSendOnce';
import { isRefusal, type AsyncDataError } from '@/kit/loading/asyncDataError';
import type { CoverChoice } from './BroadcastPresentationFields';
import { hasKeyFacts } from './styles';

export const TITLE_MAX = 200;
export const CONTENT_MAX = 2000;

export interface Presentation {
  style: BroadcastStyle;
  keyFacts: KeyFacts;
  areaIds: string[];
  link: BroadcastLink | null;
}

/** The style that goes with a priority, until the writer picks another. */
export const usualStyleOf = (priority: MessagePriority): BroadcastStyle =>
  priority === 'URGENT' ? 'alert' : 'classic';

/** The fields of a new announcement for its presentation. Areas belong to the style "maintenance" only. */
export const presentationFields = ({ style, keyFacts, areaIds, link }: Presentation) => ({
  style,
  keyFacts: hasKeyFacts(keyFacts) ? keyFacts : undefined,
  areaIds: style === 'maintenance' && areaIds.length > 0 ? areaIds : undefined,
  link: link ?? undefined,
});

/** Gives the address of the chosen cover. A new photo is uploaded first, but not again when the form is sent again. */
export function useCoverUpload() {
  const stored = useRef({ uri: '', url: '' });
  return async (cover: CoverChoice): Promise<string> => {
    if (cover.kind !== 'new') return cover.kind === 'existing' ? cover.url : '';
    const { uri, name, type } = cover;
    if (stored.current.uri !== uri) {
      const { coverUrl } = await broadcastsAPI.uploadCover({ uri, name, type });
      stored.current = { uri, url: coverUrl };
    }
    return stored.current.url;
  };
}

/** Sends an announcement. Sent again with a new `imageUrl` for the same picture, it counts as another one. */
export const useSendBroadcast = () =>
  useSendOnce<NewBroadcast, Pick<Broadcast, '_id' | 'title' | 'content' | 'targetAudience'>, void>({
    kind: 'announcement',
    send: async (fields) => void (await broadcastsAPI.send(fields)),
    list: async () => (await broadcastsAPI.getSent()).messages?.filter(({ isSender }) => isSender),
    isSame: (made, sent) =>
      made.title === sent.title && (made.content ?? '') === sent.content && made.targetAudience === sent.targetAudience,
    nameOf: ({ title, content = '' }) => title || content,
  });

/** For `failure`: why the server refused the request, or the given text if it failed for another reason. */
export const refusalOr = (text: string) => (problem: AsyncDataError) => (isRefusal(problem) && problem.said) || text;
