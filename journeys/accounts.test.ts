import type { Page, Request } from "playwright";
import { expect, test } from "vitest";
import { button, chooseAccount, createWorld, googleButton } from "./world";

const SECRET = "سر سارة";

/** In whose name a request goes out, by its unsigned token. */
function senderOf(request: Request): string {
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
  first.on("request", (request) => {
    if (request.postData()?.includes(SECRET)) senders.push(senderOf(request));
  });
  await openChat(first, "ليلى خوري");
  const sending = "**/api/messages";
  await first.route(sending, (route) => route.abort());
  await first.getByLabel("رسالتك").fill(SECRET);
  await button(first, "إرسال").click();
  await first.locator(".v2-bubble", { hasText: SECRET }).waitFor();

  const second = await first.context().newPage();
  await second.goto(new URL("/", first.url()).href);
  await button(second, "الإعدادات").click();
  await second.locator(".zv-row", { hasText: "تسجيل الخروج" }).last().click();
  await googleButton(second).waitFor();
  await googleButton(first).waitFor();
  await chooseAccount(second, "أحمد منصور");
  await first.getByText("أحمد منصور").first().waitFor();
  await first.unroute(sending);
  await openChat(first, "سارة العلي");
  // His own goes out: so would hers, if it went with him.
  await first.getByLabel("رسالتك").fill("مساء الخير");
  await button(first, "إرسال").click();
  await sentMark(first, "مساء الخير").waitFor();
  expect(new Set(senders)).toEqual(new Set(["user-sara"]));

  await button(first, "الرجوع للمحادثات").click();
  await button(first, "الإعدادات").click();
  await first.locator(".zv-row", { hasText: "تسجيل الخروج" }).last().click();
  await chooseAccount(first, "سارة العلي");
  await first.getByText("أهلاً بعودتك").waitFor();
  await openChat(first, "ليلى خوري");
  await sentMark(first, SECRET).waitFor();
});

test("what one tells the assistant waits through any end of the sign-in, and is gone for who comes next", async () => {
  const { open } = await createWorld();
  const page = await open("sara");
  const box = page.getByLabel("سؤالك");
  const reopen = async (who: string) => {
    // As after a change of the password elsewhere.
    const refusal = { status: 400, json: { error: { code: 400, message: "TOKEN_EXPIRED" } } };
    await page.route("**/accounts:lookup*", (route) => route.fulfill(refusal));
    await page.reload();
    await googleButton(page).waitFor();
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
  await page.locator(".ai-reply").getByText("(smart").waitFor();

  await reopen("سارة العلي");
  await page.locator(".ai-thread").getByText(SECRET).first().waitFor();

  await reopen("أحمد منصور");
  // Only an empty talk offers it.
  await button(page, "لخّص نصاً").waitFor();
});
