import { useCallback, useEffect, useState } from 'react';
import { idOf, recordOf } from '@/api/refs';
import { useAuth } from '@/session/session';
import { letterheads, type NoticeLetterhead } from './records';
import { useAutosave } from './useAutosave';

const EMPTY: NoticeLetterhead = { building: '', company: '', place: 'Panamá', buildingLogo: null, companyLogo: null };

/** The letterhead that this device keeps for the current building. */
export function useLetterhead() {
  const { user } = useAuth();
  const buildingId = idOf(user?.propertyId);
  const name = recordOf(user?.propertyId)?.name ?? '';
  const [letterhead, setLetterhead] = useState(EMPTY);
  const [isChanged, setChanged] = useState(false);

  useEffect(() => {
    let isOpen = true;
    letterheads
      .read(buildingId)
      .catch(() => null)
      .then((kept) => {
        if (!isOpen) return;
        setLetterhead({
          building: (kept?.hasOwnName && kept.building) || name,
          company: kept?.company ?? '',
          place: kept?.place || EMPTY.place,
          buildingLogo: kept?.buildingLogo ?? null,
          companyLogo: kept?.companyLogo ?? null,
        });
      });
    return () => {
      isOpen = false;
    };
  }, [buildingId, name]);

  useAutosave(letterhead, isChanged, (latest) =>
    letterheads.write(buildingId, { ...latest, hasOwnName: latest.building.trim() !== name }),
  );

  const change = useCallback((changes: Partial<NoticeLetterhead>) => {
    setLetterhead((was) => ({ ...was, ...changes }));
    setChanged(true);
  }, []);
  return { letterhead, change };
}
