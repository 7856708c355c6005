/*
 * Drives createAppUpdate through whole stories with a made-up phone, clock, storage and server.
 * createPhone keeps the callbacks that the code under test registers, so a test can play the
 * network, the installer or a return to the app at the moment it wants. Installs stay open until
 * the test settles them. Storage can be copied from one phone to another, which stands for an app
 * that was ended and opened again.
 */
import { expect, it, vi } from "vitest";
import { createEvents } from "../../core/events";
import type { InstallAnswer, UpdateProgress } from "../../core/native/runtime";
import type { Release } from "../../core/records";
import { holdPage } from "../../core/restart";
import { createStore } from "../../core/store";
import { type AppUpdateDeps, createAppUpdate, type Offered } from "./appUpdate";

const HOUR = 3_600_000;
/**
 * Version code 121 is one above the installed build 120, and the marks in storage are compared by
 * this code.
 */
const release: Release = { id: "r", version: "2.1", version_code: 121, url: "/z.apk", sha256: "", size: 1000 };
const offer: Offered = { offer: "optional", release, installed: { build: 120 } };

/** A phone with an offer, whose installer answers when it is told to. */
function createPhone(first: Offered = offer, stored: Record<string, string> = {}) {
  const texts = new Map(Object.entries(stored));
  // Filled in when createAppUpdate subscribes; progress is set anew by each start.
  const runs = { online: () => {}, visible: (_: boolean) => {}, progress: (_: UpdateProgress) => {} };
  // One entry for each call of install, in order, with the means to settle it.
  const installs: { done(answer: InstallAnswer): void; failed(error: unknown): void }[] = [];
  const state = { now: 0, allowed: false };
  const offered = createStore(first);
  const events = createEvents(new EventTarget());
  const sent: unknown[] = [];
  const reload = vi.fn(async () => {});
  const minimise = vi.fn();
  const deps = {
    clock: { now: () => state.now },
    page: {
      visible: () => true,
      onVisibility: (run: typeof runs.visible) => {
        runs.visible = run;
      },
    },
    events,
    storage: {
      getItem: (key: string) => texts.get(key) ?? null,
      setItem: (key: string, value: string) => texts.set(key, value),
      removeItem: (key: string) => texts.delete(key),
    },
    onOnline: (run: () => void) => {
      runs.online = run;
    },
    api: async (_: string, body: unknown) => sent.push(body),
    // Fails in every test, so each install also shows that a missing token doesn't stop it.
    idToken: async () => {
      throw new Error("signed out");
    },
    phone: {
      install: () => new Promise<InstallAnswer>((done, failed) => installs.push({ done, failed })),
      openInstallPermission: async () => {},
      canInstall: async () => ({ allowed: state.allowed }),
      onProgress: (run: typeof runs.progress) => {
        runs.progress = run;
        // Unsubscribing does nothing here, so a test can still send progress after a run has
        // ended.
        return () => {};
      },
      // Never fires, so a return to the app reaches the code only through the visibility callback.
      onActive: () => () => {},
      minimise,
    },
    offered,
    reload,
    openAddress: () => {},
  } as unknown as AppUpdateDeps;
  const comeBack = () => {
    runs.visible(true);
    // Lets the chain of promises behind canInstall finish first; otherwise a check that nothing
    // was installed could pass too early.
    return new Promise((settled) => setImmediate(settled));
  };
  const update = createAppUpdate(deps);
  const phase = () => update.get().flow.phase;
  return { update, phase, state, offered, events, texts, installs, runs, sent, reload, minimise, comeBack };
}
/**
 * The install is called only after the token was awaited, so it has to be waited for.
 */
const installing = (phone: ReturnType<typeof createPhone>, count = 1) =>
  vi.waitFor(() => expect(phone.installs).toHaveLength(count));

