/*
 * Draws message cards in a real browser and checks what they ask of the server, what they show and
 * which presses reach the message around them. The server and the phone's position are mocks,
 * reset before each test, while the rest of the app's code runs as it is. A test sets the next
 * answer, presses or redraws, then waits with a polling expectation, because cards load and send
 * asynchronously. The tests use different message ids, so what the app remembers about one message
 * can't decide the outcome of another test.
 */
import { Profiler } from "react";
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { page } from "vitest/browser";
import "../../ui/base.css";
import { setSessionIdentity } from "../../core/app";
import { listen } from "../../core/events";
import type { LocationPayload, MessagePayload, PollPayload } from "../../core/records";
import { ApiError } from "../../core/server/answer";
import { fresh } from "../../state/app";
import { show } from "../../ui/testScreen";
import { sendQueue } from "../app";
import { LinkPreview } from "./LinkPreview";
import type { PlaceWatch } from "./liveShares";
import { MessageCard } from "./MessageCard";

/**
 * Vitest moves `vi.mock` above the imports, so what its factories use must be hoisted too.
 */
const world = vi.hoisted(() => ({ api: vi.fn(), watchPlace: vi.fn() }));
// Replaces `api` alone; `setSessionIdentity` and the other exports stay real.
vi.mock("../../core/app", async (original) => ({ ...(await original<object>()), api: world.api }));
vi.mock("./watchPlace", () => world);

const poll: PollPayload = { type: "poll", question: "متى؟", options: ["اليوم", "غداً"] };
/**
 * `mine` is the index of the own choice, null for none: `answered(1, 2, 1)` means counts 2 and 1,
 * the second option chosen, 3 votes in total.
 */
const answered = (mine: number | null, ...counts: number[]) => ({
  payload: poll,
  responses: { counts, mine, total: counts.reduce((sum, count) => sum + count, 0) },
});
const card = (id: string, payload: MessagePayload, own = false) => (
  <MessageCard key={id} message={{ id, created_at: Date.now(), payload }} own={own} />
);
const option = (name: string) => page.getByRole("button", { name });
/**
 * Lists a call by its body, or by its path where it has none, so loads appear as strings and
 * actions as objects.
 */
const asked = () => world.api.mock.calls.map(([path, body]) => body ?? path);

beforeEach(() => {
  world.api.mockReset().mockResolvedValue(answered(null, 0, 0));
  world.watchPlace.mockReset().mockResolvedValue(() => {});
  setSessionIdentity("me");
  // These have left from this phone.
  vi.spyOn(sendQueue, "confirmed").mockReturnValue(new Map(["9", "10", "11"].map((id) => [id, ""])));
});

test("a card asks for news near the screen only, and new answers redraw it alone", async () => {
  const drawn: string[] = [];
  const count = (id: string) => drawn.push(id);
  // The box shows 300 pixels and each wrapper takes 900, so the second card begins 600 pixels
  // below the visible edge.
  const { host } = show(
    <div style={{ height: 300, overflow: "auto" }}>
      {["near", "far"].map((id) => (
        <Profiler key={id} id={id} onRender={count}>
          <div style={{ height: 900 }}>{card(id, poll)}</div>
        </Profiler>
      ))}
    </div>,
  );
  await expect.poll(asked).toEqual(["/message-response?id=near"]);
  host.firstElementChild?.scrollTo(0, 900);
  await expect.poll(asked).toEqual(["/message-response?id=near", "/message-response?id=far"]);

  // Forgets the renders of the first load, so that what follows counts for the vote alone.
  drawn.length = 0;
  world.api.mockResolvedValue(answered(1, 2, 1));
  // Both cards have the same options; the last match belongs to "far".
  await option("غداً").last().click();
  await expect.element(option("غداً").last()).toHaveAttribute("aria-pressed", "true");
  expect(world.api).toHaveBeenLastCalledWith("/message-response", { action: "vote", id: "far", choice: 1 });
  // A set, because one card may render several times for a vote. What matters is that "near" is
  // absent.
  expect(new Set(drawn)).toEqual(new Set(["far"]));
});

