import type { Device } from "../../core/device";
import type { Description } from "../../core/device/media";
import { errorText } from "../../core/errors/text";
import { type Undo, undoAll } from "../../core/events";
import { createLife, type Life } from "../../core/life";
import { stopAllMedia } from "../../core/media";
import type { CallMode, Person } from "../../core/records";
import { statusOf } from "../../core/server/answer";
import type { Api } from "../../core/server/server";
import { createStore, keepIfSame } from "../../core/store";
import { createCallConfig } from "../../media/link/config";
import type { CallEndingQueue } from "../../media/link/endingQueue";
import { createPolling } from "../../media/link/polling";
import type { CallRecord } from "../records";
import { createCallMemory } from "./here";
import { buildCallConnection, type CallLink, type LinkPhone } from "./link";
import { rememberMedium } from "./mediaRoute";
import { reconcileCall } from "./reconcile";
import { createSignalling } from "./signalling";
import { type CallMedia, type CallState, type CallView, callOf, NO_MEDIA } from "./state";
import { outcomeOf } from "./status";

const POLL_RINGING_MS = 600;
const POLL_LIVE_MS = 2_500;
const POLL_IDLE_MS = 10_000;
const POLL_IDLE_PUSH_MS = 45_000;
const RING_TIMEOUT_MS = 65_000;
const CONNECT_TIMEOUT_MS = 35_000;
/** The answer to a call's start is late: it may have begun already. */
const START_LASTS_MS = 2_000;
/** The call is over at the server: it ended, or another device has it. */
const OVER_STATUSES = [404, 409, 410];

export interface CallsPhone {
  device: Pick<Device, "clock" | "events" | "media" | "native" | "network" | "page" | "storage">;
  api: Api;
  endings: CallEndingQueue;
  /** who tapped "answer" in a notification */
  latch: { take(callId: string): boolean };
  allow: LinkPhone["allow"];
}

type Wanted = Person & { mode: CallMode };
interface Ending {
  /** what the person is told */
  problem?: string;
  /** the server doesn't know yet */
  isOwed?: boolean;
  brokenWith?: string;
}

export type Calls = ReturnType<typeof createCalls>;

