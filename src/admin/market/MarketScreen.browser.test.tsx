/*
 * Plays the market screen through in a browser, from the tabs of the store to the management desk,
 * with server calls, uploads and downloads mocked. Before each test the screen is mounted with the
 * same catalog and overview. A test then swaps entries of `answers`, or holds a promise open, to
 * bring about refusals, lost rights and slow transfers at a chosen moment.
 */
import { beforeEach, expect, it, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { ApiError } from "../../core/server/answer";
import { digitPasses } from "../../settings/language/digitPasses";
import { button, show } from "../../ui/testScreen";
import type { MarketOverview } from "./desk/overview";
import { MarketScreen } from "./MarketScreen";
import type { MarketApp, MarketCatalog } from "./market";
import { testApp } from "./testApp";

const server = vi.hoisted(() => ({ api: vi.fn(), upload: vi.fn(), download: vi.fn() }));
vi.mock("../../core/app", async (original) => ({ ...(await original<object>()), api: server.api }));
vi.mock("./upload", () => ({ uploadFileWithProgress: server.upload }));
vi.mock("./download", () => ({ downloadMarketApp: server.download }));

const app = (id: string, part: Partial<MarketApp> = {}): MarketApp =>
  testApp({ id, name: `تطبيق ${id}`, store: "official", size: 2048, downloads: 7, ...part });
/**
 * The two categories differ only in the spaces around them, yet belong to the one button أدوات
 * that a test below looks for. `manage` is true because many tests open the desk.
 */
const catalog: MarketCatalog = {
  official: [app("أ", { category: " أدوات" }), app("ب", { category: "أدوات " })],
  community: [],
  mine: [],
  ban: null,
  manage: true,
  communityOpen: true,
  categories: [],
};
/**
 * `people` is empty, so the ban has no name to go with it and is found by the start of its user's
 * id.
 */
const overview: MarketOverview = {
  stats: { downloads: 0, denied: 0, uploads: 0 },
  flags: [],
  pending: 0,
  apps: [{ ...app("أ", { access: "restricted" }), ownerId: "u", hasFile: true }],
  people: {},
  bans: [{ userId: "4c19ab07-1111", scope: "all" }],
  events: [],
  communityOpen: true,
};

const notify = vi.fn();
const openTab = (name: string) => page.getByRole("tab", { name }).click();
/**
 * Looked up at each call by the body's action, with "market" for a call without one. A changed
 * entry therefore counts from the next request on. They are functions so that they can also throw,
 * which the async mock turns into a rejected call.
 */
let answers: Record<string, () => unknown>;
let redraw: ReturnType<typeof show>["redraw"];

beforeEach(() => {
  vi.clearAllMocks();
  answers = { market: () => catalog, overview: () => overview };
  server.api.mockImplementation(async (_path: string, body?: { action: string }) =>
    answers[body?.action ?? "market"]?.(),
  );
  ({ redraw } = show(<MarketScreen onBack={() => {}} notify={notify} />));
});

it("downloads several apps at once, and each button rests for its own", async () => {
  // Holds what ends each download, in the order they began: 0 is أ and 1 is ب.
  const ends: (() => void)[] = [];
  server.download.mockImplementation(() => new Promise<string>((resolve) => ends.push(() => resolve(""))));
  for (const name of ["أ", "ب"]) {
    await page.getByRole("button", { name: `تطبيق ${name}` }).click();
    await button("تنزيل وتثبيت").click();
    await expect.element(button("جارٍ التنزيل…")).toBeDisabled();
    await button("إغلاق النافذة").click();
  }
  // The later download ends first. أ must still be resting then, which a single flag for the whole
  // screen would get wrong.
  ends[1]?.();
  await page.getByRole("button", { name: "تطبيق أ" }).click();
  await expect.element(button("جارٍ التنزيل…")).toBeDisabled();
  ends[0]?.();
  await expect.element(button("تنزيل وتثبيت")).toBeEnabled();
});

it("writes sizes and counts in the digits of the rest of the app", async () => {
  const card = page.getByRole("button", { name: "تطبيق أ" });
  await expect.element(card).toBeVisible();
  const texts = document.createTreeWalker(card.element(), NodeFilter.SHOW_TEXT);
  // Runs the app's own change of digits over every text node of the card, as the raw text isn't
  // what a reader sees. 2048 bytes are 2.0 KB, so the card ends up with ٢.٠ and ٧.
  while (texts.nextNode()) digitPasses(true).text(texts.currentNode as Text);
  expect(card.element().textContent).toContain("٢.٠ ك.ب · ٧");
});

it("says that one's own apps are still to come", async () => {
  answers.market = () => new Promise(() => {});
  // The new key mounts another screen; the one from `beforeEach` already has its catalog and would
  // have nothing left to wait for.
  redraw(<MarketScreen key="anew" onBack={() => {}} notify={notify} />);
  await openTab("تطبيقاتي");
  await expect.element(page.getByRole("status", { name: "جارٍ التحميل" })).toBeVisible();
});

it("keeps what it showed when it can't be had anew", async () => {
  // The first catalog has to be there before its request is made to fail, or there would be
  // nothing to keep.
  await expect.element(button("أدوات")).toBeVisible();
  answers.market = () => {
    throw new Error("down");
  };
  await openTab("لوحة الإدارة");
  answers.settings = () => ({});
  await openTab("التطبيقات");
  // Saving this setting makes the screen ask for the catalog again, which now fails.
  await page.getByRole("switch").click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("تعذر فتح المتجر. تحقق من الاتصال ثم حاول مجدداً.");
  await openTab("المتجر الرسمي");
  await expect.element(page.getByRole("button", { name: "تطبيق أ" })).toBeVisible();
});

it("stays open while an app goes up, and says when only its icon was refused", async () => {
  let arrive = (_: unknown) => {};
  // Uploads are answered in order: the first, for the APK, waits until `arrive` is called, and the
  // second, for the icon, is refused.
  server.upload.mockImplementationOnce(() => new Promise((resolve) => (arrive = resolve)));
  server.upload.mockRejectedValueOnce(new Error("الأيقونة أكبر من 400KB."));
  await openTab("تطبيقاتي");
  await button("انشر تطبيقاً أو لعبة").click();
  await page.getByLabelText("الاسم", { exact: true }).fill(" نقلة ");
  await button("ارفع للمراجعة").click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("اختر ملف APK.");
  const files = page.getByRole("dialog").element().querySelectorAll<HTMLInputElement>("input[type=file]");
  await userEvent.upload(files[0] as HTMLInputElement, new File(["PK"], "a.apk"));
  await userEvent.upload(files[1] as HTMLInputElement, new File(["x"], "a.png", { type: "image/png" }));
  await button("ارفع للمراجعة").click();
  await expect.element(page.getByRole("progressbar")).toBeVisible();
  // Closing the dialog doesn't end the upload; the button behind it shows that it goes on.
  await button("إغلاق النافذة").click();
  await expect.element(button("جارٍ الرفع…")).toBeDisabled();
  // The id that comes back for the APK is the one the icon's upload has to name.
  arrive({ id: "app-9" });
  await expect.poll(() => notify.mock.lastCall?.[0]).toContain("بلا أيقونته: الأيقونة أكبر من 400KB.");
  expect(server.upload.mock.calls.map(([path]) => path)).toEqual([
    `/market-upload?name=${encodeURIComponent("نقلة")}&kind=app`,
    "/market-upload?icon=1&id=app-9",
  ]);
});

// The app is "restricted" in the overview, so opening it asks who may have it. The failure has to
// show as such, without the sentence for an empty list.
it("never takes a list that didn't load for an empty one", async () => {
  answers.who = () => {
    throw new Error("انقطع الاتصال.");
  };
  await openTab("لوحة الإدارة");
  await openTab("التطبيقات");
  await page.getByRole("button", { name: "تطبيق أ" }).click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("انقطع الاتصال.");
  expect(page.getByText("لم يُفتح لأحد بعد.").query()).toBeNull();
});

it("leaves whom one types next in the form when a ban is done", async () => {
  let finish = (_: object) => {};
  // Keeps the ban under way while another name is typed, so that clearing the field at the end
  // would be noticed.
  answers.ban = () => new Promise((resolve) => (finish = resolve)) as never;
  await openTab("لوحة الإدارة");
  await openTab("الحظر");
  const user = page.getByLabelText("اسم المستخدم");
  await user.fill("@omar");
  await button("احظر").click();
  await user.fill("@adel");
  finish({});
  await expect.element(button("احظر")).toBeEnabled();
  await expect.element(user).toHaveValue("@adel");
});

it("lets go of what the desk held once its right is lost", async () => {
  await openTab("لوحة الإدارة");
  await openTab("الحظر");
  // Seen first, so that its absence at the end means it was removed and not that it had never been
  // drawn.
  await expect.element(page.getByText("4c19ab07")).toBeVisible();
  answers.unban = () => ({});
  // Lifting the ban succeeds, but the overview asked for afterwards is refused with 403. What was
  // loaded before must then go from the screen too.
  answers.overview = () => {
    throw new ApiError("سُحبت صلاحيتك.", 403);
  };
  await button("رفع الحظر").click();
  await expect.element(page.getByText("سُحبت صلاحيتك.")).toBeVisible();
  expect(page.getByText("4c19ab07").query()).toBeNull();
});

it("tells the server how an app stood when it was decided on, in the queue and in its editor", async () => {
  const desk = (review: "pending" | "rejected") => () => ({
    ...overview,
    apps: [{ ...app("ج", { review, state: "draft" }), ownerId: "u", hasFile: true }],
  });
  answers.overview = desk("pending");
  answers.review = () => ({});
  await openTab("لوحة الإدارة");
  await openTab("المراجعة");
  // The server's state changes before the click, while the queue still shows "pending". The
  // decision has to carry what was on screen; the overview loaded after it brings "rejected",
  // which the editor then sends in its turn.
  answers.overview = desk("rejected");
  await button("اقبل وانشر").click();
  await openTab("التطبيقات");
  await page.getByRole("button", { name: "تطبيق ج" }).click();
  await button("انشر").click();
  const decided = () => server.api.mock.calls.flatMap(([, body]) => (body?.action === "review" ? [body.was] : []));
  await expect.poll(decided).toEqual(["pending", "rejected"]);
});
