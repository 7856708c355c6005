import type { Device } from "../../core/device";
import { errorText } from "../../core/errors/text";
import type { Undo } from "../../core/events";
import { everyVisible } from "../../core/everyVisible";
import { wasCancelled } from "../../core/people/share";
import { ApiError, isGone } from "../../core/server/answer";
import { createOnce } from "../../core/server/once";
import type { Server } from "../../core/server/server";
import { createStore, keepIfSame, type Readable } from "../../core/store";
import { channelToken } from "./link";

export interface Channel {
  id: string;
  name: string;
  description: string;
  /** a private one is reached by its invitation alone */
  visibility: "private" | "public";
  followerCount: number;
  /** the account's own: "owner", "admin", any other for a follower, empty for who doesn't follow */
  role: string;
  unread: number;
  /** new posts are told */
  notifications: boolean;
}

export interface ChannelAdmin {
  id: string;
  name: string;
  role: string;
}

interface ChannelsView {
  /** those that the account follows, or that were found */
  channels: Channel[];
  /** the server has told them */
  isKnown: boolean;
  /** what is searched for */
  query: string;
  open: { channel: Channel; admins: ChannelAdmin[] } | undefined;
  /** something is being done */
  busy: boolean;
  error: string;
}

export interface ChannelDraft {
  name: string;
  description: string;
  visibility: Channel["visibility"];
}

const POLL_MS = 10_000;
const EMPTY: ChannelsView = { channels: [], isKnown: false, query: "", open: undefined, busy: false, error: "" };

const pathOf = (id: string) => `/channels?id=${encodeURIComponent(id)}`;

export const mayPost = ({ role }: Channel): boolean => role === "owner" || role === "admin";

interface Options {
  device: Pick<Device, "clock" | "page">;
  server: Pick<Server, "api" | "cached">;
  /** the app's own, in whose links a channel's invitation may come */
  hosts(): readonly string[];
  share(url: string): Promise<unknown>;
  notify(text: string): void;
}

