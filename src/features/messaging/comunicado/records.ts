import { storage } from '@/platform/storage';
import type { SheetCard } from './sheet/words';

/** The sheet's head and foot, as the administration set it up. Logos are data URIs. */
export interface NoticeLetterhead {
  building: string;
  company: string;
  place: string;
  buildingLogo: string | null;
  companyLogo: string | null;
}

/** Without a name that somebody gave it, a letterhead takes the building's, also after that has changed. */
type KeptLetterhead = NoticeLetterhead & { hasOwnName?: boolean };

/** A notice that was begun. */
export interface NoticeDraft {
  rawText: string;
  /** The text was worked out: the rest is there. */
  hasResult: boolean;
  subtitle: string;
  intro: string;
  cards: SheetCard[];
  note: string;
  savedAt?: string;
}

/** Logos are large: where the former record and the new one don't fit side by side, the former makes room. */
async function replace(former: string, name: string, entry: string) {
  await storage.set(name, entry).catch(async () => {
    await storage.remove(former);
    await storage.set(name, entry);
  });
}

/**
 * A record on this device, one for each building. Those that were kept before buildings were told apart belong to the
 * building that is opened first: whoever looks after several would find another's otherwise.
 */
function deviceRecord<T extends object>(key: string) {
  const nameOf = (building: string) => `${key}:${building}`;
  return {
    async read(building: string): Promise<Partial<T> | null> {
      let entry = await storage.get(nameOf(building));
      if (entry === null) {
        entry = await storage.get(key);
        if (entry === null) return null;
        await replace(key, nameOf(building), entry);
        await storage.remove(key);
      }
      const record: unknown = JSON.parse(entry);
      return record && typeof record === 'object' ? record : null;
    },
    write: (building: string, record: T) => replace(nameOf(building), nameOf(building), JSON.stringify(record)),
    remove: (building: string) => storage.remove(nameOf(building)),
  };
}

export const DRAFT_KEY = 'comunicado_draft_v1';

export const letterheads = deviceRecord<KeptLetterhead>('comunicado_config_v1');
export const drafts = deviceRecord<NoticeDraft>(DRAFT_KEY);

export const draftHasContent = (draft: Partial<NoticeDraft> | null): draft is Partial<NoticeDraft> =>
  !!draft && (!!draft.rawText?.trim() || !!draft.hasResult);
