/*
 * Follows people through their chats and groups: arranging the list, joining by an invitation,
 * leaving again, and handing a phone to another account. The pages do what a person would do,
 * while the control channel acts as a user directly on the server, to prepare a state or to ask
 * for the truth. Several tests hold answers back or start the page anew, to tell what the device
 * has kept from what the server sends.
 */
import type { Page, Route } from "playwright";
import { expect, test } from "vitest";
import { button, chooseAccount, createWorld } from "./world";

/**
 * Matches any row with this text in it, so a name that stands in another chat's preview would
 * match there too.
 */
const row = (page: Page, name: string) => page.locator(".zv-chat").filter({ hasText: name });
const names = (page: Page) => page.locator(".zv-chat b[dir]").allInnerTexts();

/** The system's long press, as it reaches the page. */
const hold = (page: Page, name: string) => row(page, name).dispatchEvent("contextmenu");

test("the chat list stays as it was arranged, and opens behind a dead server", async () => {
  const { open } = await createWorld();
  const page = await open("sara");
  await button(page, "المحادثات").click();
  await hold(page, "عمر حداد");
  await button(page, "تثبيت في الأعلى").click();
  // Polled, because the row moves to the top some time after the click.
  await expect.poll(async () => (await names(page))[0]).toBe("عمر حداد");
  await hold(page, "هبة سلّوم");
  await button(page, "أرشفة").click();
  await row(page, "هبة سلّوم").waitFor({ state: "detached" });
  await button(page, "إدارة المجلدات").click();
  await page.getByLabel("اسم مجلد جديد").fill("نادي الكتاب");
  await button(page, "إنشاء").click();
  await button(page, "حذف نادي الكتاب").waitFor();
  await page.keyboard.press("Escape");
  // Taken after pinning, archiving and adding the folder, so it holds the order that has to
  // survive the new start.
  const arranged = await names(page);

  // A handler that does nothing leaves the requests open: they neither fail nor get an answer.
  // What the page shows after the reload therefore comes from what it has kept itself.
  await page.route("**/api/**", () => {});
  await page.reload();
  await page.getByText("أكمل من حيث توقفت").waitFor();
  await button(page, "المحادثات").click();
  await button(page, "نادي الكتاب").waitFor();
  expect(await names(page)).toEqual(arranged);
  await page.getByRole("button", { name: "المؤرشفة" }).click();
  await row(page, "هبة سلّوم").waitFor();
});

test("who comes by an invitation joins the group, finds a friend by name and comes back from their chat", async () => {
  const { open, control } = await createWorld();
  const body = { action: "invite", id: "group-work" };
  const { url } = await control<{ url: string }>({ call: { as: "sara", path: "/groups", body } });
  const page = await open("rana_q", { query: new URL(url).searchParams.toString() });
  await button(page.getByRole("dialog"), "انضمام").click();
  await page.getByText("انضممت إلى المجموعة.").waitFor();
  await row(page, "فريق التصميم").waitFor();

  await button(page, "المحادثات").click();
  await button(page, "إضافة صديق").first().click();
  const dialog = page.getByRole("dialog");
  // The name is typed with an "@" and a capital letter, and has to lead to the friend all the
  // same.
  await dialog.getByLabel("اسم مستخدم صديقك").fill("@Omar");
  await page.keyboard.press("Enter");
  await button(dialog, "إضافة").click();
  await button(dialog, "مراسلة").click();
  await page.locator(".v2-chat-layer").getByText("عمر حداد").waitFor();
  // Going back has to close the chat and leave the person in the app, at the list of messages.
  await page.goBack();
  await page.locator(".v2-chat-layer").waitFor({ state: "detached" });
  await page.getByRole("heading", { name: "الرسائل" }).waitFor();
});

test("a group that one has left isn't joined again when the app that its link opened starts anew", async () => {
  const { open, control } = await createWorld();
  const body = { action: "invite", id: "group-work" };
  const { url } = await control<{ url: string }>({ call: { as: "sara", path: "/groups", body } });
  const page = await open("rana_q", {
    phone: true,
    async before(page) {
      // Runs again at the reload further down, so the app is handed the same launch link a second
      // time. That is the case under test. The function runs in the page and can't see this scope,
      // so the query comes in as its argument.
      await page.addInitScript((search) => {
        const url = `https://zorva.example/${search}`;
        window.phoneScript = (phone) => phone.answer("App", "getLaunchUrl", { url });
      }, new URL(url).search);
    },
  });
  // Asks the server, since the page's own list could be out of date.
  const isMember = async () => {
    const { groups } = await control<{ groups: { id: string }[] }>({ call: { as: "rana_q", path: "/groups" } });
    return groups.some(({ id }) => id === "group-work");
  };
  await button(page.getByRole("dialog"), "انضمام").click();
  await page.getByText("انضممت إلى المجموعة.").waitFor();
  await control({ call: { as: "rana_q", path: "/groups", body: { action: "leave", id: "group-work" } } });
  // The link has left the address, and with it what makes this page a phone.
  await page.evaluate(() => history.replaceState(null, "", "/?phone="));
  await page.reload();
  await button(page, "المحادثات").click();
  // There is nothing to wait for when no joining should happen, so the page first gets time to
  // finish its requests. Checked earlier, the answer would be false even if a request to join were
  // still on its way.
  await page.waitForLoadState("networkidle");
  expect(await isMember()).toBe(false);
});

test("the next account on a phone finds nothing of the last one, not even its late answers", async () => {
  const { open, control } = await createWorld();
  const page = await open("sara");
  await button(page, "المحادثات").click();
  await row(page, "سعاد العلي").waitFor();
  await page.getByLabel("بحث في المحادثات").fill("سعاد");

  // Fetched while Sara is signed in, so that what arrives late is really her list of chats.
  const json = await control({ call: { as: "sara", path: "/chats" } });
  // Replaced at once, as a promise runs its function while it is being made. The empty function
  // just satisfies the type.
  let answerLate = () => {};
  const late = new Promise<void>((resolve) => {
    answerLate = resolve;
  });
  const answer = async (route: Route) => {
    await late;
    await route.fulfill({ json }).catch(() => {}); // the app may have given it up
  };
  // Good for one request. The list that the next account asks for goes to the server and isn't
  // held back.
  await page.route("**/api/chats", answer, { times: 1 });
  // Begins to listen before the connection is dropped, or the request could be over before anyone
  // waits for it.
  const asked = page.waitForRequest("**/api/chats");
  // What came while the live connection was away is asked for.
  await control({ dropSockets: "sara" });
  await asked;
  await button(page, "الإعدادات").click();
  await page.getByText("الخروج من حسابك الحالي").click();

  await chooseAccount(page, "أحمد منصور");
  await page.getByText("أهلاً بعودتك").waitFor();
  // Let go after the other account has reached home, when an answer for the last one could do
  // harm.
  answerLate();
  await button(page, "المحادثات").click();
  // Ahmad's own list has to be there first. On an empty list the two checks below would pass for
  // nothing.
  await row(page, "سارة العلي").waitFor();
  expect(await page.getByLabel("بحث في المحادثات").inputValue()).toBe("");
  expect(await row(page, "سعاد العلي").count()).toBe(0);
});
