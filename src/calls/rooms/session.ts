import { type Device, withinTime } from "../../core/device";
import { type Undo, undoAll } from "../../core/events";
import { createOnePage } from "../../core/onePage";
import { holdPage } from "../../core/restart";
import { isRefusal } from "../../core/server/answer";
import type { Api } from "../../core/server/server";
import type { Ending } from "../../core/storage/session";
import { createStore } from "../../core/store";
import { createIceServers } from "../../media/link/config";
import type { GiftItem } from "../effects/gifts";
import { createActs } from "./acts";
import { createGoodbye } from "./goodbye";
import { ANY_ROOM, rememberHere } from "./here";
import { type AllowMicrophone, openRoomMicrophone } from "./microphone";
import { createRoomProblems } from "./problems";
import { createRoomList } from "./roomList";
import { createStay, type Stay } from "./stay";
import { initialRoomView, NO_ROOM, type RoomView } from "./view";
import type { VoicesOptions } from "./voices";
import type { RoomWishes } from "./wishes";

interface GiftCatalog {
  gifts?: GiftItem[];
  counts?: number[];
  coins?: number;
}

export interface RoomSessionOptions extends Pick<VoicesOptions, "watchSpeaking"> {
  device: Device;
  api: Api;
  allow: AllowMicrophone;
  /** Has the phone play aloud while one is in a room; gives the way back. */
  playAloud?: (() => Undo) | undefined;
}

export type RoomSession = ReturnType<typeof createRoomSession>;

/** Where the person is with this page. Each step makes a new place, and gives up what was begun in the last. */
type Place =
  /** `isUnsure`: the server may count them in a room all the same, after a new start or a lost answer. */
  | { is: "out"; isUnsure?: boolean }
  /** The server is asked to let them in. */
  | { is: "entering" }
  | { is: "in"; stay: Stay; letGo: Undo };

