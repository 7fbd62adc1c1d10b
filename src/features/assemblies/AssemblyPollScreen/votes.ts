/** A unit's vote: what was chosen, and what the server has of it. */
export interface Vote {
  /** Chosen and not yet sent. */
  chosen?: string;
  /** The option that the server has confirmed. */
  cast?: string;
  /** Options whose response got lost: the server may have any of them. */
  unanswered: readonly string[];
  /** The server has said that it holds a vote from elsewhere, such as a co-owner's. */
  isTaken?: boolean;
  error?: string;
}

export const NO_VOTE: Vote = { unanswered: [] };

export const choiceOf = ({ chosen, cast }: Vote) => chosen ?? cast;

/** The option that the server holds for certain: not the confirmed one if a later one may have replaced it. */
export const storedOf = ({ cast, unanswered }: Vote) => (unanswered.every((sent) => sent === cast) ? cast : undefined);

/** Whether the choice differs from what the server holds. */
export const isNew = (vote: Vote) => choiceOf(vote) !== undefined && choiceOf(vote) !== storedOf(vote);

export const confirmed = (optionId: string): Vote => ({ cast: optionId, unanswered: [] });

export const withoutAnswer = (vote: Vote, optionId: string): Vote => ({
  ...vote,
  unanswered: [...new Set([...vote.unanswered, optionId])],
});

export const saysVoted = (message = '') => /ya vot|already voted/i.test(message);

/**
 * Whether "You have already voted" is about this very vote, sent before and received though its response got lost. It
 * isn't where the server may hold another one: a co-owner's, an earlier one, or another option that was sent.
 */
export const isOwnEcho = ({ cast, isTaken, unanswered }: Vote, optionId: string, message?: string) =>
  saysVoted(message) && !cast && !isTaken && unanswered.length === 1 && unanswered[0] === optionId;
