import { useEffect, useMemo, useState } from 'react';
import { idOf } from '@/api/refs';
import { useAuth } from '@/session/session';
import type { Notice } from './notice';
import { draftHasContent, drafts, type NoticeDraft } from './records';
import { useAutosave } from './useAutosave';

interface Work {
  rawText: string;
  hasResult: boolean;
  notice: Notice;
}

/**
 * Saves the notice that is being written on this device. An earlier draft is offered first, and nothing is saved until
 * the person accepts or discards it: that would overwrite it.
 */
export function useDraft({ rawText, hasResult, notice }: Work, isPublished: boolean) {
  const { user } = useAuth();
  const buildingId = idOf(user?.propertyId);
  const [offer, setOffer] = useState<Partial<NoticeDraft> | null>(null);
  const [isSaving, setSaving] = useState(false);

  useEffect(() => {
    let isOpen = true;
    drafts
      .read(buildingId)
      .catch(() => null)
      .then((draft) => {
        if (!isOpen) return;
        if (draftHasContent(draft)) setOffer(draft);
        else setSaving(true);
      });
    return () => {
      isOpen = false;
    };
  }, [buildingId]);

  const work = useMemo(() => ({ rawText, hasResult, ...notice }), [rawText, hasResult, notice]);
  useAutosave(work, isSaving && !isPublished, (latest) =>
    draftHasContent(latest)
      ? drafts.write(buildingId, { ...latest, savedAt: new Date().toISOString() })
      : drafts.remove(buildingId),
  );

  const remove = () => void drafts.remove(buildingId).catch(() => undefined);
  const answer = () => {
    setOffer(null);
    setSaving(true);
  };
  return {
    offer,
    /** Whether what is written now is being saved. */
    isSaving,
    answer,
    discard: () => {
      remove();
      answer();
    },
    /** Removes the published notice's draft. One that is still offered belongs to an earlier notice, and stays. */
    published: () => void (isSaving && remove()),
  };
}
