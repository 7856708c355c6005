/*
 * Keeps track of which outside services are set up and gives phones their passes for the relay.
 * The save endpoints check the form of what was typed, note in sources where the group was set and
 * answer with the new overview of sources. For a relay of one's own the addresses and the secret
 * are kept as well, because iceServers signs with them. The figures for AI usage are fixed
 * samples, dated back from the current day.
 */
import { createHmac } from "node:crypto";
import type { CredentialSources, ProviderUsage, ServiceStatus } from "../../../../src/admin/panel/services/credentials";
import { type Call, type Endpoints, refuse, type Sentence, siteOf } from "../../call";
import type { Family } from "../../families";
import { DAY_MS } from "../../spans";
import { behind, may } from "../../staff";
import { records, type State } from "../../state";
import { pushTokens } from "../push";
import { setRepository } from "./devAgent";

// What is typed into the panel is judged by its form and forgotten; only the relays' secret is needed to let phones in.

const PASS_SECONDS = 12 * 3_600;

const GROUPS = ["push", "turn", "groq", "deepseek"] as const;
type Group = (typeof GROUPS)[number];

interface Services {
  /** by group, where it was set */
  sources: Map<Group, string>;
  /**
   * Present after save-coturn, and removed by save-turn or by removing the group. The "turn" entry
   * in sources can therefore exist without it.
   */
  relay?: { urls: string[]; secret: string };
  limits: ProviderUsage["limits"];
}

const services = records<State, Services>(() => ({
  sources: new Map([
    ["push", "panel"],
    ["deepseek", "panel"],
  ]),
  limits: { requests: 4_000, usd: 2.5 },
}));

/**
 * Asks sources and not relay, so a relay set up through Cloudflare counts too, although iceServers
 * then returns an empty list.
 */
export const hasRelay = (state: State): boolean => services(state).sources.has("turn");

/** Who helps this person's phone to others: each gets a pass of their own, which ends. */
export function iceServers({ desk, me }: Pick<Call, "desk" | "me">): RTCIceServer[] {
  const { relay } = services(desk.state);
  if (!relay) return [];
  // The time in seconds at which the pass ends, then the account. At 1,700,000,000 seconds the
  // name starts with 1700043200, which is 43,200 seconds or 12 hours later.
  const username = `${Math.floor(desk.now() / 1000) + PASS_SECONDS}:${me.id}`;
  // coturn knows the same secret and computes this signature again from the username, so no list
  // of passes is needed and the secret stays off the phone. Hash, encoding and the exact username
  // must match what the relay expects, or it turns the phone away.
  const credential = createHmac("sha1", relay.secret).update(username).digest("base64");
  return [{ urls: relay.urls, username, credential }];
}

/** The latest day first. */
const USED: readonly Omit<ProviderUsage["rows"][number], "day">[][] = [
  [
    { provider: "deepseek", requests: 1_284, usd: 0.614, failures: 3 },
    { provider: "workers", requests: 212, usd: 0, failures: 0 },
  ],
  [{ provider: "deepseek", requests: 1_502, usd: 0.745, failures: 0 }],
  [{ provider: "deepseek", requests: 1_377, usd: 0.683, failures: 1 }],
];

function usageOf({ state, now }: Call["desk"]): ProviderUsage {
  const { limits } = services(state);
  // Days are cut from the UTC time, so a new one starts at midnight UTC. The place in USED is the
  // number of days ago.
  const dayOf = (ago: number) => new Date(now() - ago * DAY_MS).toISOString().slice(0, 10);
  // Compares today's first row with the limit, and reaching it is enough: 1,284 requests pass
  // under 4,000, but a limit of 1,284 would add the paused text.
  const isSpent = (USED[0]?.[0]?.requests ?? 0) >= limits.requests;
  return {
    limits,
    today: dayOf(0),
    rows: USED.flatMap((rows, ago) => rows.map((row) => ({ day: dayOf(ago), ...row }))),
    ...(isSpent && { paused: "بلغ الحد اليومي" }),
  };
}

/**
 * Tells where each group was set, such as push: "panel". The relay's addresses and secret stay out
 * of the answer.
 */
function sourcesOf({ desk }: Call): CredentialSources {
  return { ...Object.fromEntries(services(desk.state).sources), deepseekUsage: usageOf(desk) };
}

/**
 * The check must come first: when it refuses, the group keeps its earlier source. What was typed
 * isn't stored here; the check for coturn does that itself.
 */
const save = (group: Group, source: string, check: (call: Call) => void) => (call: Call) => {
  check(call);
  services(call.desk.state).sources.set(group, source);
  return sourcesOf(call);
};

/**
 * Text that isn't JSON makes parse throw, and a bare null makes the destructuring throw; both land
 * in the catch and count as no account file.
 */
function isServiceAccount(text: string): boolean {
  try {
    const { type, project_id: project, private_key: key } = JSON.parse(text);
    return type === "service_account" && Boolean(project && key);
  } catch {
    return false;
  }
}

