/*
 * Two journeys drive group chats through live browser pages, each in a world of its own. The first
 * follows one group from its founding to its deletion across three people's pages, so each step
 * needs the state left by the one before. The second compares what three roles are offered in the
 * same group, then takes a role away behind an open page. Elements are mostly found by their
 * Arabic labels, so a changed label breaks the steps that use it.
 */
import type { Page } from "playwright";
import { expect, test } from "vitest";
import { button, createWorld } from "./world";

/**
 * Matches by part of the row's text, so a name that also occurs in another row would give two
 * matches and make the clicks in actOn fail.
 */
const member = (page: Page, name: string) => page.locator(".zv-members .zv-row", { hasText: name });

/** The phone's share sheet: it keeps what it was given. */
async function withShareSheet(page: Page): Promise<void> {
  // An init script runs before the page's own scripts, so the app finds this share function from
  // the start. The address is kept in an attribute of the root element, where an ordinary locator
  // can read it.
  await page.addInitScript(() => {
    navigator.share = async ({ url = "" } = {}) => {
      document.documentElement.dataset.shared = url;
    };
  });
}

const toGroups = (page: Page) => page.getByRole("button", { name: /المجموعات/ }).click();
const openGroup = (page: Page, name: string) => page.locator(".zv-chat", { hasText: name }).click();

async function openInfo(page: Page): Promise<void> {
  await button(page, "معلومات المجموعة").click();
  // The viewer's own row stands for the whole list: once it is there, callers can read or unfold
  // members.
  await member(page, "أنت").waitFor();
}

/** Unfolds what one may do with a member, and does it. */
async function actOn(page: Page, name: string, deed: string, accept?: string): Promise<void> {
  const row = member(page, name);
  // Clicking an unfolded row would fold it again. That matters where this runs twice for the same
  // member, first cancelled and then accepted.
  if ((await row.getAttribute("aria-expanded")) === "false") await row.click();
  await button(page, deed).click();
  if (accept) await page.getByRole("dialog").last().getByRole("button", { name: accept, exact: true }).click();
}

test("a group is founded, grows, changes hands and ends, without those who have left it", async () => {
  const { open } = await createWorld();
  const sara = await open("sara", { before: withShareSheet });
  const name = "سهرة الخميس";
  await toGroups(sara);
  await button(sara, "مجموعة جديدة").first().click();
  await sara.getByLabel("اسم المجموعة").fill(name);
  await button(sara, "إنشاء").click();
  await openGroup(sara, name);

  // From the new group's first face, the invitation is two presses away.
  await button(sara, "عرض معلومات المجموعة وإضافة الأعضاء").click();
  await button(sara, "مشاركة").click();
  const shared = sara.locator("html[data-shared]");
  await shared.waitFor({ state: "attached" });
  // Rana opens the app with only the query of the shared address; slice(1) drops its question
  // mark, so "?a=b" is passed on as "a=b".
  const { search } = new URL((await shared.getAttribute("data-shared")) ?? "");
  const rana = await open("rana_q", { query: search.slice(1) });
  await rana.getByRole("dialog").getByRole("button", { name: "انضمام", exact: true }).click();
  await rana.getByText("انضممت إلى المجموعة.").waitFor();
  await openGroup(rana, name);

  await button(sara, "إضافة").click();
  await sara.getByRole("checkbox", { name: "أحمد منصور" }).click();
  await button(sara, "إضافة ١").click();
  await sara.getByText("تمت إضافة عضو واحد إلى المجموعة.").waitFor();
  await actOn(sara, "أحمد منصور", "تعيين مشرفاً");
  await member(sara, "أحمد منصور").getByText("مشرف المجموعة").waitFor();

  // Only admins write from now on.
  await button(sara, "أذونات المجموعة").click();
  // With checked: true the switch is found only while it is on, so this click can only turn it
  // off.
  await sara.getByRole("switch", { name: "إرسال رسائل جديدة", checked: true }).click();
  await sara.getByText("تم حفظ التغيير.").waitFor();
  await sara.keyboard.press("Escape");
  // Rana's chat was opened before the right was taken away, and she can still fill the field; the
  // refusal shows once she sends.
  await rana.getByLabel("رسالتك").fill("مرحبا");
  await button(rana, "إرسال").click();
  await rana.getByText("الكتابة في هذه المجموعة للمشرفين فقط.").waitFor();

  // Ahmad takes the group over; Sara goes, and he ends it.
  for (const answer of ["إلغاء", "نقل الملكية"]) await actOn(sara, "أحمد منصور", "نقل الملكية", answer);
  await sara.getByRole("dialog", { name: `معلومات ${name}` }).waitFor({ state: "detached" });
  await openInfo(sara);
  await button(sara, "الخروج من المجموعة").click();
  await button(sara, "مغادرة").click();
  await sara.locator(".v2-chat-layer").waitFor({ state: "detached" });
  // The closed chat layer says nothing about the list behind it, so the group's entry is checked
  // on its own.
  await expect.poll(() => sara.locator(".zv-chat", { hasText: name }).count()).toBe(0);

  const ahmad = await open("ahmad");
  await toGroups(ahmad);
  await openGroup(ahmad, name);
  await openInfo(ahmad);
  for (const answer of ["إلغاء", "إزالة"]) await actOn(ahmad, "رنا", "إزالة من المجموعة", answer);
  await member(ahmad, "رنا").waitFor({ state: "detached" });
  for (const answer of ["إلغاء", "حذف المجموعة"]) {
    // The button that asks and the one that confirms have the same label, so the answer is looked
    // for inside the named dialog.
    await button(ahmad, "حذف المجموعة").click();
    await button(ahmad.getByRole("dialog", { name: "حذف المجموعة للجميع؟" }), answer).click();
  }
  await ahmad.locator(".v2-chat-layer").waitFor({ state: "detached" });
  await expect.poll(() => ahmad.locator(".zv-chat", { hasText: name }).count()).toBe(0);
});

