/*
 * Tells fixed stories of one helper, Adel, and one owner, Sara, in a simulated town, each about a
 * promise that remote help has to keep. A story starts with startStory, whose join, share and
 * control build on each other and bring the two as far as the test needs. The test then causes one
 * trouble, lets simulated time run, and looks at both apps, at the service of Sara's phone and at
 * the server. Actions are mostly started without awaiting them, and the tests wait for the visible
 * effect instead.
 */
import { expect, test } from "vitest";
import { helps } from "../server/endpoints/assist/help";
import { createSimulatedTown } from "../sim/town";
import { createPerson } from "./helpPhone";

const FULL = { control: true, voice: true };

/** Sara owns the phone that Adel helps with. */
async function startStory({ seed = 1, shell = true } = {}) {
  // Adel gets no shell and so has no phone service. Sara has one unless a story asks for a plain
  // browser, and then sara.service is undefined.
  const town = createSimulatedTown({ seed, people: ["adel", "sara"] });
  const [adel, sara] = [createPerson(town, "adel"), createPerson(town, "sara", { shell })];
  for (const { phone } of [adel, sara]) phone.touch();
  await town.advance(1_000);

  // A condition that isn't met in the given simulated time fails the test right here. Conditions
  // are asked again and again, so some of them also send something.
  async function until(isTrue: () => boolean, limit = 15_000): Promise<void> {
    expect(await town.runUntil(isTrue, limit)).toBe(true);
  }
  // Ends only when both sides know of the session. Sara's status alone could be ahead of what
  // Adel's app has heard.
  async function join(): Promise<void> {
    void sara.help.createCode();
    await until(() => sara.view.code !== "");
    void adel.help.join(sara.view.code);
    await until(() => sara.view.session?.status === "joined" && adel.view.session !== null);
  }
  // The picture has to come from Sara's own captured track, with the link up on both sides and
  // Adel's app no longer recovering.
  const seesAll = () => adel.sees() === sara.id && adel.view.linked && sara.view.linked && !adel.view.recovering;
  /** Adel sees Sara's phone. */
  async function share(perms = FULL): Promise<void> {
    await join();
    void sara.help.consent("device", null, perms);
    // Active isn't enough: while the consent is still busy, sharing isn't started.
    await until(() => sara.view.session?.status === "active" && !sara.view.busy);
    void sara.help.startSharing();
    await until(() => seesAll() && !sara.view.busy);
  }
  async function control(): Promise<void> {
    await share();
    void sara.help.allowControl();
    await until(() => adel.view.session?.controlLive === true);
    // Nobody touches our own app from afar.
    sara.service?.show("");
  }
  return { town, adel, sara, until, join, share, control, seesAll };
}

// The whole path in one story. Each stage also shows what isn't possible yet, so the order
// matters: no picture after the consent alone, and no command before control is allowed.
test("a code, a consent, a picture, marks, control, typing, voices, a step of the owner's own, and the end", async () => {
  const { town, adel, sara, until, join, seesAll } = await startStory();
  await join();
  // The code is gone from the owner's view once somebody has come with it, and she sees who it is.
  expect([sara.view.code, sara.view.session?.peer?.username]).toEqual(["", "adel"]);
  void sara.help.consent("device", null, FULL);
  await until(() => adel.view.session?.status === "active" && !sara.view.busy);
  // Three seconds give a picture that came too early the time to show up.
  await town.advance(3_000);
  expect(adel.sees()).toBeUndefined();
  void sara.help.startSharing();
  await until(() => seesAll() && !sara.view.busy);

  // sendMark tells whether the mark went out, so it is repeated until it does. The command after
  // it has to be turned down, as a picture alone gives no control.
  await until(() => adel.help.sendMark({ k: "draw", kind: "dot", xy: [0.5, 0.5] }));
  expect(adel.help.sendCommand({ k: "back" })).toBe(false);
  void sara.help.allowControl();
  await until(() => adel.view.session?.controlLive === true);
  sara.service?.show("password");
  await until(() => adel.view.paused === "password");
  // The text is tried while the password field pauses the helper, and he gets a note that begins
  // by naming that field. Only the owner's leave to type lifts the pause.
  adel.help.sendCommand({ k: "text", value: "سر" });
  await until(() => adel.view.typeNote.startsWith("هذا حقل كلمة مرور"));
  void sara.help.allowTyping(true);
  await until(() => adel.view.helperTypes && adel.view.paused === "");

  for (const { help } of [adel, sara]) void help.setMic(true);
  await until(() => adel.view.micOn && sara.view.micOn);
  // This step is the owner's alone: her microphone goes off without her doing, and even marks are
  // turned down until she says that she is done.
  sara.service?.show("handover:otp");
  await until(() => adel.view.paused === "handover:otp" && !sara.view.micOn);
  expect(adel.help.sendMark({ k: "draw", kind: "dot", xy: [0.5, 0.5] })).toBe(false);
  void sara.help.handoverDone();
  await until(() => adel.view.paused === "");

  void adel.help.stopControl();
  // When the helper gives control up, the leave to type has to go with it, in the app and on the
  // phone.
  await until(() => !sara.view.controlOn && !sara.service?.state.isControlled && !sara.service?.state.mayType);
  void adel.help.end();
  // Looked at with no time passed since the press: the one who ends doesn't wait for the server.
  expect(adel.view.ended).toEqual({ reason: "ended-by-user", by: "me" });
  await until(() => sara.view.ended !== null);
  expect(sara.view).toMatchObject({ ended: { reason: "ended-by-user", by: "peer" }, sharing: false });
  sara.help.dismiss();
  // A minute is left for anything slow to close before the phone must be unprotected and the town
  // hold nothing open.
  await town.advance(60_000);
  expect([sara.view.session, sara.service?.state.isArmed, town.stillOpen()]).toEqual([null, false, []]);
});