// React events bubble through the component tree, even out of a portal, so a press in the dialog
// could reach the handler around the card.
test("a poll ends once its sender is sure, and no press on the question means the message", async () => {
  world.api.mockResolvedValue(answered(0, 1, 0));
  const tapped = vi.fn();
  // biome-ignore lint/a11y/noStaticElementInteractions: stands for the message
  // biome-ignore lint/a11y/useKeyWithClickEvents: stands for the message
  show(<div onClick={tapped}>{card("7", poll, true)}</div>);
  const end = option("إنهاء التصويت");
  await end.click();
  await page.getByRole("dialog").getByRole("button", { name: "إلغاء" }).click();
  expect(world.api).not.toHaveBeenCalledWith("/message-response", expect.objectContaining({ action: "close" }));
  await end.click();
  // From here on the handler must stay silent, through the press that confirms.
  tapped.mockClear();
  // The card's own payload stays open; that the poll is closed comes from this answer.
  world.api.mockResolvedValue({ ...answered(0, 1, 0), payload: { ...poll, closed: true } });
  await page.getByRole("dialog").getByRole("button", { name: "إنهاء التصويت" }).click();
  await expect.element(page.getByText("انتهى التصويت")).toBeVisible();
  await expect.element(option("اليوم")).toBeDisabled();
  await expect.element(end).not.toBeInTheDocument();
  expect(tapped).not.toHaveBeenCalled();
});

test("a vote that the server refuses says why, and shows what it has", async () => {
  show(card("8", poll));
  // The first load must be over before the refusal is set up, else it would use up the rejection
  // meant for the vote.
  await expect.poll(asked).toHaveLength(1);
  world.api
    .mockRejectedValueOnce(new ApiError("انتهى التصويت.", 409))
    .mockResolvedValue({ ...answered(null, 3, 0), payload: { ...poll, closed: true } });
  await option("غداً").click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("انتهى التصويت.");
  // The first answer had no votes, so a 3 proves that the card took a newer state after the
  // refusal.
  await expect.element(option("اليوم")).toHaveTextContent("3");
});

test("a message on its way has a card that does nothing yet, and keeps it once it is confirmed", async () => {
  const live: LocationPayload = { type: "location", latitude: 35, longitude: 36, label: "", live: true };
  const place = { ...live, until: Date.now() + 60_000 };
  // Without a key, a new id reaches the same component instances, as when a pending message gets
  // its real id. The `card` helper would mount new ones, because its key is the id.
  const row = (id: string) => (
    <>
      <MessageCard message={{ id, created_at: 0, payload: poll }} own />
      <MessageCard message={{ id, created_at: 0, payload: place }} own />
    </>
  );
  const { host, redraw } = show(row("pending-1"));
  const map = host.querySelector(".zv-map");
  await expect.element(option("اليوم")).toBeDisabled();
  // A pending id is unknown to the server, so there is neither a request nor a position watch.
  expect([asked(), world.watchPlace.mock.calls]).toEqual([[], []]);
  // "9" is among the confirmed ids set before each test, so the place counts as sent from this
  // phone and sharing begins.
  redraw(row("9"));
  await expect.element(option("اليوم")).toBeEnabled();
  await expect.poll(asked).toEqual(["/message-response?id=9"]);
  expect(world.watchPlace).toHaveBeenCalledOnce();
  // Compares the element itself: a map that was built anew would fail here even if it looked the
  // same.
  expect(host.querySelector(".zv-map")).toBe(map);
});