test("each may do what their role allows, and a right lost meanwhile is refused in words", async () => {
  const { open, control } = await createWorld();
  const people = { sara: "owner", ahmad: "admin", heba: "member" };
  const pages = new Map<string, Page>();
  const offers: Record<string, string[]> = {};
  for (const [who, role] of Object.entries(people)) {
    const page = await open(who);
    pages.set(who, page);
    await toGroups(page);
    await openGroup(page, "فريق التصميم");
    await openInfo(page);
    // Only rows that can be unfolded carry aria-expanded, so these are the members the viewer may
    // act on.
    const unfolding = page.locator(".zv-members .zv-row[aria-expanded] b [dir]");
    await button(page, "المزيد").click();
    // allInnerTexts reads without waiting, so the member list must already be there, which
    // openInfo sees to. Menu entries come before names, and toEqual below compares that order too.
    offers[role] = [...(await page.getByRole("menuitem").allInnerTexts()), ...(await unfolding.allInnerTexts())];
    await page.keyboard.press("Escape");
  }
  const search = "بحث في المحادثة";
  const all = [search, "إضافة أعضاء", "تعديل الاسم والوصف والصورة", "أذونات المجموعة", "مسح محتوى الدردشة"];
  expect(offers).toEqual({
    owner: [...all, "أحمد منصور", "هبة سلّوم", "ليلى خوري"],
    admin: [...all, "هبة سلّوم", "ليلى خوري"],
    member: [search, "مسح محتوى الدردشة"],
  });

  const ahmad = pages.get("ahmad") as Page;
  // The demotion is sent as a call in Sara's name while Ahmad's page stays open, so it still
  // offers him the removal that is then refused.
  const body = { action: "member-role", id: "group-work", target: "user-ahmad", role: "member" };
  await control({ call: { as: "sara", path: "/groups", body } });
  await actOn(ahmad, "ليلى خوري", "إزالة من المجموعة", "إزالة");
  await ahmad.getByRole("alert").getByText("هذا متاح للمشرفين فقط.").waitFor();
  await member(ahmad, "ليلى خوري").waitFor();
});
