/*
 * Checks the rules of groups by sending requests as different people and comparing what each of
 * them gets back. The tests share one seeded group, in which the three people below are owner,
 * admin and plain member, but each opens its own server, so no test sees another's changes.
 * Requests are made under the bare name, while bodies and answers use the account id with "user-"
 * in front.
 */
import { expect, test } from "vitest";
import type { MessagesAnswer } from "../../src/core/records";
import { openServer } from "./testServer";
import { makeIdToken } from "./tokens";

const id = "group-work";
const owner = "sara";
const admin = "ahmad";
const member = "heba";

/**
 * Only the parts of the answer that the tests read. role is that of whoever asks, groupRole that
 * of each member.
 */
interface Details {
  group: { name: string; owner: string; role: string; avatar_id: string | null };
  members: { id: string; groupRole: string }[];
  memberCount: number;
}

// Each row gives an action, its fields and who may do it, in the order owner, admin, member, since
// the comparison heeds order. An admin can remove a plain member but not another admin's role
// holder: that row names the admin as target. Nobody can remove the owner, and the owner can't
// leave, only hand over or delete the group.
test.each([
  ["edit", { name: "اسم", description: "" }, [owner, admin]],
  ["add-members", { members: ["user-omar"] }, [owner, admin]],
  ["permissions", { send: "all", edit: "all", add: "all" }, [owner, admin]],
  ["invite", {}, [owner, admin]],
  ["remove-member", { target: "user-layla" }, [owner, admin]],
  ["remove-member", { target: `user-${admin}` }, [owner]],
  ["remove-member", { target: `user-${owner}` }, []],
  ["member-role", { target: "user-layla", role: "admin" }, [owner]],
  ["transfer-owner", { target: "user-layla" }, [owner]],
  ["leave", {}, [admin, member]],
  ["delete", {}, [owner]],
])("%s %o is for %o", (action, fields, allowed) => {
  // Each person gets a fresh server. Otherwise a successful "delete" or "leave" would change the
  // result for the next one.
  const can = [owner, admin, member].filter(
    (who) => openServer().ask(who, "/groups", { action, id, ...fields }).status === 200,
  );
  expect(can).toEqual(allowed);
});

test("of whom one has blocked one reads nothing, not in an answer either, nor that they write", () => {
  const { ask, hear, server } = openServer();
  const chat = { scope: "group", scopeId: id };
  const said = ask<{ id: string }>(member, "/messages", { ...chat, text: "سر" }).value.id;
  ask(admin, "/messages", { ...chat, text: "جواب", replyTo: said });
  // The block comes after both messages, so this also covers words that were quoted before it.
  ask(owner, "/social", { action: "block", target: `user-${member}` });
  const quoted = (who: string) =>
    ask<MessagesAnswer>(who, `/messages?scope=group&id=${id}`).value.messages.at(-1)?.reply_text;
  // The admin, who has blocked nobody, still reads the quoted words; the owner doesn't.
  expect([quoted(owner), quoted(admin)]).toEqual(["", "سر"]);

  // Listening starts only now, so the messages above aren't counted.
  const [toOwner, toAdmin] = [hear(owner), hear(admin)];
  const token = makeIdToken({ account: `user-${member}`, signedInAt: server.now() }, server.now());
  // The connection stands in for the member's open app and discards what it receives. If it were
  // refused, nothing would be sent and the admin's count of 1 would fail, so the owner's 0 can't
  // pass by accident.
  server.connect(token, { send() {}, close() {} })?.hear(JSON.stringify({ t: "typing", ...chat }));
  expect([toOwner.length, toAdmin.length]).toEqual([0, 1]);
});

test("members do what the permissions leave to all, and nobody adds strangers", () => {
  const { ask } = openServer();
  const act = (who: string, action: string, fields = {}) => ask(who, "/groups", { action, id, ...fields }).status;
  // Sending is narrowed to admins while editing and adding are open to all, so the checks below
  // can tell the three permissions apart.
  act(owner, "permissions", { send: "admins", edit: "all", add: "all" });
  expect(act(member, "edit", { name: "فريق", description: "" })).toBe(200);
  // Refused although adding is open to all: the permission alone doesn't let a member bring in
  // just anyone.
  expect(act(member, "add-members", { members: ["user-tariq"] })).toBe(403);
  expect(ask(member, "/messages", { scope: "group", scopeId: id, text: "؟" }).status).toBe(403);
});

