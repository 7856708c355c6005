/*
 * Serves the market's moderation desk: one overview of the whole shelf, and the actions that
 * change it. All endpoints are wrapped by behind("market"). They work directly on the shelf's live
 * objects, so a change shows in the next overview and in what people see. Apps are found through
 * appOf, which refuses unknown ids. Bans, unbans and review decisions are also written to the log
 * through note.
 */
import type { MarketOverview } from "../../../../src/admin/market/desk/overview";
import { type Call, type Endpoints, refuse, type Sentence } from "../../call";
import { findPerson } from "../../people";
import { DAY_MS } from "../../spans";
import { behind, forbid, mayTouch } from "../../staff";
import type { Account } from "../../state";
import { isSameApp } from "./packages";
import { appCard, appOf, note, removeApp, shelf } from "./shelf";

/** By id, or by the user name as somebody types it. */
function personOf({ desk, text }: Call): Account {
  const person = findPerson(desk.state, text("user").trim().replace(/^@/, "").toLowerCase());
  return person ?? refuse(404, "لا يوجد حساب بهذا الاسم.", "not-found");
}

function overview({ desk }: Call): MarketOverview {
  const { apps, bans, events, flags, communityOpen } = shelf(desk.state);
  const today = events.filter(({ at }) => at > desk.now() - DAY_MS);
  // Matches by prefix: "download" also counts "download-own", and "denied-" takes in the three
  // kinds of refused download. Uploads are compared whole below, or "upload-refused" would count
  // as well.
  const count = (begins: string) => today.filter(({ kind }) => kind.startsWith(begins)).length;
  const named = [...apps.map(({ ownerId }) => ownerId), ...bans.keys(), ...events.map(({ userId }) => userId)];
  // Ids without an account drop out here. Repeated ids do no harm, since the result is an object
  // keyed by id.
  const people = named.concat(flags.map(({ userId }) => userId)).flatMap((id) => desk.state.accounts.get(id) ?? []);
  return {
    stats: {
      downloads: count("download"),
      denied: count("denied-"),
      uploads: today.filter(({ kind }) => kind === "upload").length,
    },
    flags,
    pending: apps.filter(({ review }) => review === "pending").length,
    apps: apps.map((app) => ({
      ...appCard(desk, app),
      ownerId: app.ownerId,
      allowed: app.allowed.size,
      hasFile: app.file !== undefined,
    })),
    people: Object.fromEntries(people.map(({ id, name, username = "" }) => [id, { name, username }])),
    bans: [...bans].map(([userId, ban]) => ({ userId, ...ban })),
    events: events.slice(0, 300),
    communityOpen,
  };
}

export const endpoints: Endpoints = behind("market", {
  "POST /market-admin overview": overview,

  "POST /market-admin ban": (call) => {
    const person = personOf(call);
    // Checked before anything is written, so a refused ban leaves the old one in place.
    if (!mayTouch(call, person)) forbid();
    const market = shelf(call.desk.state);
    // From an older page, it would give back a part of the market.
    if (market.bans.get(person.id)?.scope === "all") refuse(409, "هذا الحساب محظور من قبل.", "decided");
    // Replaces an earlier ban on downloads, so this is also how such a ban is widened to "all".
    market.bans.set(person.id, {
      scope: call.text("scope") === "all" ? "all" : "download",
      reason: call.text("reason").trim(),
    });
    // The ban settles whatever this person was flagged for.
    market.flags = market.flags.filter(({ userId }) => userId !== person.id);
    note(call, "ban", person.id);
  },
  "POST /market-admin unban": (call) => {
    // Takes the id as it is, without looking up an account, and logs only when there was a ban to
    // lift.
    if (shelf(call.desk.state).bans.delete(call.text("user"))) note(call, "unban", call.text("user"));
  },
  "POST /market-admin flag-clear": ({ desk, text }) => {
    const market = shelf(desk.state);
    // A flag has no id of its own; person and reason together name it.
    market.flags = market.flags.filter(({ userId, reason }) => userId !== text("userId") || reason !== text("reason"));
  },

  "POST /market-admin review": (call) => {
    const { apps } = shelf(call.desk.state);
    const app = appOf(call, call.text("id"));
    // `was`: how it stood on the desk of whoever decides.
    if (call.text("was") && call.text("was") !== app.review) refuse(409, "بُتّ في هذا التطبيق من قبل.", "decided");
    const isApproved = call.text("decision") === "approve";
    if (isApproved && !app.file) refuse(409, "لا ملف لهذا التطبيق.", "no-file");
    // An earlier package gives way to the new one, with those who had it.
    const before = apps.find((other) => other !== app && other.review === "approved" && isSameApp(other, app));
    // Approving an app that is approved already replaces nothing.
    if (isApproved && before && app.review !== "approved") {
      const { access, allowed, downloads } = before;
      // Copied before the old one is removed: version 2 of an app with 500 downloads goes on from
      // 500, with the same access and the same people allowed.
      Object.assign(app, { access, allowed, downloads });
      removeApp(call.desk.state, before);
    }
    Object.assign(app, {
      review: isApproved ? "approved" : "rejected",
      reviewNote: call.text("note").trim(),
      state: isApproved ? "published" : "draft",
    });
    // Logged under the owner, not under whoever decided.
    note(call, isApproved ? "approved" : "rejected", app.ownerId, app.id);
  },
  "POST /market-admin settings": ({ desk, field }) => {
    shelf(desk.state).communityOpen = field("communityOpen") === true;
  },

  "POST /market-admin meta": (call) => {
    const { text, desk } = call;
    // The name is checked before the app is touched, so a blank one changes nothing.
    const name = text("name").trim() || refuse(400, "اكتب اسم التطبيق.", "bad-name");
    const kind = text("kind") === "game" ? "game" : "app";
    const [category, description] = [text("category").trim(), text("description").trim()];
    Object.assign(appOf(call, text("id")), { name, kind, category, description, updatedAt: desk.now() });
  },
  "POST /market-admin takedown": (call) => {
    // The review stays "approved"; isOnShow fails on the state alone, and another approval would
    // publish the app again.
    appOf(call, call.text("id")).state = "withdrawn";
  },
  "POST /market-admin access": (call) => {
    appOf(call, call.text("id")).access = call.text("access") === "restricted" ? "restricted" : "public";
  },
  "POST /market-admin grant": (call) => {
    // Granting takes a typed user name or an id, while revoking below takes only the id, and so
    // works even when the account is gone.
    appOf(call, call.text("id")).allowed.add(personOf(call).id);
  },
  "POST /market-admin revoke": (call) => {
    appOf(call, call.text("id")).allowed.delete(call.text("user"));
  },
  "POST /market-admin who": (call) => ({
    people: [...appOf(call, call.text("id")).allowed].map((userId) => {
      // An account that is gone still appears with its id, so that it can be revoked.
      const { name, username } = call.desk.state.accounts.get(userId) ?? {};
      return { userId, name, username };
    }),
  }),
  "POST /market-admin delete": (call) => {
    removeApp(call.desk.state, appOf(call, call.text("id")));
  },
});

export const sentences: Sentence[] = [
  ["لا يوجد حساب بهذا الاسم.", "There is no account by that name.", "Bu adda bir hesap yok."],
  ["بُتّ في هذا التطبيق من قبل.", "This app was decided on already.", "Bu uygulama zaten karara bağlandı."],
  ["لا ملف لهذا التطبيق.", "This app has no file.", "Bu uygulamanın dosyası yok."],
];
