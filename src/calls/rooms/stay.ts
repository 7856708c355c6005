import type { Device } from "../../core/device";
import type { Undo } from "../../core/events";
import { isGone } from "../../core/server/answer";
import { keepIfSame, type Store } from "../../core/store";
import type { EntryEvent, GiftEvent } from "../effects/room";
import type { Room, RoomMember } from "../records";
import type { RoomProblems } from "./problems";
import { isMicLive, isSeated } from "./seats";
import { mergeEntryEvents, mergeGiftEvents, type Shows } from "./shows";
import type { RoomView } from "./view";
import { createRoomVoices, type RoomSignal, type VoicesOptions } from "./voices";

const ANSWER_MS = 10_000;
const WEAK_AFTER = 6;

interface RoomSyncAnswer {
  gone?: boolean;
  reason?: string;
  rev: number;
  /** only when something has changed since the revision that was named */
  room?: Room;
  members?: RoomMember[];
  blockedIds?: string[];
  signals?: RoomSignal[];
  giftTop?: number;
  gifts?: GiftEvent[];
  entryTop?: number;
  entries?: EntryEvent[];
}

/** Asks the server for something in this room. */
type Ask = <Answer>(action: string, fields: object, ms?: number) => Promise<Answer>;

interface StayOptions extends Pick<VoicesOptions, "selfId" | "iceServers" | "watchSpeaking"> {
  device: Device;
  view: Store<RoomView>;
  problems: RoomProblems;
  ask: Ask;
  openMicrophone(): Promise<MediaStreamTrack>;
  /** The server counts the person out. */
  onGone(reason: string): void;
}

type OwnChange<Answer> = (answer: Answer, me: RoomMember) => Partial<RoomMember> | undefined;

/** It records from the moment that the phone gives it, also while the server is still asked. */
type Microphone =
  | { is: "closed" }
  | { is: "opening"; track?: MediaStreamTrack; isOpened?: Promise<boolean> }
  | { is: "open"; track: MediaStreamTrack };

export function roomSyncDelay({ links }: Pick<RoomView, "links">, isHidden: boolean): number {
  if (isHidden) return 4_000;
  return Object.values(links).includes("connecting") ? 1_000 : 2_500;
}

export type Stay = ReturnType<typeof createStay>;