test("a group whose owner deletes their account goes on with an admin", () => {
  const { ask } = openServer();
  ask(owner, "/account-security", { action: "2fa-verify", code: "123456" });
  expect(ask(owner, "/account", { action: "delete" }).status).toBe(200);
  // Asked by the admin, so the role "owner" is their own new one, not only a changed name in the
  // group.
  expect(ask<Details>(admin, `/groups?id=${id}`).value.group).toMatchObject({ owner: `user-${admin}`, role: "owner" });
});

test("who is removed doesn't come back by the old link, and finds nothing unread when they are added again", () => {
  const { ask } = openServer();
  // Asks for an invitation each time it is called, so the link from before the removal can be
  // compared with one from after it.
  const invite = () => new URL(ask<{ url: string }>(owner, "/groups", { action: "invite", id }).value.url);
  const join = (link: URL) => ask("layla", "/groups", { action: "join", token: link.searchParams.get("group") }).status;
  const link = invite();
  ask(owner, "/messages", { scope: "group", scopeId: id, text: "قبل عودتها" });
  // The second removal finds the person already gone and still has to succeed.
  for (const who of [owner, admin])
    expect(ask(who, "/groups", { action: "remove-member", id, target: "user-layla" }).status).toBe(200);
  const news = () => ask<{ events: object[] }>("layla", "/activity?after=0").value.events;
  const before = news();
  // The old link is tried first, while they are still outside. In the other order they would
  // already be a member.
  expect([join(link), join(invite())]).toEqual([404, 200]);
  const unread = () =>
    ask<{ chats: { id: string; unread: number }[] }>("layla", "/chats").value.chats.find((chat) => chat.id === id)
      ?.unread;
  expect(unread()).toBe(0);
  // Returning brings no events either, neither for the message they missed nor for the joining
  // itself.
  expect(news()).toEqual(before);
  ask(owner, "/messages", { scope: "group", scopeId: id, text: "أهلاً" });
  // Shows that counting works again after the return, so the 0 above isn't just a counter that
  // stands still.
  expect(unread()).toBe(1);
});

test("what everybody had read stays read when somebody joins", () => {
  const { ask } = openServer();
  const chat = { scope: "group", scopeId: id };
  const said = ask<{ id: string }>(owner, "/messages", { ...chat, text: "للجميع" }).value.id;
  const timestamp = ask<MessagesAnswer>(owner, `/messages?scope=group&id=${id}`).value.messages.at(-1)?.created_at ?? 0;
  // Counts the others whose read mark is older than the message, that is, who haven't read it yet.
  const waitingFor = () => {
    const { receipts = [] } = ask<MessagesAnswer>(owner, `/messages?scope=group&id=${id}`).value;
    return receipts.filter(({ user_id, read_at }) => user_id !== `user-${owner}` && read_at < timestamp).length;
  };
  const recipients = () =>
    ask<{ recipients: object[] }>(owner, "/messages", { ...chat, action: "info", id: said }).value.recipients.length;
  // Measured before the newcomer is added. The expectation below compares with these values, not
  // with fixed numbers that depend on the seed.
  const [others, all] = [waitingFor(), recipients()];
  ask(owner, "/groups", { action: "add-members", id, members: ["user-souad"] });
  // The newcomer counts neither as someone still to read the old message nor as one of its
  // recipients.
  expect([waitingFor(), recipients()]).toEqual([others, all]);
});

test("an invitation opens the group to whoever has it; a new owner leaves the former one an admin", () => {
  const { ask } = openServer();
  // The request comes through a host with a person's name in front, and the link must still lead
  // to the plain host, so that it opens for whoever receives it.
  const { url } = ask<{ url: string }>(
    owner,
    "/groups",
    { action: "invite", id },
    { host: "sara.localhost:5173" },
  ).value;
  // 48 hexadecimal digits are 24 bytes.
  expect(url).toMatch(/^http:\/\/localhost:5173\/\?group=[0-9a-f]{48}$/);
  const token = new URL(url).searchParams.get("group");
  // The token alone is enough; the request names no group.
  expect(ask("rana_q", "/groups", { action: "join", token }).status).toBe(200);
  ask(owner, "/groups", { action: "transfer-owner", id, target: "user-rana_q" });
  // Asked by the former owner, so the role in the answer shows what they have become.
  const { group, members, memberCount } = ask<Details>(owner, `/groups?id=${id}`).value;
  expect(group).toMatchObject({ owner: "user-rana_q", role: "admin" });
  // The new owner stands last, as the latest to join: becoming owner doesn't move them up the
  // list.
  expect(members.at(-1)).toMatchObject({ id: "user-rana_q", groupRole: "owner" });
  // The four from the start and the one who joined. The transfer removes nobody.
  expect(memberCount).toBe(5);
});