/** One call at a time with one other person. The server brings the two phones together; from then on they talk directly. */
export function createCalls({ device, api, endings, latch, allow }: CallsPhone) {
  const { clock, events, network, page } = device;
  const server = createSignalling(device, api);
  const memory = createCallMemory(device);
  const medium = rememberMedium(device);
  const view = createStore<CallView>(NOTHING);
  const media = createStore<CallMedia>(NO_MEDIA);
  let session = openSession();
  let life = createLife();
  let link: CallLink | undefined;
  /** grows with every step of a call: an answer counts only in the step that it was asked for in */
  let turn = 0;
  /** the offer of a call that the server may have started, though it hasn't said so */
  let lostOffer = "";
  /** hears of that call when it shows up */
  let onStarted: ((call: CallRecord) => void) | undefined;
  /** the answer that this phone gives to the call */
  let ownAnswer: string | undefined;
  /** what a failed look has told the person, until one succeeds */
  let pollProblem = "";
  let stopWaitingForServer: Undo = () => {};

  /** What belongs to the account that is signed in. */
  function openSession() {
    return {
      mayTell: false,
      /** A call that was cancelled too early is ended as soon as its id is known. */
      starting: Promise.resolve() as Promise<unknown>,
      loadCallConfig: createCallConfig(clock, api),
      /** the call that this phone was in when the app was killed */
      leftId: "",
      stopAttending: (() => {}) as Undo,
      polling: createPolling({
        clock,
        ask: pollCall,
        pause,
        isWorthwhile: () => page.visible() || callOf(view.get().state) !== undefined,
        isBusy: () => step() === "preparing" && !onStarted,
      }),
    };
  }

  const step = () => view.get().state.step;
  const patch = (part: Partial<CallView>) => view.set((now) => ({ ...now, ...part }));
  const tell = (problem: string) => problem !== view.get().problem && patch({ problem });

  function enter(state: CallState, more: Partial<CallView> = {}): void {
    if (state.step !== step()) turn++;
    patch({ ...more, state });
    session.polling.plan();
    memory.keep(callHere());
  }

  /** The call that this phone takes part in. One that only rings may be for another device of the account. */
  const callHere = () => (step() === "ringing" ? undefined : callOf(view.get().state)?.id);

  function teardownCall({ problem, isOwed, brokenWith }: Ending = {}): void {
    const id = callOf(view.get().state)?.id;
    endings.markOver(id);
    life.end();
    stopWaitingForServer();
    link = undefined;
    onStarted = undefined;
    ownAnswer = undefined;
    media.set(NO_MEDIA);
    enter(IDLE, { brokenWith, ...(problem !== undefined && { problem }) });
    if (isOwed) void endings.finish(id);
  }

  // The two roads into a call

  function open(mode: CallMode, isPolite: boolean) {
    const mine = createLife();
    life = mine;
    const opening = buildCallConnection(
      { device, loadCallConfig: session.loadCallConfig, allow, medium },
      {
        mode,
        isPolite,
        life: mine,
        view: media.get,
        patch: (part) => {
          if (!mine.isOver()) media.set((now) => ({ ...now, ...part }));
        },
        onConnected,
        onBroken: failConnection,
        onBye: () => teardownCall({ isOwed: true }),
        onVanished: session.polling.now,
        complain: tell,
      },
    );
    const opened = mine.until(opening).then((own) => {
      link = own;
      return own;
    });
    return { life: mine, opened };
  }

  function onConnected(): void {
    const { state } = view.get();
    const call = callOf(state);
    if (!call || state.step === "talking") return;
    enter({ step: "talking", call: { ...call, status: "accepted" }, since: clock.now() });
  }

  function failConnection(problem: string): void {
    const { state } = view.get();
    teardownCall({ problem, isOwed: true, brokenWith: state.step === "talking" ? state.call.peer.id : undefined });
  }

  async function placeCall({ mode = "audio", ...peer }: Person & Partial<Wanted>, isSecondTry = false): Promise<void> {
    if (step() !== "idle") return;
    stopAllMedia(device);
    enter({ step: "preparing", peer, mode }, { problem: "", brokenWith: undefined, stuck: undefined });
    const { life: mine, opened } = open(mode, false);
    const account = session;
    try {
      const own = await opened;
      const offer = await own.offer();
      lostOffer = offer.sdp;
      const started = server.start(peer.id, mode, offer);
      account.starting = started.then(
        ({ id }) => (mine.isOver() && account.mayTell ? endings.finish(id) : undefined),
        () => {},
      );
      const { id } = await mine.until(Promise.race([started, seeStarted(mine)]));
      lostOffer = "";
      onStarted = undefined;
      enter({ step: "calling", call: { id, peer, incoming: false, status: "ringing", mode } });
      own.giveUpIn(RING_TIMEOUT_MS, UNFINISHED);
    } catch (error) {
      if (statusOf(error)) lostOffer = "";
      if ((error as { code?: string }).code === "self-busy") return makeWay({ ...peer, mode }, isSecondTry);
      teardownCall({ problem: errorText(error, "تعذر الاتصال.") });
      if (lostOffer) session.polling.now();
    }
  }

  /** Where the answer hangs, the call itself may show up: the other side hears it ring. */
  function seeStarted(mine: Life): Promise<CallRecord> {
    return new Promise((resolve) => {
      const look = () => {
        if (step() !== "preparing") return;
        onStarted = resolve;
        session.polling.now();
      };
      mine.own(clock.after(START_LASTS_MS, look));
    });
  }

  /** The server still counts this account in another call. */
  async function makeWay(wanted: Wanted, isSecondTry: boolean): Promise<void> {
    const { call } = await life.until(server.look().catch(() => ({ call: null })));
    if (call && isForUs(call)) {
      teardownCall();
      ring(call);
      // Both call each other: there is nothing left to ask.
      if (call.peer.id === wanted.id) await answerCall();
    } else if (call && endings.isOver(call.id) && !isSecondTry) {
      await life.until(server.endStuck().catch(() => {}));
      teardownCall();
      await placeCall(wanted, true);
    } else {
      teardownCall();
      patch({ stuck: wanted });
    }
  }

  const isForUs = ({ id, incoming, status }: CallRecord) => incoming && status === "ringing" && !endings.isOver(id);

  function ring(call: CallRecord): void {
    enter({ step: "ringing", call }, { brokenWith: undefined });
  }

  async function answerCall(): Promise<void> {
    const { state } = view.get();
    if (state.step !== "ringing") return;
    const { call } = state;
    stopAllMedia(device);
    enter({ step: "answering", call }, { problem: "" });
    const { life: mine, opened } = open(call.mode, true);
    try {
      const own = await opened;
      const answer = await own.answer(call.offer as Description);
      ownAnswer = answer.sdp;
      await mine.until(server.accept(call.id, answer, mine.isOver));
      if (step() === "answering") enter({ step: "connecting", call: { ...call, status: "accepted" } });
      own.giveUpIn(CONNECT_TIMEOUT_MS, UNFINISHED);
    } catch (error) {
      if (OVER_STATUSES.includes(statusOf(error) ?? 0)) teardownCall();
      else teardownCall({ problem: errorText(error, "تعذر قبول المكالمة."), isOwed: true });
    }
  }

  // What the server knows

  function pause(): number {
    const now = step();
    if (now === "calling" || isRinging()) return POLL_RINGING_MS;
    if (now !== "idle") return POLL_LIVE_MS;
    return server.canWake() ? POLL_IDLE_PUSH_MS : POLL_IDLE_MS;
  }

  /** It rings, also while the person is answering: another device may be faster. */
  const isRinging = () => step() === "ringing" || step() === "answering";

  /** Without a network nobody tells this phone that it has stopped ringing. */
  function waitForServer(): void {
    stopWaitingForServer();
    if (!isRinging()) return;
    stopWaitingForServer = clock.after(RING_TIMEOUT_MS, () => {
      if (step() === "ringing") teardownCall();
      if (step() === "answering") teardownCall({ problem: "تعذر قبول المكالمة.", isOwed: true });
    });
  }

  async function pollCall(): Promise<void> {
    const asked = turn;
    const { polling } = session;
    const id = callOf(view.get().state)?.id;
    try {
      const { call } = await server.look(id);
      if (polling !== session.polling) return;
      if (asked !== turn) return polling.now();
      if (pollProblem && view.get().problem === pollProblem) tell("");
      pollProblem = "";
      if (call && call.status !== "ended") judge(call);
      else if (id) teardownCall({ problem: call ? outcomeOf(call) : undefined });
      waitForServer();
    } catch (error) {
      if (polling !== session.polling || asked !== turn || !id) return;
      if ([401, 403, 404].includes(statusOf(error) ?? 0)) return teardownCall();
      // Once an outage: whoever has put it away needn't see it again.
      if (pollProblem) return;
      pollProblem = errorText(error, "تعذر تحديث المكالمة.");
      tell(pollProblem);
    }
  }

  function judge(record: CallRecord): void {
    if (step() === "preparing") {
      if (record.offer?.sdp === lostOffer) onStarted?.(record);
      return;
    }
    const { leftId } = session;
    const left = leftId ? ({ id: leftId, incoming: false, status: "accepted" } as const) : undefined;
    const active = callOf(view.get().state) ?? left;
    session.leftId = "";
    const hasMedia = link !== undefined;
    const verdict = reconcileCall({ server: record, active, hasMedia, ownAnswer, isOver: endings.isOver });
    if (verdict === "adopt") adopt(record);
    if (verdict === "answered-elsewhere") teardownCall();
    if (verdict === "lost") tell("انقطعت المكالمة على هذا الجهاز.");
    // Nobody here waits for an answer to it any more.
    const isAbandoned = verdict === "ignore" && (record.id === leftId || record.offer?.sdp === lostOffer);
    if (verdict === "lost" || isAbandoned) void endings.finish(record.id);
  }

  function adopt(record: CallRecord): void {
    const { state } = view.get();
    if (state.step === "idle") ring(record);
    if (state.step === "idle" || state.step === "ringing") keepRinging(record.id);
    if (state.step !== "calling") return;
    const call = keepIfSame(state.call, record);
    if (record.answer) connect(call, record.answer as Description);
    else if (call !== state.call) enter({ ...state, call });
  }

  function keepRinging(id: string): void {
    stopAllMedia(device);
    answerFromLatch();
    server.sayDelivered(id);
  }

  function connect(call: CallRecord, answer: Description): void {
    enter({ step: "connecting", call });
    link?.giveUpIn(CONNECT_TIMEOUT_MS, UNFINISHED);
    link?.accept(answer).catch(() => {
      // It never connects, and the time runs out.
    });
  }

  function answerFromLatch(): void {
    const { state } = view.get();
    if (state.step === "ringing" && latch.take(state.call.id)) void answerCall();
  }

  function hangUp(): void {
    const isCancelled = step() === "preparing";
    link?.sayBye();
    teardownCall({ isOwed: true, ...(isCancelled && { problem: "أُلغيت المكالمة." }) });
  }

  return {
    ...view,
    media,
    answerCall,
    hangUp,
    /** Hangs up to go on in the chat. */
    dropToVoiceMessages(openChat: () => boolean): void {
      hangUp();
      if (!openChat()) tell("انتهت المكالمة، بس ما قدرنا نفتح المحادثة.");
    },
    async replyBusy(): Promise<void> {
      const id = callOf(view.get().state)?.id;
      teardownCall();
      await server.sayBusy(id).catch(() => endings.finish(id));
    },
    /** what the person can do with the running call's sound and pictures */
    controls: () => link,
    /** Ends whatever call the server still counts, and makes the wanted one. */
    async endStuck(): Promise<void> {
      const { stuck } = view.get();
      patch({ stuck: undefined });
      try {
        await server.endStuck();
        if (stuck) events.emit("voice-call", stuck);
      } catch (error) {
        tell(errorText(error, "تعذر إنهاء المكالمة العالقة."));
      }
    },
    leaveStuck: () => patch({ stuck: undefined }),
    /** Puts the notice away. `isChatOpen`: the person wanted to go on in the chat, and it did or didn't open. */
    leaveProblem: (isChatOpen = true) =>
      patch({ problem: isChatOpen ? "" : "ما في محادثة متاحة مع هالحساب حالياً.", brokenWith: undefined }),
    /** There is news of a call. */
    pollCall: () => session.polling.now(),

    /** Opens the calls of an account. Its ending comes back when the server knows that no call goes on here. */
    start(): (mayTell: boolean) => Promise<void> {
      const mine: typeof session = { ...openSession(), mayTell: true, leftId: memory.read() };
      session = mine;
      endings.resume();
      return async (mayTell) => {
        const id = callHere();
        mine.mayTell = mayTell;
        mine.stopAttending();
        link?.sayBye();
        teardownCall();
        view.set(NOTHING);
        const told = mayTell && Promise.all([endings.finish(id), mine.starting]);
        endings.endSession();
        await told;
        mine.mayTell = false;
      };
    },

    /** Places and takes calls for as long as the app can show them. */
    attend(): Undo {
      const mine = session;
      const { polling } = mine;
      if (!mine.mayTell) return () => {};
      mine.stopAttending = undoAll([
        events.listen("voice-call", (wanted) => void placeCall(wanted)),
        events.listen("call-answer", answerFromLatch),
        events.listen("live", ({ t }) => t === "call" && polling.now()),
        page.onVisibility((isVisible) => isVisible && polling.now()),
        network.onOnline(polling.now),
        page.onLeave(() => void endings.finish(callHere())),
        polling.stop,
      ]);
      polling.start();
      mine.loadCallConfig().catch(() => {
        // The first call asks again.
      });
      return () => {
        mine.stopAttending();
        if (session !== mine || step() === "idle") return;
        const id = callHere();
        link?.sayBye();
        teardownCall();
        void endings.finish(id);
      };
    },
  };
}

const IDLE: CallState = { step: "idle" };
const NOTHING: CallView = { state: IDLE, problem: "" };
const UNFINISHED = "لم يكتمل الاتصال. حاول مجدداً أو استخدم شبكة أخرى.";
