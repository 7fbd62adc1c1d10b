import type { BallotChoice, Expediente } from '@/api/expediente';
import {
  heldSince,
  isManager,
  MANAGERS,
  newest,
  table,
  type Me,
  type Person,
  type Place,
  type Store,
  type Stored,
} from '../../domain';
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
const peopleOfUnit = (store: Store, unitId: string, isMeant: (place: Place) => boolean): Person[] =>
  store
    .holdersOf(store.places.where((place) => place.unitId === unitId && place.status === 'APPROVED' && isMeant(place)))
    .filter((person) => person.isActive);
/** With a moment, only who owned it by then. */
export const ownersOf = (store: Store, unitId: string, moment = '9999') =>
  peopleOfUnit(store, unitId, (place) => place.role !== 'RESIDENT' && heldSince(place) <= moment);
export const residentsOf = (store: Store, unitId: string) =>
  peopleOfUnit(store, unitId, ({ role }) => role === 'RESIDENT');

export const isOwner = (store: Store, { _id }: Me, unitId: string, moment?: string) =>
  ownersOf(store, unitId, moment).some((owner) => owner._id === _id);

/**
 * Whoever owned the unit when it was issued, the residents chosen for as long as they live there, the administration and
 * the board.
 */
export const mayRead = (store: Store, each: StoredExpediente, user: Me) =>
  user.is(...MANAGERS) || isInvolved(store, each, user);

const isInvolved = (store: Store, { unitId, recipientResidentIds, createdAt }: StoredExpediente, user: Me) =>
  user.unitIds.includes(unitId) && (recipientResidentIds.includes(user._id) || isOwner(store, user, unitId, createdAt));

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
