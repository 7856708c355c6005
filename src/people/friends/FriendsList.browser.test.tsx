/*
 * Tests the friends list in a real browser, with the server call and the badges replaced. Each
 * test renders the list with a social graph, acts through roles and visible names as a user would,
 * and then looks at the page and at what the mocked handlers received. The handlers and the server
 * mock are shared, so they are reset before each test.
 */
import { flushSync } from "react-dom";
import { createRoot, type Root } from "react-dom/client";
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from "vitest";
import { page } from "vitest/browser";
import type { Person, SocialGraph } from "../../core/records";
import { FriendsList } from "./FriendsList";

/**
 * Vitest lifts vi.mock above the imports, so the mock that its factory uses must be hoisted as
 * well or it wouldn't exist yet.
 */
const server = vi.hoisted(() => ({ post: vi.fn() }));
vi.mock("../../core/app", () => ({ api: server.post, serverOrigin: "https://app.test" }));
vi.mock("../badges/UserBadges", () => ({ UserBadges: () => null }));

const omar: Person = { id: "omar", name: "عمر", username: "omar" };
const rana: Person = { id: "rana", name: "رنا", username: "rana", callPolicy: "everyone" };
const ali: Person = { id: "ali", name: "علي", username: "ali" };
/**
 * Omar is a friend, Rana has been added, and Ali has been added while his own request is still
 * open. The three give different answers to who may be called or written to.
 */
const social: SocialGraph = { friends: [omar], requests: [ali], added: [rana, ali], pending: [] };
const calls = { onMessage: vi.fn(), onAdd: vi.fn(), onRequests: vi.fn(), onChanged: vi.fn(), notify: vi.fn() };

let root: Root;
/**
 * flushSync puts the list on the page before show returns, so elements can be counted right away
 * without waiting.
 */
const show = (graph: SocialGraph) =>
  flushSync(() =>
    root.render(<FriendsList social={graph} features={{ audio: true, video: false, adminLab: false }} {...calls} />),
  );
const item = (name: string) => page.getByRole("listitem").filter({ hasText: name });
/**
 * Exact, because the name "إزالة" is also the beginning of "إزالة من أصدقائي" and would match that
 * row too.
 */
const button = (name: string) => page.getByRole("dialog").getByRole("button", { name, exact: true });

beforeEach(() => {
  // Resetting also drops answers that an earlier test set, such as a rejecting onChanged. All of
  // them resolve again, as the code under test calls catch on what onChanged returns and so needs
  // a promise.
  for (const call of [server.post, ...Object.values(calls)]) call.mockReset().mockResolvedValue(undefined);
  root = createRoot(document.body.appendChild(document.createElement("div")));
});
afterEach(() => root.unmount());

it("offers each person what they allow", async () => {
  show(social);
  const rings = (name: string) => item(name).getByRole("button", { name: "اتصال صوتي" }).elements().length;
  // Video is switched off in show, so voice is the only call to count. Ali can't be called.
  expect([rings("عمر"), rings("رنا"), rings("علي")]).toEqual([1, 1, 0]);
  for (const name of ["عمر", "رنا", "علي"]) await item(name).getByText(name, { exact: true }).click();
  // Clicking a name writes to Omar and Rana, though Rana is merely added. For Ali the click gives
  // the notice instead, and onMessage isn't called.
  expect(calls.onMessage.mock.calls).toEqual([[omar], [rana]]);
  expect(calls.notify.mock.calls).toEqual([["تبدأ المراسلة عندما يقبل إضافتك.", "bad"]]);
});

// Each row gives the entry in the options, the button that confirms it, the action sent to the
// server and the notice at the end. For blocking the first two have the same text, but they belong
// to different steps of the dialog.
it.each([
  ["إزالة من أصدقائي", "إزالة", "remove", "أُزيل من أصدقائك."],
  ["حظر", "حظر", "block", "تم الحظر."],
])("parts from a person only after asking, and stays open when that fails: %s", async (way, yes, action, done) => {
  show(social);
  await item("عمر").getByRole("button", { name: "خيارات" }).click();
  await button(way).click();
  // Fails once only, so the same button succeeds at the second press.
  server.post.mockRejectedValueOnce(new Error("لا شبكة."));
  await button(yes).click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("لا شبكة.");
  // The second try succeeds on the server while reading the people again fails. The dialog must
  // close all the same.
  calls.onChanged.mockRejectedValue(new Error("the reload fails"));
  await button(yes).click();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  expect(server.post).toHaveBeenLastCalledWith("/social", { action, target: "omar" });
  // One notice after two presses: the failed try gave none.
  expect(calls.notify.mock.calls).toEqual([[done]]);
});

it("removes nobody where people one added can't be messaged before they accept", async () => {
  // Takes the added list out of the graph altogether, which is not the same as an empty one.
  const { added: _, ...strict } = social;
  show(strict);
  await item("عمر").getByRole("button", { name: "خيارات" }).click();
  await expect.element(button("حظر")).toBeVisible();
  expect(button("إزالة من أصدقائي").elements()).toEqual([]);
});

it("shows nobody as there while the phone is offline", async () => {
  const isOnline = vi.spyOn(navigator, "onLine", "get");
  // Restores the getter even if an expectation below fails, so later tests don't run offline.
  onTestFinished(() => isOnline.mockRestore());
  show({ ...social, friends: [{ ...omar, online: true }] });
  await expect.element(item("عمر")).toHaveTextContent("متصل الآن");
  isOnline.mockReturnValue(false);
  // Changing the getter tells nobody, so the event that a browser fires on losing the network is
  // sent by hand.
  dispatchEvent(new Event("offline"));
  await expect.element(item("عمر")).toHaveTextContent("@omar");
  expect(document.querySelector(".is-online")).toBeNull();
});
