import { afterEach, beforeEach, expect, test } from "vitest";
import { cdp } from "vitest/browser";
import type { GameRoom } from "../link";
import { newProgress, saveProgress } from "./campaign";
import html from "./index.html?raw";
import { newKingdom, saveCampaign } from "./kingdom";

type Message = { type: string; state?: { campaign: string }; event?: object; ref?: string };
type Page = Awaited<ReturnType<typeof openPage>>;

/** The page's clock stands still until the test lets seconds pass. */
const STILL_CLOCK = `<script>
  let now = 0;
  const loops = [];
  performance.now = () => now;
  Date.now = () => 1700000000000 + now;
  window.setInterval = (loop) => loops.push(loop);
  window.pass = (seconds) => {
    for (; seconds > 0; seconds -= 1) {
      now += 1000;
      for (const loop of loops) loop();
    }
  };
</script>`;

/** The page in a frame, with this test as its host. */
async function openPage() {
  const posted: Message[] = [];
  const frame = document.createElement("iframe");
  frame.style.cssText = "position: fixed; inset: 0; width: 100%; height: 100%; border: 0";
  const ready = new Promise<void>((done) => {
    const listen = ({ source, data }: MessageEvent) => {
      if (source !== frame.contentWindow || data?.channel !== "zorva-game-sdk") return;
      posted.push(data);
      if (data.type === "ready") done();
    };
    window.addEventListener("message", listen);
    closing.push(() => window.removeEventListener("message", listen));
  });
  frame.srcdoc = html
    .replace("<head>", `<head><base href="/games/kingdoms/" />${STILL_CLOCK}`)
    .replaceAll("<script id", '<script type="module" id');
  document.body.append(frame);
  closing.push(() => frame.remove());
  await ready;
  const inner = frame.contentWindow as Window & { pass(seconds: number): void };
  return {
    frame,
    posted,
    pass: (seconds: number) => inner.pass(seconds),
    find: (selector: string) => inner.document.querySelector<HTMLElement>(selector) as HTMLElement,
    post: (type: string, fields: object) =>
      inner.postMessage({ channel: "zorva-game-sdk", gameId: "kingdoms", type, ...fields }, "*"),
  };
}

const closing: (() => void)[] = [];
const close = () => {
  for (const undo of closing.splice(0)) undo();
};
beforeEach(() => localStorage.clear());
afterEach(close);

const text = (page: Page, selector: string) => page.find(selector).textContent;
const castle = "[data-place=castle]";

/** A real press of the mouse or finger, wherever the page has scrolled to. */
async function press(page: Page, selector: string, type: "mousePressed" | "mouseReleased") {
  const target = page.find(selector);
  if (type === "mousePressed") target.scrollIntoView({ block: "center" });
  let { left: x, top: y, width, height } = target.getBoundingClientRect();
  for (let inside: Window | null = page.frame.contentWindow; inside?.frameElement; inside = inside.parent) {
    const box = inside.frameElement.getBoundingClientRect();
    x += box.left;
    y += box.top;
  }
  x += width / 2;
  y += height / 2;
  await cdp().send("Input.dispatchMouseEvent", { type, x, y, button: "left", clickCount: 1 });
}

test("a tap held while the page is drawn again counts once", async () => {
  const page = await openPage();
  await press(page, `${castle} button`, "mousePressed");
  page.pass(3);
  await press(page, `${castle} button`, "mouseReleased");
  await expect.poll(() => text(page, `${castle} .badge`)).toBe("المستوى 2");
  page.pass(1);
  expect(text(page, `${castle} .badge`)).toBe("المستوى 2");
});

test("a reload goes on with the same kingdom", async () => {
  const first = await openPage();
  first.find(`${castle} button`).click();
  close();
  const second = await openPage();
  expect(text(second, `${castle} .badge`)).toBe("المستوى 2");
  expect(text(second, "#campaignStage")).toContain("2");
});

test("a host that answers late finds the account's kingdom untouched and brings it to the phone", async () => {
  const page = await openPage();
  page.pass(20);
  const kingdom = newKingdom(0);
  const old = { ...kingdom, xp: 500, buildings: { ...kingdom.buildings, castle: 4 } };
  const state = { campaign: saveCampaign(old, kingdom), progress: saveProgress(newProgress()) };
  page.post("init", { config: { locale: "en", mode: "solo" }, save: { state } });
  await expect.poll(() => text(page, `${castle} .badge`)).toBe("Level 4");
  const saves = page.posted.filter(({ type }) => type === "save");
  expect(saves.map((save) => JSON.parse(save.state?.campaign ?? "").player.xp)).toEqual([500]);
});

test("a new kingdom is asked for first", async () => {
  const page = await openPage();
  page.find(`${castle} button`).click();
  page.find("#reset").click();
  page.find("dialog button[value='']").click();
  page.find("#reset").click();
  await expect.poll(() => page.find("dialog").hasAttribute("open")).toBe(true);
  expect(text(page, `${castle} .badge`)).toBe("المستوى 2");
  page.find("dialog button[value=reset]").click();
  await expect.poll(() => text(page, `${castle} .badge`)).toBe("المستوى 1");
});

test("a match is played by the server's word, and never goes back to an older state", async () => {
  const page = await openPage();
  const room = (stateVersion: number, gold: number, part: Partial<GameRoom> = {}) => ({
    id: "r1",
    gameId: "kingdoms",
    state: "active",
    stateVersion,
    mySeat: 1,
    players: [
      { seat: 1, username: "sara", you: true },
      { seat: 2, username: "<img src=x onerror=alert(1)>" },
    ],
    view: {
      kingdom: { ...newKingdom(0), resources: { gold, wood: 100, stone: 100, food: 100 } },
      rival: { castle: 1, troops: 0, gold: 100 },
      you: "p1",
      finished: false,
      endsAt: 1_700_000_600_000,
      battles: [],
    },
    ...part,
  });
  const gold = () => text(page, "[data-name=gold] b");
  page.post("init", { config: { locale: "en", mode: "room", room: room(10, 110) } });
  await expect.poll(gold).toBe("110");
  expect(text(page, "#enemy")).toContain("@<img src=x");

  page.find(`${castle} button`).click();
  await expect.poll(() => page.posted.at(-1)).toMatchObject({ event: { type: "upgrade", building: "castle" } });
  expect(page.find("#train").matches(":disabled")).toBe(true);
  page.post("event-rejected", { ref: "m1", message: "Too late" });
  await expect.poll(() => text(page, "#message")).toBe("Too late");
  expect(page.find("#train").matches(":enabled")).toBe(true);

  page.post("room-state", { room: room(9, 90) });
  page.post("room-state", { room: room(12, 120, { id: "another" }) });
  page.post("voice-state", { state: "connected" });
  await expect.poll(() => text(page, "#onlineVoice")).toContain("on");
  expect(gold()).toBe("110");
  page.post("room-state", { room: room(13, 130) });
  await expect.poll(gold).toBe("130");
  page.pass(2);
  expect(gold()).toBe("130");
  expect(localStorage).toHaveLength(0);
});