it("opens an offer by itself only as the app comes to the front, and not for a day after it was put off", async () => {
  const { update, state, offered, comeBack } = createPhone({ ...offer, offer: "none", release: undefined });
  // 25 seconds after the start is past the 20 in which an offer may open by itself. Coming back
  // sets that count to zero.
  state.now = 25_000;
  offered.set(offer);
  expect(update.get().showing).toBe(false);
  await comeBack();
  expect(update.get().showing).toBe(true);

  update.putOff();
  expect(update.get().showing).toBe(false);
  await comeBack();
  expect(update.get().showing).toBe(false);
  // Opening by hand ignores the mark of putting off, which holds back only what opens by itself.
  update.open();
  expect(update.get().showing).toBe(true);
  update.putOff();

  // The mark belongs to version code 121, so 122 opens at once: the clock hasn't moved since the
  // last return.
  offered.set({ ...offer, release: { ...release, version_code: 122 } });
  expect(update.get().showing).toBe(true);
  offered.set(offer);
  state.now += 25 * HOUR;
  await comeBack();
  expect(update.get().showing).toBe(true);
});

it("doesn't open an offer by itself over what it would cut off", async () => {
  // The hold is shared by the whole module, so it must be released before the test ends.
  const hangUp = holdPage();
  const { update, comeBack } = createPhone();
  await comeBack();
  expect(update.get().showing).toBe(false);
  hangUp();
  await comeBack();
  expect(update.get().showing).toBe(true);
});

it("installs after the person has allowed it, also when the app was ended meanwhile", async () => {
  const phone = createPhone();
  const { update, phase, state, installs, texts, runs, sent, comeBack } = phone;
  void update.start();
  // The first call sets its running flag before it awaits anything, so this one returns without a
  // second install.
  void update.start();
  await installing(phone);
  runs.progress({ state: "downloading", percent: 40, received: 400, total: 1000 });
  expect(update.get().flow).toMatchObject({ phase: "download", percent: 40 });
  installs[0]?.done({ status: "permission" });
  await vi.waitFor(() => expect(phase()).toBe("permission"));
  // Installs are still not allowed, so the return changes nothing.
  await comeBack();
  expect(installs).toHaveLength(1);

  // Copied now, because the second run removes the pending mark when it succeeds.
  const pending = Object.fromEntries(texts);
  state.allowed = true;
  await comeBack();
  await installing(phone, 2);
  installs[1]?.done({ status: "prompt" });
  await vi.waitFor(() => expect(phase()).toBe("install"));
  expect(texts.has("zorva2.update.pending")).toBe(false);
  // An answer that asks for permission is reported as ready too, hence two pairs.
  expect(sent).toEqual(["start", "ready", "start", "ready"].map((kind) => ({ kind, release: "r", build: 120 })));

  // The same storage in a new phone: with no offer yet the mark must wait, and the resume runs
  // once the offer arrives.
  const again = createPhone({ ...offer, offer: "none" }, pending);
  again.state.allowed = true;
  again.offered.set(offer);
  await installing(again);
  // The mark names 121, so an offer of 122 discards it. This happens while the phone is created,
  // so there is nothing to wait for.
  const late = createPhone({ ...offer, release: { ...release, version_code: 122 } }, pending);
  expect(late.texts.has("zorva2.update.pending")).toBe(false);
});

it("tries again by itself once the network is back, and asks anew when the server refuses the package", async () => {
  const phone = createPhone();
  const { update, phase, installs, runs, reload } = phone;
  void update.start();
  await installing(phone);
  installs[0]?.failed({ code: "network", message: "انقطع الاتصال بالخادم." });
  await vi.waitFor(() => expect(update.get().flow).toMatchObject({ phase: "error", error: "انقطع الاتصال بالخادم." }));
  // Late progress must not hide the error: it is ignored once the run is over.
  runs.progress({ state: "downloading", percent: 50 });
  expect(phase()).toBe("error");

  runs.online();
  await installing(phone, 2);
  expect(reload).not.toHaveBeenCalled();
  installs[1]?.failed({ code: "refused" });
  await vi.waitFor(() => expect(reload).toHaveBeenCalled());
  // Only a network failure is tried again by itself; after a refusal the flow stays at the error.
  runs.online();
  expect(phase()).toBe("error");
});

it("holds the person at a mandatory update, of which it may know nothing yet", async () => {
  const { update, minimise, reload, phase } = createPhone({ ...offer, offer: "mandatory", release: undefined });
  update.leave();
  expect(minimise).toHaveBeenCalled();
  // Without a release there is nothing to install, so start asks the server again and shows an
  // error.
  await update.start();
  expect(reload).toHaveBeenCalled();
  expect(phase()).toBe("error");
});
