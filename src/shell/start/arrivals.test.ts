import { expect, it, vi } from "vitest";
import { emptySocial } from "../../core/people/social";
import type { AccountFeatures, AppUser, LaunchTarget, ServerConfig } from "../../core/records";
import { ApiError, ConnectionError } from "../../core/server/answer";
import { createStore } from "../../core/store";
import { createTestDevice } from "../../core/testDevice";
import type { Account, AccountView } from "../../state/account/account";
import { createActions } from "../../state/actions";
import type { Fresh, FreshView } from "../../state/fresh/fresh";
import { parseAppLink } from "../../state/place/links";
import { createPlace } from "../../state/place/place";
import { createArrivals } from "./arrivals";

const HOME = "https://zorva.test/";
/**
 * Has the shape of a UUID; the short id "1" in the table of links below is not accepted.
 */
const ticketId = "11111111-1111-4111-8111-111111111111";
/**
 * Repeating two characters 24 times gives an id of 48 hexadecimal digits.
 */
const groupLink = `${HOME}?group=${"a1".repeat(24)}`;
/**
 * Only the id and the signed-in flag are filled in; the casts hide that the other fields are
 * absent.
 */
const as = (id: string, signedIn = true) => ({ user: { id } as AppUser, signedIn }) as AccountView;
const guest = as("local-1", false);

/** Opens the app at an address. `launch` is what the phone says it was opened for. */
function open(address = HOME, launch: LaunchTarget | null = null, who = as("sara")) {
  const { device, pass } = createTestDevice();
  const account = createStore(who);
  const lists = createStore({
    social: emptySocial(),
    socialSince: 0,
    groups: [],
    features: { adminLab: false },
    config: undefined,
  } as unknown as FreshView);
  // Stands for loading both friends and groups and brings nothing, so the lists change only when a
  // test calls list().
  const load = vi.fn(async () => {});
  // A path with "ticket" in it gets a ticket back, and any other an empty object, which counts as
  // success.
  const api = vi.fn(async (path: string): Promise<unknown> => (path.includes("ticket") ? { ticket: { id: "t" } } : {}));
  const actions = createActions(device.clock);
  const place = createPlace();
  const calls = { requestAnswer: vi.fn(() => true), findFriend: vi.fn(), makeWay: vi.fn(), forgetAddress: vi.fn() };
  // Replaced once the arrivals register their handler. The return below reads it after start(), so
  // tests get the registered function and not this empty one.
  let deepLink = (_: string) => {};
  const arrivals = createArrivals({
    ...device,
    ...calls,
    api: api as never,
    account: account as never as Account,
    actions,
    fresh: { ...lists, loadSocial: load, loadGroups: load } as never as Fresh,
    place,
    address,
    // Only links to this host count as leading into the app.
    parseLink: (text) => parseAppLink(text, ["zorva.test"]),
    onDeepLink(run) {
      deepLink = run;
      return () => {};
    },
    // Hands out the same object each time, so a test can alter it between two reads.
    readLaunchTarget: async () => launch,
  });
  arrivals.start();
  // Merges the part into the lists and notifies the store's listeners, like a fresh answer from
  // the server.
  const list = (part: Partial<FreshView>) => lists.set((now) => ({ ...now, ...part }));
  const toast = () => actions.get().toast?.text;
  return { account, api, arrivals, ...calls, deepLink, list, pass, place, toast };
}

// The game link and the malformed ticket both end on "home", which is also where the app starts.
it.each([
  [`${HOME}?channel=${"a1".repeat(24)}`, "updates"],
  [`${HOME}?watch=${"a1".repeat(24)}`, "watch"],
  [`${HOME}?invite=ABCDEFGH`, "invites"],
  [groupLink, "groups"],
  [`${HOME}?game=${"a1".repeat(24)}`, "home"],
  [`${HOME}?ticket=${ticketId}`, "support"],
  [`${HOME}?ticket=1`, "home"],
])("%s leads to the page %s", async (address, page) => {
  const { pass, place } = open(address);
  await pass(0);
  expect(place.get().page).toBe(page);
});

