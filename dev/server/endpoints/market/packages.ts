/*
 * Takes uploaded packages and icons and turns a package into an app on the shelf. Both ways in,
 * community and official, run through take, which checks the form, logs a refusal and fills in the
 * record; only the store and the size limit differ. A new app is a draft, so isOnShow keeps it
 * hidden until the desk publishes it. Icons come in a separate request that names an existing app.
 */
import { type Call, type Endpoints, refuse, type Sentence } from "../../call";
import { pictureType } from "../../pictures";
import { behind } from "../../staff";
import { digestOf, mustTakeUploads } from "../files";
import { appOf, note, removeApp, type StoredApp, shelf } from "./shelf";

const MB = 1_048_576;
/**
 * 409,600 bytes.
 */
const ICON_MAX = 400 * 1_024;
/**
 * At least two parts joined by dots, the first beginning with a letter: "com.example" passes,
 * "example" doesn't.
 */
const PACKAGE_NAME = /^[a-z][a-z0-9_]*(\.[a-z0-9_]+)+$/i;

/** Takes the package that a form has sent. */
function take(call: Call, store: StoredApp["store"], maxBytes: number): StoredApp {
  const { desk, me, text, body } = call;
  const [name, pkg] = [text("name").trim(), text("package").trim()];
  // An empty string means that nothing is wrong.
  const refusal = refusalOf(name, pkg, body, maxBytes);
  if (refusal) {
    // Must come before refuse, which ends the request; the fifth refusal within an hour raises a
    // flag.
    note(call, "upload-refused", me.id);
    refuse(400, refusal, "bad-package");
  }
  return {
    id: desk.newId(),
    name,
    kind: text("kind") === "game" ? "game" : "app",
    category: text("category"),
    description: text("description"),
    store,
    version: text("version"),
    package: pkg,
    size: body.length,
    downloads: 0,
    sha256: digestOf(body),
    updatedAt: desk.now(),
    access: "public",
    review: store === "official" ? "approved" : "pending",
    state: "draft",
    ownerId: me.id,
    file: body,
    allowed: new Set(),
  };
}

function refusalOf(name: string, pkg: string, body: Uint8Array, maxBytes: number): string {
  if (!name || name.length > 60) return "اكتب اسم التطبيق.";
  // The package name may be left out; isSameApp then goes by the app's name.
  if (pkg && !PACKAGE_NAME.test(pkg)) return "اسم الحزمة غير صالح (مثال: com.example.app).";
  if (body.length > maxBytes) return "الملف كبير جداً.";
  // A package begins like every archive.
  return body[0] === 0x50 && body[1] === 0x4b ? "" : "هذا الملف ليس حزمة Android.";
}

function setIcon(call: Call, app: StoredApp): void {
  // The type is judged from the bytes that were sent, not from a file name.
  if (!pictureType(call.body)) refuse(415, "الأيقونة صورة PNG أو JPEG أو WebP فقط.", "bad-icon");
  if (call.body.length > ICON_MAX) refuse(413, "الأيقونة أكبر من 400KB.", "too-large");
  Object.assign(app, { icon: call.body, updatedAt: call.desk.now() });
}

/** Two packages of one publisher are the same app. */
export const isSameApp = (one: StoredApp, other: StoredApp) =>
  one.ownerId === other.ownerId &&
  one.store === other.store &&
  (one.package || one.name) === (other.package || other.name);

export const endpoints: Endpoints = {
  "POST /market-upload": (call) => {
    const { desk, me, text } = call;
    const { apps, bans, communityOpen } = shelf(desk.state);
    mustTakeUploads(call);
    // Somebody banned only from downloading may still upload.
    if (bans.get(me.id)?.scope === "all") refuse(403, "تم حظرك من المتجر.", "forbidden");
    // Stands before the check for a closed market, so publishers can still change the icons of
    // apps they have.
    if (text("icon")) {
      const app = appOf(call, text("id"));
      if (app.ownerId !== me.id || app.store !== "community") refuse(403, "هذا التطبيق ليس لك.", "forbidden");
      return setIcon(call, app);
    }
    if (!communityOpen) refuse(403, "النشر في متجر المستخدمين متوقف حالياً.", "closed");
    const app = take(call, "community", 60 * MB);
    // What was reviewed stays as it is; only what wasn't gives way to the new package.
    const before = apps.filter((other) => isSameApp(other, app));
    // The shelf is newest first, so this finds the latest icon, even that of a package about to be
    // removed.
    app.icon = before.find(({ icon }) => icon)?.icon;
    // With 1.0 approved and 1.1 pending, uploading 1.2 removes 1.1. Version 1.0 stays available
    // until the desk approves 1.2.
    for (const other of before) if (other.review !== "approved") removeApp(desk.state, other);
    apps.unshift(app);
    note(call, "upload", me.id, app.id);
    return { id: app.id };
  },

  ...behind("market", {
    "POST /apps-upload": (call) => {
      // Here an icon can be set on an app whoever owns it.
      if (call.text("kind") === "icon") return setIcon(call, appOf(call, call.text("id")));
      const app = take(call, "official", 95 * MB);
      shelf(call.desk.state).apps.unshift(app);
      note(call, "upload", call.me.id, app.id);
      return { id: app.id };
    },
  }),
};

export const sentences: Sentence[] = [
  ["هذا الملف ليس حزمة Android.", "This file isn't an Android package.", "Bu dosya bir Android paketi değil."],
  [
    "الأيقونة صورة PNG أو JPEG أو WebP فقط.",
    "An icon is a PNG, JPEG or WebP picture.",
    "Simge yalnızca PNG, JPEG veya WebP olabilir.",
  ],
  ["الأيقونة أكبر من 400KB.", "The icon is larger than 400KB.", "Simge 400KB'tan büyük."],
  ["هذا التطبيق ليس لك.", "This app isn't yours.", "Bu uygulama senin değil."],
];
