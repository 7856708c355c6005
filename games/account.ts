/**
 * The copy of a solo game that the player's account keeps. It is left alone until the host has shown what it holds: a
 * new phone would replace the very progress that it is about to fetch. What was played by then counts on top of it.
 */
export function createAccount<State, Played = never>(save: (state: State) => void) {
  let isShown = false;
  let unsent: Played[] = [];

  return {
    /** Played on this page and not in the account yet. */
    unsent: (): readonly Played[] => unsent,

    played(one: Played): void {
      unsent = [...unsent, one];
    },

    /** The host shows what the account holds. Says whether it does so for the first time. */
    shown(): boolean {
      const isFirst = !isShown;
      isShown = true;
      return isFirst;
    },

    save(state: State): void {
      if (!isShown) return;
      unsent = [];
      save(state);
    },
  };
}

/** How many matches were played, and how many of them won. */
export type Tally = { played: number; wins: number };

export function tallyFrom(value: unknown): Tally | undefined {
  const { played, wins } = (value ?? {}) as Tally;
  const areCounts = Number.isInteger(played) && Number.isInteger(wins) && wins >= 0 && wins <= played;
  return areCounts ? { played, wins } : undefined;
}

export const counted = ({ played, wins }: Tally, isWon: boolean): Tally => ({
  played: played + 1,
  wins: wins + Number(isWon),
});

/** The account's tally when that is further along, with the unsent matches on top; else nothing. */
export function tallyAhead(phone: Tally, copy: unknown, unsent: readonly boolean[]): Tally | undefined {
  const account = tallyFrom(copy);
  return account && account.played > phone.played - unsent.length ? unsent.reduce(counted, account) : undefined;
}