// Each row brings one trouble into a session under control. It may take its time or return at
// once, as the result is awaited either way.
test.each<[what: string, trouble: (story: Awaited<ReturnType<typeof startStory>>) => unknown]>([
  [
    "a cut of 15 s",
    async ({ town, adel }) => {
      adel.phone.changeWeather({ online: false });
      await town.advance(15_000);
      adel.phone.changeWeather({ online: true });
    },
  ],
  [
    "another network, and back within 5 s",
    async ({ town, sara }) => {
      // The second change comes 3 s after the first, while the switch to the other network may
      // still be under way.
      sara.phone.changeWeather({ network: "cellular" });
      await town.advance(3_000);
      sara.phone.changeWeather({ network: "wifi" });
      await town.advance(12_000);
    },
  ],
  [
    "the helper's app is killed and opened again",
    async ({ town, adel }) => {
      adel.reload();
      await town.advance(3_000);
    },
  ],
  [
    "the helper's app, one that doesn't knock yet, is killed and opened again",
    async ({ town, adel }) => {
      adel.reload();
      const { media } = adel.phone.device;
      const { peer } = media;
      // The new app's media inherits from the device's, so replacing peer there reaches it. No
      // simulated time passes between the reload and this line. Data channels made from now on are
      // undefined, which leaves the app without that way to its peer.
      media.peer = (options) => Object.assign(peer.call(media, options), { createDataChannel: () => {} });
      await town.advance(3_000);
    },
  ],
  [
    "the phone's sound is shared ten times",
    async ({ town, sara, until }) => {
      // Waiting for the sound to be on makes each turn a real change; otherwise the off could
      // overtake the on.
      for (let times = 0; times < 10; times++) {
        void sara.help.setDeviceSound(true);
        await until(() => sara.view.soundOn);
        await town.advance(300);
        void sara.help.setDeviceSound(false);
      }
    },
  ],
  [
    "both clocks jump",
    ({ adel, sara }) => {
      // Two hours ahead and two hours back put the phones four hours apart, so times taken from
      // one phone mean little on the other.
      adel.phone.turnClock(7_200_000);
      sara.phone.turnClock(-7_200_000);
    },
  ],
])("picture, marks and control are back after trouble: %s", async (_, trouble) => {
  const story = await startStory({ seed: 3 });
  const { town, adel, sara, until, control, seesAll } = story;
  await control();
  const [help] = helps(town.server.state);
  const offers: number[] = [];
  const watching = town.clock.every(100, () => {
    // Counts on gen starting at 0 and growing by one: 0 is noted while the list is empty, 1 when
    // it has one entry. A jump from 0 to 2 would be noted twice, 100 ms apart, and so fail the
    // check of gaps below.
    if (help?.offer && help.offer.gen !== offers.length - 1) offers.push(town.clock.now());
  });
  await trouble(story);
  await until(seesAll, 40_000);
  const touches = sara.service?.state.touches ?? 0;
  // The touches are compared only after a command has gone out, and it is sent again at each look
  // until the phone has carried one out.
  await until(() => adel.help.sendCommand({ k: "back" }) && sara.service?.state.touches !== touches, 40_000);
  await until(() => !sara.view.recovering && !adel.view.recovering);
  // A quiet minute shows that the recovery lasts and that no further offers follow each other too
  // fast.
  await town.advance(60_000);
  watching();
  expect([sara.view.ended, seesAll()]).toEqual([null, true]);
  // The slice drops the first offer, so index points at the one before: times 0, 1,500 and 2,700
  // give gaps of 1,500 and 1,200. Offers closer than a second would mean that the sides renew the
  // link in a rush.
  for (const [index, at] of offers.slice(1).entries()) expect(at - (offers[index] ?? 0)).toBeGreaterThanOrEqual(1_000);
});

