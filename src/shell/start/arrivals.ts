import type { Page } from "../../core/device";
import { errorText } from "../../core/errors/text";
import type { Events, Undo } from "../../core/events";
import { undoAll } from "../../core/events";
import { canMessage, messageablePeople, relationOf } from "../../core/people/social";
import type { LaunchTarget, Ticket } from "../../core/records";
import { isGone, wasUnanswered } from "../../core/server/answer";
import { createStore, type Readable, watch } from "../../core/store";
import { type Account, signedInId } from "../../state/account/account";
import { isGuest } from "../../state/account/guest";
import type { Actions } from "../../state/actions";
import { type Fresh, showDone } from "../../state/fresh/fresh";
import type { AppLink } from "../../state/place/links";
import type { Place } from "../../state/place/place";

interface ArrivalDeps {
  api<Answer>(path: string, body?: unknown): Promise<Answer>;
  page: Page;
  events: Events;
  account: Account;
  actions: Actions;
  fresh: Fresh;
  place: Place;
  parseLink(text: string): AppLink | null;
  /** the page's own address */
  address: string;
  /** every deep link that the phone opens the app with, the one it was launched with first */
  onDeepLink?(run: (url: string) => void): Undo;
  readLaunchTarget(): Promise<LaunchTarget | null>;
  requestAnswer(callId: string): boolean;
  findFriend(username: string): void;
  /** Takes the link out of the page's address: a reload would follow it again. */
  forgetAddress(): void;
  /** Closes what lies over the pages. */
  makeWay(): void;
}

export interface Arrivals extends Readable<{ link: AppLink | null }> {
  /** The group whose invitation waits for a yes: any page in the world can lead its visitor here. */
  invitation: Readable<string>;
  /** The question stays until the server has answered a yes: the page behind it may say that there are no groups. */
  answerInvitation(joins: boolean): Promise<void>;
  /** An invite was claimed: its link is done. */
  dropInvite(): void;
  /** A channel was followed: neither its page nor a reload follows it again. */
  dropChannel(): void;
  /** The invitation to a watch room is done; one that failed is tried again when its link is opened again. */
  dropWatch(isDone: boolean): void;
  /** Follows a link that leads to somebody or something in the app; false for any other. */
  openLink(url: string): boolean;
  /** Opens the private chat that a call asks for; false while the person may not be written to. */
  onOpenDropChat(personId: string): boolean;
  start(): Undo;
}

