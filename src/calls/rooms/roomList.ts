import type { Device } from "../../core/device";
import type { Undo } from "../../core/events";
import { everyVisible } from "../../core/everyVisible";
import type { Api } from "../../core/server/server";
import { keepIfSame, type Store } from "../../core/store";
import type { RoomProblems } from "./problems";
import type { RoomListItem, RoomView } from "./view";

const EVERY_MS = 6_000;
const LONGEST_QUERY = 40;
const MAX_PEOPLE = 12;

interface RoomListAnswer {
  rooms?: RoomListItem[];
  mine?: string | null;
  maxPeople?: number;
}

interface RoomListOptions {
  device: Device;
  api: Api;
  view: Store<RoomView>;
  problems: RoomProblems;
  isSignedIn(): boolean;
  /** where the person is: what was asked in another place says nothing about this one */
  place(): unknown;
  /** The room that the server counts the person in. */
  onMine(id: string | null): void;
}

/** The rooms that are open, as long as a screen shows them. */
export function createRoomList({ device, api, view, problems, isSignedIn, place, onMine }: RoomListOptions) {
  let query = "";
  let asked = 0;
  /** what was asked before is not shown any more */
  let oldest = 0;
  let stopWatching: Undo | undefined;

  async function refreshList(): Promise<void> {
    if (!isSignedIn()) return;
    const own = ++asked;
    const askedIn = place();
    try {
      const answer = await api<RoomListAnswer>(query ? `/rooms?q=${encodeURIComponent(query)}` : "/rooms");
      if (own < oldest) return;
      oldest = own;
      const { rooms = [], mine = null, maxPeople } = answer;
      const isStillThere = askedIn === place();
      view.set((now) => ({
        ...now,
        rooms: keepIfSame(now.rooms, rooms),
        mine: isStillThere ? mine : now.mine,
        maxPeople: maxPeople || MAX_PEOPLE,
        listLoaded: true,
      }));
      problems.heard();
      if (!query && isStillThere) onMine(mine);
    } catch (error) {
      if (own < oldest || view.get().listLoaded) return;
      problems.tell(error, 0);
    }
  }

  function dropAnswers(): void {
    oldest = asked + 1;
  }

  /** Whether that is another search. */
  function lookFor(text: string): boolean {
    if (text === query) return false;
    query = text;
    dropAnswers();
    return true;
  }

  function watchList(on: boolean): void {
    // Whoever comes or goes searches for nothing.
    lookFor("");
    stopWatching?.();
    stopWatching = on ? everyVisible(device, refreshList, EVERY_MS) : undefined;
    if (on) void refreshList();
  }

  return {
    refreshList,
    watchList,
    isWatched: () => stopWatching !== undefined,
    search(text: string): void {
      if (lookFor(text.trim().slice(0, LONGEST_QUERY))) void refreshList();
    },
    /** Nothing that was asked for one account is shown to the next. */
    forget(): void {
      watchList(false);
      dropAnswers();
    },
  };
}
