/*
 * Loads a building's letterhead from the device, lets the caller change it and hands changes to
 * `useAutosave`. The building's name from the account fills in while no other name was typed, so a
 * renamed building shows up by itself.
 */
import { useCallback, useEffect, useMemo, useState } from 'react';
import { idOf, recordOf } from '@/api/refs';
import { useAuth } from '@/session/session';
import { letterheads, type NoticeLetterhead } from './records';
import { useAutosave } from './useAutosave';

const EMPTY = { company: '', place: 'Panamá', buildingLogo: null, companyLogo: null };

/** The letterhead that this device keeps for the current building. */
export function useLetterhead() {
  const { user, refreshUser } = useAuth();
  const buildingId = idOf(user?.propertyId);
  const name = recordOf(user?.propertyId)?.name ?? '';
  /** `building` is missing unless somebody has typed a name. */
  const [own, setOwn] = useState<Omit<NoticeLetterhead, 'building'> & { building?: string }>(EMPTY);
  // Set by `change` alone, so merely loading a letterhead doesn't write it back.
  const [isChanged, setChanged] = useState(false);

  useEffect(() => void refreshUser(), [refreshUser]); // the building may have been renamed on another device

  useEffect(() => {
    let isOpen = true;
    letterheads
      .read(buildingId)
      .catch(() => null)
      .then((kept) => {
        // A read that ends after the building changed or the screen closed is dropped.
        if (!isOpen) return;
        setOwn({
          building: kept?.hasOwnName ? kept.building : undefined,
          company: kept?.company ?? '',
          place: kept?.place || EMPTY.place,
          buildingLogo: kept?.buildingLogo ?? null,
          companyLogo: kept?.companyLogo ?? null,
        });
      });
    return () => {
      isOpen = false;
    };
  }, [buildingId]);

  // With the account name `Sol`, a typed ` Sol ` or an empty field gives `hasOwnName: false`, and
  // the next load follows the account again.
  useAutosave(own, isChanged, ({ building = '', ...rest }) =>
    letterheads.write(buildingId, { ...rest, building, hasOwnName: !['', name].includes(building.trim()) }),
  );

  const change = useCallback((changes: Partial<NoticeLetterhead>) => {
    setOwn((was) => ({ ...was, ...changes }));
    setChanged(true);
  }, []);
  const letterhead = useMemo(() => ({ ...own, building: own.building ?? name }), [name, own]);
  return { letterhead, change };
}
