/*
 * Checks what stays on a device and what leaves it when the account changes: a waiting message,
 * cached photos, a game's progress, a talk with the assistant, and the account itself. Each test
 * builds its own world and works the pages through their visible Arabic labels. Failures are
 * staged with Playwright routes or with the world's control. Pages of one browser context share
 * storage, so the tests wait for a visible sign of each sign-out or sign-in before they take the
 * next step.
 */
import type { Page, Request } from "playwright";
import { expect, test } from "vitest";
import type { SocialGraph } from "../src/core/records";
import { button, chooseAccount, createWorld, googleButton } from "./world";

const SECRET = "سر سارة";

/** In whose name a request goes out, by its unsigned token. */
function senderOf(request: Request): string {
  // The claims are the middle part of a token split at its dots. Without the header this is an
  // empty string, which is read as "{}" and ends as "nobody".
  const claims = request.headers().authorization?.split(".")[1] ?? "";
  return JSON.parse(Buffer.from(claims, "base64url").toString() || "{}").sub ?? "nobody";
}

async function openChat(page: Page, name: string): Promise<void> {
  await button(page, "المحادثات").click();
  await page.locator(".zv-chat", { hasText: name }).click();
}

/** The mark on a message that the server has. */
const sentMark = (page: Page, text: string) =>
  page.locator(".v2-bubble", { hasText: text }).getByLabel(/^(أُرسلت|وصلت)/);

test("a text that waits in one tab never goes out as whoever signs in in the other, and isn't lost", async () => {
  const { open } = await createWorld();
  const first = await open("sara");
  const senders: string[] = [];
  // A request is reported here even if its route aborts it, so the blocked tries count too. The
  // listener has to be in place before the text is written.
  first.on("request", (request) => {
    if (request.postData()?.includes(SECRET)) senders.push(senderOf(request));
  });
  await openChat(first, "ليلى خوري");
  const sending = "**/api/messages";
  // With sending cut off, the text stays in this tab's queue while the accounts change.
  await first.route(sending, (route) => route.abort());
  await first.getByLabel("رسالتك").fill(SECRET);
  await button(first, "إرسال").click();
  await first.locator(".v2-bubble", { hasText: SECRET }).waitFor();

  // A new page of the same context shares cookies and local storage with the first, as a second
  // tab does.
  const second = await first.context().newPage();
  await second.goto(new URL("/", first.url()).href);
  await button(second, "الإعدادات").click();
  await second.locator(".zv-row", { hasText: "تسجيل الخروج" }).last().click();
  await googleButton(second).waitFor();
  // The first tab has to notice the sign-out by itself; nobody reloads it.
  await googleButton(first).waitFor();
  await chooseAccount(second, "أحمد منصور");
  await first.getByText("أحمد منصور").first().waitFor();
  // Sending is opened only after the other account has arrived in this tab. If the waiting text
  // went out in his name, it would do so now.
  await first.unroute(sending);
  await openChat(first, "سارة العلي");
  // His own goes out: so would hers, if it went with him.
  await first.getByLabel("رسالتك").fill("مساء الخير");
  await button(first, "إرسال").click();
  await sentMark(first, "مساء الخير").waitFor();
  // While the other tab signs out, a try may be nobody's, and the server refuses it.
  expect(new Set(senders.filter((sender) => sender !== "nobody"))).toEqual(new Set(["user-sara"]));

  // What would be lost is asked for; hers above waited for her.
  await first.getByLabel("رسالتك").fill("نص لم يكتمل");
  // Leaving the chat with an unfinished text makes the next sign-out ask first, which is why
  // "تسجيل الخروج" is pressed once in the row and once more to confirm.
  await button(first, "الرجوع للمحادثات").click();
  await button(first, "الإعدادات").click();
  await first.locator(".zv-row", { hasText: "تسجيل الخروج" }).last().click();
  await button(first, "تسجيل الخروج").click();
  await chooseAccount(first, "سارة العلي");
  await first.getByText("أهلاً بعودتك").waitFor();
  await openChat(first, "ليلى خوري");
  // Back in her own account, the text from the beginning goes out without being typed again.
  await sentMark(first, SECRET).waitFor();
});

