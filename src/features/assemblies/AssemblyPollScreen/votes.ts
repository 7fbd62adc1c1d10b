/** A unit's card: what was chosen on it, and what the server has taken. */
export interface Vote {
  /** Chosen and not yet sent. */
  chosen?: string;
  /** The server has confirmed it. */
  cast?: string;
  /** Sent without an answer: the server may have any of these. */
  unanswered: readonly string[];
  error?: string;
}

export const NO_VOTE: Vote = { unanswered: [] };

export const choiceOf = ({ chosen, cast }: Vote) => chosen ?? cast;

/** There is something to send. */
export const isNew = (vote: Vote) => choiceOf(vote) !== undefined && choiceOf(vote) !== vote.cast;

export const confirmed = (optionId: string): Vote => ({ cast: optionId, unanswered: [] });

export const withoutAnswer = (vote: Vote, optionId: string): Vote => ({
  ...vote,
  unanswered: [...new Set([...vote.unanswered, optionId])],
});

/**
 * "You have already voted" is good news only where this very vote was sent before and nothing else can be meant by it:
 * neither an earlier vote nor another one whose answer got lost.
 */
export const isOwnEcho = ({ cast, unanswered }: Vote, optionId: string, message = '') =>
  /ya vot|already voted/i.test(message) && !cast && unanswered.length === 1 && unanswered[0] === optionId;