it("joins a group once, after the sign-in and a yes, and again after a failure", async () => {
  const { account, api, arrivals, deepLink, forgetAddress, pass, toast } = open(groupLink, null, guest);
  // A guest is not asked yet; the question waits for the sign-in.
  expect(arrivals.invitation.get()).toBe("");
  // Queued for the first request only, so the second yes meets the default answer and succeeds.
  api.mockRejectedValueOnce(new ApiError("full", 409));
  account.set(as("sara"));
  await pass(0);
  expect(api).not.toHaveBeenCalled();
  arrivals.answerInvitation(true);
  await pass(0);
  expect(toast()).toBe("full");
  // A failed join keeps the address, so the invitation is not lost.
  expect(forgetAddress).not.toHaveBeenCalled();
  deepLink(groupLink);
  arrivals.answerInvitation(true);
  await pass(0);
  expect(toast()).toBe("انضممت إلى المجموعة.");
  expect(forgetAddress).toHaveBeenCalledOnce();
  // The group was joined by now, so the same link raises no question and the count of requests
  // stays at two.
  deepLink(groupLink);
  expect(arrivals.invitation.get()).toBe("");
  expect(api).toHaveBeenCalledTimes(2);
});

it("goes on asking about a group until the server has answered a yes", async () => {
  const { api, arrivals, pass } = open(groupLink);
  await pass(0);
  let fail = (_: Error) => {};
  // The promise runs its callback at once, so fail already holds the reject function when the test
  // needs it.
  api.mockReturnValueOnce(new Promise((_, reject) => (fail = reject)));
  void arrivals.answerInvitation(true);
  await pass(0);
  // The request is still open, and an unanswered yes does not close the question.
  expect(arrivals.invitation.get()).not.toBe("");
  // A lost connection says nothing about the invitation, so the question stays and a second yes
  // can go through.
  fail(new ConnectionError("late"));
  await pass(0);
  expect(arrivals.invitation.get()).not.toBe("");
  void arrivals.answerInvitation(true);
  await pass(0);
  expect(arrivals.invitation.get()).toBe("");
});

it("tells nobody's group of who says no, and asks no second time", async () => {
  const { account, api, arrivals, forgetAddress, pass } = open(groupLink);
  await pass(0);
  arrivals.answerInvitation(false);
  expect(forgetAddress).toHaveBeenCalledOnce();
  // Signing out and in again must not bring back a question that was answered with no.
  account.set(guest);
  account.set(as("sara"));
  await pass(0);
  expect([arrivals.invitation.get(), api.mock.calls]).toEqual(["", []]);
});

it("asks no more about a group whose invitation has ended", async () => {
  const { api, arrivals, forgetAddress, pass, toast } = open(groupLink);
  await pass(0);
  // Unlike the 409 of a full group, a 404 ends the matter: the link is dropped and the address
  // forgotten.
  api.mockRejectedValueOnce(new ApiError("ended", 404));
  arrivals.answerInvitation(true);
  await pass(0);
  expect([toast(), arrivals.get().link]).toEqual(["ended", null]);
  expect(forgetAddress).toHaveBeenCalledOnce();
});

it("opens the page of a channel's invitation until that was followed", () => {
  const { arrivals, forgetAddress } = open(`${HOME}?channel=${"a1".repeat(24)}`);
  // Dropping an invite leaves a link of another kind alone; only dropChannel() clears this one.
  arrivals.dropInvite();
  expect(arrivals.get().link?.kind).toBe("channel");
  arrivals.dropChannel();
  expect(arrivals.get().link).toBeNull();
  expect(forgetAddress).toHaveBeenCalledOnce();
});

it("follows the card of a link that leads into the app, and tries a lost invitation again", () => {
  const { arrivals, forgetAddress, place } = open();
  const link = `${HOME}?watch=${"a1".repeat(24)}`;
  // An address on another host is refused with false, which leaves it to the caller; the app's own
  // link is followed.
  expect([arrivals.openLink("https://films.example/a.mp4"), arrivals.openLink(link)]).toEqual([false, true]);
  expect(place.get().page).toBe("watch");
  // False stands for an invitation that was not followed through, so the address stays and the
  // link can be opened again.
  arrivals.dropWatch(false);
  expect(forgetAddress).not.toHaveBeenCalled();
  arrivals.openLink(link);
  expect(arrivals.get().link?.kind).toBe("watch");
  arrivals.dropWatch(true);
  expect(arrivals.get().link).toBeNull();
  expect(forgetAddress).toHaveBeenCalledOnce();
});

