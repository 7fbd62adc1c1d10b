/** A unit's card: what was chosen on it, and what the server has taken. */
export interface Vote {
  /** Chosen and not yet sent. */
  chosen?: string;
  /** The server has confirmed it. */
  cast?: string;
  /** Sent without an answer: the server may have any of these. */
  unanswered: readonly string[];
  /** The server has said that it holds a vote from elsewhere, such as a co-owner's. */
  isTaken?: boolean;
  error?: string;
}

export const NO_VOTE: Vote = { unanswered: [] };

export const choiceOf = ({ chosen, cast }: Vote) => chosen ?? cast;

/** The vote that the server holds for certain: not the confirmed one if a later one may have taken its place. */
export const standing = ({ cast, unanswered }: Vote) => (unanswered.every((sent) => sent === cast) ? cast : undefined);

/** There is something to send. */
export const isNew = (vote: Vote) => choiceOf(vote) !== undefined && choiceOf(vote) !== standing(vote);

export const confirmed = (optionId: string): Vote => ({ cast: optionId, unanswered: [] });

export const withoutAnswer = (vote: Vote, optionId: string): Vote => ({
  ...vote,
  unanswered: [...new Set([...vote.unanswered, optionId])],
});

export const saysVoted = (message = '') => /ya vot|already voted/i.test(message);

/**
 * "You have already voted" is good news only where this very vote was sent before and nothing else can be meant by it:
 * no vote from elsewhere, no earlier one, and no other one whose answer got lost.
 */
export const isOwnEcho = ({ cast, isTaken, unanswered }: Vote, optionId: string, message?: string) =>
  saysVoted(message) && !cast && !isTaken && unanswered.length === 1 && unanswered[0] === optionId;
