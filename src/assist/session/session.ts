import { type Undo, undoAll } from "../../core/events";
import { everyVisible } from "../../core/everyVisible";
import { createLife } from "../../core/life";
import { createOnePage } from "../../core/onePage";
import { holdPage } from "../../core/restart";
import type { Ending } from "../../core/storage/session";
import { createStore, keepIfSame, watch } from "../../core/store";
import { createCallConfig } from "../../media/link/config";
import { createCallEndingQueue } from "../../media/link/endingQueue";
import { createPolling } from "../../media/link/polling";
import { createHelper, type Helper } from "./helper";
import type { HelperLink, OwnerLink } from "./link";
import { createOwner, type Owner } from "./owner";
import { createOwnPhone } from "./ownPhone";
import type { AssistPhone } from "./phone";
import { createProtection } from "./protection";
import { type AssistPerms, type AssistSessionRecord, isAssistLive, isPrivateStep } from "./record";
import { createSignalling, type Opened } from "./signalling";
import type { End, Stay } from "./stay";
import { assistEndText, assistErrorText } from "./texts";
import { type AssistSession, type AssistView, initialAssistView } from "./view";
import { createVoice, type Voice } from "./voice";

const ENDING_KEY = "zorva2.assist.ending";
const POLL_MS = 2_500;
const POLL_WAITING_MS = 900;
const DISCOVER_MS = 45_000;
/** so long the last words to the other phone take to leave */
const BYE_WAIT_MS = 120;

type Farewell = Parameters<ReturnType<typeof createSignalling>["end"]> extends [string, ...infer Rest] ? Rest : never;

/** What runs in a session: one of the two sides, and the voice. */
interface Running {
  owner?: Owner;
  helper?: Helper;
  voice: Voice;
  link?: HelperLink | OwnerLink;
}

export type AssistSessionHere = ReturnType<typeof createAssistSession>;

