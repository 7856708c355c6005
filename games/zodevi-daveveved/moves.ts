/** The moves of an online match, in the shape that the server's referee takes. It knows who sends them. */
export const ZORVA_MOVES = Object.freeze({
  discover: () => ({ type: "discover" as const }),
  openVote: () => ({ type: "open-vote" as const }),
  vote: (choice: string) => ({ type: "vote" as const, choice }),
});

if (typeof window !== "undefined") Object.assign(window, { ZORVA_MOVES });