test("a share that the server refuses stays over however often its card is drawn; the button ends it for all", async () => {
  const payload: LocationPayload = { type: "location", latitude: 35, longitude: 36, label: "البيت", live: true };
  const until = Date.now() + 3_600_000;
  const { redraw } = show(card("10", { ...payload, until }, true));
  await expect.element(page.getByText("موقع مباشر · يتبقى 1 س")).toBeVisible();
  const hint = page.getByText("افتح المحادثة ليستمر تحديث موقعك.");
  await expect.element(hint).not.toBeInTheDocument();

  // Meant for the first position update. A 409 tells the live shares that this one is over for
  // good.
  world.api.mockRejectedValueOnce(new ApiError("انتهت مشاركة الموقع.", 409));
  // The test plays the phone: it takes the watch that was handed to the mock and reports a place
  // through it.
  const [watch] = world.watchPlace.mock.lastCall as [PlaceWatch];
  watch.hear({ latitude: 35.1, longitude: 36, accuracy: 5 });
  await expect.element(hint).toBeVisible();
  // A changed payload, a removal and a new mount are each a chance to start the share again; the
  // single `watchPlace` call below shows that none did.
  redraw(card("10", { ...payload, latitude: 35.2, until }, true));
  redraw(null);
  redraw(card("10", { ...payload, until }, true));
  await expect.element(hint).toBeVisible();
  expect(world.watchPlace).toHaveBeenCalledOnce();

  // The button remains though this phone no longer sends, because the stop has to reach the server
  // for everyone else.
  await option("إيقاف المشاركة").click();
  await expect.element(page.getByText("توقفت المشاركة")).toBeVisible();
  expect(world.api).toHaveBeenLastCalledWith("/message-response", { action: "stop", id: "10" });
});

// "12" is not among the confirmed ids, so this phone counts as another device of the sender.
test("another device of its sender follows a live place, and gives none of its own", async () => {
  const until = Date.now() + 3_600_000;
  const place: LocationPayload = { type: "location", latitude: 35, longitude: 36, label: "", live: true, until };
  // The payload says 35 and the server 35.5, so the directions link shows which of them the card
  // uses.
  world.api.mockResolvedValue({ payload: { ...place, latitude: 35.5 } });
  show(card("12", place, true));
  await expect.element(page.getByText("يُحدَّث موقعك من الجهاز الذي بدأت المشاركة منه.")).toBeVisible();
  await expect
    .element(page.getByRole("link", { name: "اتجاهات" }))
    .toHaveAttribute("href", expect.stringContaining("35.5"));
  expect(world.watchPlace).not.toHaveBeenCalled();
  await option("إيقاف المشاركة").click();
  expect(world.api).toHaveBeenCalledWith("/message-response", { action: "stop", id: "12" });
});

test("a place is shared by the server's time, whatever the phone's clock says", async () => {
  const setClock = async (offset: number) => {
    world.api.mockResolvedValueOnce({ serverTime: Date.now() + offset });
    await fresh.reloadConfig();
  };
  // Registered before the clock is changed, so the offset is undone even when an expectation
  // fails.
  onTestFinished(() => setClock(0));
  await setClock(-2 * 86_400_000);
  // One hour ahead for the server, whose clock is two days behind, but 47 hours ago for the phone.
  // Reckoned by the phone's clock, the share would be over.
  const until = Date.now() - 2 * 86_400_000 + 3_600_000;
  show(card("11", { type: "location", latitude: 35, longitude: 36, label: "البيت", live: true, until }, true));
  await expect.element(page.getByText("موقع مباشر · يتبقى 1 س")).toBeVisible();
  expect(world.watchPlace).toHaveBeenCalledOnce();
});

test("a link shows what it leads to and plays in the app; a picture that doesn't load leaves", async () => {
  world.api.mockResolvedValue({ title: "عزف عود", thumbnail: "https://localhost:1/none.png" });
  const [tapped, played] = [vi.fn(), vi.fn()];
  const stop = listen("watch-link", played);
  // biome-ignore lint/a11y/noStaticElementInteractions: stands for the message
  // biome-ignore lint/a11y/useKeyWithClickEvents: stands for the message
  const { host } = show(<div onClick={tapped}>{<LinkPreview text="شوف https://www.oud.example/1" />}</div>);
  const preview = option("تشغيل: عزف عود");
  await expect.element(preview).toHaveTextContent("oud.example");
  await expect.poll(() => host.querySelector("img")).toBeNull();
  await preview.click();
  stop();
  expect(played.mock.calls[0]?.[0]).toEqual({ url: "https://www.oud.example/1" });
  expect(tapped).not.toHaveBeenCalled();
});
