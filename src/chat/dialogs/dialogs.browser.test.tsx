import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import type { Message } from "../../core/records";
import { show } from "../../ui/testScreen";
import { ForwardDialog } from "./ForwardDialog";
import { MessageInfo } from "./MessageInfo";

/**
 * Vitest lifts vi.mock above the imports, so what its factory uses has to be lifted as well.
 */
const server = vi.hoisted(() => ({ answer: (_path: string, _body: Record<string, unknown>): unknown => undefined }));
vi.mock("../../core/app", () => {
  // Counts through the whole file and is never set back: copy-1 to copy-3 below hold as long as no
  // earlier test asks for a uuid.
  let made = 0;
  return {
    // Being async, it turns an error thrown by answer into a rejected promise, as a failed request
    // would give.
    api: async (path: string, body = {}) => server.answer(path, body),
    device: { uuid: () => `copy-${++made}` },
    privateFile: vi.fn(),
    serverOrigin: "",
  };
});

/**
 * Local time, so the expected text is the same in every time zone; 19:01:07 shows as 07:01:07 on a
 * twelve-hour clock.
 */
const AT = new Date(2025, 5, 12, 19, 1, 7).getTime();
const reached = { id: "omar", name: "عمر", delivered: true, read: true, exact: true, deliveredAt: AT, readAt: AT };

test.each<[string, "dm" | "group", object[], string[]]>([
  ["to the second", "dm", [reached], ["أُرسلت", "07:01:07", "وصلت", "07:01:07", "قُرئت", "07:01:07"]],
  [
    "without times that nobody recorded",
    "dm",
    [{ ...reached, exact: false }],
    ["أُرسلت", "07:01:07", "وصلت", "وصلت (الوقت غير مسجل لهذه الرسالة)", "قُرئت", "قُرئت (الوقت غير مسجل لهذه الرسالة)"],
  ],
  [
    "for each in a group, and never of who hides their reading",
    "group",
    [
      { ...reached, readHidden: true },
      { id: "layla", name: "ليلى", delivered: false, read: false },
    ],
    [
      ...["أُرسلت", "07:01:07", "الملخص", "وصلت 1 من 2 · قرأها 1"],
      ...["عمر", "وصلت", "07:01:07", "قُرئت", "مؤشرات القراءة متوقفة"],
      ...["ليلى", "وصلت", "لم تصل بعد", "قُرئت", "لم تُقرأ بعد"],
    ],
  ],
])("tells how far a message has come %s", async (_, scope, recipients, texts) => {
  server.answer = () => ({ sentAt: AT, recipients });
  const { host } = show(<MessageInfo scope={scope} scopeId="1" messageId="m" />);
  await vi.waitFor(() => expect(host.querySelector("dl")).not.toBeNull(), 10_000);
  const told = [...host.querySelectorAll("dt, dd, b")].map(({ textContent }) => textContent);
  // Cuts the clock time out of a longer text, so the date around it doesn't matter; a text without
  // one is compared whole.
  expect(told.map((text) => /\d\d:\d\d:\d\d/.exec(text ?? "")?.[0] ?? text)).toEqual(texts);
});

test("a forward that fails on the way can be tried again without sending anything twice", async () => {
  const posts: unknown[] = [];
  let isBroken = true;
  server.answer = (path, { action, ...copy }) => {
    if (path === "/social") return { friends: [{ id: "ahmad", name: "أحمد", username: "ahmad" }] };
    if (path === "/groups") return { groups: [{ id: "g1", name: "الحارة" }] };
    // Recorded before the error is thrown, so the copy that fails counts as posted too.
    posts.push(copy);
    if (isBroken && copy.sourceId === "two") throw new Error("الخدمة مشغولة.");
  };
  const messages = ["one", "two", "three"].map((id): Message => ({ id, created_at: 1 }));
  const done = vi.fn();
  show(<ForwardDialog messages={messages} profile={{ id: "sara" }} onClose={() => {}} onDone={done} />);

  // Found in the middle of the username "ahmad"; the group has nothing like it and drops out.
  await page.getByRole("searchbox", { name: "بحث" }).fill("hma");
  await expect.element(page.getByRole("button", { name: "الحارة" })).not.toBeInTheDocument();
  const friend = page.getByRole("button", { name: "أحمد" });
  await friend.click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("الخدمة مشغولة.");
  const copies = messages.map(({ id }, index) => {
    return { sourceId: id, scope: "dm", scopeId: "ahmad~sara", clientId: `copy-${index + 1}` };
  });
  // "one" went through and "two" failed; "three" was not tried after that.
  expect(posts).toEqual(copies.slice(0, 2));
  expect(done).not.toHaveBeenCalled();

  isBroken = false;
  // Emptied in place, because answer holds on to this very array.
  posts.length = 0;
  await friend.click();
  await vi.waitFor(() => expect(done).toHaveBeenCalledOnce(), 10_000);
  // The second try posts all three again under the clientIds of the first, copy-1 to copy-3, not
  // under new ones from copy-4 on.
  expect(posts).toEqual(copies);
});
