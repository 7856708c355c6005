/*
 * Mounts the real service panels in a browser page while the server's `api` function and the
 * poller are replaced by mocks. A test writes what the server shall say into `answers`, the
 * panel's call looks it up by path and action, and the test then reads the page, the last notice
 * through `told` and the sent bodies through `posted`. Polls run only when a test calls the tasks
 * gathered in `server.polls`. All of this state is shared, so it is emptied before each test, and
 * an answer has to be set before the click or poll that needs it.
 */
import { beforeEach, expect, it, vi } from "vitest";
import { page } from "vitest/browser";
import { ApiError } from "../../../core/server/answer";
import { button, show } from "../../../ui/testScreen";
import { AiPlansPanel } from "./AiPlansPanel";
import { BotHostingPanel } from "./BotHostingPanel";
import { DevAgentPanel } from "./DevAgentPanel";
import { ServiceStatusPanel } from "./ServiceStatusPanel";

type Answers = Record<string, unknown>;

/**
 * Vitest lifts `vi.mock` above the imports, so its factories could not reach an ordinary constant
 * in time; `vi.hoisted` is lifted with them.
 */
const server = vi.hoisted(() => ({ api: vi.fn(), polls: [] as (() => void)[] }));
// The rest of the module stays real, so just the calls to the server are faked.
vi.mock("../../../core/app", async (original) => ({ ...(await original<object>()), api: server.api }));
// Time plays no part: the task is kept for the test to run. The stop function that is given back
// does nothing, so a task stays in the list even after its panel has gone.
vi.mock("../../../core/everyVisible", () => ({
  everyVisible(_: unknown, task: () => void) {
    server.polls.push(task);
    return () => {};
  },
}));

const notify = vi.fn();
const onChanged = vi.fn(async () => {});
/**
 * Undefined as long as no notice was given in the running test.
 */
const told = () => notify.mock.lastCall?.[0];
/**
 * Gives the bodies in the order of the calls. Refused calls count too, since a mock records a call
 * before it fails.
 */
const posted = (path: string, action?: string) =>
  server.api.mock.calls.filter(([to, body]) => to === path && body?.action === action).map(([, body]) => body);

/** By path and action; what is an error is thrown. */
const answers: Answers = {};
// Clearing the mocks forgets their calls, which `told` and `posted` depend on. The answers are
// deleted name by name because the mock reads this same constant object.
beforeEach(() => {
  vi.clearAllMocks();
  server.polls.length = 0;
  for (const name of Object.keys(answers)) delete answers[name];
  server.api.mockImplementation(async (path: string, body?: { action?: string }) => {
    // A body with the action "remove" sent to "/admin-secrets" looks for "/admin-secrets remove";
    // a call without an action looks for the bare path, and the filter keeps a trailing space out
    // of that key. What no test has set is answered with an empty object.
    const answer = answers[[path, body?.action].filter(Boolean).join(" ")] ?? {};
    if (answer instanceof Error) throw answer;
    return answer;
  });
});

/**
 * By default push is on and turn is off, so "تغيير" opens the form of push and "تفعيل الآن" that
 * of turn. Tests that need both on pass their own status.
 */
const services = (isOwner: boolean, status = { pushConfigured: true, turnConfigured: false, pushDevices: 7 }) =>
  show(<ServiceStatusPanel status={status} isOwner={isOwner} notify={notify} onChanged={onChanged} />);

it("shows other managers whether the services work, and asks nothing about their credentials", async () => {
  services(false);
  await expect.element(page.getByText("غير مفعّل: بعض المكالمات تفشل بين شبكات الموبايل.")).toBeVisible();
  expect(page.getByRole("button").elements()).toEqual([]);
  expect(server.api).not.toHaveBeenCalled();
});

it("sends a secret once; refused, it stays to be corrected, saved, it is gone", async () => {
  services(true);
  await page.getByText("تفعيل الآن").click();
  await page.getByLabelText("عناوين الخوادم").fill("turn:1.2.3.4:3478");
  const secret = page.getByLabelText("السر (Secret)");
  // Fifteen digits and a space are sixteen characters, yet the button stays disabled: a space at
  // the end does not count towards the length. Sixteen digits are enough.
  await secret.fill("123456789012345 ");
  await expect.element(button("احفظ")).toBeDisabled();
  await secret.fill("1234567890123456");
  answers["/admin-secrets save-coturn"] = new ApiError("عنوان غير صالح.", 400);
  await button("احفظ").click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("عنوان غير صالح.");
  await expect.element(secret).toHaveValue("1234567890123456");

  // The same key now holds a success, so the second click sends the same fields again and passes.
  answers["/admin-secrets save-coturn"] = { turn: "panel" };
  await button("احفظ").click();
  await expect.poll(told).toBe("فُعّلت خوادم الترحيل.");
  // One refused and one accepted: the form did not send anything by itself in between.
  expect(posted("/admin-secrets", "save-coturn")).toHaveLength(2);
  await page.getByText("تفعيل الآن").click();
  await expect.element(secret).toHaveValue("");
});

