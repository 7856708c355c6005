/*
 * Asks a test server as various people and checks the status codes, and what later requests and
 * the server's state show. Each case opens a server of its own, so a ban or a new role doesn't
 * carry over to the next. A request with a body acts and one without reads, while the device
 * header says which phone it comes from. Time is moved on with `pass` instead of waiting.
 */
import { expect, it } from "vitest";
import type { InsightsAnswer } from "../../src/admin/panel/accounts/AccountInsights";
import type { RecoveryResult } from "../../src/admin/panel/recovery/records";
import type { ServerConfig } from "../../src/core/records";
import { pushTokens } from "./endpoints/push";
import { HOUR_MS } from "./spans";
import { staffEmails } from "./staff";
import { openServer } from "./testServer";

const PNG = new Uint8Array([1]);

/**
 * The cases spread these bodies and override single fields, so a row shows just what differs from
 * a ban of Omar's account for one hour.
 */
const ban = { action: "ban-user", id: "user-omar", scope: "account", hours: 1, reason: "إزعاج" };
const role = { action: "role", id: "user-omar" };
const link = { action: "link-email", id: "user-zaid", email: "mine@gmail.com" };

// A row holds who asks, where, with what, and the status expected. Neighbours differ in little:
// the same ban gives 200 from ayoubi but 403 from shihabi, and 403 again when it is aimed at zaid
// or at ayoubi's own account.
it.each<[string, string, object, number]>([
  ["ayoubi", "/admin", ban, 200],
  ["shihabi", "/admin", ban, 403],
  ["ayoubi", "/admin", { ...ban, id: "user-zaid" }, 403],
  ["ayoubi", "/admin", { ...ban, id: "user-ayoubi" }, 403],
  ["ayoubi", "/admin", { ...role, role: "moderator" }, 200],
  ["ayoubi", "/admin", { ...role, role: "director" }, 403],
  ["ayoubi", "/admin", { ...role, id: "user-layan", role: "member" }, 403],
  ["ayoubi", "/admin", { action: "rename-user", id: "user-omar", name: "عمر" }, 403],
  ["shihabi", "/admin-ops", { action: "watch", userId: "user-omar", on: true }, 200],
  ["shihabi", "/admin-ops", { action: "emergency", on: true }, 403],
  ["ayoubi", "/admin-recovery", link, 403],
])("lets %s do at %s what their right covers: %j gives %d", (who, path, body, status) => {
  expect(openServer().ask(who, path, { ...body }).status).toBe(status);
});

it("gives nobody who may recover accounts one of the staff's", () => {
  const { ask, server } = openServer();
  const rami = staffEmails(server.state).find(({ email }) => email.startsWith("rami"));
  // The right is put straight into the state. The 200 for Souad at the end shows that it counts;
  // without that, the three refusals could merely mean that Rami lacks it.
  rami?.perms.add("account_recovery");
  const answers = ["zaid", "dana", "rami", "souad"].map(
    (who) => ask("rami", "/admin-recovery", { ...link, id: `user-${who}` }).status,
  );
  // Rami's own account is among the three refused.
  expect(answers).toEqual([403, 403, 403, 200]);
});

it("bans for as long as was said, with the other accounts on the device", () => {
  const { ask, pass } = openServer();
  const phone = { "x-zorva-device": "phone-1" };
  // One request each with the same device header is what links the two accounts. It has to come
  // before the ban that reaches over the device.
  for (const who of ["omar", "adel"]) ask(who, "/profile", undefined, phone);
  const { value } = ask<InsightsAnswer>("ayoubi", "/admin-insights?user=user-omar");
  expect(value.sameDevice).toEqual([{ name: "عادل صبّاغ", username: "adel" }]);
  expect(ask<{ note: string }>("ayoubi", "/admin", { ...ban, scope: "device" }).value.note).toContain("الجهاز نفسه");
  for (const who of ["omar", "adel"]) expect(ask(who, "/profile").value.code).toBe("banned");
  // A colleague whose page is older doesn't make it a ban for good.
  expect(ask("zaid", "/admin", { ...ban, hours: 0 }).status).toBe(409);
  // Sara hasn't used that phone, so the ban leaves her alone.
  expect(ask("sara", "/profile").status).toBe(200);
  // An hour's ban no longer holds once exactly one hour has passed.
  pass(HOUR_MS);
  for (const who of ["omar", "adel"]) expect(ask(who, "/profile").status).toBe(200);

  // What a colleague has decided for longer holds, when the device is banned for another's sake.
  ask("zaid", "/admin", { ...ban, id: "user-adel", hours: 2 });
  // This shorter ban must not replace Adel's two hours: after one hour Omar gets 200 and Adel
  // still 403.
  ask("ayoubi", "/admin", { ...ban, scope: "device" });
  pass(HOUR_MS);
  expect(["omar", "adel"].map((who) => ask(who, "/profile").status)).toEqual([200, 403]);
});

