import type { Clock, Page } from "../../core/device";
import { errorText } from "../../core/errors/text";
import type { Events, Undo } from "../../core/events";
import { undoAll } from "../../core/events";
import { everyVisible } from "../../core/everyVisible";
import { watch } from "../../core/store";
import { type Account, signedInId } from "../../state/account/account";
import type { Actions } from "../../state/actions";
import type { ChatMap, Fresh } from "../../state/fresh/fresh";
import type { Place } from "../../state/place/place";

interface PollDeps {
  clock: Clock;
  page: Page;
  events: Events;
  api<Answer>(path: string, body?: unknown): Promise<Answer>;
  isLiveConnected(): boolean;
  account: Account;
  actions: Actions;
  fresh: Fresh;
  place: Place;
}

export const CONFIG_MS = 45_000;
export const CONFIG_RETURN_MS = 10_000;
const PRESENCE_MS = 60_000;
const FEATURES_MS = 30_000;
export const PAGE_MS = 6_000;
/**
 * While the live socket is connected, the page's data are asked for on every fifth turn only, and half as often as long as
 * the answers bring nothing new.
 */
export const PAGE_TURNS_WHILE_LIVE = 5;
export const LIVE_RELOAD_MS = 300;

/** Keeps everything fresh while the page is visible: by timers, and by what the live socket tells. */
export function startPolls(deps: PollDeps): Undo {
  const { clock, page, events, account, actions, fresh, place } = deps;
  const signedIn = () => account.get().signedIn;
  const quietly = (task: Promise<unknown>) => void task.catch(() => {});
  const presence = () => quietly(deps.api("/presence", {}));
  const whileVisible = (ms: number, run: () => void) => everyVisible({ clock, page }, run, ms);
  const whileSignedIn = (ms: number, run: () => void) => whileVisible(ms, () => signedIn() && run());

  let configAsked = false;
  const reloadConfig = async () => {
    if (configAsked) return;
    configAsked = true;
    await fresh.reloadConfig();
    configAsked = false;
  };
  let returnedAt = Number.NEGATIVE_INFINITY;
  const onReturn = (visible: boolean) => {
    if (!visible || clock.now() - returnedAt < CONFIG_RETURN_MS) return;
    returnedAt = clock.now();
    void reloadConfig();
  };

  /** Whoever is added to a group, or removed, hears of it as of a message. */
  const loadChats = async () => {
    const before = fresh.get().chats;
    const now = await fresh.loadChats();
    if (now !== before && groupsIn(now) !== groupsIn(before)) await fresh.loadGroups();
  };
  const pageData = createPageData(deps, loadChats);

  let stopReload: Undo | undefined;
  const cancelReload = () => {
    stopReload?.();
    stopReload = undefined;
  };
  const showsChats = () => ["home", "friends", "groups"].includes(place.get().page);

  let asking: object | undefined;
  const loadLists = async () => {
    const mine = {};
    asking = mine;
    await Promise.allSettled([fresh.loadFeatures(), fresh.loadSocial(), fresh.loadChats(), fresh.loadGroups()]);
    if (asking === mine) asking = undefined;
  };
  /** What the phone kept is no answer: the lists, and what one may use, are asked for until the server has given them. */
  const loadFirstLists = () => {
    const { socialSince, listed } = fresh.get();
    if (!asking && (socialSince === 0 || !Object.values(listed).every(Boolean))) void loadLists();
  };
  /** While the live connection is away, news passes unheard. */
  let missed = false;
  const onLiveState = (connected: boolean) => {
    if (!connected) missed = true;
    else if (missed && signedIn()) {
      missed = false;
      void loadLists();
      quietly(fresh.loadDashboard());
    }
  };

  void reloadConfig();
  const undos = [
    whileVisible(CONFIG_MS, () => void reloadConfig()),
    page.onVisibility(onReturn),
    whileSignedIn(PRESENCE_MS, presence),
    whileSignedIn(FEATURES_MS, () => quietly(fresh.loadFeatures())),
    whileVisible(PAGE_MS, pageData.turn),
    whileSignedIn(PAGE_MS, loadFirstLists),

    watch(account, signedInId, (id) => {
      cancelReload();
      if (!id) return fresh.forgetFeatures();
      presence();
      // What the phone kept may be old, and the home page shows the latest chats without asking for them by turns.
      void loadLists();
      pageData.open();
    }),
    watch(
      place,
      ({ page }) => page,
      (_, previous) => {
        if (!previous) return;
        cancelReload();
        actions.setError("");
        pageData.open();
      },
    ),

    events.listen("live-state", onLiveState),
    events.listen("live", ({ t }) => {
      if (!signedIn()) return;
      if (t === "social") return quietly(fresh.loadSocial());
      pageData.hearNews();
      stopReload ??= clock.after(LIVE_RELOAD_MS, () => {
        stopReload = undefined;
        // The bar counts what is unread on every page.
        quietly(fresh.loadDashboard());
        if (showsChats()) quietly(loadChats());
      });
    }),
    cancelReload,
  ];
  return undoAll(undos);
}

