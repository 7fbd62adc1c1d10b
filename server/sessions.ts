import type { UserRole } from '../src/api/enums';
import { DAY, type Clock } from './clock';
import { fullName } from './names';
import { newToken, type Person, type Store } from './store';

/** A bearer token: one person in one building. All tokens that grew out of one sign-in share its `session`. */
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
  /** '' without a building; lists are then empty and nothing can be added. */
  readonly propertyId: string;
  readonly unitId?: string;
  /** Every unit of theirs in this building. */
  readonly unitIds: readonly string[];
  readonly isBoardMember: boolean;
  readonly isTenant: boolean;
  /** True for one of the roles; whoever sits on the board counts as "BOARD" too. */
  is(...roles: UserRole[]): boolean;
}

export function createSessions(store: Store, clock: Clock) {
  const tokens = new Map<string, Token>();
  const endings = new Set<(session: string) => void>();

  const issue = (fields: Omit<Token, 'text' | 'issuedAt'>): Token => {
    const token = { ...fields, text: newToken(), issuedAt: clock.now() };
    tokens.set(token.text, token);
    return token;
  };
  const end = (test: (token: Token) => boolean) => {
    for (const token of [...tokens.values()].filter(test)) {
      tokens.delete(token.text);
      endings.forEach((tell) => tell(token.session));
    }
  };

  return {
    /** A new sign-in, in the building used last. */
    start(person: Person): Token {
      const places = store.placesOf(person._id);
      const place =
        places.find((each) => each.propertyId === person.lastProperty && each.unitId === person.lastUnit) ??
        places.find((each) => each.propertyId === person.lastProperty) ??
        places[0];
      return issue({
        session: newToken(),
        userId: person._id,
        propertyId: place?.propertyId ?? '',
        unitId: place?.unitId,
      });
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
    /** Nothing when the account is gone or switched off: its tokens are dead. */
    who(token: Pick<Token, 'userId' | 'propertyId' | 'unitId' | 'scoped'> | undefined): Me | undefined {
      const person = token && store.people.get(token.userId);
      if (!token || !person?.isActive) return undefined;
      const everywhere = store.placesOf(person._id);
      const operator = person.role === 'SUPER_ADMIN';
      const isThere = everywhere.some(({ propertyId }) => propertyId === token.propertyId);
      // Whoever gets their first building while signed in, or loses the one they are in, finds themselves in theirs.
      if (!operator && !isThere && everywhere[0]) token.propertyId = everywhere[0].propertyId;
      const places = everywhere.filter((place) => place.propertyId === token.propertyId);
      const place = places.find((each) => each.unitId === token.unitId) ?? places[0];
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
