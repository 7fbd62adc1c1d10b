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

/** Without `hasOwnName` nobody has typed a name: the letterhead shows the building's current one. */
type KeptLetterhead = NoticeLetterhead & { hasOwnName?: boolean };

/** A notice that was begun and not published yet. */
export interface NoticeDraft {
  rawText: string;
  /** The notice was generated from the notes: the fields below are filled. */
  hasResult: boolean;
  subtitle: string;
  intro: string;
  cards: SheetCard[];
  note: string;
  savedAt?: string;
}

/** Logos are large: if the device has no room for the former record beside the new one, the former is removed first. */
async function replace(former: string, name: string, entry: string) {
  await storage.set(name, entry).catch(async () => {
    await storage.remove(former);
    await storage.set(name, entry);
  });
}

/**
 * Keeps a record for each building on this device. Earlier versions of the app kept one for all: the first building
 * that is opened takes it over, so that it doesn't appear in the others.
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

export const letterheads = deviceRecord<KeptLetterhead>('comunicado_config_v1');
export const DRAFT_KEY = 'comunicado_draft_v1';
export const drafts = deviceRecord<NoticeDraft>(DRAFT_KEY);

export const draftHasContent = (draft: Partial<NoticeDraft> | null): draft is Partial<NoticeDraft> =>
  !!draft && (!!draft.rawText?.trim() || !!draft.hasResult);
