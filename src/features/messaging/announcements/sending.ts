import { useRef } from 'react';
import {
  broadcastsAPI,
  type Broadcast,
  type BroadcastLink,
  type BroadcastStyle,
  type KeyFacts,
  type NewBroadcast,
} from '@/api/broadcasts';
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

/** What a new announcement carries of it: only what is set. Areas belong to a maintenance. */
export const presentationFields = ({ style, keyFacts, areaIds, link }: Presentation) => ({
  style,
  ...(hasKeyFacts(keyFacts) && { keyFacts }),
  ...(style === 'maintenance' && areaIds.length > 0 && { areaIds }),
  ...(link && { link }),
});

/** Stores a picked cover, once however often its form is sent, and gives the address of whichever was chosen. */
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

type Sent = Pick<Broadcast, '_id' | 'title' | 'content' | 'targetAudience' | 'imageUrl'>;

/** Whom it is for, and the picture of a notice, can't be changed: then it is withdrawn, and sent anew. */
async function correct(sent: Sent, fields: NewBroadcast) {
  const { targetAudience, imageUrl, ...rest } = fields;
  if (sent.targetAudience === targetAudience && sent.imageUrl === imageUrl) {
    await broadcastsAPI.update(sent._id, { coverUrl: '', keyFacts: {}, areaIds: [], link: null, ...rest });
  } else {
    await broadcastsAPI.remove(sent._id);
    await broadcastsAPI.send(fields);
  }
}

/**
 * Sends an announcement, once also when its answer gets lost and somebody tries again. A picture that hasn't changed
 * meanwhile should keep its address: with another one, people are told again.
 */
export const useSendBroadcast = () =>
  useSendOnce<NewBroadcast, Sent, void>({
    kind: 'announcement',
    send: async (fields) => void (await broadcastsAPI.send(fields)),
    list: async () => (await broadcastsAPI.getSent()).messages?.filter(({ isSender }) => isSender),
    isSame: (sent, fields) => sent.title === fields.title && (sent.content ?? '') === (fields.content ?? ''),
    correct,
    nameOf: ({ title, content = '' }) => title || content,
  });

/** What the server said when it refused something; of its own troubles nothing. */
export const refusalOr = (text: string) => (problem: AsyncDataError) => (isRefusal(problem) && problem.said) || text;
