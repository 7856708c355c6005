/*
 * Plays whole stories of shared film watching against the built app, with real pages that click
 * and type as people do. A story begins with a fresh world, and the stories for two go through a
 * room that Sara opens and Ahmad joins by her invitation. One of them then acts, and the state of
 * the video element is read from both pages, or from the outside player's frames within them,
 * until the two agree. The last story has a single page and asks whether an incoming call gets
 * through to it.
 */
import type { Frame, Page } from "playwright";
import { expect, test } from "vitest";
import { idOf } from "../dev/server/seed/people";
import { button, createWorld, type Opening } from "./world";

/** The town's films are answered by a worker in the page. */
const opening: Opening = { context: { serviceWorkers: "allow" } };

const FILM = "https://films.example/souk.webm";
const YOUTUBE = "https://youtu.be/k3Xq9sLmW0a";

/**
 * A reading of one video: `at` is its currentTime in seconds.
 */
interface Place {
  at: number;
  isPlaying: boolean;
}

/** Where the film in a page, or in an outside player's frame, stands. */
const placeIn = (film: Page | Frame): Promise<Place | undefined> =>
  film.evaluate(() => {
    // This function runs inside the page, so it can use nothing from this module. It takes the
    // first video of the document.
    const video = document.querySelector("video");
    // The duration is NaN until the film's metadata has loaded, so a video that has nothing to
    // play yet counts as absent rather than as standing at 0.
    return video?.duration ? { at: video.currentTime, isPlaying: !video.paused } : undefined;
  });

interface Together {
  /**
   * The state that both films must be in, not just one of them.
   */
  isPlaying: boolean;
  /** seconds that may lie between them */
  apart?: number;
  /**
   * Seconds that both films must have reached, so that a film that began again from 0 does not
   * pass.
   */
  from?: number;
}

/**
 * Polls, because a press on one phone takes a while to reach the other. With `from` 39 and the
 * usual 1.5 apart, places of 40.2 and 41.0 pass: the earlier one is past 39 and they lie 0.8 from
 * each other.
 */
const areTogether = (films: (Page | Frame)[], { isPlaying, apart = 1.5, from = 0 }: Together) =>
  expect
    .poll(async () => {
      // Both are read at the same time, since reading one after the other would add the delay to
      // the distance between them.
      const [one, other] = await Promise.all(films.map(placeIn));
      if (!one || !other) return "not there";
      const isHere = Math.min(one.at, other.at) >= from && Math.abs(one.at - other.at) <= apart;
      // Returning the two places instead of false puts them into the message when the poll gives
      // up.
      return isHere && one.isPlaying === isPlaying && other.isPlaying === isPlaying ? "together" : { one, other };
    })
    .toBe("together");

/**
 * Needs the panel with the link field to be open already; it does not open it.
 */
async function putOn(page: Page, link: string): Promise<void> {
  await page.getByLabel("رابط الوسائط").fill(link);
  await button(page, "تشغيل الآن").click();
}

/** Sara asks Ahmad into a room where a film runs. */
async function meet() {
  const world = await createWorld();
  const sara = await world.open("sara", opening);
  await button(sara, "المزيد").click();
  await sara.getByRole("button", { name: "المشاهدة المشتركة" }).click();
  await putOn(sara, FILM);
  await sara.getByRole("tab", { name: "المشاهدة الجماعية" }).click();
  await sara.getByLabel("اسم الغرفة").fill("سهرة الخميس");
  await button(sara, "إنشاء غرفة ورابط دعوة").click();
  const invitation = await sara.getByLabel("رابط الدعوة").inputValue();
  // `open` puts its own question mark and the person before the query, so the one of the
  // invitation is cut off: "?a=b" is handed over as "a=b".
  const ahmad = await world.open("ahmad", { ...opening, query: new URL(invitation).search.slice(1) });
  await button(ahmad, "انضمام").click();
  return { world, sara, ahmad };
}