it("leaves a form alone that was opened while another service was being saved", async () => {
  services(true);
  await page.getByText("تغيير").click();
  await page.getByLabelText("Service account JSON").fill("{}".padEnd(50, " x"));
  // The promise's callback runs at once, so `save` is already the real resolver when the button is
  // clicked. The test can then let the answer arrive after the other form was opened.
  let save = (_: object) => {};
  // This takes the very next call, whatever its path. It is therefore set after the form was
  // filled, so that a call made while the panel opens does not use it up.
  server.api.mockReturnValueOnce(new Promise((resolve) => (save = resolve)));
  await button("تحقق واحفظ").click();
  await page.getByText("تفعيل الآن").click();
  await page.getByLabelText("عناوين الخوادم").fill("turn:1.2.3.4:3478");
  save({ push: "panel" });
  await expect.poll(told).toBe("فُعّل الرنين والتطبيق مغلق.");
  await expect.element(page.getByLabelText("عناوين الخوادم")).toHaveValue("turn:1.2.3.4:3478");
});

it("tells why a service was refused, but not in another one's form", async () => {
  services(true);
  await page.getByText("تغيير").click();
  await page.getByLabelText("Service account JSON").fill("{}".padEnd(50, " x"));
  // As with `save` above, but the call is made to fail at a moment that the test picks.
  let refuse = (_: Error) => {};
  server.api.mockReturnValueOnce(new Promise((_, reject) => (refuse = reject)));
  await button("تحقق واحفظ").click();
  await page.getByText("تفعيل الآن").click();
  refuse(new ApiError("المفتاح غير صالح.", 400));
  // The form that was refused is no longer open, so the reason comes as a notice; the form that is
  // open must stay and show no alert.
  await expect.poll(told).toBe("المفتاح غير صالح.");
  await expect.element(page.getByLabelText("عناوين الخوادم")).toBeVisible();
  expect(page.getByRole("alert").elements()).toEqual([]);
});

it("keeps a limit that was typed while a key is saved", async () => {
  answers["/ai/plan me"] = { plans: [] };
  answers["/admin-secrets"] = { deepseek: "panel", deepseekUsage: { limits: { requests: 9, usd: 2 }, rows: [] } };
  // The answer to the save carries the old limit of 9 requests once more. If the panel filled its
  // fields from each answer, it would overwrite the 300 typed before.
  answers["/admin-secrets save-groq"] = { ...(answers["/admin-secrets"] as object), groq: "panel" };
  show(<AiPlansPanel notify={notify} />);
  const limit = page.getByLabelText("طلبات DeepSeek يومياً");
  await limit.fill("300");
  await page.getByLabelText("Groq API key").fill("gsk_".padEnd(24, "x"));
  await button("حفظ مفتاح Groq").click();
  await expect.poll(told).toBe("تم تفعيل احتياط Groq.");
  await expect.element(limit).toHaveValue(300);
});

it("stops a service only where it was set here", async () => {
  // Both services are on, but push was set in the panel and turn comes from elsewhere, so one test
  // covers both cases.
  const isOn = { pushConfigured: true, turnConfigured: true, pushDevices: 0 };
  answers["/admin-secrets"] = { push: "panel", turn: "cloudflare" };
  services(true, isOn);
  await expect.element(page.getByText("مضبوط من Cloudflare")).toBeVisible();
  // Both services offer the same button; the last one belongs to turn, the first one to push.
  await page.getByText("تغيير").last().click();
  await expect.element(page.getByLabelText("عناوين الخوادم")).toBeVisible();
  expect(button("إيقاف").elements()).toEqual([]);
  await page.getByText("تغيير").first().click();
  await button("إيقاف").click();
  await expect.poll(() => posted("/admin-secrets", "remove")).toEqual([{ action: "remove", group: "push" }]);
});

/**
 * The state "odd" is not a key of `BOT_STATES`, so the panel has to show the raw text instead of
 * failing on a missing label.
 */
const bot = { id: "b1", name: "مواقيت", owner: "", ownerUsername: "omar", free: true, state: "odd", want: "stop" };
const hosting = { runnerOnline: false, open: false, prices: [1, 2, 3], max: 4, bots: [bot] };

