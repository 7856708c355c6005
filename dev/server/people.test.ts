/*
 * Checks what people can learn of and do to each other: suggestions, friend requests, search,
 * blocks, invitations, identity cards and profile pictures. The tests send requests in the names
 * of accounts the server starts with and compare the answers before and after something changes,
 * such as a block. The expected names and numbers therefore depend on who is friends with whom in
 * that starting data.
 */
import { expect, test } from "vitest";
import type { Person } from "../../src/core/records";
import { openServer } from "./testServer";

test("friends of friends are suggested, unless one of the two has said no", () => {
  const { ask } = openServer();
  // Each suggestion becomes the user name and the number of friends in common, as in "omar 3", so
  // one comparison covers the people, the counts and the order.
  const suggested = (who: string) => {
    const { suggestions } = ask<{ suggestions: (Person & { mutual: number })[] }>(who, "/social", {
      action: "suggestions",
    }).value;
    return suggestions.map(({ username, mutual }) => `${username} ${mutual}`);
  };
  // Sara has added Tariq, who hasn't answered yet; Rana knows nobody.
  expect(suggested("sara")).toEqual(["zaid 1"]);
  expect(suggested("rana_q")).toEqual([]);
  expect(suggested("heba")).toEqual(["omar 3", "yazan 2", "souad 1", "maher 1", "tariq 1", "zaid 1"]);
  ask("omar", "/social", { action: "block", target: "user-heba" });
  ask("souad", "/social", { action: "suggest-me", on: false });
  // Omar is gone because he blocked Heba, Souad because she doesn't want to be suggested. The
  // others keep their counts.
  expect(suggested("heba")).toEqual(["yazan 2", "maher 1", "tariq 1", "zaid 1"]);
});

test("a request that is accepted again, as the answer was lost, stays accepted", () => {
  const { ask } = openServer();
  const accept = () => ask("tariq", "/social", { action: "accept", target: "user-sara" }).status;
  // The second call finds the two already friends and answers 200, so a phone may safely send it
  // again.
  expect([accept(), accept()]).toEqual([200, 200]);
  ask("sara", "/social", { action: "remove", target: "user-tariq" });
  // Once the friendship is removed there is neither a friend nor a request left, so the same call
  // is now a conflict.
  expect(accept()).toBe(409);
});

test("a person is found by name in any case, but not by whom they have blocked", () => {
  const { ask } = openServer();
  const found = (who: string, name: string) =>
    ask<{ contact: Person | null }>(who, `/contacts?username=${name}`).value.contact?.name;
  expect(found("sara", "Rana_Q")).toBe("رنا القاسم");
  ask("omar", "/social", { action: "block", target: "user-sara" });
  // Sara gets the same answer for omar, who has blocked her, as for a name nobody has. The search
  // doesn't tell her of the block.
  expect(found("sara", "omar")).toBeUndefined();
  expect(found("sara", "nobody")).toBeUndefined();
});

test("whoever was blocked reaches the other by nothing that was open between them", () => {
  const { ask } = openServer();
  const chat = { scope: "dm", scopeId: "user-ahmad~user-sara" };
  const write = (who: string) => ask<{ id: string }>(who, "/messages", { ...chat, text: "مرحبا" }).value.id;
  const [his, hers] = [write("ahmad"), write("sara")];
  const room = ask<{ id: string; url: string }>("sara", "/watch", { action: "create", name: "سهرة" }).value;
  const token = new URL(room.url).searchParams.get("watch");
  const offer = { type: "offer", sdp: "-" };
  const call = ask<{ id: string }>("ahmad", "/calls", { action: "start", target: "user-sara", offer }).value.id;
  ask("sara", "/calls", { action: "accept", id: call, answer: { type: "answer", sdp: "-" } });
  const react = (emoji: string) => ask("ahmad", "/messages", { ...chat, action: "react", id: hers, emoji }).status;
  // Everything Ahmad could still reach Sara by, gathered in a function so that the same five
  // attempts run before and after the block.
  const tries = () => [
    ask("ahmad", "/watch", { action: "join", token }).status,
    ask("ahmad", `/watch?id=${room.id}`).status,
    ask("ahmad", "/messages", { ...chat, action: "edit", id: his, text: "سأجدك" }).status,
    react("👍"),
    ask<{ call: { status: string } }>("ahmad", `/calls?id=${call}`).value.call.status,
  ];
  const place = {
    type: "location",
    latitude: 35.5,
    longitude: 35.8,
    label: "",
    live: true,
    until: Date.UTC(2027, 0, 5),
  };
  const live = ask<{ id: string }>("sara", "/messages", { ...chat, payload: place }).value.id;
  const move = () =>
    ask("sara", "/message-response", { action: "update", id: live, latitude: 35.6, longitude: 35.8 }).status;
  // A word isn't a reaction, even between people who may write to each other. Moving the live
  // place works for now, so its later refusal comes from the block.
  expect([react("سأجدك"), move()]).toEqual([400, 200]);
  expect(tries()).toEqual([200, 200, 200, 200, "accepted"]);
  ask("sara", "/social", { action: "block", target: "user-ahmad" });
  // Sara did the blocking, yet her own live place stops as well: her update gets 409, since it
  // would go on showing Ahmad where she is. The running call has ended without either of them
  // hanging up.
  expect([...tries(), move()]).toEqual([404, 403, 403, 403, "ended", 409]);
});