test("nothing is shown before the phone protects its owner, and a share that is refused leaves the session", async () => {
  const { town, adel, sara, until, join, seesAll } = await startStory();
  await join();
  void sara.help.consent("device", null, FULL);
  await until(() => sara.view.session?.status === "active" && !sara.view.busy);
  // Before anything is shared, a reload of the owner's app leaves the session active. Further down
  // the same reload ends it, because by then a picture is running.
  sara.reload();
  sara.phone.touch();
  await until(() => sara.view.session?.status === "active");

  const shared = async () => {
    void sara.help.startSharing();
    // Waits for the work to begin before waiting for its end. With the second wait alone, the
    // moment before it starts could pass for the result.
    await until(() => sara.view.busy);
    await until(() => !sara.view.busy);
    return [sara.view.error, sara.view.sharing, sara.phone.stillOpen()];
  };
  // With a share of 1 each draw is below it, so the phone refuses whatever it may refuse. The
  // protection then fails, and no captured screen may stay open.
  sara.service?.refuse(1);
  expect(await shared()).toEqual(["تعذر تجهيز حماية الجهاز لهذه الجلسة.", false, []]);
  sara.service?.refuse(0);
  const { media } = sara.phone.device;
  const { screen } = media;
  // The app's wrapper calls the device's screen at the time of sharing, so the replacement counts
  // at once. It answers as a browser does when the person declines.
  media.screen = () => Promise.reject(new DOMException("Permission denied by user", "NotAllowedError"));
  expect(await shared()).toEqual(["لم تُشارَك الشاشة. حاول مرة أخرى واسمح بالمشاركة.", false, []]);
  media.screen = screen;
  await shared();
  await until(seesAll);
  expect(sara.service?.state.isArmed).toBe(true);

  // With the owner's app its session dies, for both.
  sara.reload();
  // The helper can't be told by the page that died, so the wait is much longer than the usual 15
  // s.
  await until(() => adel.view.ended !== null, 70_000);
  await town.advance(5_000);
  expect([sara.view.sharing, sara.service?.state.isArmed, town.stillOpen()]).toEqual([false, false, []]);
});

// Consent doesn't need the service, sharing does. The first try has to stop with a hint to switch
// it on, and the second works in the same session.
test("who has yet to switch the phone's service on can agree, and is protected before the first picture", async () => {
  const { town, sara, until, join, seesAll } = await startStory();
  sara.service?.enable(false);
  await join();
  void sara.help.consent("device", null, FULL);
  await until(() => sara.view.session?.status === "active" && !sara.view.busy);
  void sara.help.startSharing();
  await until(() => sara.view.error !== "");
  // Four characters make up the first word, as the doubling mark counts as one of them.
  expect([sara.view.error.slice(0, 4), sara.view.sharing, sara.service?.state.isArmed]).toEqual(["فعّل", false, false]);
  sara.service?.enable(true);
  await town.advance(1_000);
  void sara.help.startSharing();
  await until(seesAll);
  expect(sara.service?.state.isArmed).toBe(true);
});

test("a session that nobody uses ends after a warning; who talks uses it", async () => {
  const { town, adel, sara, until, share } = await startStory();
  await share();
  const isWarned = () => sara.view.idleEndsAt > 0;
  // 590 s pass without a warning, and the next wait allows 15 s more, so the warning has to come
  // about ten minutes after the last use.
  await town.advance(590_000);
  expect(isWarned()).toBe(false);
  await until(isWarned);
  // The end is given in the time of Sara's phone, so it is compared with her clock and not the
  // town's.
  expect(sara.view.idleEndsAt - sara.phone.device.clock.now()).toBeGreaterThan(55_000);
  adel.help.sendMark({ k: "draw", kind: "dot", xy: [0.5, 0.5] });
  await until(() => !isWarned());
  // Each side talks in turn for 900 s, well beyond the time after which silence brought the
  // warning.
  for (const person of [adel, sara]) {
    const { help } = person;
    void help.setMic(true);
    await town.advance(5_000);
    expect(person.view.micOn).toBe(true);
    await town.advance(900_000);
    expect([isWarned(), sara.view.ended]).toEqual([false, null]);
    void help.setMic(false);
  }
  await until(isWarned, 660_000);
  await until(() => adel.view.ended !== null, 65_000);
  // It is the owner's phone that ends an idle session, so the same end is hers on one side and the
  // peer's on the other.
  expect([sara.view.ended, adel.view.ended]).toEqual([
    { reason: "idle", by: "me" },
    { reason: "idle", by: "peer" },
  ]);
});

