import type { BallotChoice, Expediente } from '@/api/expediente';
import { isManager, MANAGERS, newest, table, type Me, type Person, type Store, type Stored } from '../../domain';
import { demoExpedientes } from './demo';

export type StoredExpediente = Omit<Stored<Expediente>, 'recipientResidentIds' | 'descargoVote'> & {
  propertyId: string;
  recipientResidentIds: string[];
  ballots: { voterId: string; choice: BallotChoice }[];
  /** Who sent the defence. */
  defendedBy?: string;
};

/** A warning or a fine, from its issue to its resolution. */
export const expedienteTable = table<StoredExpediente>(demoExpedientes);

/** An owner may have the board's role in the building, and owns their unit all the same. */
const peopleOfUnit = (store: Store, unitId: string, isMeant: (isResident: boolean) => boolean): Person[] =>
  store
    .holdersOf(
      store.places.where(
        (place) => place.unitId === unitId && place.status === 'APPROVED' && isMeant(place.role === 'RESIDENT'),
      ),
    )
    .filter((person) => person.isActive);
export const ownersOf = (store: Store, unitId: string) => peopleOfUnit(store, unitId, (isResident) => !isResident);
export const residentsOf = (store: Store, unitId: string) => peopleOfUnit(store, unitId, (isResident) => isResident);

export const isOwner = (store: Store, { _id }: Me, unitId: string) =>
  ownersOf(store, unitId).some((owner) => owner._id === _id);

/** The unit's owners, the residents chosen for as long as they live there, the administration and the board. */
export const mayRead = (store: Store, each: StoredExpediente, user: Me) =>
  user.is(...MANAGERS) || isInvolved(store, each, user);

const isInvolved = (store: Store, { unitId, recipientResidentIds }: StoredExpediente, user: Me) =>
  user.unitIds.includes(unitId) && (recipientResidentIds.includes(user._id) || isOwner(store, user, unitId));

/**
 * Those of a list, the latest first: all of them for who runs the building, for the board ("junta") without those of
 * one's own unit, and for everybody else what concerns them.
 */
export function expedientesFor(store: Store, user: Me, scope?: 'junta'): StoredExpediente[] {
  const all = newest(store.table(expedienteTable).of(user.propertyId), 'createdAt');
  if (scope) return user.is(...MANAGERS) ? all.filter((each) => !isOfOwnUnit(each, user)) : [];
  return isManager(user) ? all : all.filter((each) => isInvolved(store, each, user));
}

export const isOfOwnUnit = ({ unitId }: StoredExpediente, { unitIds }: Me) => unitIds.includes(unitId);

/** Those on which the board votes, in the list that this person has of them. */
export const casesInVote = (store: Store, user: Me) =>
  expedientesFor(store, user, isManager(user) ? undefined : 'junta').filter((each) => each.status === 'EN_VOTACION');