it("leaves what one account came for when the next one signs in", async () => {
  const launch = { scope: "dm", id: "ali" } as LaunchTarget;
  const { account, api, arrivals, deepLink, list, pass, place } = open(groupLink, launch);
  await pass(0);
  // The group link had moved to another page, so going home first makes a later unwanted move
  // visible.
  place.go("home");
  // Empties the shared launch target, so that reading it again for the next account could not name
  // ali. Only a chat remembered from sara's time could still open.
  launch.id = "";
  account.set(guest);
  account.set(as("omar"));
  await pass(0);
  expect(arrivals.invitation.get()).toBe("");
  list({ social: { ...emptySocial(), friends: [{ id: "ali", name: "Ali" }] } });
  expect(place.get()).toMatchObject({ page: "home", person: undefined });
  // A link that arrives after the change of account belongs to omar and is asked about as usual.
  deepLink(groupLink);
  expect(arrivals.invitation.get()).not.toBe("");
  expect(api).not.toHaveBeenCalled();
});

it("opens the chat of a notification as soon as it is listed", async () => {
  const { list, makeWay, pass, place } = open(HOME, { scope: "group", id: "club" } as LaunchTarget);
  await pass(0);
  // Another group in the list is not enough; the target waits for its own id.
  list({ groups: [{ id: "other", name: "Other" }] as FreshView["groups"] });
  expect(place.get().page).toBe("home");
  list({ groups: [{ id: "club", name: "Club" }] as FreshView["groups"] });
  expect(place.get()).toMatchObject({ page: "groups", group: { id: "club" } });
  expect(makeWay).toHaveBeenCalledOnce();
  // The chat was opened once, and a later change of the lists does not pull the person back.
  place.go("home");
  list({ groups: [] });
  expect(place.get().page).toBe("home");
});

it("lets a call be answered from its notification, and opens no chat for it", async () => {
  const { pass, place, requestAnswer } = open(HOME, { call: "c1", answer: true } as LaunchTarget);
  await pass(0);
  expect(requestAnswer).toHaveBeenCalledWith("c1");
  expect(place.get().page).toBe("home");
});

it("opens a chat for a call only with somebody who may be written to", () => {
  const { arrivals, list, place } = open();
  const friends = [{ id: "ali", name: "Ali" }];
  const requests = [{ id: "omar", name: "Omar" }];
  list({ social: { ...emptySocial(), friends } });
  // ali is already among the friends, but with socialSince at 0 the list does not count as loaded,
  // so no chat opens.
  expect(arrivals.onOpenDropChat("ali")).toBe(false);
  list({ socialSince: 1, social: { ...emptySocial(), friends, requests, added: [] } });
  // sara is the account itself, omar has only sent a request and rana is unknown. Only ali, a
  // friend, gets a chat.
  expect(["sara", "omar", "rana", "ali"].map(arrivals.onOpenDropChat)).toEqual([false, false, false, true]);
  expect(place.get()).toMatchObject({ page: "friends", person: { id: "ali" } });
});

it("takes whoever may use the lab there once each time the app is closed to the others", () => {
  const { list, place } = open();
  const features = { adminLab: true } as AccountFeatures;
  const closed = { maintenance: { enabled: true } } as ServerConfig;
  // Closed for maintenance, but without the lab feature the person stays where they are. The
  // feature may arrive after the config.
  list({ config: closed });
  expect(place.get().page).toBe("home");
  list({ features });
  expect(place.get().page).toBe("lab");
  place.go("home");
  // A new object with the same closed state is not a new closing, so whoever left the lab is not
  // sent back.
  list({ config: { ...closed } });
  expect(place.get().page).toBe("home");
  // Opening the app in between makes the next closing count as a new one.
  list({ config: {} });
  list({ config: closed });
  expect(place.get().page).toBe("lab");
});
