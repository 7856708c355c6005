import type { Clock, KeyValue } from "../../core/device";
import type { Undo } from "../../core/events";
import { pause } from "../../core/pause";
import type { Api } from "../../core/server/server";
import type { Storage } from "../../core/storage/storage";
import { isFinalFailure } from "../send/pending";
import { noteBegunShare, readBegunShares, readRunningShares } from "./begunShares";
import { noteStoppedShare, readStoppedShares } from "./stoppedShares";

export const LIVE_UPDATE_MIN_MS = 4_000;
/** With these the server says that the share is over for good. */
const OVER = [403, 404, 409];
const LONGEST_PAUSE_MS = 60_000;

interface Fix {
  latitude: number;
  longitude: number;
  /** metres */
  accuracy: number;
}

export interface PlaceWatch {
  hear(place: Fix): void;
  /** the person has taken the permission back */
  lose(): void;
  /** The person is asked nothing: either the permission is there, or the watch fails. */
  quietly: boolean;
}

interface Deps {
  clock: Clock;
  api: Api;
  storage: KeyValue;
  whileSignedIn: Storage["whileSignedIn"];
  /** whether this phone has sent a message, as far as it still knows */
  hasSent(id: string): boolean;
  /** Tells where the phone is until the undo is called. Fails where the person or the phone refuses. */
  watchPlace(watch: PlaceWatch): Promise<Undo>;
}

interface Share {
  listeners: Set<() => void>;
  /** where the phone is by now, while it is too soon to send that */
  next?: Fix;
  stopTimer: Undo;
  stopWaiting?: Undo;
  stopWatching?: Undo;
}

/** The live places that this device shares, by the id of their message. They go on without their cards. */
export function createLiveShares({ clock, api, storage, whileSignedIn, hasSent, watchPlace }: Deps) {
  const shares = new Map<string, Share>();
  /** stopped by the person or refused by the server: no card starts them again */
  const over = new Set<string>();
  /** The phone gave no place for them. They start again once it would, without asking the person a second time. */
  const placeless = new Set<string>();
  /** ended here, which the server doesn't know yet */
  const untold = new Set<string>();
  let session: { account: string } | undefined;

  const tell = (id: string, action: string, place?: Fix) => api("/message-response", { action, id, ...place });

  whileSignedIn((account) => {
    session = { account };
    for (const id of readStoppedShares(storage, account)) stopLiveShare(id);
    return async (canTell) => {
      session = undefined;
      // Some began before the last start, and their chats weren't opened since.
      const begun = readRunningShares(storage, clock.now()).filter((id) => !over.has(id));
      const left = new Set([...begun, ...shares.keys(), ...untold]);
      for (const id of left) end(id);
      for (const ids of [over, placeless, untold]) ids.clear();
      if (!canTell) return;
      // What doesn't arrive now is told when its person is back.
      const tellLast = async (id: string) => {
        noteStoppedShare(storage, account, id, true);
        await tell(id, "stop");
        noteStoppedShare(storage, account, id, false);
      };
      await Promise.allSettled([...left].map(tellLast));
    };
  });

  const isFromHere = (id: string): boolean => hasSent(id) || id in readBegunShares(storage);

  function startLiveShare(id: string, until: number): void {
    const now = clock.now();
    if (!session || shares.has(id) || over.has(id) || until <= now || !isFromHere(id)) return;
    noteBegunShare(storage, id, until);
    const share: Share = { listeners: new Set(), stopTimer: clock.after(until - now, () => end(id)) };
    shares.set(id, share);
    void follow(id, share);
  }

  async function follow(id: string, share: Share): Promise<void> {
    const isOn = () => shares.get(id) === share;
    const lose = () => {
      if (!isOn()) return;
      placeless.add(id);
      end(id);
    };
    const send = () => {
      const place = share.next;
      if (!isOn() || !place) return;
      delete share.next;
      share.stopWaiting = clock.after(LIVE_UPDATE_MIN_MS, () => {
        delete share.stopWaiting;
        send();
      });
      tell(id, "update", place).catch(({ status }) => {
        if (!isOn() || !OVER.includes(status)) return;
        over.add(id);
        end(id);
      });
    };
    const hear = (place: Fix) => {
      // Who stands still is heard no more: the last place must arrive, however soon it came after another.
      share.next = place;
      if (!share.stopWaiting) send();
    };
    try {
      const stopWatching = await watchPlace({ hear, lose, quietly: placeless.has(id) });
      if (isOn()) share.stopWatching = stopWatching;
      else stopWatching();
    } catch {
      lose();
    }
  }

  function end(id: string): void {
    const share = shares.get(id);
    if (!share) return;
    shares.delete(id);
    share.stopTimer();
    share.stopWaiting?.();
    share.stopWatching?.();
    for (const run of share.listeners) run();
  }

  function stopLiveShare(id: string, tellServer = true): void {
    over.add(id);
    end(id);
    if (tellServer) void tellStop(id);
  }

  /**
   * Tries for as long as it takes, also in the next run: else others would see the last place as a live one for hours,
   * and this phone would share anew after its next start.
   */
  async function tellStop(id: string): Promise<void> {
    const mine = session;
    if (!mine || untold.has(id)) return;
    untold.add(id);
    noteStoppedShare(storage, mine.account, id, true);
    for (let tries = 0; mine === session; tries++) {
      const isKnown = await tell(id, "stop").then(() => true, isFinalFailure);
      if (isKnown) {
        if (mine === session) untold.delete(id);
        return noteStoppedShare(storage, mine.account, id, false);
      }
      await pause(clock, Math.min(LONGEST_PAUSE_MS, 1_000 * 2 ** tries));
    }
  }

  return {
    /** Whether the person has begun it on this phone. Another one of theirs may lie at home, and would send that. */
    isFromHere,
    /** Sends this device's place until then, for a message that is from here. */
    startLiveShare,
    /** The person ends it, on whichever of their devices it runs. */
    stopLiveShare,
    /** The person has ended it here, which the server may not know yet. */
    isStopped: (id: string): boolean => untold.has(id),
    isLiveSharing: (id: string): boolean => shares.has(id),
    onLiveShareEnd(id: string, run: () => void): Undo {
      const listeners = shares.get(id)?.listeners;
      listeners?.add(run);
      return () => void listeners?.delete(run);
    },
  };
}
