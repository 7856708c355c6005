import { chatRef } from "../../core/chatRef";
import { emptySocial } from "../../core/people/social";
import type {
  AccountFeatures,
  ChatFolder,
  ChatPrefsPatch,
  ChatScope,
  ChatSummary,
  GroupChat,
  ServerConfig,
  SocialGraph,
} from "../../core/records";
import { ApiError } from "../../core/server/answer";
import { createStore, keepEach, keepIfSame, type Readable } from "../../core/store";
import { type AdminOverview, keepOverview } from "./overview";

export interface Dashboard {
  unread: { dm: number; group: number; channel: number };
  [more: string]: unknown;
}

export type ChatMap = Record<string, ChatSummary>;

export interface FreshView {
  social: SocialGraph;
  /** when the first social graph came from the server itself; 0 before */
  socialSince: number;
  groups: GroupChat[];
  /** by chat key */
  chats: ChatMap;
  /** whether chats, people and groups are known at all, from the device or the server */
  listed: { chats: boolean; social: boolean; groups: boolean };
  folders: ChatFolder[];
  dashboard: Dashboard | undefined;
  features: AccountFeatures;
  config: ServerConfig | undefined;
  /** the server's clock minus this phone's */
  clockOffset: number;
  /** for the staff's panel; kept nowhere else, as everybody's address is in it */
  admin: AdminOverview | undefined;
}

interface FreshDeps {
  now(): number;
  /** An answer that equals the `last` one comes back as that, unread. */
  api<Answer>(path: string, body?: unknown, options?: { last?: object }): Promise<Answer>;
  /** `api` for reads that keeps the answer on the device and serves it with `offline` set */
  cached<Answer extends object>(path: string): Promise<Answer & { offline?: boolean }>;
  /** the kept answer of `cached`, without a request */
  kept<Answer>(path: string): Promise<Answer | undefined>;
  userId(): string;
  /** what else follows from the server's configuration */
  onConfig(config: ServerConfig): void;
  onRole(role: NonNullable<AccountFeatures["role"]>): void;
}

export interface Fresh extends Readable<FreshView> {
  /** Drops what belonged to the previous account, then paints the new one's lists from the device. */
  switchAccount(): Promise<void>;
  /** when the server itself last gave a list; 0 before */
  answeredAt(list: "social" | "chats"): number;
  loadSocial(): Promise<void>;
  loadChats(): Promise<ChatMap>;
  loadGroups(): Promise<void>;
  loadDashboard(): Promise<void>;
  loadFeatures(): Promise<void>;
  /** Refused, it lets go of what it held. */
  loadAdmin(): Promise<void>;
  forgetFeatures(): void;
  /** One load of the configuration; nothing when it failed. */
  reloadConfig(): Promise<ServerConfig | undefined>;
  saveChatPrefs(scope: ChatScope, scopeId: string, patch: ChatPrefsPatch): Promise<void>;
  folderAction(body: Record<string, unknown>): Promise<void>;
}

/** Clocks drift, and a list that knows another time is drawn anew. */
const CLOCK_SLACK_MS = 2_000;

const SIGNED_OUT_FEATURES: AccountFeatures = { audio: true, video: false, adminLab: false };

interface ChatsAnswer {
  chats?: ChatSummary[];
  folders?: ChatFolder[];
}

const ofAccount = (): Omit<FreshView, "config" | "clockOffset"> => ({
  social: emptySocial(),
  socialSince: 0,
  groups: [],
  chats: {},
  listed: { chats: false, social: false, groups: false },
  folders: [],
  dashboard: undefined,
  features: SIGNED_OUT_FEATURES,
  admin: undefined,
});

/**
 * Loads the list that shows what was just done. Where it comes late that is done all the same, and called failed it would
 * be done twice: the list is asked for once more, and nobody waits for it.
 */
export const showDone = (load: () => Promise<unknown>): Promise<unknown> =>
  load().catch(() => void load().catch(() => {}));

