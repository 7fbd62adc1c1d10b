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
  /** Who sent the defence (`descargo`). */
  defendedBy?: string;
};

/** A warning or a fine, from its issue to its resolution. */
export const expedienteTable = table<StoredExpediente>(demoExpedientes);

const peopleOfUnit = (store: Store, unitId: string, isMeant: (place: Place) => boolean): Person[] =>
  store
    .holdersOf(store.places.where((place) => place.unitId === unitId && place.status === 'APPROVED' && isMeant(place)))
    .filter((person) => person.isActive);
/**
 * A unit's owners: whoever holds it with any role but resident, since an owner may have the board's role. With a
 * moment, only those who owned it by then.
 */
export const ownersOf = (store: Store, unitId: string, moment = '9999') =>
  peopleOfUnit(store, unitId, (place) => place.role !== 'RESIDENT' && heldSince(place) <= moment);
export const residentsOf = (store: Store, unitId: string) =>
  peopleOfUnit(store, unitId, ({ role }) => role === 'RESIDENT');

export const isOwner = (store: Store, { _id }: Me, unitId: string, moment?: string) =>
  ownersOf(store, unitId, moment).some((owner) => owner._id === _id);

/**
 * Those who can read a case: administration, board, whoever owned the unit when it was issued, and the chosen residents
 * while they live there.
 */
export const mayRead = (store: Store, each: StoredExpediente, user: Me) =>
  user.is(...MANAGERS) || isInvolved(store, each, user);

const isInvolved = (store: Store, { unitId, recipientResidentIds, createdAt }: StoredExpediente, user: Me) =>
  user.unitIds.includes(unitId) && (recipientResidentIds.includes(user._id) || isOwner(store, user, unitId, createdAt));

/**
 * The cases in somebody's list, the latest first: managers see all, others those that concern them. The board's own
 * list (`scope` "junta") has all but those of one's own unit, on which one can't vote.
 */
export function expedientesFor(store: Store, user: Me, scope?: 'junta'): StoredExpediente[] {
  const all = newest(store.table(expedienteTable).of(user.propertyId), 'createdAt');
  if (scope) return user.is(...MANAGERS) ? all.filter((each) => !isOfOwnUnit(each, user)) : [];
  return isManager(user) ? all : all.filter((each) => isInvolved(store, each, user));
}

export const isOfOwnUnit = ({ unitId }: StoredExpediente, { unitIds }: Me) => unitIds.includes(unitId);

/** The cases in this person's list on which the board is voting. */
export const casesInVote = (store: Store, user: Me) =>
  expedientesFor(store, user, isManager(user) ? undefined : 'junta').filter((each) => each.status === 'EN_VOTACION');
