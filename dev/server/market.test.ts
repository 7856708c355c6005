/*
 * Drives the market's upload, review, access, download and ban routes with requests sent under
 * different user names, and checks the answers' statuses and what each person then sees.
 * openMarket opens a server and wraps the requests the tests repeat; a package goes in through
 * publish, is decided on through admin, and shows up in community or as a download. Each test
 * opens a server of its own, so the order of steps matters only within a test.
 */
import { expect, it } from "vitest";
import type { MarketOverview } from "../../src/admin/market/desk/overview";
import type { MarketCatalog } from "../../src/admin/market/market";
import { openServer } from "./testServer";

/**
 * These four characters are the signature of a ZIP archive, which an Android package is. The text
 * after them tells one upload from another.
 */
const apk = (text = "") => new TextEncoder().encode(`PK\x03\x04${text}`);
/**
 * One byte per letter, as TextEncoder would turn "\x89" or "\xff" into two bytes and spoil the
 * signature. The closing "…" (U+2026) is cut to its low byte, 0x26.
 */
const bytes = (text: string) => Uint8Array.from(text, (letter) => letter.charCodeAt(0));

function openMarket() {
  const { ask, server, pass } = openServer();
  const admin = <Answer = object>(body: object, who = "zaid") => ask<Answer>(who, "/market-admin", { ...body });
  const overview = () => admin<MarketOverview>({ action: "overview" }).value;
  // The package name is the same for every call, so a second upload by the same person is a new
  // version of one app, not another app.
  const publish = (who: string, text?: string) =>
    ask<{ id: string }>(who, "/market-upload?name=n&package=sy.n.app", apk(text));
  const community = (who: string) => ask<MarketCatalog>(who, "/market").value.community.map(({ id }) => id);
  return { ask, server, pass, admin, overview, publish, community };
}

it("belongs to whom the owner lets", () => {
  const { ask, admin } = openMarket();
  for (const who of ["mazen", "ayoubi", "rami", "sara"]) expect(admin({ action: "overview" }, who).status).toBe(403);
  expect(ask("mazen", "/apps-upload?name=n", apk()).status).toBe(403);
  expect(ask("sara", "/market", { action: "delete", id: "app-moon" }).status).toBe(403);
});

it("takes no package from people in an emergency", () => {
  const { ask, publish } = openMarket();
  ask("zaid", "/admin-ops", { action: "emergency", on: true });
  expect(publish("sara").status).toBe(403);
  // The emergency stops Sara's upload, while Zaid's own upload by the other route still goes
  // through.
  expect(ask("zaid", "/apps-upload?name=n", apk()).status).toBe(200);
});

it.each([
  ["\x89PNG\r\n\x1a\n…", "image/png"],
  ["\xff\xd8\xff…", "image/jpeg"],
  ["RIFF1234WEBP", "image/webp"],
  ["<svg onload='alert(1)'/>", undefined],
  ["<!doctype html><script>", undefined],
])("takes %j as an icon of the type %s", (start, type) => {
  const { ask, server, publish } = openMarket();
  const { id } = publish("sara").value;
  // The header claims a PNG for every row, so the type expected below can come only from the bytes
  // themselves.
  const sent = ask("sara", `/market-upload?icon=1&id=${id}`, bytes(start), { "content-type": "image/png" });
  expect(sent.status).toBe(type ? 200 : 415);
  // Asked for without any account headers. An icon that was refused with 415 must not have been
  // stored, hence the 404.
  const icon = server.handle({ method: "GET", url: `/api/apps-icon/${id}`, headers: {} });
  expect(icon.status).toBe(type ? 200 : 404);
  if (type) expect(icon.headers).toMatchObject({ "content-type": type, "x-content-type-options": "nosniff" });
});

it("publishes the very package that was reviewed", () => {
  const { ask, admin, publish, community } = openMarket();
  const first = publish("sara", "harmless").value.id;
  const second = publish("sara", "something else").value.id;
  // The second upload has taken the place of the first, which was still waiting. Approving the
  // first id has to fail, or a reviewer could let out a package other than the one they looked at.
  expect(admin({ action: "review", id: first, decision: "approve" }).status).toBe(404);
  admin({ action: "review", id: second, decision: "approve" });
  expect(community("ahmad")).toContain(second);

  const third = publish("sara", "better").value.id;
  // While the third version waits for review, people still get the approved second one, and the
  // third can't be had even by its id.
  expect(ask("ahmad", `/apps-download/${second}`).text).toContain("something else");
  expect(ask("ahmad", `/apps-download/${third}`).status).toBe(404);
  admin({ action: "review", id: third, decision: "approve" });
  // Approval swaps the versions: of the three ids, only the newest is left in the list.
  expect(community("ahmad").filter((id) => [first, second, third].includes(id))).toEqual([third]);
});

it("keeps what one reviewer has decided from the next one, whose list is older", () => {
  const { admin, publish, community } = openMarket();
  const { id } = publish("sara").value;
  const review = (decision: string, was: string) => admin({ action: "review", id, decision, was }).status;
  // Both decisions claim to have seen "pending". The first makes the app "rejected", so the second
  // no longer matches and gets 409 instead of overwriting it.
  expect([review("reject", "pending"), review("approve", "pending")]).toEqual([200, 409]);
  expect(community("ahmad")).not.toContain(id);
  expect(review("approve", "rejected")).toBe(200);
  expect(community("ahmad")).toContain(id);
});

it("opens a restricted app to those who were added", () => {
  const { ask, admin, community } = openMarket();
  admin({ action: "access", id: "app-moon", access: "restricted" });
  // The spaces, the "@" and the capital letter are there on purpose: the grant must still find
  // omar.
  expect(admin({ action: "grant", id: "app-moon", user: " @Omar " }).status).toBe(200);
  expect([community("omar"), community("ahmad")]).toEqual([["app-moon"], []]);
  expect(ask("ahmad", "/apps-download/app-moon").status).toBe(403);
  expect(ask("omar", "/apps-download/app-moon").status).toBe(200);
});

it("catches who downloads without end, and keeps the banned from it", () => {
  const { ask, admin, overview, pass } = openMarket();
  const download = () => ask("ahmad", "/apps-download/app-dice").status;
  // Thirty downloads go through and the 31st is refused. That one refusal is the single hit the
  // flag shows.
  expect(Array.from({ length: 31 }, download)).toEqual([...Array(30).fill(200), 403]);
  expect(overview().flags[0]).toMatchObject({ userId: "user-ahmad", reason: "denied-flood", hits: 1 });
  // An hour later the same person may download again, so the refusal was a limit and not a ban.
  pass(3_600_000);
  expect(download()).toBe(200);
  admin({ action: "ban", user: "user-ahmad", scope: "download", reason: "" });
  // The refused download comes first in the array, so the flag's absence also shows that a banned
  // person's attempt doesn't raise it again.
  expect([download(), overview().flags.some(({ userId }) => userId === "user-ahmad")]).toEqual([403, false]);
  expect(admin({ action: "ban", user: "mazen", scope: "all" }).status).toBe(200);
  // A ban from everything already covers downloads, so the narrower one conflicts. The line after
  // it has Zaid try to ban himself.
  expect(admin({ action: "ban", user: "mazen", scope: "download" }).status).toBe(409);
  expect(admin({ action: "ban", user: "zaid", scope: "all" }).status).toBe(403);
});