it.each<[string, string, object]>([
  ["its session is ended", "/account-security", { action: "revoke-session", id: "lost" }],
  ["all others are ended", "/account-security", { action: "revoke-others" }],
  ["it is removed", "/security", { action: "forget", id: "lost" }],
  ["the account is deleted", "/account", { action: "delete" }],
])("notifies a phone for whoever signed in last, until %s", (_, path, body) => {
  const { ask, server, pass } = openServer();
  const push = (who: string, action: string, token: string, phone: string) =>
    ask(who, "/push", { action, token }, { "x-zorva-device": phone });
  const woken = () => [...pushTokens(server.state)].map(([token, { account }]) => [token, account]);
  server.state.settings.stepUp = [];
  // A token belongs to whoever registered it last. "t1" passes from Omar to Sara, so his later
  // attempt to unregister it changes nothing.
  push("omar", "register", "t1", "lost");
  push("sara", "register", "t1", "lost");
  push("omar", "unregister", "t1", "lost");
  push("omar", "register", "t2", "kept");
  expect(woken()).toEqual([
    ["t1", "user-sara"],
    ["t2", "user-omar"],
  ]);
  pass(1000);
  // Sara acts from another phone than the one registered. For "revoke-others" this matters, as the
  // phone that asks is the one that stays signed in.
  ask("sara", path, { ...body }, { "x-zorva-device": "other" });
  ask("omar", "/profile");
  expect(woken()).toEqual([["t2", "user-omar"]]);
  // A ban takes Omar's token away as well, which leaves none.
  ask("ayoubi", "/admin", ban);
  ask("sara", "/config");
  expect(woken()).toEqual([]);
});

it("stops new accounts and files in an emergency, and brings back what was set before", () => {
  const { ask } = openServer();
  const upload = () => ask("sara", "/upload?scope=profile", PNG).status;
  // Nour's first try is refused and makes no account, so the same request can succeed once the
  // emergency is over.
  const join = () => ask("nour", "/profile", { name: "نور حداد", username: "nour" }).status;
  const app = () => ask<ServerConfig>("sara", "/config").value.app;
  // The whole record is kept for comparison, so anything the emergency leaves changed in it fails
  // the case.
  const before = app();
  ask("zaid", "/admin-ops", { action: "emergency", on: true });
  expect([upload(), join(), app()?.announcement?.enabled]).toEqual([403, 403, true]);
  ask("zaid", "/admin-ops", { action: "emergency", on: false });
  expect([upload(), join(), app()]).toEqual([200, 200, before]);
});

it("gives an account to its new address, until they are parted again", () => {
  const { ask, server } = openServer();
  // Registers a token named after the person and returns a function that looks it up afresh,
  // because the same token is asked about before and after a change.
  const isWoken = (who: string) => {
    ask(who, "/push", { action: "register", token: who }, { "x-zorva-device": who });
    ask("sara", "/config");
    return () => pushTokens(server.state).has(who);
  };
  const mine = (who: string) => ask<{ profile?: { id: string } }>(who, "/profile");
  const desk = (body: object) => ask<{ results: RecoveryResult[] }>("zaid", "/admin-recovery", { ...body });
  const souad = { id: "user-souad", email: "nour.haddad@gmail.com" };
  // The later `email` overrides the one spread from `souad`. An address that is taken gives 409,
  // and the link below still starts from an unlinked account.
  expect(desk({ ...souad, action: "link-email", email: "sara@gmail.com" }).status).toBe(409);
  const isOldPhoneWoken = isWoken("souad");
  expect(isOldPhoneWoken()).toBe(true);
  expect(desk({ ...souad, action: "link-email" }).status).toBe(200);
  expect(isOldPhoneWoken()).toBe(false);
  // Nour's sign-in now opens Souad's account, while Souad's old sign-in is turned away and her
  // phone no longer woken.
  expect(mine("nour").value.profile?.id).toBe("user-souad");
  expect(mine("souad").value.code).toBe("session-revoked");
  const claim = { country: "سوريا", governorate: "حلب", city: "" };
  const [found] = desk({ action: "search", q: "nour.haddad@gmail.com", claim }).value.results;
  // Each part of the claim is judged by itself: the country fits, the governorate doesn't, and the
  // city left empty gives null, which is not a mismatch.
  expect(found).toMatchObject({ id: "user-souad", match: { country: true, governorate: false, city: null } });
  const isNewPhoneWoken = isWoken("nour");
  expect(isNewPhoneWoken()).toBe(true);
  // Parting them reverses both sides: Nour's phone falls silent and Souad gets in again.
  desk({ action: "unlink", id: "user-souad" });
  expect(isNewPhoneWoken()).toBe(false);
  expect(mine("souad").status).toBe(200);
});
