import type { AgentAction, AgentNode, AgentScreen } from "./plugin";

/** What the server's AI wants next. */
export interface AgentReply {
  action: string;
  /** the number of an element */
  node?: number;
  text?: string;
  /** "up"; anything else is down */
  dir?: string;
  package?: string;
  /** a note for the phone's owner */
  say?: string;
  /** It waits for the owner's consent. */
  confirm?: boolean;
}

/** What the server learns of the phone's screen. What tells the elements apart stays here. */
export const screenForServer = ({ package: app = "", nodes = [] }: AgentScreen) => ({
  package: app,
  nodes: nodes.map(({ sig: _, ...node }) => node),
});

const nodeOf = ({ node }: AgentReply, { nodes = [] }: AgentScreen): AgentNode | undefined =>
  typeof node === "number" ? nodes.find(({ i }) => i === node) : undefined;

/** What the phone is to do; nothing where the reply means something that isn't there. */
export function toAgentAction(reply: AgentReply, screen: AgentScreen): AgentAction | undefined {
  const { action: kind, text = "", dir, package: app } = reply;
  const found = nodeOf(reply, screen);
  const node = found && { node: found.i, sig: found.sig };
  if (kind === "tap") return node && { kind, ...node };
  if (kind === "type") return node && { kind, ...node, text };
  if (kind === "scroll") return { kind, node: -1, ...node, text: dir === "up" ? "up" : "down" };
  if (kind === "back" || kind === "home") return { kind };
  return kind === "open" && app ? { kind, package: app } : undefined;
}

/** A text with its values, which is translated before they are put in. */
export type Line = [template: string, ...values: string[]];

/** Says in the phone's own words what would be done: a text on the screen can't word the question. */
export function describeDeed(reply: AgentReply, screen: AgentScreen, nameOf: (app: string) => string): Line {
  const { action, text = "", package: wanted = "" } = reply;
  const app = nameOf(screen.package ?? "");
  const node = nodeOf(reply, screen);
  const name = (node?.editable ? node.hint : node?.text)?.trim();
  if (action === "open") return ["أفتح «{}».", nameOf(wanted)];
  if (action === "home") return ["أذهب إلى الشاشة الرئيسية."];
  if (action === "back") return ["أرجع خطوة في «{}».", app];
  if (action === "scroll") return ["أمرّر الشاشة في «{}».", app];
  if (action === "type") return ["أكتب «{}» في «{}».", text, name ? `${name} · ${app}` : app];
  if (!name) return ["أضغط زراً بلا اسم في «{}».", app];
  const typed = screen.nodes?.flatMap(({ editable, text }) => (editable && text?.trim()) || []) ?? [];
  if (typed.length === 0) return ["أضغط «{}» في «{}».", name, app];
  return ["أضغط «{}» في «{}»، والمكتوب: «{}».", name, app, typed.join("، ")];
}

export const fillLine = (template: string, values: readonly string[]): string => {
  const left = [...values];
  return template.replaceAll("{}", () => left.shift() ?? "");
};

/** What the owner hears when the phone refuses something, by its reason. */
export const AGENT_REASON_TEXT: Record<string, string | undefined> = {
  "money-app": "هذا تطبيق مالي، ولا أعمل فيه. أكمل بنفسك ثم اضغط «أكمل».",
  sensitive: "هذه شاشة حماية في الهاتف (أو حساب Google). أكملها بنفسك ثم اضغط «أكمل».",
  password: "هنا كلمة سر: اكتبها بنفسك ثم اضغط «أكمل».",
  paused: "متوقف مؤقتاً.",
  "no-bar": "الشريط أعلى الشاشة غير ظاهر، فتوقفت.",
  "not-installed": "هذا التطبيق غير مثبت على هاتفك.",
};
