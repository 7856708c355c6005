import { type Device, withinTime } from "../../core/device";
import { type Undo, undoAll } from "../../core/events";
import { createOnePage } from "../../core/onePage";
import { pause } from "../../core/pause";
import { holdPage } from "../../core/restart";
import type { Api } from "../../core/server/server";
import type { Ending } from "../../core/storage/session";
import { createStore } from "../../core/store";
import { createIceServers } from "../../media/link/config";
import type { GiftItem } from "../effects/gifts";
import { createActs } from "./acts";
import { ANY_ROOM, createRoomMemory } from "./here";
import { type AllowMicrophone, openRoomMicrophone } from "./microphone";
import { createRoomProblems } from "./problems";
import { createRoomList } from "./roomList";
import { createStay, type Stay } from "./stay";
import { initialRoomView, NO_ROOM, type RoomView } from "./view";
import type { VoicesOptions } from "./voices";
import type { RoomWishes } from "./wishes";

const GOODBYE_MS = 5_000;
const GOODBYE_AGAIN_MS = 2_000;
const GOODBYES = 4;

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

/** The rooms that are open, and the one that the person is in. Runs for an account from `start` until that ends. */
export function createRoomSession({ device, api, allow, playAloud, watchSpeaking }: RoomSessionOptions) {
  const { clock, events, media, network } = device;
  const view = createStore<RoomView>(initialRoomView);
  const show = (part: Partial<RoomView>) => view.set((now) => ({ ...now, ...part }));
  const problems = createRoomProblems(clock, view);
  let roomIceServers = createIceServers(clock, api);
  let account = "";
  let stay: Stay | undefined;
  let letGo: Undo = () => {};
  const { here, left } = createRoomMemory(device);
  /** the newest wish to be somewhere else; whoever works on an older one gives up */
  let wish = {};
  let goodbye: { id: string; isSaid: Promise<void>; isOver: boolean } | undefined;
  /** The person goes on in another page of this browser. */
  const elsewhere = {};
  const onePage = createOnePage(device, "zorva2.room", () => {
    here.giveUp();
    left.giveUp();
    endStay();
    wish = elsewhere;
    show({ busy: false, error: "" });
  });

  const list = createRoomList({
    device,
    api,
    view,
    problems,
    isSignedIn: () => account !== "",
    onMine(id) {
      if (stay || view.get().busy) return;
      // In none, and on the way to none.
      if (!id) here.set("");
      else if (id === left.get()) void clearOut(id);
      // Who was opening a room may be in it, though the answer got lost; but not in the one that was left before.
      else if (id === here.get() || (here.get() === ANY_ROOM && id !== goodbye?.id)) void comeBack(id);
    },
  });

  async function comeBack(id: string): Promise<void> {
    const isOurs = await onePage.resume();
    if (stay || view.get().busy) return;
    if (isOurs) await enter(id);
    else here.giveUp();
  }

  /** The server has never heard that the person left. */
  async function clearOut(id: string): Promise<void> {
    if (goodbye && !goodbye.isOver) return;
    if (!(await onePage.resume())) return left.giveUp();
    if (stay || view.get().busy) return;
    await sayGoodbye(id);
    if (!left.get()) await list.refreshList();
  }

  async function enter(id: string): Promise<void> {
    if (stay?.id === id) return;
    const isBack = view.get().mine === id;
    endStay();
    const next = createStay(id, {
      device,
      view,
      problems,
      selfId: account,
      ask<Answer>(action: string, fields: object, ms?: number) {
        const body = { ...fields, action, id };
        return ms
          ? withinTime(clock, ms, (signal) => api<Answer>("/rooms", body, { signal }))
          : api<Answer>("/rooms", body);
      },
      iceServers: roomIceServers,
      watchSpeaking,
      openMicrophone: () => openRoomMicrophone(media, allow),
      onGone(reason) {
        goOut();
        onePage.leave();
        show({ gone: { reason } });
        void list.refreshList();
      },
    });
    stay = next;
    here.set(id);
    left.set("");
    letGo = undoAll([holdPage(), playAloud?.()]);
    show({ mine: id });
    await next.sync();
    // The others may still hold on to links of a page or a phone that is gone.
    if (isBack) next.reconnect();
    if (stay === next && view.get().catalog.length === 0) void loadGifts(true);
  }

  function endStay(): void {
    if (!stay) return;
    stay.end();
    stay = undefined;
    letGo();
    show(NO_ROOM);
  }

  function goOut(): void {
    wish = {};
    here.set("");
    endStay();
    show({ busy: false, mine: null, error: "" });
  }

  /** Goes into the room that the request gives. True when one is in it then. */
  async function come(request: () => Promise<string>, to = ANY_ROOM): Promise<boolean> {
    if (!account || view.get().busy) return false;
    const asker = account;
    const own = {};
    wish = own;
    here.set(to);
    show({ busy: true, error: "", gone: null });
    try {
      await onePage.take();
      if (wish !== own) return false;
      const id = await request();
      if (wish !== own) {
        // Out again before one was in.
        if (asker === account && wish !== elsewhere) void sayGoodbye(id);
        return false;
      }
      await enter(id);
      if (wish !== own) return false;
      show({ busy: false });
      return stay?.id === id;
    } catch (error) {
      if (wish !== own) return false;
      if (!stay) onePage.leave();
      show({ busy: false });
      problems.tell(error);
      void list.refreshList();
      return false;
    }
  }

  const speakInCall = () => stay?.speakInCall();

  /** It goes on being this page's room until then: whoever enters with another one isn't taken out again. */
  function sayGoodbye(id: string): Promise<void> {
    const own = wish;
    left.set(id);
    const say = async () => {
      for (let tries = 0; tries < GOODBYES && wish === own; tries++) {
        if (await tellGoodbye(id)) {
          if (left.get() === id) left.set("");
          break;
        }
        await pause(clock, GOODBYE_AGAIN_MS);
      }
      mine.isOver = true;
      if (wish === own) onePage.leave();
    };
    const mine = { id, isOver: false, isSaid: Promise.resolve() };
    mine.isSaid = say();
    goodbye = mine;
    return mine.isSaid;
  }

  /** False when it may help to say it again. */
  const tellGoodbye = (id: string): Promise<boolean> =>
    withinTime(clock, GOODBYE_MS, (signal) =>
      // It is carried out even while the page goes away.
      api("/rooms", { action: "leave", id }, { signal, keepalive: true }),
    ).then(
      () => true,
      (error) => [403, 404].includes(error.status),
    );

  async function leave(): Promise<void> {
    const id = stay?.id;
    goOut();
    if (!id) return onePage.leave();
    await sayGoodbye(id);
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
      if (stay) {
        show({ error: "أنت في غرفة أو مكالمة جماعية الآن. غادرها أولاً." });
        return false;
      }
      const isIn = await come(async () => (await api<{ id: string }>("/rooms", { action: "groupcall", userIds })).id);
      if (isIn) speakInCall();
      return isIn;
    },

    async join(id: string): Promise<boolean> {
      if (stay && stay.id !== id) {
        show({ error: "أنت في غرفة أخرى. غادرها أولاً." });
        return false;
      }
      const isIn = await come(async () => {
        // A goodbye that is still on its way would take the person out again.
        if (goodbye?.id === id) await goodbye.isSaid;
        await api("/rooms", { action: "join", id });
        return id;
      }, id);
      if (isIn) speakInCall();
      return isIn;
    },

    leave,

    /** Ends the room for everybody. */
    async close(): Promise<void> {
      const own = stay;
      if (!own) return;
      show({ error: "" });
      try {
        await api("/rooms", { action: "close", id: own.id });
      } catch (error) {
        if (stay === own) problems.tell(error);
        return;
      }
      if (stay === own) {
        goOut();
        onePage.leave();
      }
      // Whoever closed it needn't be told.
      if (!stay) show({ gone: null });
      await list.refreshList();
    },

    /** Begins anew with everybody whom one should hear. */
    reconnect: () => stay?.reconnect(),

    ...createActs(() => stay),

    loadGifts,
    sendGift: async (userId: string, gift: string, count: number, key: string): Promise<boolean> =>
      (await stay?.act<{ coins?: number }>("gift", { userId, gift, count, key }, ({ coins }) => {
        if (typeof coins === "number") show({ coins });
        return undefined;
      })) ?? false,
    giftShown: (id: number) => show({ gifts: view.get().gifts.filter((gift) => gift.id !== id) }),
    entryShown: (id: number) => show({ entries: view.get().entries.filter((entry) => entry.id !== id) }),

    /** One stays in a room for as long as the app can show it: else the others would go on hearing. */
    attend: (): Undo => () => {
      if (stay || view.get().busy) void leave();
    },

    start(id: string): Ending {
      account = id;
      roomIceServers = createIceServers(clock, api);
      const stop = undoAll([
        events.listen("live", ({ t }) => {
          if (t !== "rooms") return;
          void stay?.sync();
          if (list.isWatched()) void list.refreshList();
        }),
        events.listen("audio-playing", (medium) => {
          // Everything is to be silent: a call comes in.
          if (medium === null) void stay?.setMic(false);
        }),
        events.listen("voice-call", () => void leave()),
        network.onOnline(() => (stay ? stay.resume() : void list.refreshList())),
      ]);
      void list.refreshList();
      return async (canTell) => {
        stop();
        const room = stay?.id;
        goOut();
        left.set("");
        account = "";
        list.forget();
        view.set(initialRoomView);
        if (room && canTell) await tellGoodbye(room);
        onePage.leave();
      };
    },
  };
}