/** Remote help: one session at a time, in which this phone is seen or sees another one. */
export function createAssistSession(phone: AssistPhone) {
  const { device, api, plugin } = phone;
  const { clock, events, network, page } = device;
  const view = createStore<AssistView>(initialAssistView);
  const show = (part: Partial<AssistView>) => view.set((now) => ({ ...now, ...part }));
  const signalling = createSignalling(api, clock);
  const protection = createProtection(plugin);
  const ownPhone = createOwnPhone({ plugin, view: view.get, show, owner: () => running?.owner });
  const farewells = new Map<string, Farewell>();
  const endings = createCallEndingQueue(
    device,
    ENDING_KEY,
    (id) => signalling.end(id, ...(farewells.get(id) ?? (["end", "ended-by-user"] as const))),
    { ids: /./, isPatient: true },
  );
  const polling = createPolling({
    clock,
    ask,
    pause: () => (side()?.isImpatient() ? POLL_WAITING_MS : POLL_MS),
    isWorthwhile: () => live() !== undefined,
    isBusy: () => isEntering,
  });

  const onePage = createOnePage(device, "zorva2.assist", () => {
    passedId = live()?.id ?? "";
    vanish();
  });

  /** Sessions that ended here. The queue of endings forgets them with the account, and when the clock jumps. */
  const over = new Set(endings.owing());

  const isLeft = (id: string) => over.has(id) || endings.isOver(id);

  let isSignedIn = false;
  let mayTell = false;
  let loadConfig = createCallConfig(clock, api);
  /** spans what the person begins, and the session that comes of it */
  let life = createLife();
  let running: Running | undefined;
  /** grows with every change: what was asked before one says nothing about it */
  let turn = 0;
  let isEntering = false;
  let entering: Promise<unknown> = Promise.resolve();
  /** the session in which this phone has acted */
  let ownId = "";
  /** a session that goes on in another page of this browser */
  let passedId = "";
  let isGivingUp = false;
  /** the user name of who is in a call with this phone */
  let callPeer: string | undefined;

  const side = () => running?.owner ?? running?.helper;
  const live = () => {
    const { session } = view.get();
    return isAssistLive(session) ? session : undefined;
  };

  // The session's time on this phone

  function begin(record: AssistSessionRecord): void {
    const mine = life;
    const unwanted = new AbortController();
    mine.own(() => clock.after(BYE_WAIT_MS, () => unwanted.abort()));
    mine.own(holdPage());
    // Nothing is shared yet: what the service still does, it does for a page that is gone.
    protection.release();
    const common = {
      phone,
      life: mine,
      view: view.get,
      show: (part: Partial<AssistView>) => {
        if (!mine.isOver()) show(part);
      },
      session: () => view.get().session ?? record,
    };
    const voice = createVoice(common);
    const stay: Stay = {
      ...common,
      unwanted: unwanted.signal,
      protection,
      signalling,
      voice,
      hold(link) {
        voice.talkOver(link);
        if (running) running.link = link;
        mine.own(() => clock.after(BYE_WAIT_MS, link.close));
      },
      iceServers: () =>
        loadConfig().then(
          ({ iceServers }) => iceServers,
          () => [],
        ),
      changed,
      isTalking: () => view.get().micOn || callPeer === peerOf(view.get().session),
      refreshDevice: ownPhone.refreshDevice,
      look: polling.now,
      end: (how) => {
        if (!mine.isOver()) end(how);
      },
    };
    show({ session: record, error: "" });
    running = record.role === "owner" ? { voice, owner: createOwner(stay) } : { voice, helper: createHelper(stay) };
    mine.own(
      watch(
        view,
        ({ paused }) => isPrivateStep(paused),
        (isPrivate) => isPrivate && voice.hush(),
      ),
    );
  }

  /** The other phone needn't wait for the server to hear of it. */
  const sayBye = () => running?.link?.send({ k: "bye" });

  /** Everything that belongs to the session, or to its beginning, lets go. */
  function letGo(): void {
    turn++;
    running = undefined;
    isEntering = false;
    isGivingUp = false;
    const last = life;
    life = createLife();
    last.end();
  }

  function end({ reason, by = "", status = "ended", isOwed, action = "end" }: End): void {
    const session = live();
    if (!session) return;
    if (isOwed) sayBye();
    letGo();
    over.add(session.id);
    const told = isOwed ? tellEnd(session.id, [action, reason]) : Promise.resolve();
    // Until the server knows, another page would go on with it.
    void told.then(freePage);
    const last = { status, endReason: reason, endedBy: by, mode: "view", controlLive: false } as const;
    show({ ...STILL, session: { ...session, ...last }, ended: { reason, by } });
  }

  /** The person ends it. */
  function leave(): void {
    const isWaiting = live()?.status === "waiting";
    if (isWaiting)
      end({ reason: "code-cancelled", by: "me", status: "cancelled", isOwed: true, action: "cancel-code" });
    else end({ reason: "ended-by-user", by: "me", isOwed: true });
  }

  /** It goes on elsewhere: here it ends without a word. */
  function vanish(): void {
    letGo();
    show({ ...STILL, session: null, ended: null });
    freePage();
  }

  function freePage(): void {
    if (!live() && !isEntering) onePage.leave();
  }

  function tellEnd(id: string, farewell: Farewell): Promise<void> {
    farewells.set(id, farewell);
    return endings.finish(id);
  }

  // What the server knows

  async function ask(): Promise<void> {
    const asked = turn;
    try {
      const record = await signalling.look(live()?.id);
      const isHere = !isAssistLive(record) || (await isOurs(record));
      if (asked !== turn) polling.now();
      else if (isHere) hear(record);
      else if (live()) vanish();
    } catch {
      // The next news tells.
    }
  }

  /** Whether this page of the browser is the one that is in the session. */
  async function isOurs(record: AssistSessionRecord): Promise<boolean> {
    const { id, role, status } = record;
    // Every page asks, until the person answers in one.
    if (role === "owner" && status === "requested") return true;
    if (id === passedId) return false;
    const isHere = await (callPeer === peerOf(record) ? onePage.take() : onePage.resume());
    if (!isHere) passedId = id;
    return isHere;
  }

  function hear(record: AssistSessionRecord | null): void {
    const held = live();
    if (!record) {
      if (held) lose(held);
      else protection.release();
    } else if (!isAssistLive(record)) {
      if (held?.id === record.id) end({ reason: record.endReason ?? "", by: record.endedBy, status: record.status });
    } else if (isLeft(record.id)) void endings.finish(record.id);
    else adopt(record);
  }

  /** The server doesn't know it any more, or another phone of this person has taken it. */
  function lose({ id, role, status, answer }: AssistSessionRecord): void {
    const isTaken = role === "owner" ? status !== "requested" : answer !== undefined;
    if (id === ownId || isTaken) end({ reason: "owner-silent" });
    else vanish();
  }

  function adopt(record: AssistSessionRecord, code = view.get().code): void {
    if (live()?.id !== record.id) begin(record);
    const isWaiting = record.role === "owner" && record.status === "waiting";
    const shown: AssistSessionRecord = isGivingUp ? { ...record, mode: "view", controlLive: false } : record;
    show({
      session: keepIfSame(view.get().session, shown),
      code: isWaiting ? code : "",
      codeExpiresAt: isWaiting ? (record.codeExpiresAt ?? 0) : 0,
      inCall: callPeer !== undefined,
      ended: null,
    });
    side()?.follow(shown);
    polling.plan();
  }

  function changed(part: Partial<AssistSessionRecord>): void {
    const session = live();
    if (!session) return;
    turn++;
    show({ session: { ...session, ...part } });
    polling.now();
  }

  // What the person does

  /** One thing at a time. It comes back in any case. */
  async function run(task: () => Promise<unknown>): Promise<void> {
    if (view.get().busy || !isSignedIn) return;
    const mine = life;
    show({ busy: true, error: "" });
    const isDone = task().then(
      () => "",
      (error) => assistErrorText(error),
    );
    let forget: Undo = () => {};
    const isOver = new Promise<undefined>((resume) => {
      forget = mine.own(() => resume(undefined));
    });
    const error = await Promise.race([isDone, isOver]);
    if (mine.isOver()) return;
    forget();
    show({ busy: false, ...(error && { error }) });
  }

  const enter = (
    open: () => Promise<Opened>,
    role: AssistSessionRecord["role"],
    status: AssistSessionRecord["status"],
  ) =>
    run(async () => {
      if (live()) throw new Error("جلسة مساعدة تعمل الآن. أكملها أو أنهِها من البطاقة الظاهرة على الشاشة.");
      const mine = life;
      isEntering = true;
      turn++;
      // A page that is in a session stays in it until the server has agreed. One that is in none must not walk in first.
      void onePage.resume();
      const opening = open();
      // Whoever has gone meanwhile is in none.
      entering = opening.then(
        ({ id }) => (mine.isOver() && mayTell ? tellEnd(id, ["end", "ended-by-user"]) : undefined),
        () => {},
      );
      try {
        const { id, code, expiresAt } = await mine.until(opening);
        // The same code again, before the server has heard of the end.
        if (isLeft(id)) throw new Error(assistEndText());
        await mine.until(onePage.take());
        const record = await mine.until(signalling.look(id).catch(() => null));
        turn++;
        ownId = id;
        adopt(isAssistLive(record) ? record : { id, role, status, codeExpiresAt: expiresAt }, code);
      } finally {
        isEntering = false;
        freePage();
        // The server may have done it, though it never said so.
        polling.now();
      }
    });

  const asOwner = (act: (owner: Owner) => Promise<unknown>) =>
    run(async () => {
      const { owner } = running ?? {};
      if (!owner) throw new Error("لا توجد جلسة مناسبة الآن.");
      await act(owner);
    });

  async function stopControl(): Promise<void> {
    const session = live();
    if (!session) return;
    const mine = life;
    isGivingUp = true;
    running?.owner?.dropControl();
    changed({ mode: "view", controlLive: false });
    await signalling.insist(mine, session.id, "stop-control", {}).catch(ignore);
    isGivingUp = false;
    changed({});
  }

  const actions: AssistSession = {
    get: view.get,
    subscribe: view.subscribe,
    nativeHandle: () => plugin,
    hint: polling.now,
    async discover() {
      if (!live()) polling.now();
    },

    createCode: () => enter(signalling.createCode, "owner", "waiting"),
    join: (code) => enter(() => signalling.join(code), "helper", "joined"),
    inviteInCall: (callId) => enter(() => signalling.invite(callId), "owner", "joined"),
    requestInCall: (callId) => enter(() => signalling.request(callId), "helper", "requested"),

    cancelCode: () => asOwner(async () => leave()),
    decline: () =>
      asOwner(async () =>
        end({ reason: "owner-declined", by: "me", status: "declined", isOwed: true, action: "decline" }),
      ),
    consent: (scope, app, perms: AssistPerms = { control: true, voice: false }) =>
      asOwner(async (owner) => {
        await life.until(onePage.take());
        await owner.consent(scope, app, perms);
        ownId = live()?.id ?? "";
      }),
    startSharing: () => asOwner((owner) => owner.startSharing()),
    allowControl: () => asOwner((owner) => owner.allowControl()),
    allowTyping: (on) => asOwner((owner) => owner.allowTyping(on)),
    handoverDone: async () => (await running?.owner?.handoverDone()) ?? false,
    stillHere: () => running?.owner?.stillHere(),

    sendMark: (mark) => running?.helper?.sendMark(mark) ?? false,
    sendCommand: (command) => running?.helper?.sendCommand(command) ?? false,

    stopControl,
    setMic: async (on) => running?.voice.setMic(on),
    setSpeaker: (on) => running?.voice.setSpeaker(on),
    setDeviceSound: async (on) => running?.voice.setDeviceSound(on),
    end: async () => leave(),
    dismiss() {
      if (live()) return;
      const { device, apps, busy } = view.get();
      view.set({ ...initialAssistView, device, apps, busy });
    },

    refreshDevice: ownPhone.refreshDevice,
    loadApps: ownPhone.loadApps,
    openAccessibility: ownPhone.openAccessibility,
    openAppInfo: ownPhone.openAppInfo,
  };

  return {
    ...actions,

    /** Who is in a call with this phone, by user name. */
    followCall(username: string | undefined): void {
      callPeer = username;
      if (live()) show({ inCall: username !== undefined });
      running?.voice.followCall();
    },

    /** Runs for an account. Its ending comes back when the server knows that no session goes on here. */
    start(): Ending {
      isSignedIn = true;
      mayTell = true;
      loadConfig = createCallConfig(clock, api);
      endings.resume();
      const stop = undoAll([
        ownPhone.listen(),
        events.listen("live", ({ t }) => t === "assist" && polling.now()),
        // A call comes in, or a recording begins.
        events.listen("audio-playing", (medium) => medium === null && void running?.voice.setMic(false)),
        network.onOnline(polling.now),
        // What this phone shows ends with its page; a helper's page may come back.
        page.onLeave(() => view.get().sharing && end({ reason: "screen-stopped", by: "me", isOwed: true })),
        polling.stop,
      ]);
      polling.start();
      void ownPhone.refreshDevice();
      return async (canTell) => {
        stop();
        isSignedIn = false;
        mayTell = canTell;
        const id = live()?.id;
        if (id) over.add(id);
        sayBye();
        letGo();
        view.set(initialAssistView);
        const told = canTell && Promise.all([id && tellEnd(id, ["end", "ended-by-user"]), entering]);
        endings.endSession();
        await told;
        mayTell = false;
      };
    },

    /** Looks for sessions that begin on the other phone, as long as there is something to show them. */
    attend(): Undo {
      const stop = everyVisible(device, () => void actions.discover(), DISCOVER_MS);
      return () => {
        stop();
        // What is still beginning would have nobody to show it either.
        if (isEntering) vanish();
        else leave();
      };
    },
  };
}

const peerOf = (session: AssistSessionRecord | null) => session?.peer?.username ?? "";

/** What a view shows of a session while none runs. */
const STILL = (({ session: _, device, apps, speakerOn, inCall, ended, ...still }) => still)(initialAssistView);

/** The phone does without it, or the next news tells. */
function ignore(): undefined {}