// The app has to close the way itself, as the phone no longer answers. The command is sent while
// Adel's app may still believe in control.
test("control ends at the press, though the phone says nothing", async () => {
  const { town, adel, sara, until, control } = await startStory();
  await control();
  sara.service?.hang();
  void sara.help.stopControl();
  const { touches } = sara.service?.state ?? {};
  // No time has passed since the press, so this can't rest on an answer from the phone or the
  // server.
  expect(sara.view.controlOn).toBe(false);
  adel.help.sendCommand({ k: "back" });
  await until(() => adel.view.session?.controlLive === false);
  await town.advance(5_000);
  // A hanging phone carries nothing out, so the count of touches alone would prove little. The
  // service reports each request before it hangs, and takeWrongs would hold a touch that was asked
  // for after the stop.
  expect([sara.service?.state.touches, sara.takeWrongs()]).toEqual([touches, []]);
});

test("what is allowed in the moment of the phone's own stop is taken back", async () => {
  const { town, sara, control } = await startStory();
  await control();
  // Leave and stop follow each other with no time between, so the leave is still on its way to the
  // phone when the stop comes. It must not remain there afterwards.
  void sara.help.allowTyping(true);
  sara.service?.stop("owner");
  await town.advance(5_000);
  expect(sara.service?.stillOpen()).toEqual([]);
});

test("control that the phone takes back before the server knows of it is on nowhere", async () => {
  const { town, adel, sara, until, share } = await startStory();
  await share();
  // The slow network opens the gap that the story needs: the phone is already controlled while
  // word of it is still travelling to the server.
  sara.phone.changeWeather({ delay: [1_000, 1_000] });
  void sara.help.allowControl();
  await until(() => sara.service?.state.isControlled === true);
  sara.service?.takeControlBack();
  await town.advance(10_000);
  expect([sara.view.controlOn, adel.view.session?.controlLive]).toEqual([false, false]);
});

test("a code whose answer got lost is made again", async () => {
  const { sara, until } = await startStory();
  const { network } = sara.phone.device;
  const { fetch } = network;
  network.fetch = async (url, init) => {
    // The real request is made first, so the server has dealt with it and only its answer is lost.
    const answer = await fetch(url, init);
    if (!String(init?.body).includes('"create"')) return answer;
    // Put back before the throw, so that just the first create loses its answer and the app's next
    // try gets through.
    network.fetch = fetch;
    throw new TypeError("lost");
  };
  void sara.help.createCode();
  await until(() => sara.view.code !== "");
  expect(sara.view.error).toBe("");
});

test("an end without a network is an end all the same, also after a new start", async () => {
  const { town, adel, sara, until, share } = await startStory();
  await share();
  adel.phone.changeWeather({ online: false });
  await adel.help.end();
  await town.advance(1_000);
  // The reload comes before the network does, so the page that ended the session never gets online
  // again. The end still has to reach Sara.
  adel.reload();
  adel.phone.changeWeather({ online: true });
  await until(() => sara.view.ended !== null, 20_000);
  await town.advance(10_000);
  expect(adel.view.session).toBeNull();
});

test("a session is one phone's on each side, and one page's of a browser", async () => {
  const { town, adel, sara, until, share } = await startStory({ shell: false });
  // The tab is another page beside Sara's first one, the tablet a phone of its own with the same
  // account. Neither may show the session that runs in the first page.
  const tab = createPerson(town, "sara", { beside: sara.phone });
  const tablet = createPerson(town, "sara");
  await share({ control: false, voice: false });
  // Nothing draws over a browser's screen.
  await until(() => !adel.view.canDraw);
  await town.advance(60_000);
  expect([tab.view.session, tablet.view.session, sara.view.sharing]).toEqual([null, null, true]);

  // Another page takes it over as soon as the person acts there.
  void tab.help.createCode();
  await until(() => tab.view.code !== "");
  // The first page loses the session without being shown an end, as the same person went on
  // elsewhere. For Adel it is over.
  expect([sara.view.session, sara.view.ended]).toEqual([null, null]);
  await until(() => adel.view.ended !== null);
});