/** The channels of an account, the one that is open, and what can be done with them. */
export function createChannels({ device, server: { api, cached }, hosts, share, notify }: Options) {
  const view = createStore(EMPTY);
  const patch = (part: Partial<ChannelsView>) => view.set((now) => keepIfSame(now, { ...now, ...part }));
  /** whoever is signed in; a late answer is not for the next one */
  let account = {};
  let running: Promise<void> | undefined;
  let isOutdated = false;
  let pollError = "";
  let isShown = false;
  const createIt = createOnce<{ id: string }>();
  /** the channels that were there before the one that is being created */
  let earlier: Set<string> | undefined;

  /** Asks anew. What is on its way already may not know what was just done or typed. */
  function refresh(): Promise<void> {
    isOutdated = running !== undefined;
    if (running) return running;
    const mine = load().finally(() => {
      if (running === mine) running = undefined;
    });
    running = mine;
    return mine;
  }

  async function load(): Promise<void> {
    const mine = account;
    do {
      isOutdated = false;
      try {
        await loadList();
        const { open } = view.get();
        if (open && !isOutdated) await loadOpen(open.channel.id);
      } catch (error) {
        if (!isOutdated) throw error;
      }
    } while (isOutdated && mine === account);
  }

  async function loadList(): Promise<void> {
    const mine = account;
    const { query } = view.get();
    // Without a network one still reads what one follows.
    const ask: <Answer extends object>(path: string) => Promise<Answer> = query ? api : cached;
    const { channels } = await ask<{ channels: Channel[] }>(`/channels?q=${encodeURIComponent(query)}`);
    if (!isOutdated && mine === account) patch({ channels, isKnown: true });
  }

  async function loadOpen(id: string): Promise<void> {
    const isOpen = () => view.get().open?.channel.id === id;
    try {
      const { channel, admins } = await cached<NonNullable<ChannelsView["open"]>>(pathOf(id));
      if (isOpen() && !isOutdated) patch({ open: { channel, admins } });
    } catch (error) {
      // Its owner has deleted it. The list's next answer would take the word of it away.
      if (isOpen() && error instanceof ApiError && error.status === 404) {
        close();
        notify(errorText(error));
      }
      throw error;
    }
  }

  /** What nobody pressed a button for. Its failure is told until it works again. */
  async function refreshQuietly(): Promise<void> {
    const mine = account;
    let error = "";
    try {
      await refresh();
    } catch (reason) {
      error = errorText(reason);
    }
    if (mine !== account) return;
    if (error || view.get().error === pollError) patch({ error });
    pollError = error;
  }

  /** One thing at a time. Gives the words for whoever pressed the button: none when all went well. */
  async function run(task: () => Promise<unknown>): Promise<string> {
    if (view.get().busy) return "";
    const mine = account;
    patch({ busy: true, error: "" });
    let error = "";
    try {
      await task();
      // It is done, though the list may come late: called failed, a channel would be made twice.
      await refreshQuietly();
    } catch (reason) {
      if (!wasCancelled(reason)) error = errorText(reason, "تعذرت العملية.");
    }
    if (mine === account) patch({ busy: false });
    return error;
  }

  /** For what has no form to say it in. */
  async function runInSight(task: () => Promise<unknown>): Promise<void> {
    const mine = account;
    const error = await run(task);
    if (mine === account && error) patch({ error });
  }

  const close = () => patch({ open: undefined, error: "" });

  async function openById(id: string): Promise<void> {
    const mine = account;
    const { channel, admins } = await api<NonNullable<ChannelsView["open"]>>(pathOf(id));
    if (mine === account && isShown) patch({ open: { channel, admins } });
  }

  const follow = async (by: { token: string } | { id: string }) => {
    const { id } = await api<{ id: string }>("/channels", { action: "follow", ...by });
    await openById(id);
  };
  /** Something about the open channel. */
  const act = (action: string, fields: object = {}) =>
    api<{ url?: string }>("/channels", { action, id: view.get().open?.channel.id, ...fields });

  return {
    ...(view as Readable<ChannelsView>),
    close,
    search(query: string): void {
      patch({ query });
      void refreshQuietly();
    },
    searchAgain: () => runInSight(async () => {}),

    /** Whoever follows a channel sees it at once; a found one is followed first. */
    open(channel: Channel): void {
      if (!channel.role) return void runInSight(() => follow({ id: channel.id }));
      patch({ open: { channel, admins: [] }, error: "" });
      void refreshQuietly();
    },
    /** With an invitation that the app was opened with. False when another try may help. */
    async accept(token: string): Promise<boolean> {
      let isDone = false;
      await runInSight(async () => {
        await follow({ token }).catch((error) => {
          isDone = isGone(error);
          throw error;
        });
        isDone = true;
      });
      return isDone;
    },
    join: (link: string) => run(async () => follow({ token: channelToken(link, hosts()) })),
    create: (draft: ChannelDraft) =>
      run(async () => {
        earlier ??= new Set(view.get().channels.map(({ id }) => id));
        const isIt = ({ id, name, role }: Channel) =>
          name === draft.name.trim() && role === "owner" && !earlier?.has(id);
        const { id } = await createIt(
          () => api("/channels", { action: "create", ...draft }),
          async () => (await api<{ channels: Channel[] }>("/channels?q=")).channels.find(isIt),
        );
        earlier = undefined;
        await openById(id).catch(() => {}); // the list shows it
      }),
    setAdmin: (username: string, enabled: boolean) => run(() => act("admin", { username, enabled })),
    toggleNotifications: () =>
      runInSight(() => act("notifications", { enabled: !view.get().open?.channel.notifications })),
    invite: () =>
      runInSight(async () => {
        const { url } = await act("invite");
        if (url) await share(url);
      }),
    /** The owner takes the channel along; anyone else only stops following it. */
    leave: () =>
      run(async () => {
        await act(view.get().open?.channel.role === "owner" ? "delete" : "unfollow");
        close();
      }),

    /** While its screen shows. */
    watch(): Undo {
      isShown = true;
      const poll = () => void (running ?? refreshQuietly());
      if (device.page.visible()) poll();
      const stop = everyVisible(device, poll, POLL_MS);
      return () => {
        stop();
        isShown = false;
        // What was found is no list of one's own channels.
        if (view.get().query) patch({ query: "", channels: [], isKnown: false });
        patch({ open: undefined, error: "" });
      };
    },

    /** Nothing of one account stays for the next. */
    start: (): Undo => () => {
      account = {};
      running = undefined;
      pollError = "";
      view.set(EMPTY);
    },
  };
}