export function createFresh(deps: FreshDeps): Fresh {
  const { api, cached, kept, userId } = deps;
  const view = createStore<FreshView>({
    ...ofAccount(),
    config: undefined,
    clockOffset: 0,
  });

  /** The server wrote its time between the question and now: however slow the answer, a right clock stays. */
  const setClock = (serverTime: number, askedAt: number) =>
    view.set((now) => {
      const [least, most] = [serverTime - deps.now(), serverTime - askedAt];
      const isRight = now.clockOffset > least - CLOCK_SLACK_MS && now.clockOffset < most + CLOCK_SLACK_MS;
      return isRight ? now : { ...now, clockOffset: (least + most) / 2 };
    });

  /** Takes over only what says something new, so that an unchanged answer redraws nothing. */
  const take = (part: Partial<FreshView>) =>
    view.set((now) => {
      const next = { ...now };
      let changed = false;
      for (const key of Object.keys(part) as (keyof FreshView)[]) {
        const value = keepIfSame(now[key], part[key]);
        if (value === now[key]) continue;
        Object.assign(next, { [key]: value });
        changed = true;
      }
      return changed ? next : now;
    });
  const listed = (name: keyof FreshView["listed"]) => ({ listed: { ...view.get().listed, [name]: true } });

  const takeSocial = ({ offline, ...answer }: SocialGraph) =>
    take({
      ...listed("social"),
      social: keepPeople(view.get().social, { ...emptySocial(), ...answer }),
      ...(!offline && view.get().socialSince === 0 && { socialSince: deps.now() }),
    });
  const takeGroups = (answer: { groups?: GroupChat[] }) =>
    take({ ...listed("groups"), groups: keepEach(view.get().groups, answer.groups) });
  const takeChats = ({ chats = [], folders }: ChatsAnswer) =>
    take({
      ...listed("chats"),
      chats: keepRows(view.get().chats, chats),
      folders: Array.isArray(folders) ? folders : [],
    });

  let loads = 0;
  /** by what was asked for: the latest load whose answer was taken, that answer, and when it came */
  const taken = new Map<string, { number: number; answer: { offline?: boolean }; at: number }>();
  /**
   * Runs a load and drops its answer when another account has become current meanwhile, or when a later load has been
   * answered: an old list would undo what was just done.
   */
  const load = async <Answer extends object>(kind: string, request: Promise<Answer>, use: (answer: Answer) => void) => {
    const id = userId();
    const number = ++loads;
    const answer = await request;
    const last = taken.get(kind);
    if (userId() !== id || number < (last?.number ?? 0)) return;
    taken.set(kind, { number, answer, at: deps.now() });
    if (last?.answer !== answer) use(answer);
  };

  let lastAdmin = {};
  const forgetAdmin = () => {
    lastAdmin = {};
    taken.delete("admin");
    view.set((now) => (now.admin ? { ...now, admin: undefined } : now));
  };

  const loadChats = async () => {
    await load("chats", cached<ChatsAnswer>("/chats"), takeChats);
    return view.get().chats;
  };

  const change = async (body: object) => {
    await api("/chats", body);
    await showDone(loadChats);
  };

  return {
    ...view,
    answeredAt(list) {
      const last = taken.get(list);
      return last && !last.answer.offline ? last.at : 0;
    },
    loadChats,
    loadSocial: () => load("social", cached<SocialGraph>("/social"), takeSocial),
    loadGroups: () => load("groups", cached<{ groups?: GroupChat[] }>("/groups"), takeGroups),
    loadDashboard: () =>
      load("dashboard", cached<Dashboard>("/dashboard"), ({ offline: _, ...dashboard }) =>
        take({ dashboard: dashboard as Dashboard }),
      ),
    loadFeatures: () =>
      load("features", api<AccountFeatures>("/features"), (features) => {
        take({ features });
        if (features.role) deps.onRole(features.role);
      }),
    async loadAdmin() {
      const id = userId();
      const request = api<AdminOverview>("/admin", undefined, { last: lastAdmin });
      try {
        await load("admin", request, (next) =>
          view.set((now) => {
            const admin = now.admin ? keepOverview(now.admin, next) : next;
            return admin === now.admin ? now : { ...now, admin };
          }),
        );
      } catch (error) {
        const isRefused = error instanceof ApiError && (error.status === 401 || error.status === 403);
        if (isRefused && userId() === id) forgetAdmin();
        throw error;
      }
    },
    forgetFeatures: () => take({ features: SIGNED_OUT_FEATURES }),

    async switchAccount() {
      view.set((now) => ({ ...now, ...ofAccount() }));
      taken.clear();
      lastAdmin = {};
      const id = userId();
      const [chats, social, groups, dashboard] = await Promise.all([
        kept<ChatsAnswer>("/chats"),
        kept<SocialGraph>("/social"),
        kept<{ groups?: GroupChat[] }>("/groups"),
        kept<Dashboard>("/dashboard"),
      ]);
      if (userId() !== id) return;
      // All at once: the page is drawn anew a single time. What the server gave meanwhile stays.
      const { listed, dashboard: known } = view.get();
      if (chats && !listed.chats) takeChats(chats);
      if (social && !listed.social) takeSocial({ ...social, offline: true });
      if (groups && !listed.groups) takeGroups(groups);
      if (dashboard && !known) take({ dashboard });
    },

    async reloadConfig() {
      const askedAt = deps.now();
      try {
        const config = await api<ServerConfig>("/config");
        const { serverTime } = config;
        deps.onConfig(config);
        // The server's time is in every answer; kept apart, an unchanged configuration redraws nothing.
        const { serverTime: _, ...rest } = config;
        take({ config: rest });
        if (typeof serverTime === "number") setClock(serverTime, askedAt);
        return config;
      } catch {
        return undefined;
      }
    },
    saveChatPrefs: (scope, scopeId, patch) => change({ scope, scopeId, ...patch }),
    folderAction: change,
  };
}

/** Keeps the record of each unchanged row, so that a new message redraws one row only. */
function keepRows(held: ChatMap, rows: ChatSummary[]): ChatMap {
  return Object.fromEntries(
    rows.map((row) => {
      const key = chatRef(row.scope, row.id);
      return [key, keepIfSame(held[key] as ChatSummary, row)];
    }),
  );
}

/** Keeps the record of everybody who is unchanged, so that a friend who comes online redraws one row only. */
function keepPeople(held: SocialGraph, next: SocialGraph): SocialGraph {
  return {
    ...next,
    friends: keepEach(held.friends, next.friends),
    requests: keepEach(held.requests, next.requests),
    ...(next.added && { added: keepEach(held.added, next.added) }),
  };
}