test("two people watch one film, and whoever starts, stops or moves it does so for both", async () => {
  const { sara, ahmad } = await meet();
  const films = [sara, ahmad];
  await areTogether(films, { isPlaying: true });
  // Asking to close the room and then cancelling must leave it open: the steps that follow still
  // need both to be in it.
  await button(sara, "إغلاق الغرفة للجميع").click();
  await button(sara, "إلغاء").click();
  // By key: while a film plays, its buttons soon leave a finger's reach.
  await button(ahmad, "إيقاف مؤقت").press("Enter");
  await areTogether(films, { isPlaying: false });
  await sara.getByLabel("موضع التشغيل").fill("40");
  // The films stand still, so only the move to 40 can have brought both past 39. The second below
  // 40 leaves room for an inexact seek.
  await areTogether(films, { isPlaying: false, from: 39 });
  await button(ahmad, "تشغيل الفيديو").click();
  // Past 39 again: starting must go on from the chosen place, not from the beginning.
  await areTogether(films, { isPlaying: true, from: 39 });

  // A film of one's own phone becomes everybody's.
  await sara.getByRole("button", { name: "إغلاق المشغل" }).click();
  await sara.getByLabel("من الجهاز").setInputFiles("dev/films/harbour.webm");
  await button(sara, "رفع ومشاركة").click();
  // Ahmad's page has to show the new film first, or the press on play could still meet the old
  // one.
  await ahmad.getByRole("heading", { name: "harbour" }).waitFor();
  await button(ahmad, "تشغيل الفيديو").click();
  await areTogether(films, { isPlaying: true });
});

// Here the film is chosen before the room exists, so it first stays with Sara alone and must be
// shared in a step of its own.
test("a film of one's own phone that was on before there was a room can become everybody's", async () => {
  const world = await createWorld();
  const sara = await world.open("sara", opening);
  await button(sara, "المزيد").click();
  await sara.getByRole("button", { name: "المشاهدة المشتركة" }).click();
  await sara.getByLabel("من الجهاز").setInputFiles("dev/films/harbour.webm");
  await sara.getByRole("tab", { name: "المشاهدة الجماعية" }).click();
  await button(sara, "إنشاء غرفة ورابط دعوة").click();
  const invitation = await sara.getByLabel("رابط الدعوة").inputValue();
  const ahmad = await world.open("ahmad", { ...opening, query: new URL(invitation).search.slice(1) });
  await button(ahmad, "انضمام").click();

  await sara.getByText("لا يظهر لغيرك").waitFor();
  await button(sara, "رفع ومشاركة").click();
  // The button in the dialog has the same name as the one before it. Searching within the dialog
  // keeps the match to one element, as Playwright refuses to click when a name fits several.
  await button(sara.getByRole("dialog"), "رفع ومشاركة").click();
  await ahmad.getByRole("heading", { name: "harbour" }).waitFor();
  await button(ahmad, "تشغيل الفيديو").click();
  await areTogether([sara, ahmad], { isPlaying: true });
});

/** The page in YouTube's frame. */
async function frameOf(page: Page): Promise<Frame> {
  const frame = await (await page.waitForSelector(".wp-stage iframe")).contentFrame();
  // `contentFrame` may give null; throwing here spares the callers a check.
  if (!frame) throw new Error("The frame has left.");
  return frame;
}

