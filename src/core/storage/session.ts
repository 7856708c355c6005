import type { Device } from "../device";

/** Ends what runs for an account. `canTell`: its token still holds, so that the server can be told. */
export type Ending = (canTell: boolean) => unknown;

export type Session = ReturnType<typeof createSession>;

const WIPE_KEY = "zorva.wipes";
const NOBODY = "guest";
/** How the id of somebody without an account begins. */
export const GUEST = "local-";
const isAccount = (id: string) => id !== NOBODY && !id.startsWith(GUEST);

/**
 * Whose session this page is in, and all that runs for that account. Nothing outlasts its account, in whatever way that
 * ends: here, in another tab, or at the identity service.
 */
export function createSession({ identity, storage }: Pick<Device, "identity" | "storage">) {
  const starts = new Set<(account: string) => Ending>();
  let endings: Ending[] = [];
  let running: string | undefined;
  let name = NOBODY;
  /** what the identity service calls them */
  let signInId = name;
  let count = 0;
  let pauses = 0;
  let lastOwner = name;
  let lastWipe = readWipe();

  /** Changes with each wipe in any tab: the others may not have heard yet that the account has left. */
  function readWipe(): string | null {
    try {
      return storage.getItem(WIPE_KEY);
    } catch {
      return null;
    }
  }

  /** What began before it belongs to nobody any more, in any tab. */
  function noteWipe(): void {
    count++;
    try {
      storage.setItem(WIPE_KEY, String(Number(readWipe()) + 1));
    } catch {
      // The other tabs hear it from the identity service.
    }
  }

  const deviceOwner = () => (name === NOBODY ? (identity.userId() ?? NOBODY) : name);

  /** Another tab has signed somebody else in: a request would go out in their name. */
  function isOvertaken(): boolean {
    const signedIn = identity.userId();
    return isAccount(name) && signedIn !== undefined && signedIn !== signInId;
  }

  /**
   * Which session the page is in. Whoever fetches or stores for an account takes this number first and drops the result
   * when it has changed: its account may be gone. Between two accounts there is no session, and NaN equals nothing.
   */
  function generation(): number {
    const owner = deviceOwner();
    const wipe = readWipe();
    if (owner !== lastOwner || wipe !== lastWipe) {
      lastOwner = owner;
      lastWipe = wipe;
      count++;
    }
    return pauses > 0 || isOvertaken() ? Number.NaN : count;
  }

  async function end(canTell: boolean): Promise<void> {
    const last = endings;
    endings = [];
    running = undefined;
    await Promise.allSettled(last.map(async (ending) => ending(canTell)));
  }

  return {
    deviceOwner,
    generation,
    noteWipe,
    hasAccount: () => isAccount(deviceOwner()),

    /** Makes an account current, or nobody. `signedInAs`: its id at the identity service, where that is another. */
    setSessionIdentity(id: string, signedInAs = id): void {
      generation();
      name = id || NOBODY;
      signInId = signedInAs;
      generation();
      if (running === name) return;
      if (running !== undefined) void end(false);
      if (!isAccount(name)) return;
      running = name;
      endings = [...starts].map((start) => start(name));
    },

    /** Starts something for each account that comes, and ends it when that one leaves. */
    whileSignedIn(start: (account: string) => Ending): void {
      starts.add(start);
      if (running !== undefined) endings.push(start(running));
    },

    /** The person leaves: everything ends while the server can still be told. */
    endSession: () => end(true),

    /** Nothing that begins or ends meanwhile belongs to anybody. */
    async withoutSession(run: () => Promise<void>): Promise<void> {
      pauses++;
      noteWipe();
      try {
        await run();
      } finally {
        pauses--;
      }
    },
  };
}
