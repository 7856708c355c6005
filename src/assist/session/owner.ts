import { createControl } from "./control";
import { watchIdle } from "./idle";
import type { OwnerLink } from "./link";
import type { PhoneApp } from "./plugin";
import {
  type AssistDescription,
  type AssistPerms,
  type AssistScope,
  type AssistSessionRecord,
  isAssistPauseReason,
} from "./record";
import { assistOwnerNeeds } from "./setup";
import type { Stay } from "./stay";

/** so long the owner waits for the helper's answer, the first time and later */
const FIRST_ANSWER_MS = 72_000;
const NEXT_ANSWER_MS = 12_600;

const STOPS: Record<string, string> = {
  "screen-stopped": "screen-stopped",
  owner: "owner-stop",
  notification: "owner-stop",
};

export type Owner = ReturnType<typeof createOwner>;

/** The side whose phone is seen: it lets the helper in, shares, and decides what may be done. */
export function createOwner(stay: Stay) {
  const { phone, life, protection, signalling, show, session, changed, end } = stay;
  const { device, plugin } = phone;
  const { clock } = device;
  const { id } = session();
  let isSharing = false;
  /** that are on their way to the server */
  let reports = 0;
  let link: OwnerLink | undefined;
  let onActivity: () => void = ignore;
  /** Looks whether the answer that is waited for has come. */
  let lookForAnswer: () => void = ignore;

  const endHere = (reason: string) => end({ reason, by: "me", isOwed: true });
  const control = createControl({
    stay,
    isSharing: () => isSharing,
    reportDevice,
    send: (frame) => void link?.send(frame),
    onActivity: () => onActivity(),
  });
  life.own(protection.release);

  async function consent(scope: AssistScope, app: PhoneApp | null, { control, voice }: AssistPerms): Promise<void> {
    if (scope !== "app" && scope !== "device") throw new Error("اختر تطبيقاً أو الجهاز كاملاً.");
    if (scope === "app" && !app) throw new Error("اختر التطبيق الذي ستشاركه.");
    if (scope === "app" && !plugin) throw new Error("مشاركة تطبيق واحد متاحة في تطبيق Android فقط.");
    const given = { scope, appLabel: app?.label, appPackage: app?.pkg, perms: { control, voice } };
    // A service that has yet to be set up protects nothing. It is armed before the first picture.
    if (!lacksService(given, await life.until(stay.refreshDevice()))) await life.until(protection.arm(given));
    try {
      await life.until(signalling.act(id, "consent", given));
    } catch (error) {
      protection.release();
      // The server may have taken it all the same.
      stay.look();
      throw error;
    }
    changed({ ...given, status: "active" });
    void stay.refreshDevice();
  }

  async function reportDevice(): Promise<void> {
    reports++;
    const { accessibility } = await life.until(stay.refreshDevice());
    await signalling
      .insist(life, id, "os-state", { screen: isSharing, control: accessibility })
      .finally(() => reports--);
  }

  async function startSharing(): Promise<void> {
    if (session().status !== "active") throw new Error("بانتظار موافقتك على الجلسة.");
    if (isSharing) return;
    if (lacksService(session(), await life.until(stay.refreshDevice())))
      throw new Error("فعّل «زورفا — المساعدة عن بُعد» في إعدادات إمكانية الوصول أولاً.");
    // The app may have been started anew since the consent.
    await life.until(protection.arm(session()));
    const capturing = phone.startCapture(() => endHere("screen-stopped"));
    const capture = await life
      .until(capturing, (late) => late.stop())
      .catch((error) => {
        throw new Error("لم تُشارَك الشاشة. حاول مرة أخرى واسمح بالمشاركة.", { cause: error });
      });
    life.own(() => capture.stop());
    isSharing = true;
    show({ sharing: true });
    try {
      await reportDevice();
      await connect(capture.stream);
    } catch (error) {
      endHere("connection-setup-failed");
      throw error;
    }
    const { scope, appPackage = "" } = session();
    if (scope === "app" && appPackage.trim()) plugin?.launch({ pkg: appPackage }).catch(ignore);
  }

  async function connect(stream: MediaStream): Promise<void> {
    const iceServers = await life.until(stay.iceServers());
    const opening = phone.openOwnerLink(
      {
        device,
        stream,
        iceServers,
        publishOffer: (sdp) => signalling.insist(life, id, "offer", { sdp }),
        waitAnswer,
        onRecovering: (recovering) => show({ recovering }),
        onMessage: control.hear,
        onClosed: (why) => endHere(why === "failed" ? "failed" : "connection-closed"),
        onAudio: stay.voice.hear,
        onOpen() {
          show({ linked: true });
          onActivity = watchIdle({
            clock,
            life,
            isTalking: async () => stay.isTalking() || (await link?.hasHeard()) === true,
            onWarning: (idleEndsAt) => show({ idleEndsAt }),
            onIdle: () => endHere("idle"),
          });
        },
        onChannel: control.greet,
      },
      stay.unwanted,
    );
    link = await life.until(opening, (late) => late.close());
    stay.hold(link);
    control.greet();
  }

  /** The session is asked about anyway; while an answer is awaited, more often. */
  function waitAnswer(signal: AbortSignal, gen: number): Promise<AssistDescription> {
    return new Promise((resolve, reject) => {
      const stop = () => {
        stopWaiting();
        signal.removeEventListener("abort", giveUp);
        lookForAnswer = ignore;
      };
      const fail = (why: string) => {
        stop();
        reject(new Error(why));
      };
      const giveUp = () => fail("أُلغي الاتصال.");
      const stopWaiting = clock.after(gen === 0 ? FIRST_ANSWER_MS : NEXT_ANSWER_MS, () =>
        fail("لم يصل رد من الطرف الآخر."),
      );
      signal.addEventListener("abort", giveUp);
      lookForAnswer = () => {
        const { answer } = session();
        if (answer?.gen !== gen) return;
        stop();
        resolve(answer);
      };
      lookForAnswer();
      if (signal.aborted) giveUp();
    });
  }

  return {
    consent,
    startSharing,
    allowControl: control.allow,
    allowTyping: control.allowTyping,
    dropControl: control.drop,
    stillHere: () => onActivity(),

    async handoverDone(): Promise<boolean> {
      const answer = await Promise.resolve(plugin?.handoverDone()).catch(ignore);
      if (answer?.done) control.pause("");
      return answer?.done === true;
    },

    /** What the server says by now. */
    follow(record: AssistSessionRecord): void {
      lookForAnswer();
      if (record.status !== "active") return;
      // The app was started anew in the middle of it, and the picture has ended with the old one.
      if (record.screenOk && !isSharing) {
        endHere("screen-stopped");
        return;
      }
      if (isSharing && !record.screenOk && reports === 0) reportDevice().catch(ignore);
      control.follow(record);
    },
    isImpatient: () => lookForAnswer !== ignore,

    // What the phone's service says

    controlChanged(on: boolean): void {
      if (on || !control.isGiven()) return;
      control.drop();
      signalling.act(id, "stop-control", {}).then(() => changed({ mode: "view" }), ignore);
    },
    serviceEnded(reason = ""): void {
      if (!protection.isOn()) return;
      protection.isReleased();
      endHere(STOPS[reason] ?? "native-stopped");
    },
    gateChanged: (paused: unknown) => control.pause(isAssistPauseReason(paused) ? paused : ""),
    async serviceChanged(): Promise<void> {
      const { accessibility, sdk } = await life.until(stay.refreshDevice());
      // Nothing hides what the helper must not see any more.
      if (isSharing && sdk > 0 && !accessibility) endHere("native-stopped");
      else if (isSharing) await reportDevice().catch(ignore);
    },
  };
}

const lacksService = (...given: Parameters<typeof assistOwnerNeeds>) =>
  assistOwnerNeeds(...given).includes("accessibility");

/** It is told again with the next news of the server, or the phone does without it. */
function ignore(): undefined {}