test("a newcomer says once, and within two weeks, who invited them", () => {
  const { ask } = openServer();
  interface Invites {
    code: string;
    joined: { name: string }[];
    invitedBy?: { name: string };
    canRedeem: boolean;
  }
  const invites = (who: string) => ask<Invites>(who, "/invites").value;
  const redeem = (who: string, code: string) => ask(who, "/invites", { action: "redeem", code }).status;
  const { code } = invites("omar");
  // Eight capitals or digits, without I, O, 0 and 1, which are easily taken for one another.
  expect(code).toMatch(/^[A-HJ-NP-Z2-9]{8}$/);
  expect(redeem("yazan", code)).toBe(409);
  expect(invites("nour").canRedeem).toBe(true);
  // One's own code is refused with 400 and doesn't use up the single chance, so omar's code still
  // works next.
  expect(redeem("nour", invites("nour").code)).toBe(400);
  expect(redeem("nour", code)).toBe(200);
  expect(redeem("nour", invites("sara").code)).toBe(409);
  expect(invites("nour")).toMatchObject({ invitedBy: { name: "عمر حداد" }, canRedeem: false });
  expect(invites("omar").joined.at(-1)).toMatchObject({ name: "نور حداد" });

  // A second server is needed, as nour has already redeemed a code on the first and would be
  // refused for that reason.
  const later = openServer();
  later.pass(14 * 86_400_000);
  expect(later.ask("nour", "/invites", { action: "redeem", code }).status).toBe(409);
});

test("an identity card is found by its number, however it is written", () => {
  const { ask } = openServer();
  const { card } = ask<{ card: { publicId: string } }>("layla", "/identity").value;
  // Small letters, and spaces in place of the hyphen, have to lead to the same card.
  const written = card.publicId.replace("ZV-", " zv ");
  const find = (id: string) => ask<{ card: object }>("sara", "/identity", { action: "lookup", id });
  expect(find(written).value.card).toEqual(card);
  expect(find("ZV-1").status).toBe(404);
  expect(ask("sara", "/identity", { action: "style", style: "gold", tagline: " بحر " }).value).toEqual({
    style: "gold",
    tagline: "بحر",
  });
});

test.each([
  ["\x89PNG\r\n\x1a\n…", 200],
  ["<svg onload='alert(1)'/>", 404],
])("a profile's picture that begins with %j goes out with %i", (start, status) => {
  const { ask, server } = openServer();
  const bytes = Uint8Array.from(start, (letter) => letter.charCodeAt(0));
  // The upload claims to be an SVG in both rows. The PNG still goes out as image/png, because the
  // type is read from its first bytes, and the real SVG isn't served at all.
  ask("sara", "/upload?scope=profile&id=user-sara", bytes, { "content-type": "image/svg+xml" });
  const picture = server.handle({ method: "GET", url: "/api/avatar/user-sara", headers: {} });
  expect(picture.status).toBe(status);
  if (status === 200)
    expect(picture.headers).toMatchObject({ "content-type": "image/png", "x-content-type-options": "nosniff" });
});