test("a film from elsewhere goes on beside a chat, and both wait for whoever is called", async () => {
  const { world, sara, ahmad } = await meet();
  await areTogether([sara, ahmad], { isPlaying: true });
  await sara.getByRole("button", { name: "إغلاق المشغل" }).click();
  await putOn(sara, YOUTUBE);
  const films = await Promise.all([frameOf(sara), frameOf(ahmad)] as const);
  await button(sara, "تشغيل للجميع").click();
  await areTogether(films, { isPlaying: true, apart: 2.4 });

  // timeOrigin is set when a document loads and stays the same for its lifetime, so a second
  // reading that differs would show that Ahmad's frame was loaded anew.
  const loadedAt = () => films[1].evaluate(() => performance.timeOrigin);
  const first = await loadedAt();
  await button(ahmad, "المحادثات").click();
  await ahmad.locator(".zv-chat", { hasText: "سارة" }).click();
  await ahmad.getByLabel("رسالتك").fill("وصلت عند البائع؟");
  await button(ahmad, "إرسال").click();
  // Past 5 seconds and still in step: the film went on while Ahmad was writing.
  await areTogether(films, { isPlaying: true, apart: 2.4, from: 5 });
  // While nobody touches it, the film hides its other keys.
  await button(ahmad, "إغلاق المشغل").focus();
  await button(ahmad, "العودة إلى المشغل").click();
  expect(await loadedAt()).toBe(first);

  const offer = { type: "offer", sdp: "v=0" };
  const body = { action: "start", target: idOf("ahmad"), offer };
  // Layla calls without a page of her own. The bare offer is enough, because the call is refused
  // and never connected.
  await world.control({ call: { as: "layla", path: "/calls", body } });
  await button(ahmad, "رفض").click();
  // Refusing the call does not start the films again; both still stand.
  await areTogether(films, { isPlaying: false, apart: 2.4, from: 5 });
  await button(sara, "تشغيل للجميع").click();
  // Sara's press doesn't start the film for Ahmad after his call: he is told that it goes on
  // elsewhere and may catch up by himself.
  await ahmad.getByText("الفيلم مستمر عند الآخرين. شغّله لتلحق بهم.").waitFor();
});

test("a short film from elsewhere plays for both at one press, and its page can't take the app's place", async () => {
  const { sara, ahmad } = await meet();
  await areTogether([sara, ahmad], { isPlaying: true });
  await sara.getByRole("button", { name: "إغلاق المشغل" }).click();
  await putOn(sara, "https://vm.tiktok.com/ZMsunset1");
  await ahmad.getByRole("tab", { name: "التفاصيل" }).click();
  await ahmad.getByText("متصل").waitFor();
  // By key: right after the page has moved, the browser would still give a click to the frame that was there.
  await button(sara, "تشغيل للجميع").press("Enter");
  // Whoever looks into a frame has touched it, and what was touched may always play.
  for (const page of [sara, ahmad]) {
    // The stop button comes first, because waiting for something to be detached also succeeds when
    // it has not appeared yet.
    await button(page, "إيقاف للجميع").waitFor();
    await button(page, "اضغط لتفعيل التشغيل هنا").waitFor({ state: "detached" });
  }
  // Only now may the frames be looked into, after both pages have shown that they play without a
  // touch.
  const films = await Promise.all([frameOf(sara), frameOf(ahmad)] as const);
  await areTogether(films, { isPlaying: true, apart: 2.5 });

  // Runs inside the frame and tries to send the whole tab elsewhere. Where the browser forbids
  // this, the assignment throws and the answer is false.
  const takeOver = () => {
    try {
      (top as Window).location.href = "about:blank";
      return true;
    } catch {
      return false;
    }
  };
  expect(await films[0].evaluate(takeOver)).toBe(false);
  await sara.getByRole("button", { name: "إغلاق المشغل" }).click();
  await putOn(sara, "https://www.instagram.com/p/Cabc12-xYz/");
  expect(await (await frameOf(sara)).evaluate(takeOver)).toBe(false);
});

test("a call rings over a film that fills the screen, and has the keys", async () => {
  const world = await createWorld();
  const page = await world.open("sara", opening);
  await button(page, "المزيد").click();
  await page.getByRole("button", { name: "المشاهدة المشتركة" }).click();
  await putOn(page, FILM);
  await button(page, "ملء الشاشة").click();
  // This button shows that the film really fills the screen before the call comes in.
  await button(page, "الخروج من ملء الشاشة").waitFor();
  const body = { action: "start", target: idOf("sara"), offer: { type: "offer", sdp: "v=0" } };
  await world.control({ call: { as: "layla", path: "/calls", body } });
  // Waits for the keyboard focus to be inside the call's element, not merely for the element to be
  // there.
  await page.locator(".cl2:focus-within").waitFor();
  await button(page, "رفض").click();
  await page.locator(".cl2").waitFor({ state: "detached" });
  // Read once, without polling: after the refusal the film has to be standing already. A video
  // that is not loaded would fail here too, being undefined.
  expect(await placeIn(page)).toMatchObject({ isPlaying: false });
});