it("keeps the runner's command through a failed poll, and goes when the right is lost", async () => {
  answers["/bot-host-admin"] = hosting;
  answers["/admin-secrets make-runner"] = { command: "run SECRET=abc" };
  show(<BotHostingPanel isOwner notify={notify} />);
  await button("إنشاء أمر تثبيت المشغّل").click();
  const command = page.getByLabelText("أمر تثبيت المشغّل");
  await expect.element(command).toHaveValue("run SECRET=abc");
  await expect.element(page.getByText("odd")).toBeVisible();

  answers["/bot-host-admin"] = new ApiError("تعطل الخادم.", 500);
  for (const poll of server.polls) poll();
  // The first call came from opening the panel, the second from the poll. Waiting for it matters:
  // the command would still be there if the failed poll had not been made yet.
  await expect.poll(() => server.api.mock.calls.filter(([path]) => path === "/bot-host-admin").length).toBe(2);
  await expect.element(command).toHaveValue("run SECRET=abc");

  // A 500 may pass, so the command stays; a 403 means the right is gone, and the command has to go
  // with it.
  answers["/bot-host-admin"] = new ApiError("ليست لديك صلاحية لهذا.", 403);
  for (const poll of server.polls) poll();
  await expect.poll(() => command.elements().length).toBe(0);
});

it("grants a plan for good when no days are given, and says when the list can't be had", async () => {
  // The test picks no plan, yet "plus" is what gets sent: the free plan, though first in the list,
  // is not the one that is preselected.
  answers["/ai/plan me"] = { plans: [{ id: "free" }, { id: "plus", label: "بلس", chat: 1, image: 2, code: 3 }] };
  answers["/ai/plan list"] = new ApiError("تعذر تحميل الباقات.", 500);
  answers["/admin-secrets"] = { deepseek: "server", groq: "" };
  show(<AiPlansPanel notify={notify} />);
  await expect.element(page.getByText("تعذر تحميل الباقات.")).toBeVisible();
  // An emptied field counts as 0 days, which the label explains as permanent; the body below has
  // to carry the number 0, not an empty text.
  await page.getByLabelText("عدد الأيام (0 = دائم)").fill("");
  await page.getByLabelText("اسم المستخدم (بدون @)").fill("omar");
  await button("تفعيل الباقة").click();
  await expect.poll(told).toBe("تم تفعيل الباقة.");
  expect(posted("/ai/plan", "grant")).toEqual([{ action: "grant", username: "omar", tier: "plus", days: 0 }]);

  // A key that was set on the server is neither asked for nor taken back here.
  await expect.element(page.getByLabelText("Groq API key")).toBeVisible();
  expect(page.getByLabelText("DeepSeek API key").elements()).toEqual([]);
  expect(button("إزالة المفتاح").elements()).toEqual([]);
});

it("merges a change only after its checks have passed, and asks first", async () => {
  // This address is not a web page, so the panel must not draw it as a link, which is checked
  // below.
  const task = { id: "t1", request: "كبّر الزر", state: "pr", prUrl: "javascript:alert(1)" };
  answers["/dev-agent status"] = { configured: true, tasks: [task] };
  answers["/dev-agent checks"] = { state: "failure" };
  show(<DevAgentPanel isOwner notify={notify} />);
  await expect.element(page.getByRole("alert")).toHaveTextContent("فشل الفحص. لا يمكن دمجه.");
  await expect.element(button("ادمج وانشر التحديث")).toBeDisabled();
  // Failed checks block the merge alone; the task can still be given up.
  await expect.element(button("إلغاء")).toBeEnabled();
  expect(page.getByRole("link").elements()).toEqual([]);

  answers["/dev-agent checks"] = { state: "success" };
  // The new state of the checks reaches the page through a poll, so without this line the button
  // would stay disabled.
  for (const poll of server.polls) poll();
  await button("ادمج وانشر التحديث").click();
  // The first click opens the question and sends nothing. The button that confirms has the same
  // name, so it is looked up inside the dialog.
  expect(posted("/dev-agent", "merge")).toEqual([]);
  await page.getByRole("dialog").getByRole("button", { name: "ادمج وانشر التحديث" }).click();
  await expect.poll(told).toBe("تم الدمج. سيصل التحديث للمستخدمين بعد اكتمال البناء.");
  expect(posted("/dev-agent", "merge")).toEqual([{ action: "merge", id: "t1" }]);
});

it("answers questions only about a project that it has read", async () => {
  answers["/dev-agent status"] = { configured: true, indexed: 0, tasks: [] };
  const ask = async () => {
    await page.getByRole("tab", { name: "اسأل عن التطبيق" }).click();
    await page.getByLabelText("سؤالك عن التطبيق").fill("أين الرصيد؟");
  };
  // The first panel has to leave before the second is shown, or each label would be found twice.
  const { leave } = show(<DevAgentPanel isOwner notify={notify} />);
  await ask();
  // The question is filled in, so what holds the button back is the count of 0 indexed files.
  await expect.element(button("اسأل")).toBeDisabled();
  leave();
  answers["/dev-agent status"] = { configured: true, indexed: 9, tasks: [] };
  answers["/dev-agent ask"] = { answer: "لدى الخادم.", files: ["a.ts", "b.ts"] };
  show(<DevAgentPanel isOwner notify={notify} />);
  await ask();
  await button("اسأل").click();
  await expect.element(page.getByText("a.ts · b.ts")).toBeVisible();
});
