import type { AgentReply } from "../../../../src/assist/ai/agent/action";
import type { AgentNode } from "../../../../src/assist/ai/agent/plugin";
import type { AgentStep } from "../../../../src/assist/ai/agent/speech";
import { APPS } from "../../../handset/apps";
import type { Endpoints } from "../../call";

interface Request {
  goal: string;
  screen: { package: string; nodes: (AgentNode & { clickable?: boolean })[] };
  history: AgentStep[];
}

/** What can't be undone is known by the button that is touched, whatever else stands on the screen. */
const NEEDS_CONSENT = /إرسال|حذف|شراء|ادفع|تحويل/;
/** What people ask for, and the button that does it. */
const DEEDS: [asked: RegExp, button: RegExp][] = [
  [/احذف|حذف|امسح/, /حذف/],
  [/اشتر|شراء/, /شراء|ادفع/],
];

/** There is no model behind it: it finds its way by the names on the small phone's screens. */
function nextStep({ goal, screen, history }: Request): AgentReply {
  const said = history.filter(({ note }) => note.startsWith("owner said: ")).map(({ note }) => note.slice(12));
  const wish = [goal, ...said].join("\n");
  if (history.at(-1)?.note.includes("said no")) return { action: "done", say: "حسناً، لم أفعلها." };
  const app = APPS.find(({ label }) => wish.includes(label));
  if (!app) return { action: "ask", say: "في أي تطبيق أعمل؟" };
  if (screen.package !== app.pkg) return { action: "open", package: app.pkg, say: `أفتح ${app.label}` };

  const { nodes } = screen;
  const tap = (found: RegExp | string, say: string): AgentReply | undefined => {
    const node = nodes.find(({ clickable, text = "" }) => clickable && text.match(found));
    if (!node?.text || history.some(({ action, note }) => action === "tap" && note === node.text)) return undefined;
    return { action: "tap", node: node.i, text: node.text, say, confirm: NEEDS_CONSENT.test(node.text) };
  };
  if (nodes.some(({ password }) => password)) {
    const hasDone = history.at(-1)?.action === "owner";
    const next = hasDone ? tap(/دخول|تأكيد/, "أتابع") : undefined;
    return next ?? { action: "handover", say: "اكتبها بنفسك ثم اضغط «أكمل»." };
  }

  const [, message] = /:\s*(.+)/.exec(goal) ?? [];
  const field = nodes.find(({ editable }) => editable);
  const hasTyped = history.some(({ action, ok }) => action === "type" && ok);
  if (message && field && !hasTyped) return { action: "type", node: field.i, text: message, say: "أكتب الرسالة" };
  const send = message && field?.text && tap("إرسال", "أرسل الرسالة");
  if (send) return send;
  for (const [asked, button] of DEEDS) {
    const step = asked.test(wish) && tap(button, "أصل إلى ما طلبته");
    if (step) return step;
  }
  const named = nodes.find(({ clickable, text }) => clickable && text && wish.includes(text));
  const step = named?.text && tap(named.text, `أبحث عن «${named.text}»`);
  if (step) return step;
  const read = nodes.slice(1).find(({ clickable, editable, text }) => !clickable && !editable && text)?.text;
  return { action: "done", ...(/اقرأ/.test(wish) && read && { say: read }) };
}

export const endpoints: Endpoints = {
  "POST /ai/agent": ({ text, field }) =>
    nextStep({
      goal: text("goal"),
      screen: field("screen") as Request["screen"],
      history: field("history") as AgentStep[],
    }),
};