const groupsIn = (chats: ChatMap) =>
  Object.values(chats)
    .flatMap(({ scope, id }) => (scope === "group" ? id : []))
    .sort()
    .join();

/** The data of the page that shows: at once when it opens, then by turns. */
function createPageData(deps: PollDeps, loadChats: () => Promise<void>) {
  const { account, actions, clock, fresh, place, page, isLiveConnected } = deps;
  let newsAt = Number.NEGATIVE_INFINITY;
  /** On a page without chats nobody asks for them, whatever comes in. An answer that came soon may not know of it. */
  const missesNews = () => fresh.answeredAt("chats") < newsAt + LIVE_RELOAD_MS;
  const loads: Partial<Record<string, () => Promise<unknown>>> = {
    home: () => Promise.all([fresh.loadDashboard(), missesNews() && loadChats()]),
    friends: () => Promise.all([fresh.loadSocial(), loadChats()]),
    groups: () => Promise.all([fresh.loadGroups(), fresh.loadChats()]),
    admin: fresh.loadAdmin,
  };
  let loading: string | undefined;
  let liveTurns = 0;
  let hadNews = true;
  let failure = "";

  /** Who looks at the chats right after the start, or once more, has them: the live connection would have told of news. */
  const hasLists = () => {
    if (place.get().page !== "friends" || !isLiveConnected() || failure || missesNews()) return false;
    const age = clock.now() - Math.min(fresh.answeredAt("social"), fresh.answeredAt("chats"));
    return age >= 0 && age < PAGE_MS;
  };
  const here = () => `${place.get().page} of ${account.get().user.id}`;
  const load = async () => {
    const task = loads[place.get().page];
    const shown = here();
    if (!task || loading === shown || !account.get().signedIn || !page.visible()) return;
    loading = shown;
    const before = fresh.get();
    try {
      await task();
      hadNews = fresh.get() !== before;
      if (failure && actions.get().error === failure) actions.setError("");
      failure = "";
    } catch (error) {
      // Whoever signs out has cut it off.
      const isCutOff = error instanceof DOMException && error.name === "AbortError";
      if (here() !== shown || isCutOff) return;
      failure = errorText(error);
      actions.setError(failure);
    } finally {
      if (loading === shown) loading = undefined;
    }
  };
  return {
    hearNews() {
      newsAt = clock.now();
    },
    open() {
      liveTurns = 0;
      hadNews = true;
      if (!hasLists()) void load();
    },
    turn() {
      const isDue = ++liveTurns >= PAGE_TURNS_WHILE_LIVE * (hadNews ? 1 : 2);
      if (isLiveConnected() && !failure && !isDue) return;
      liveTurns = 0;
      void load();
    },
  };
}
