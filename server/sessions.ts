import type { UserRole } from '@/api/enums';
import { DAY, type Clock } from './clock';
import { fullName } from './names';
import { heldSince, newToken, type Person, type Store } from './store';

/**
 * A bearer token: one person in one building and unit. These never change: whoever switches to another building gets a
 * new token. All tokens that stem from one sign-in share its `session`.
 */
export interface Token {
  text: string;
  session: string;
  userId: string;
  propertyId: string;
  unitId?: string;
  issuedAt: number;
  /** Good for its one building only. */
  scoped?: boolean;
  renewal?: Token;
}

/** Who is asking, as the current building sees them. To change the account, take it from `store.people`. */
export interface Me {
  readonly _id: string;
  readonly name: string;
  readonly email: string;
  /** The role held in the current building. */
  readonly role: UserRole;
  /**
   * '' without a building: lists are then empty and nothing can be added. It is also '' when the token is for a place
   * that the person has lost: what they began there must not end up in another building.
   */
  readonly propertyId: string;
  readonly unitId?: string;
  /** Every unit of theirs in this building. */
  readonly unitIds: readonly string[];
  /** Whether a unit is theirs and already was at that moment: what arrived before they moved in isn't for them. */
  hadUnit(unitId: string | null | undefined, moment: string): boolean;
  readonly isBoardMember: boolean;
  readonly isTenant: boolean;
  /** True for one of the roles; whoever sits on the board counts as "BOARD" too. */
  is(...roles: UserRole[]): boolean;
}

export function createSessions(store: Store, clock: Clock) {
  const tokens = new Map<string, Token>();
  const endings = new Set<(session: string) => void>();
  /** The user of each dead token. */
  const ended = new Map<string, string>();

  const issue = (fields: Omit<Token, 'text' | 'issuedAt'>): Token => {
    const token = { ...fields, text: newToken(), issuedAt: clock.now() };
    tokens.set(token.text, token);
    return token;
  };
  const end = (test: (token: Token) => boolean) => {
    for (const token of [...tokens.values()].filter(test)) {
      tokens.delete(token.text);
      ended.set(token.text, token.userId);
      endings.forEach((tell) => tell(token.session));
    }
  };

  type Where = Pick<Token, 'propertyId' | 'unitId'>;
  /** The person's place in this unit, else one in the same building, else any. */
  const nearest = (userId: string, { propertyId, unitId }: Partial<Where>): Where => {
    const places = store.placesOf(userId);
    const here = places.filter((place) => place.propertyId === propertyId);
    const place = here.find((each) => each.unitId === unitId) ?? here[0] ?? places[0];
    return { propertyId: place?.propertyId ?? '', unitId: place?.unitId };
  };

  return {
    /** A new sign-in, in the building used last. */
    start(person: Person): Token {
      const where = nearest(person._id, { propertyId: person.lastProperty, unitId: person.lastUnit });
      return issue({ ...where, session: newToken(), userId: person._id });
    },
    /**
     * The same token, or a new one if its person has lost the place that it is for, or just got their first. Only for
     * routes whose response tells the app which building and unit it is in now.
     */
    settle(token: Token): Token {
      const { session, userId, propertyId, unitId } = token;
      const where = nearest(userId, token);
      const isThere = where.propertyId === propertyId && where.unitId === unitId;
      if (isThere || !where.propertyId || store.people.get(userId)?.role === 'SUPER_ADMIN') return token;
      return issue({ ...where, session, userId });
    },
    /** The same sign-in in another building. The former token stays good: calls under way still use it. */
    move: (from: Token, propertyId: string, unitId?: string, scoped = from.scoped): Token =>
      issue({ session: from.session, userId: from.userId, propertyId, unitId, scoped }),
    /** A fresh token for one that has aged, the same for all calls that arrive with it; else nothing. */
    renew(token: Token): Token | undefined {
      const isAged = ({ issuedAt }: Token) => clock.now() - issuedAt >= DAY;
      if (!isAged(token)) return undefined;
      if (!token.renewal || isAged(token.renewal)) token.renewal = issue({ ...token, renewal: undefined });
      return token.renewal;
    },
    find: (text: string | undefined): Token | undefined => tokens.get(text ?? ''),
    /** The user of a token, also of a dead one. */
    ownerOf: (text: string | undefined): string | undefined => tokens.get(text ?? '')?.userId ?? ended.get(text ?? ''),
    /** Undefined when the account is deleted or switched off: its tokens no longer count. */
    who(token: Pick<Token, 'userId' | 'propertyId' | 'unitId' | 'scoped'> | undefined): Me | undefined {
      const person = token && store.people.get(token.userId);
      if (!token || !person?.isActive) return undefined;
      const operator = person.role === 'SUPER_ADMIN';
      const here = store.placesOf(person._id).filter((place) => place.propertyId === token.propertyId);
      const place = here.find((each) => each.unitId === token.unitId);
      const places = place ? here : [];
      // With a token for one building, the operator is its administration and nobody elsewhere.
      const role: UserRole = operator ? (token.scoped ? 'ADMIN' : 'SUPER_ADMIN') : (place?.role ?? 'RESIDENT');
      const isBoardMember = role === 'BOARD' || places.some((each) => each.isBoardMember);
      return {
        _id: person._id,
        name: fullName(person),
        email: person.email,
        role,
        propertyId: place || operator ? token.propertyId : '',
        unitId: place?.unitId,
        unitIds: places.flatMap((each) => each.unitId ?? []),
        hadUnit: (unitId, moment) =>
          places.some((each) => !!unitId && each.unitId === unitId && heldSince(each) <= moment),
        isBoardMember,
        isTenant: !!place?.isTenant,
        is: (...roles) => roles.includes(role) || (isBoardMember && roles.includes('BOARD')),
      };
    },
    /** Signs out: every token of the sign-in is dead. */
    end: (session: string) => end((token) => token.session === session),
    /** Signs a person out everywhere, but for the session given. */
    endAll: (userId: string, except?: string) => end((token) => token.userId === userId && token.session !== except),
    onEnd: (tell: (session: string) => void) => void endings.add(tell),
  };
}

export type Sessions = ReturnType<typeof createSessions>;