/**
 * Tests the text untrimmed, so a pattern has to allow for spaces around a pasted value where those
 * should pass.
 */
const hasForm = (name: string, form: RegExp, message: string) => (call: Call) => {
  if (!form.test(call.text(name))) refuse(400, message, "bad-credential");
};

export const endpoints: Endpoints = behind("secrets", {
  "GET /admin-secrets": sourcesOf,

  "POST /admin-secrets save-push": save("push", "panel", ({ text }) => {
    if (!isServiceAccount(text("value"))) refuse(400, "ليس ملف حساب خدمة.", "bad-credential");
  }),
  "POST /admin-secrets save-coturn": save("turn", "panel", ({ desk, text }) => {
    const urls = text("urls")
      .split(",")
      .flatMap((url) => url.trim() || []);
    if (urls.length === 0 || !urls.every((url) => /^turns?:[^\s/]+$/.test(url)))
      refuse(400, "اكتب العناوين كما يطبعها سكربت التثبيت.", "bad-urls");
    services(desk.state).relay = { urls, secret: text("secret").trim() };
  }),
  "POST /admin-secrets save-turn": save("turn", "cloudflare", (call) => {
    hasForm("keyId", /^\s*[0-9a-f]{32}\s*$/, "لم يقبل Cloudflare هذا المفتاح.")(call);
    // Without this, iceServers would go on giving out passes for the relay that was set before.
    delete services(call.desk.state).relay;
  }),
  "POST /admin-secrets save-groq": save("groq", "panel", hasForm("key", /^gsk_/, "لم يقبل Groq هذا المفتاح.")),
  "POST /admin-secrets save-deepseek": save(
    "deepseek",
    "panel",
    hasForm("key", /^sk-/, "لم يقبل DeepSeek هذا المفتاح."),
  ),
  "POST /admin-secrets save-deepseek-limit": (call) => {
    services(call.desk.state).limits = { requests: call.number("requests"), usd: call.number("usd") };
    return sourcesOf(call);
  },
  "POST /admin-secrets save-github": (call) => {
    hasForm("token", /^\s*github_pat_/, "لم يقبل GitHub هذا الرمز.")(call);
    hasForm("repo", /^\s*[\w.-]+\/[\w.-]+\s*$/, "اكتب المستودع هكذا: المالك/الاسم.")(call);
    // The repository is handed on, while the token is checked and dropped. GitHub is no group, so
    // the sources in the answer don't change.
    setRepository(call.desk.state, call.text("repo").trim());
    return sourcesOf(call);
  },
  "POST /admin-secrets remove": (call) => {
    const { state } = call.desk;
    // Narrows the text to a known group. Anything else deletes nothing and gets the present
    // sources as its answer.
    const group = GROUPS.find((one) => one === call.text("group"));
    if (group) services(state).sources.delete(group);
    // The secret has to go along with the source, since iceServers looks at relay alone.
    if (group === "turn") delete services(state).relay;
    return sourcesOf(call);
  },
  "POST /admin-secrets make-runner": (call) => {
    const secret = call.desk.newId().replaceAll("-", "");
    return { command: `curl -fsSL ${siteOf(call)}/runner.sh | sudo SECRET=${secret} bash` };
  },
});

/**
 * Needs the "bots" right, not the "secrets" right of the endpoints, and therefore tells just
 * whether push and relay are set up and how many devices have push tokens. Others get an empty
 * part.
 */
export const overview: Family["overview"] = ({ desk, me }) => {
  if (!may({ desk, me }, "bots")) return {};
  const { sources } = services(desk.state);
  const serviceStatus: ServiceStatus = {
    pushConfigured: sources.has("push"),
    turnConfigured: sources.has("turn"),
    pushDevices: pushTokens(desk.state).size,
  };
  return { serviceStatus };
};

export const sentences: Sentence[] = [
  ["ليس ملف حساب خدمة.", "This is no service account file.", "Bu bir hizmet hesabı dosyası değil."],
  [
    "اكتب العناوين كما يطبعها سكربت التثبيت.",
    "Write the addresses as the install script prints them.",
    "Adresleri kurulum betiğinin yazdırdığı gibi yaz.",
  ],
  ["لم يقبل Cloudflare هذا المفتاح.", "Cloudflare doesn't accept this key.", "Cloudflare bu anahtarı kabul etmiyor."],
  ["لم يقبل Groq هذا المفتاح.", "Groq doesn't accept this key.", "Groq bu anahtarı kabul etmiyor."],
  ["لم يقبل DeepSeek هذا المفتاح.", "DeepSeek doesn't accept this key.", "DeepSeek bu anahtarı kabul etmiyor."],
  ["لم يقبل GitHub هذا الرمز.", "GitHub doesn't accept this token.", "GitHub bu jetonu kabul etmiyor."],
  ["اكتب المستودع هكذا: المالك/الاسم.", "Write the repository as owner/name.", "Depoyu sahip/ad biçiminde yaz."],
  ["بلغ الحد اليومي", "the daily limit is reached", "günlük sınıra ulaşıldı"],
];