// The failed try comes from the same account and browser as the running help, so clearing up after
// it must not touch the other page's session.
test("a code that is refused in one page leaves the help that runs in another one", async () => {
  const { town, adel, sara, until, share, seesAll } = await startStory();
  await share();
  const tab = createPerson(town, "adel", { beside: adel.phone });
  await town.advance(3_000);
  void tab.help.join("999999");
  await until(() => tab.view.error !== "");
  await town.advance(10_000);
  expect([adel.view.ended, sara.view.ended, seesAll()]).toEqual([null, null, true]);
});

test("the owner's phone shows nothing more as soon as the helper has left, though the server hears of it late", async () => {
  const { town, adel, sara, until, share } = await startStory();
  await share();
  await town.advance(1_000);
  const { network } = adel.phone.device;
  // From here on each fetch of Adel's phone fails. Sara's phone still has to learn of the end
  // within a second, so it can't wait for his request to the server.
  network.fetch = () => Promise.reject(new TypeError("cut"));
  void adel.help.end();
  await until(() => sara.view.ended !== null, 1_000);
  expect(sara.view).toMatchObject({ ended: { reason: "ended-by-user", by: "peer" }, sharing: false });
  await town.advance(2_000);
  // Adel's fetch is still cut, so the reason has reached the server by another way than his own
  // request.
  expect(helps(town.server.state)[0]?.endReason).toBe("ended-by-user");
});

test("made-up goodbyes of the owner's phone lead to one question a second, and the last one to one, too", async () => {
  const { town, adel, sara, share, seesAll } = await startStory();
  const { media } = sara.phone.device;
  const { peer } = media;
  let sayBye = () => {};
  media.peer = (options) => {
    const made = peer.call(media, options);
    const { createDataChannel } = made;
    made.createDataChannel = (...given) => {
      const channel = createDataChannel.apply(made, given);
      // Keeps hold of the newest channel that Sara's app opens, so the test can send a goodbye
      // that her app never meant.
      sayBye = () => channel.send('{"k":"bye"}');
      return channel;
    };
    return made;
  };
  await share();
  const questions: number[] = [];
  const { network } = adel.phone.device;
  const { fetch } = network;
  network.fetch = (...given) => {
    // Counts every request of Adel's phone, not just the questions about the session, which is why
    // the limit below leaves some room.
    questions.push(town.clock.now());
    return fetch(...given);
  };
  // One goodbye each 20 ms makes about 500 in 10 s. At one question a second some ten remain, well
  // under the limit of 20.
  const stop = town.clock.every(20, () => sayBye());
  await town.advance(10_000);
  stop();
  const last = town.clock.now();
  await town.advance(1_100);
  expect(questions.length).toBeLessThan(20);
  // The last goodbye might be the true one, so it must not be swallowed by the pause between
  // questions: one has to follow within 1.1 s.
  expect(questions.some((at) => at >= last)).toBe(true);
  expect(seesAll()).toBe(true);
});

test("in a call the other phone hears at once who asks, and one speaks in the call alone", async () => {
  const { town, adel, sara, until, seesAll } = await startStory();
  const isTalking = () => [adel, sara].every(({ app }) => app.calls.get().state.step === "talking");
  adel.phone.device.events.emit("voice-call", { id: sara.id, name: "sara", mode: "audio" });
  await until(() => sara.app.calls.get().state.step === "ringing");
  void sara.app.calls.answerCall();
  await until(isTalking);
  const { state } = adel.app.calls.get();
  // The state has a call only in some steps, so the check is needed to get at its id.
  void adel.help.requestInCall("call" in state ? state.call.id : "");
  // Shorter than the usual wait, because somebody in a call has to hear soon that help is asked
  // for.
  await until(() => sara.view.session?.status === "requested", 6_000);
  void sara.help.consent("device", null, FULL);
  await until(() => sara.view.session?.status === "active" && !sara.view.busy);
  void sara.help.startSharing();
  await until(() => seesAll() && isTalking());
  await sara.help.setMic(true);
  await town.advance(4_000);
  // The microphone was asked for, yet the help leaves it off, as the call already carries the
  // voice.
  expect([sara.view.inCall, sara.view.micOn]).toEqual([true, false]);
  adel.app.calls.hangUp();
  await until(() => !sara.view.inCall);
  // The help outlives the call in which it was asked for.
  expect(seesAll()).toBe(true);
});