/** The rooms that are open, and the one that the person is in. Runs for an account from `start` until that ends. */
export function createRoomSession({ device, api, allow, playAloud, watchSpeaking }: RoomSessionOptions) {
  const { clock, events, media, network } = device;
  const view = createStore<RoomView>(initialRoomView);
  const show = (part: Partial<RoomView>) => view.set((now) => ({ ...now, ...part }));
  const problems = createRoomProblems(clock, view);
  const here = rememberHere(device);
  const goodbye = createGoodbye(device, api);
  let roomIceServers = createIceServers(clock, api);
  let account = "";
  let place: Place = { is: "out" };
  /** ends the call that goes on in this page */
  let endCall: Undo | undefined;

  /** The person goes on in another page of this browser. */
  const onePage = createOnePage(device, "zorva2.room", () => {
    go({ is: "out" });
    show({ busy: false, error: "" });
    endCall?.();
  });

  const list = createRoomList({
    device,
    api,
    view,
    problems,
    isSignedIn: () => account !== "",
    place: () => place,
    onMine: hearMine,
  });

  const stayHere = () => (place.is === "in" ? place.stay : undefined);

  function go(next: Place): Place {
    const last = place;
    place = next;
    if (last.is === "in") {
      last.stay.end();
      last.letGo();
      show(NO_ROOM);
    }
    if (next.is === "out" && !next.isUnsure && onePage.isOurs()) here.set("");
    freePage();
    return next;
  }

  /** Another page may go into a room by itself, unless this one still does something in its place. */
  function freePage(): void {
    if (place.is === "out" && !endCall && !goodbye.isRunning()) onePage.leave();
  }

  function goOut(): void {
    go({ is: "out" });
    show({ busy: false, mine: null, error: "" });
  }

  /** The server counts the person in this room, or in none. */
  function hearMine(room: string | null): void {
    if (place.is !== "out") return;
    if (room && goodbye.isOwed(room)) void clearOut(room);
    else if (place.isUnsure) void settle(room);
  }

  /** Whoever was in this room, or on the way into it, goes on there. */
  async function settle(room: string | null): Promise<void> {
    const own = place;
    const isOurs = await onePage.resume();
    if (place !== own) return;
    if (isOurs && room && [room, ANY_ROOM].includes(here.get())) await enter(room);
    else go({ is: "out" });
  }

  /** The server has never heard that the person left. */
  async function clearOut(room: string): Promise<void> {
    const own = place;
    if (goodbye.isRunning() || !(await onePage.resume()) || place !== own) return;
    await sayGoodbye(room);
    if (!goodbye.isOwed(room)) await list.refreshList();
  }

  const sayGoodbye = (room: string) => goodbye.say(room).then(freePage);

  /** True when one is still there with the first news of it. */
  async function enter(room: string): Promise<boolean> {
    const isBack = view.get().mine === room;
    const stay = createStay(room, {
      device,
      view,
      problems,
      selfId: account,
      ask<Answer>(action: string, fields: object, ms?: number) {
        const body = { ...fields, action, id: room };
        return ms
          ? withinTime(clock, ms, (signal) => api<Answer>("/rooms", body, { signal }))
          : api<Answer>("/rooms", body);
      },
      iceServers: roomIceServers,
      watchSpeaking,
      openMicrophone: () => openRoomMicrophone(media, allow),
      onGone(reason) {
        goOut();
        show({ gone: { reason } });
        void list.refreshList();
      },
    });
    go({ is: "in", stay, letGo: undoAll([holdPage(), playAloud?.()]) });
    here.set(room);
    goodbye.forget();
    show({ mine: room });
    await stay.sync();
    if (stayHere() !== stay) return false;
    // The others may still hold on to links of a page or a phone that is gone.
    if (isBack) stay.reconnect();
    if (view.get().catalog.length === 0) void loadGifts(true);
    return true;
  }

  /** Goes into the room that the request gives. True when one is in it then. */
  async function come(request: () => Promise<string>, to = ANY_ROOM): Promise<boolean> {
    if (!account || view.get().busy) return false;
    const asker = account;
    const own = go({ is: "entering" });
    show({ busy: true, error: "", gone: null });
    // Before another page goes in by itself. One that is in a room stays there until the server has agreed.
    void onePage.resume().then((isOurs) => isOurs && place === own && here.set(to));
    try {
      const room = await request();
      if (place === own) await onePage.take();
      if (place !== own) {
        // Out again before one was in, unless another press has led there.
        if (asker === account && here.get() !== room) void sayGoodbye(room);
        return false;
      }
      const isIn = await enter(room);
      if (isIn) show({ busy: false });
      return isIn;
    } catch (error) {
      if (place !== own) return false;
      go({ is: "out", isUnsure: !isRefusal(error) });
      show({ busy: false });
      problems.tell(error);
      void list.refreshList();
      return false;
    }
  }

  const speakInCall = () => stayHere()?.speakInCall();

  async function leave(room = stayHere()?.id): Promise<void> {
    const isSaid = room && sayGoodbye(room);
    goOut();
    if (!isSaid) return;
    await isSaid;
    await list.refreshList();
  }

  async function loadGifts(silent = false): Promise<void> {
    const asker = account;
    try {
      const { gifts = [], counts = [1], coins = null } = await api<GiftCatalog>("/rooms?gifts=1");
      if (asker === account) show({ catalog: gifts, counts, coins });
    } catch (error) {
      if (asker === account && !silent) problems.tell(error);
    }
  }

  return {
    get: view.get,
    subscribe: view.subscribe,
    watchList: list.watchList,
    search: list.search,
    refreshList: list.refreshList,
    clearError: () => show({ error: "" }),
    dismissGone: () => show({ gone: null }),

    create: (wishes: RoomWishes) =>
      come(async () => (await api<{ id: string }>("/rooms", { ...wishes, action: "create" })).id),

    async startGroupCall(userIds: string[]): Promise<boolean> {
      if (stayHere()) {
        show({ error: "أنت في غرفة أو مكالمة جماعية الآن. غادرها أولاً." });
        return false;
      }
      const isIn = await come(async () => (await api<{ id: string }>("/rooms", { action: "groupcall", userIds })).id);
      if (isIn) speakInCall();
      return isIn;
    },

    async join(id: string): Promise<boolean> {
      const stay = stayHere();
      if (stay && stay.id !== id) {
        show({ error: "أنت في غرفة أخرى. غادرها أولاً." });
        return false;
      }
      const enterAnew = async () => {
        await goodbye.takeBack(id);
        await api("/rooms", { action: "join", id });
        return id;
      };
      const isIn = stay ? await stay.act("join", {}) : await come(enterAnew, id);
      if (isIn) speakInCall();
      return isIn;
    },

    leave: () => leave(),

    /**
     * A call leaves no room beside it, in whichever page of this browser. `end` ends it when the person goes into a room
     * in another page. To be undone when it is over.
     */
    makeWay(end: Undo): Undo {
      const room = here.get();
      endCall = end;
      void onePage.take();
      here.set("");
      // A page that is still on its way into one says goodbye itself.
      void leave(room === ANY_ROOM ? "" : room);
      return () => {
        endCall = undefined;
        freePage();
      };
    },

    /** Ends the room for everybody. */
    async close(): Promise<void> {
      const own = stayHere();
      if (!own) return;
      show({ error: "" });
      try {
        await api("/rooms", { action: "close", id: own.id });
      } catch (error) {
        if (stayHere() === own) problems.tell(error);
        return;
      }
      if (stayHere() === own) goOut();
      // Whoever closed it needn't be told.
      if (!stayHere()) show({ gone: null });
      await list.refreshList();
    },

    /** Begins anew with everybody whom one should hear. */
    reconnect: () => stayHere()?.reconnect(),

    ...createActs(stayHere),

    loadGifts,
    sendGift: async (userId: string, gift: string, count: number, key: string): Promise<boolean> =>
      (await stayHere()?.act<{ coins?: number }>("gift", { userId, gift, count, key }, ({ coins }) => {
        if (typeof coins === "number") show({ coins });
        return undefined;
      })) ?? false,
    giftShown: (id: number) => show({ gifts: view.get().gifts.filter((gift) => gift.id !== id) }),
    entryShown: (id: number) => show({ entries: view.get().entries.filter((entry) => entry.id !== id) }),

    /** One stays in a room for as long as the app can show it: else the others would go on hearing. */
    attend: (): Undo => () => {
      if (place.is !== "out") void leave();
    },

    start(id: string): Ending {
      account = id;
      place = { is: "out", isUnsure: true };
      roomIceServers = createIceServers(clock, api);
      const stop = undoAll([
        events.listen("live", ({ t }) => {
          if (t !== "rooms") return;
          void stayHere()?.sync();
          if (list.isWatched()) void list.refreshList();
        }),
        events.listen("audio-playing", (medium) => {
          // Everything is to be silent: a call comes in.
          if (medium === null) void stayHere()?.setMic(false);
        }),
        events.listen("voice-call", () => void leave()),
        network.onOnline(() => (place.is === "in" ? place.stay.resume() : void list.refreshList())),
      ]);
      void list.refreshList();
      return async (canTell) => {
        stop();
        const room = stayHere()?.id;
        goOut();
        here.set("");
        goodbye.forget();
        account = "";
        list.forget();
        view.set(initialRoomView);
        if (room && canTell) await goodbye.tell(room);
      };
    },
  };
}
