/*
 * Gives people the market: the catalogue, the package downloads and icons, and what publishers may
 * do with their own apps. The catalogue and the download apply the same two tests, isOnShow and
 * isOpenTo, so an app that isn't listed for somebody can't be fetched by its id either, unless it
 * is their own. Downloads and refusals go into the log through note, and the hourly limit is
 * counted from that same log.
 */
import type { MarketCatalog } from "../../../../src/admin/market/market";
import { Bytes, type Call, type Endpoints, type OpenEndpoints, refuse, type Sentence } from "../../call";
import type { Family } from "../../families";
import { openPicture } from "../../pictures";
import { HOUR_MS } from "../../spans";
import { may } from "../../staff";
import { appCard, appOf, countOf, isOnShow, isOpenTo, note, removeApp, shelf } from "./shelf";

const DOWNLOADS_PER_HOUR = 30;

function own(call: Call) {
  const app = appOf(call, call.text("id"));
  if (app.ownerId !== call.me.id || app.store !== "community") refuse(403, "هذا التطبيق ليس لك.", "forbidden");
  return app;
}

export const endpoints: Endpoints = {
  "GET /market": ({ desk, me }): MarketCatalog => {
    // The publisher's own list below starts from all apps again, since it must also show pending,
    // rejected and withdrawn ones.
    const { apps, bans, communityOpen } = shelf(desk.state);
    const visible = apps.filter((app) => isOnShow(app) && isOpenTo(app, me.id)).map((app) => appCard(desk, app));
    return {
      official: visible.filter(({ store }) => store === "official"),
      community: visible.filter(({ store }) => store === "community"),
      mine: apps
        .filter(({ store, ownerId }) => store === "community" && ownerId === me.id)
        .map((app) => appCard(desk, app)),
      ban: bans.get(me.id) ?? null,
      manage: may({ desk, me }, "market"),
      communityOpen,
      categories: ["إسلاميات", "صحة"],
    };
  },

  "POST /market withdraw": (call) => {
    const app = own(call);
    app.state = "withdrawn";
    note(call, "withdraw", call.me.id, app.id);
  },
  "POST /market delete": (call) => {
    const app = own(call);
    note(call, "delete-own", call.me.id, app.id);
    removeApp(call.desk.state, app);
  },

  "GET /apps-download/*": (call) => {
    const { desk, me, rest } = call;
    const app = appOf(call, rest);
    const isMine = app.ownerId === me.id;
    const deny = (kind: string, message: string) => {
      // Logged first, because refuse ends the request; repeated refusals become a flag through
      // this entry.
      note(call, kind, me.id, app.id);
      refuse(403, message, kind);
    };
    // Owners can fetch their own app before it is approved or after it is withdrawn, as long as it
    // has a file.
    if (!app.file || (!isOnShow(app) && !isMine)) return refuse(404, "لم يعد هذا التطبيق موجوداً.", "not-found");
    // A ban of either scope stops downloads, even of one's own app.
    if (shelf(desk.state).bans.has(me.id)) deny("denied-banned", "تم حظرك من التنزيل من المتجر.");
    if (!isOpenTo(app, me.id)) deny("denied-access", "هذا التطبيق لأشخاص محددين.");
    // With 30 downloads in the last hour, the next is refused. Refusals and downloads of one's own
    // apps are logged under other kinds and don't count.
    if (countOf(desk, "download", me.id, HOUR_MS) >= DOWNLOADS_PER_HOUR)
      deny("denied-flood", "تنزيلات كثيرة خلال ساعة. حاول لاحقاً.");
    if (!isMine) app.downloads++;
    note(call, isMine ? "download-own" : "download", me.id, app.id);
    return new Bytes(app.file, "application/vnd.android.package-archive");
  },
};

export const openEndpoints: OpenEndpoints = {
  "GET /apps-icon/*": (call) => {
    const icon = openPicture(appOf(call, call.rest).icon);
    return icon ?? refuse(404, "لا أيقونة لهذا التطبيق.", "not-found");
  },
};

export const forget: Family["forget"] = ({ state }, account) => {
  const market = shelf(state);
  const isOthers = ({ userId }: { userId: string }) => userId !== account;
  // Official apps outlive the account that uploaded them.
  market.apps = market.apps.filter(({ store, ownerId }) => store === "official" || ownerId !== account);
  // Runs over the apps that remain, so the id doesn't linger in anybody's list of allowed people.
  for (const { allowed } of market.apps) allowed.delete(account);
  market.bans.delete(account);
  market.flags = market.flags.filter(isOthers);
  market.events = market.events.filter(isOthers);
};

export const sentences: Sentence[] = [
  ["لم يعد هذا التطبيق موجوداً.", "This app is gone.", "Bu uygulama artık yok."],
  ["هذا التطبيق لأشخاص محددين.", "This app is for chosen people.", "Bu uygulama seçilmiş kişiler için."],
  [
    "تنزيلات كثيرة خلال ساعة. حاول لاحقاً.",
    "Too many downloads in an hour. Try again later.",
    "Bir saatte çok fazla indirme. Sonra yeniden dene.",
  ],
  ["لا أيقونة لهذا التطبيق.", "This app has no icon.", "Bu uygulamanın simgesi yok."],
];