test("the photos that a phone has kept go with their account", async () => {
  const { open } = await createWorld();
  const page = await open("sara");
  // The wait is set up before the chat opens, or a fast response could be missed.
  const file = page.waitForResponse(/\/api\/file\//);
  await openChat(page, "أحمد منصور");
  const address = (await file).url();
  await page.locator(".media-photo img").first().waitFor();
  // "only-if-cached" never goes to the network and is allowed only with the mode "same-origin". A
  // photo that isn't in the cache gives a failed fetch or a response that isn't ok, and both count
  // as false.
  const isKept = () =>
    page.evaluate(
      (kept) =>
        fetch(kept, { cache: "only-if-cached", mode: "same-origin" }).then(
          ({ ok }) => ok,
          () => false,
        ),
      address,
    );
  // Without this first check, the false at the end would prove nothing.
  expect(await isKept()).toBe(true);
  await button(page, "الرجوع للمحادثات").click();
  await button(page, "الإعدادات").click();
  await page.locator(".zv-row", { hasText: "تسجيل الخروج" }).last().click();
  await googleButton(page).waitFor();
  // Clearing may end after the sign-in button is already shown, so this is polled.
  await expect.poll(isKept).toBe(false);
});

test("the next account begins a kingdom of its own, though the last one's is still open in another tab", async () => {
  const { open } = await createWorld();
  const page = await open("sara");
  const game = await page.context().newPage();
  await game.goto(new URL("/games/kingdoms/", page.url()).href);
  await game.locator("#train").click();
  const xp = () => game.locator("#xp").textContent();
  // The first account must have some progress, or the "0" at the end would be no change. The
  // game's tab is not reloaded in between.
  await expect.poll(xp).not.toBe("0");
  await button(page, "الإعدادات").click();
  await page.locator(".zv-row", { hasText: "تسجيل الخروج" }).last().click();
  await chooseAccount(page, "أحمد منصور");
  await expect.poll(xp).toBe("0");
});

test("what one tells the assistant waits through any end of the sign-in, and is gone for who comes next", async () => {
  const { open } = await createWorld();
  const page = await open("sara");
  const box = page.getByLabel("سؤالك");
  // Ends the session without a sign-out: the account lookup is refused, the note of the owner is
  // removed, and the page loads again. Then the given person signs in.
  const reopen = async (who: string) => {
    // As after a change of the password elsewhere.
    const refusal = { status: 400, json: { error: { code: 400, message: "TOKEN_EXPIRED" } } };
    await page.route("**/accounts:lookup*", (route) => route.fulfill(refusal));
    // Earlier versions didn't note whose things they kept.
    await page.evaluate(() => localStorage.removeItem("zorva.owner"));
    await page.reload();
    await googleButton(page).waitFor();
    // The refusal is lifted before anybody signs in, as the new session's lookup would be refused
    // as well.
    await page.unroute("**/accounts:lookup*");
    await chooseAccount(page, who);
    await openAssistant();
  };
  const openAssistant = async () => {
    await button(page, "الإعدادات").click();
    await page.getByText("مساعد زورفا الذكي").click();
    await box.waitFor();
  };
  await openAssistant();
  await box.fill(SECRET);
  await button(page, "إرسال").click();
  // The reply has to be there before the page is reloaded, so that a whole exchange is what must
  // be kept.
  await page.locator(".ai-reply").getByText("(smart").waitFor();

  await reopen("سارة العلي");
  await page.locator(".ai-thread").getByText(SECRET).first().waitFor();

  await reopen("أحمد منصور");
  // Only an empty talk offers it.
  await button(page, "لخّص نصاً").waitFor();
});

test("an account is deleted once its owner says yes and the server agrees, and never before", async () => {
  const { open, control } = await createWorld();
  const page = await open("sara");
  const posts: string[] = [];
  // Notes each request to the account's address by its method; void drops the value of the &&
  // expression.
  page.on("request", (request) => void (request.url().endsWith("/api/account") && posts.push(request.method())));
  const answer = async (name: string) => {
    await page.locator(".zv-row", { hasText: "حذف حسابي" }).click();
    await button(page.getByRole("dialog", { name: "حذف حسابي نهائياً؟" }), name).click();
  };
  await button(page, "الإعدادات").click();
  await answer("إلغاء");
  // Only the next deletion is answered with 503; the one after it reaches the server as usual.
  await control({ next: { path: "/account", method: "POST", status: 503, body: { error: "الخدمة مشغولة الآن." } } });
  await answer("حذف حسابي");
  await page.getByText("الخدمة مشغولة الآن.").waitFor();
  expect(await page.getByText("تم حذف حسابك.").count()).toBe(0);
  // One request in all: the cancelled dialog sent none, and the refused try was not repeated by
  // itself.
  expect(posts).toHaveLength(1);

  await answer("حذف حسابي");
  // Agreeing in the dialog isn't enough here: a code has to be confirmed in a second one before
  // the account goes.
  const secondStep = page.getByRole("dialog", { name: "تأكيد عملية حساسة" });
  await secondStep.getByRole("textbox").fill("123456");
  await button(secondStep, "تأكيد").click();
  await page.getByText("تم حذف حسابك.").waitFor();
  await googleButton(page).waitFor();
  // Asked in a friend's name, so it is the server's own list that no longer has the account.
  const { friends } = await control<SocialGraph>({ call: { as: "ahmad", path: "/social" } });
  expect(friends.map(({ username }) => username)).not.toContain("sara");
});