/** Brings a person from outside, by a link or a notification, to the page or chat that was meant. */
export function createArrivals(deps: ArrivalDeps): Arrivals {
  const { api, account, actions, fresh, place } = deps;
  const view = createStore<{ link: AppLink | null }>({ link: deps.parseLink(deps.address) });
  const invitation = createStore("");
  let target: { scope: string; id: string } | undefined;
  let joined = "";

  const follow = ({ kind, value }: AppLink) => {
    const follows: Record<AppLink["kind"], () => void> = {
      channel: () => place.go("updates"),
      watch: () => place.go("watch"),
      friend: () => deps.findFriend(value),
      invite: () => place.openFrom("invites", "more"),
      group: () => {
        place.go("groups");
        if (account.get().signedIn && value !== joined) invitation.set(value);
      },
      game: () => {},
    };
    follows[kind]();
  };

  const drop = (kind: AppLink["kind"]) => {
    if (view.get().link?.kind === kind) view.set({ link: null });
  };

  /** Whether the account that asked is still the one to be told. */
  const isStill = (userId: string) => account.get().user.id === userId;

  /** The next reload doesn't ask about the group again. */
  const refuse = () => {
    drop("group");
    deps.forgetAddress();
  };

  /** False when nobody has answered. */
  const join = async (token: string) => {
    const { user } = account.get();
    joined = token;
    try {
      await api("/groups", { action: "join", token });
      // Whoever leaves the group again isn't put back by the next reload.
      deps.forgetAddress();
      await showDone(fresh.loadGroups);
      if (isStill(user.id)) actions.notify("انضممت إلى المجموعة.");
      return true;
    } catch (error) {
      if (!isStill(user.id)) return true;
      joined = "";
      if (isGone(error)) refuse();
      actions.notify(errorText(error), "bad");
      return !wasUnanswered(error);
    }
  };

  const openTicket = async (userId: string) => {
    const id = new URL(deps.address).searchParams.get("ticket") ?? "";
    if (!/^[0-9a-f-]{36}$/i.test(id)) return;
    try {
      const { ticket } = await api<{ ticket: Ticket }>(`/tickets?id=${id}`);
      if (isStill(userId)) place.go("support", { ticket });
    } catch (error) {
      if (isStill(userId)) actions.notify(errorText(error), "bad");
    }
  };

  /** A notification's chat opens as soon as its person or group is listed. */
  const openTarget = () => {
    if (!target || !account.get().signedIn) return;
    const { scope, id } = target;
    const { social, groups } = fresh.get();
    const person = scope === "dm" && messageablePeople(social).find((one) => one.id === id);
    const group = scope === "group" && groups.find((one) => one.id === id);
    if (!person && !group && ["dm", "group"].includes(scope)) return;
    target = undefined;
    if (person || group) deps.makeWay();
    if (person) place.openPrivateChat(person);
    if (group) place.openGroupChat(group);
  };

  const readTarget = async () => {
    const launch = await deps.readLaunchTarget();
    if (!launch) return;
    if (launch.scope && launch.id) {
      target = { scope: launch.scope, id: launch.id };
      // They may be newer than the lists.
      if (launch.scope === "group") void fresh.loadGroups().catch(() => {});
      else void fresh.loadSocial().catch(() => {});
    }
    if (launch.call && launch.answer) deps.requestAnswer(launch.call);
    openTarget();
  };

  return {
    ...view,
    invitation,
    async answerInvitation(joins) {
      const token = invitation.get();
      if (!joins) refuse();
      const isOver = !joins || (await join(token));
      if (isOver && invitation.get() === token) invitation.set("");
    },
    dropInvite: () => drop("invite"),
    dropChannel() {
      drop("channel");
      deps.forgetAddress();
    },
    dropWatch(isDone) {
      drop("watch");
      if (isDone) deps.forgetAddress();
    },
    openLink(url) {
      const link = deps.parseLink(url);
      if (!link || link.kind === "game") return false;
      view.set({ link });
      return true;
    },
    onOpenDropChat(personId) {
      const { social, socialSince } = fresh.get();
      if (socialSince === 0 || personId === account.get().user.id) return false;
      const person = messageablePeople(social).find(({ id }) => id === personId);
      if (!person || !(relationOf(social, personId) === "friend" || canMessage(social, personId))) return false;
      deps.makeWay();
      place.closeChat();
      place.openPrivateChat(person);
      return true;
    },
    start() {
      const followAgain = () => {
        const { link } = view.get();
        if (link) follow(link);
      };
      const undos = [
        view.subscribe(followAgain),
        watch(
          account,
          ({ user }) => user.id,
          (_, previous) => {
            if (!previous || isGuest(previous)) return;
            // What one account came for is not the next one's business.
            target = undefined;
            joined = "";
            invitation.set("");
            view.set({ link: null });
          },
        ),
        watch(account, ({ signedIn }) => signedIn, followAgain),
        watch(account, signedInId, (id) => {
          if (!id) return;
          void openTicket(id);
          void readTarget();
        }),
        watch(
          fresh,
          ({ features, config }) => features.adminLab && config?.maintenance?.enabled === true,
          (worksInLab) => {
            if (!worksInLab) return;
            if (!new URL(deps.address).searchParams.has("ticket")) place.go("lab");
            void fresh.loadSocial().catch(() => {});
          },
        ),
        deps.page.onVisibility((visible) => void (visible && account.get().signedIn && readTarget())),
        fresh.subscribe(openTarget),
        deps.onDeepLink?.((url) => {
          const link = deps.parseLink(url);
          if (link) view.set({ link });
        }),
      ];
      return undoAll(undos);
    },
  };
}