/** One's time in one room: follows the room, and carries what one does there, until `end`. */
export function createStay(id: string, options: StayOptions) {
  const { device, view, problems, ask, selfId } = options;
  let isOver = false;
  let stopWaiting: Undo = () => {};
  let rev = 0;
  let failures = 0;
  let giftsSince: number | undefined;
  let entriesSince: number | undefined;
  /** as the server has them */
  let members: readonly RoomMember[] = [];
  /** changes of the own row that the server has accepted; an answer that was asked for before one may not know it */
  let changes = 0;
  let mic: Microphone = { is: "closed" };
  let telling: Promise<void> | undefined;
  let isToSpeak = false;

  function show(part: Partial<RoomView>): void {
    if (!isOver) view.set((now) => ({ ...now, ...part }));
  }

  const voices = createRoomVoices({
    device,
    selfId,
    iceServers: options.iceServers,
    send: (to, kind, data) => ask("signal", { to, kind, data }),
    watchSpeaking: options.watchSpeaking,
    onLinks: (links) => show({ links }),
    onSpeaking: (speaking) => show({ speaking }),
  });

  /** Whether one is heard, only the phone itself knows. */
  function showMembers(): void {
    const isClosed = mic.is !== "open";
    const shown = members.map((member) =>
      member.id === selfId && isClosed && !member.muted ? { ...member, muted: true } : member,
    );
    const before = view.get();
    show({
      members: keepIfSame(before.members, shown),
      me: keepIfSame(before.me, shown.find(({ id }) => id === selfId) ?? null),
      micOpen: !isClosed,
    });
  }

  const ownRow = () => members.find(({ id }) => id === selfId);

  function showMine(change: Partial<RoomMember>): void {
    changes++;
    // More may have happened since then than the last answer said.
    rev = 0;
    members = members.map((member) => (member.id === selfId ? { ...member, ...change } : member));
    if (mayKeepMicrophone()) showMembers();
    else releaseMic();
  }

  /** While it opens, the server still counts it as closed. */
  function mayKeepMicrophone(): boolean {
    const me = ownRow();
    if (mic.is === "opening") return me !== undefined && isSeated(me) && !me.forcedMute;
    return mic.is === "closed" || isMicLive(me);
  }

  const sync = oneAtATime(async () => {
    if (isOver) return;
    stopWaiting();
    const known = changes;
    try {
      const fields = { rev, giftSince: giftsSince ?? -1, entrySince: entriesSince ?? -1 };
      const answer = await ask<RoomSyncAnswer>("sync", fields, ANSWER_MS);
      if (isOver) return;
      if (failures > 0) {
        // The server is back: what was given up may work again.
        voices.resume();
        show({ error: "" });
      }
      failures = 0;
      problems.heard();
      if (answer.gone) return options.onGone(answer.reason ?? "closed");
      take(answer, known === changes);
    } catch (error) {
      if (isOver) return;
      if (isGone(error)) return options.onGone("left");
      if (++failures === WEAK_AFTER) show({ error: "الاتصال بالخادم ضعيف. ما زلنا نحاول." });
    }
    stopWaiting = device.clock.after(roomSyncDelay(view.get(), !device.page.visible()), sync);
  });

  function take(answer: RoomSyncAnswer, isCurrent: boolean): void {
    const { room, blockedIds = [], signals = [] } = answer;
    if (room && isCurrent) {
      ({ rev } = answer);
      members = answer.members ?? [];
      show({ room: keepIfSame(view.get().room, room), blockedIds: keepIfSame(view.get().blockedIds, blockedIds) });
      showMembers();
    }
    takeShows(answer);
    for (const signal of signals) voices.receive(signal);
    if (!isCurrent) return;
    voices.follow(members, view.get().blockedIds);
    alignMicrophone();
    speakAtOnce();
  }

  function takeShows({ gifts, giftTop, entries, entryTop }: RoomSyncAnswer): void {
    const now = view.get();
    const newGifts: Shows<GiftEvent> = mergeGiftEvents(
      { waiting: now.gifts, since: giftsSince },
      { top: giftTop, events: gifts },
      now.blockedIds,
    );
    const newEntries: Shows<EntryEvent> = mergeEntryEvents(
      { waiting: now.entries, since: entriesSince },
      { top: entryTop, events: entries },
      [...now.blockedIds, selfId],
    );
    giftsSince = newGifts.since;
    entriesSince = newEntries.since;
    if (newGifts.waiting !== now.gifts || newEntries.waiting !== now.entries)
      show({ gifts: newGifts.waiting, entries: newEntries.waiting });
  }

  /** A host has closed it, or the server believes it open: after a new start, or when its answer was lost. */
  function alignMicrophone(): void {
    if (!mayKeepMicrophone()) releaseMic();
    if (mic.is === "closed" && isMicLive(ownRow()) && !telling)
      tellMicrophone(true).then(sync, () => {
        // The next answer says it again.
      });
  }

  /** One after the other, so that the last one holds. */
  async function tellMicrophone(muted: boolean): Promise<void> {
    const tell = () => ask<void>("mic", { muted }, ANSWER_MS);
    const own = telling ? telling.then(tell, tell) : tell();
    telling = own;
    try {
      await own;
    } finally {
      if (telling === own) telling = undefined;
    }
  }

  function releaseMic(): void {
    if (mic.is !== "closed" && mic.track) {
      mic.track.onended = null;
      mic.track.stop();
    }
    if (mic.is === "open") voices.speak(undefined);
    mic = { is: "closed" };
    showMembers();
  }

  /**
   * One thing that a person does in the room. True when the server has accepted it; `accepted` gives what follows for the
   * own row, which then need not wait for the news.
   */
  async function act<Answer>(action: string, fields: object, accepted?: OwnChange<Answer>): Promise<boolean> {
    show({ error: "" });
    try {
      const answer = await ask<Answer>(action, fields);
      const me = ownRow();
      const mine = me && accepted?.(answer, me);
      if (mine) showMine(mine);
      void sync();
      return true;
    } catch (error) {
      return fail(error);
    }
  }

  function fail(error: unknown): false {
    if (!isOver) problems.tell(error);
    void sync();
    return false;
  }

  async function openMicrophone(): Promise<boolean> {
    const { me } = view.get();
    if (!me) return false;
    if (!isSeated(me)) return refuse("اجلس على مقعد أولاً.");
    if (me.forcedMute) return refuse("كتم المشرف ميكروفونك. اطلب منه السماح.");
    show({ error: "" });
    const opening: Microphone = { is: "opening" };
    mic = opening;
    opening.isOpened = finishOpening(opening);
    return opening.isOpened;
  }

  async function finishOpening(opening: Microphone & { is: "opening" }): Promise<boolean> {
    try {
      const track = await options.openMicrophone();
      if (mic !== opening) {
        track.stop();
        return false;
      }
      opening.track = track;
      track.onended = () => void setMic(false);
      await tellMicrophone(false);
      if (mic === opening) {
        mic = { is: "open", track };
        voices.speak(track);
        showMine({ muted: false });
      }
    } catch (error) {
      if (mic !== opening) return false;
      releaseMic();
      return fail(error);
    }
    void sync();
    return mic.is === "open";
  }

  function refuse(error: string): false {
    show({ error });
    return false;
  }

  async function setMic(on: boolean): Promise<boolean> {
    isToSpeak = false;
    if (mic.is === (on ? "open" : "closed")) return true;
    if (on) return (mic.is === "opening" && mic.isOpened) || openMicrophone();
    releaseMic();
    show({ error: "" });
    await tellMicrophone(true).then(() => void sync(), fail);
    return true;
  }

  function speakAtOnce(): void {
    const { room, me } = view.get();
    if (!isToSpeak || !room || !me) return;
    isToSpeak = false;
    if (room.kind === "call" && isSeated(me)) void setMic(true);
  }

  return {
    id,
    sync,
    act,
    setMic,
    /** In a call everybody speaks at once, which is known with the first news of the room. */
    speakInCall(): void {
      isToSpeak = true;
      speakAtOnce();
    },
    releaseMic,
    reconnect: voices.reconnect,
    /** The phone has a network again. */
    resume(): void {
      voices.resume();
      void sync();
    },
    end(): void {
      releaseMic();
      isOver = true;
      stopWaiting();
      voices.stop();
    },
  };
}

/** Whoever asks while it runs gets another run after that one. */
function oneAtATime(run: () => Promise<void>): () => Promise<void> {
  let running: Promise<void> | undefined;
  let next: Promise<void> | undefined;
  const start = (): Promise<void> => {
    next = undefined;
    running = run().finally(() => {
      running = undefined;
    });
    return running;
  };
  return () => {
    if (!running) return start();
    next ??= running.then(start);
    return next;
  };
}
