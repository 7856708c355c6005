/*
 * Keeps the app's releases and takes them through their states: an upload starts as a draft, which
 * is published or rejected, and a published release is archived by its successor or stopped by
 * hand. Releases and notices share one record per state. The publish function leaves one release
 * active, and offer puts that one, in the form phones get, into the settings. Whatever changes the
 * active release for phones therefore has to end in offer. The open endpoints hand out packages
 * and count the phones' reports against notices, while lentReleases opens an unpublished release
 * to single accounts.
 */
import type { Release, ReleaseNotice } from "../../../../src/core/records";
import type { AdminRelease, AdminReleaseNotice } from "../../../../src/state/fresh/overview";
import { Bytes, type Call, type Endpoints, type OpenEndpoints, refuse, type Sentence, siteOf } from "../../call";
import type { Family, Town } from "../../families";
import { DAY_MS, MINUTE_MS } from "../../spans";
import { behind, log, may } from "../../staff";
import { type Account, records, type State } from "../../state";
import { readIdToken } from "../../tokens";

const MB = 1_048_576;
/**
 * In minutes. Uploads start with it, and offered falls back on it when a release has no grace of
 * its own.
 */
const DEFAULT_GRACE = 120;
const PACKAGE = "com.zorva.app";
const CERTIFICATE = "7d41e0b89c5f2a6613de90a8f4c7725bb1806ea93fd2175c0e48ab96d3370f1e";

interface Kept {
  /**
   * Only uploads have bytes; the seeded releases go without.
   */
  releases: (AdminRelease & { bytes?: Uint8Array })[];
  notices: AdminReleaseNotice[];
}

/** the newest first */
const kept = records<State, Kept>(() => ({ releases: [], notices: [] }));

/**
 * Seeding, uploading and verifying again share these fields, so a release looks the same whichever
 * way it was checked. The 1 in verified is what mustBeVerified asks for.
 */
const checked = (version_code: number): Partial<AdminRelease> => ({
  verified: 1,
  apk_package: PACKAGE,
  apk_version_code: version_code,
  signer_sha256: CERTIFICATE,
  signer_lineage: CERTIFICATE,
  signature_schemes: "v2,v3",
  apk_debuggable: 0,
});

/** The phones of the town have the published one. */
export function seed({ state, now }: Town): void {
  // What is passed in more comes last and wins: release 5 sets verified to 0 over the 1 from
  // checked.
  const release = (version_code: number, version: string, more: Partial<AdminRelease>): AdminRelease => ({
    id: `release-${version_code}`,
    version,
    version_code,
    size: 30 * MB,
    sha256: CERTIFICATE.split("").reverse().join(""),
    state: "archived",
    ...checked(version_code),
    ...more,
  });
  // One release for each case the panel shows: a draft, the active one, a stopped one, and an
  // archived one that isn't verified.
  kept(state).releases = [
    release(8, "1.1.0", {
      state: "draft",
      notes: "غرف صوتية أوضح على الشبكات الضعيفة، وإصلاح انقطاع الرنين.",
      grace_minutes: -1,
    }),
    release(7, "1.0.0", {
      state: "published",
      active: true,
      notes: "رسائل صوتية أسرع، وإصلاح ظهور الشاشة السوداء عند فتح الكاميرا.",
      published_at: now - 3 * DAY_MS,
      grace_minutes: -1,
    }),
    release(6, "0.9.4", {
      state: "stopped",
      stop_reason: "شاشة سوداء عند فتح الكاميرا",
      published_at: now - 6 * DAY_MS,
    }),
    release(5, "0.9.2", { verified: 0, verify_error: "", published_at: now - 25 * DAY_MS }),
  ];
}

export const overview: Family["overview"] = ({ desk, me }) => {
  // An empty object adds nothing to the overview of somebody without the right.
  if (!may({ desk, me }, "releases")) return {};
  const { releases, notices } = kept(desk.state);
  // Takes the package bytes out, which would otherwise travel with each overview.
  return { releases: releases.map(({ bytes: _, ...release }) => release), releaseNotices: notices };
};

/** What the phones of one build are told about it. */
export function noticeFor(state: State, build: number): ReleaseNotice | null {
  // Notices are kept newest first, so when several active ones name a build, the latest is shown.
  const notice = kept(state).notices.find(({ active, builds }) => active && builds.includes(build));
  return notice ? { id: notice.id, build, version: notice.version ?? "", reason: notice.reason } : null;
}

/**
 * Looks up the call's own id unless another is given, as unpublish does for its rollback target.
 * The stored release itself comes back, so assigning to it changes the list.
 */
function releaseOf({ desk, text }: Call, wanted = text("id")) {
  const release = kept(desk.state).releases.find(({ id }) => id === wanted);
  return release ?? refuse(404, "هذا الإصدار غير موجود.", "not-found");
}

function mustBeVerified({ verified }: AdminRelease): void {
  // An absent value counts as unverified too.
  if (verified !== 1) refuse(409, "لم يتحقق الخادم من هذا الإصدار.", "unverified");
}

/** Gives every phone what is published now. */
function offer(call: Call): void {
  const active = kept(call.desk.state).releases.find((release) => release.active);
  // With no active release the setting becomes null, which takes back the earlier offer.
  call.desk.state.settings.release = active ? offered(active, siteOf(call)) : null;
}

function offered(release: AdminRelease, site: string): Release {
  // Fills in whatever the stored release leaves open, so a phone gets each field.
  const { id, version, version_code, sha256 = "", size = 0, notes = "", required = false, rollback = false } = release;
  const { grace_minutes: grace = DEFAULT_GRACE, published_at = 0 } = release;
  // A negative grace gives 0 instead of a moment. A grace of 120 gives the time of publishing plus
  // 7,200,000 ms, and a grace of 0 that time itself.
  const mandatory_at = grace < 0 ? 0 : published_at + grace * MINUTE_MS;
  // The download endpoint compares the end of this address with the same id and ".apk", so the two
  // must change together.
  const url = `${site}/download/${id}.apk`;
  return { id, version, version_code, url, sha256, size, notes, required, rollback, mandatory_at };
}

/** Until when somebody may have a release that isn't published, by its id. */
export const lentReleases = records<Account, Map<string, number>>(() => new Map());

/** A checked release, as one phone is offered it. */
export function releaseFor(call: Call, id: string): Release | undefined {
  // Asks for a verified release but not for an active one, since the point is to offer what isn't
  // published.
  const release = kept(call.desk.state).releases.find((one) => one.id === id && one.verified === 1);
  return release && offered(release, siteOf(call));
}

function change(call: Call, part: Partial<AdminRelease>): AdminRelease {
  const release = Object.assign(releaseOf(call), part);
  // Phones hold a copy made by offer, so an edit of the active release has to be offered again.
  // Edits of other releases stay in the panel.
  if (release.active) offer(call);
  return release;
}

function publish(call: Call, release: AdminRelease, rollback = false): void {
  // Archives the former active release first, so that no second one stays active. Publishing the
  // active one again must not archive it, hence the comparison.
  for (const other of kept(call.desk.state).releases)
    if (other.active && other !== release) Object.assign(other, { active: false, state: "archived" });
  // Clears what an earlier life left behind: the reason it was stopped and the rollback mark. The
  // new time of publishing also starts the grace period afresh.
  Object.assign(release, {
    state: "published",
    active: true,
    published_at: call.desk.now(),
    stop_reason: "",
    rollback,
  });
  offer(call);
}

function notify({ desk }: Call, { version, version_code }: AdminRelease, reason: string): void {
  // Names a single build. The count in reached goes up through update-report.
  const notice = { id: desk.newId(), active: true, version, builds: [version_code], reason, reached: 0 };
  // In front, because noticeFor takes the first that fits.
  kept(desk.state).notices.unshift(notice);
}

/** Only the owner goes back behind a build that people have. */
function mayPublish({ desk, me }: Call, release: AdminRelease): boolean {
  // Drafts are open to everyone who gets this far, and the owner may publish whatever is verified.
  if (release.state === "draft" || me.role === "owner") return true;
  // Drafts and rejected builds don't count, as they were never given out.
  const isOutranked = kept(desk.state).releases.some(
    ({ state, version_code }) =>
      ["published", "stopped", "archived"].includes(state) && version_code > release.version_code,
  );
  // Others may bring back a stopped release if nothing higher was out. With the seeded releases 6
  // is barred by 7, but 7, once stopped, may return, since 8 is a draft.
  return release.state === "stopped" && !isOutranked;
}

/** A package begins like every archive. */
const isPackage = (bytes: Uint8Array | undefined) => bytes?.[0] === 0x50 && bytes[1] === 0x4b;

export const endpoints: Endpoints = {
  ...behind("releases", {
    "POST /admin release-notes": (call) => {
      // If the release is active, change offers it again and phones get the new notes.
      const { version } = change(call, { notes: call.text("notes") });
      log(call, "release-notes", version);
    },
    "POST /admin publish": (call) => {
      const release = releaseOf(call);
      mustBeVerified(release);
      if (!mayPublish(call, release)) refuse(403, "الرجوع إلى بناء أقدم للمالك وحده.", "forbidden");
      publish(call, release);
      log(call, "publish", `${release.version} (${release.version_code})`);
    },
    "POST /admin release-reject": (call) => {
      const release = releaseOf(call);
      if (release.state !== "draft") refuse(409, "يُرفض ما لم يُنشر فقط.", "not-draft");
      // The release stays in the list, so its build number remains used and the next upload needs
      // another.
      release.state = "rejected";
    },
    "POST /admin release-verify": (call) => {
      const release = releaseOf(call);
      // Looks at the stored bytes, so a release without any comes out as unverified.
      const isFine = isPackage(release.bytes);
      const error = isFine ? "" : "ملف الحزمة لم يعد موجوداً على الخادم.";
      // Success renews all checked fields and clears the error. Failure touches just the verdict
      // and the error, and leaves the other details standing.
      Object.assign(release, isFine ? checked(release.version_code) : { verified: 0 }, { verify_error: error });
      return { verified: isFine, error };
    },
    "POST /admin unpublish": (call) => {
      const release = releaseOf(call);
      const target = call.text("rollbackTo") ? releaseOf(call, call.text("rollbackTo")) : undefined;
      // Both checks on the target come before the first change, so a refused rollback leaves the
      // current release as it was.
      if (target && call.me.role !== "owner") refuse(403, "الرجوع إلى بناء أقدم للمالك وحده.", "forbidden");
      if (target) mustBeVerified(target);
      const reason = call.text("reason").trim();
      Object.assign(release, { state: "stopped", active: false, stop_reason: reason });
      // Without a reason the release stops quietly and no notice goes out.
      if (reason) notify(call, release, reason);
      if (target) {
        // Nobody is forced onto the older build: it is neither required nor given a deadline, as a
        // negative grace yields 0 in offered.
        Object.assign(target, { required: false, grace_minutes: -1 });
        publish(call, target, true);
      }
      // Needed when there is no target: the stopped release is no longer active, so this takes it
      // out of the settings. After a rollback it repeats what publish did.
      offer(call);
      log(call, "unpublish", release.version);
    },
    "POST /admin release-required": (call) => {
      change(call, { required: call.field("required") === true });
    },
    "POST /admin release-grace": (call) => {
      // A negative number lifts the deadline.
      change(call, { grace_minutes: call.number("minutes") });
    },
    "POST /admin release-notice": (call) => {
      if (call.text("reason").trim().length < 3) refuse(400, "اكتب السبب الذي سيقرؤه المتأثرون.", "bad-reason");
      notify(call, releaseOf(call), call.text("reason"));
    },
    "POST /admin release-notice-end": ({ desk, text }) => {
      const notice = kept(desk.state).notices.find(({ id }) => id === text("id"));
      // An ended notice stays in the list with its count, and noticeFor passes over it. An unknown
      // id is ignored.
      if (notice) notice.active = false;
    },

    "POST /release-upload": ({ desk, text, number, body }) => {
      const { releases } = kept(desk.state);
      const version_code = number("versionCode");
      if (!isPackage(body) || text("package") !== PACKAGE) refuse(400, "هذا الملف ليس حزمة زورفا.", "bad-package");
      // Compares with releases in all states, rejected ones included, so one build number never
      // stands for two packages.
      if (releases.some((release) => release.version_code === version_code))
        refuse(409, "رقم البناء هذا مستعمل. ارفع بناءً برقم أعلى.", "build-used");
      const draft: AdminRelease = {
        id: desk.newId(),
        version: text("version"),
        version_code,
        size: body.length,
        sha256: CERTIFICATE,
        notes: text("notes"),
        state: "draft",
        grace_minutes: DEFAULT_GRACE,
        ...checked(version_code),
      };
      // The bytes are added only to the stored copy, at the front to keep the newest first.
      releases.unshift({ ...draft, bytes: body });
      return {
        id: draft.id,
        verified: true,
        package: PACKAGE,
        versionCode: version_code,
        schemes: ["v2", "v3"],
        signers: [CERTIFICATE],
        lineage: [CERTIFICATE],
        debuggable: false,
      };
    },
  }),
};

export const openEndpoints: OpenEndpoints = {
  "GET /site/download/*": ({ desk, rest, headers }) => {
    const release = kept(desk.state).releases.find(({ id }) => `${id}.apk` === rest);
    // Without the header an empty text is read; the "Bearer " in front is optional.
    const signIn = readIdToken(headers.authorization?.replace(/^Bearer /, "") ?? "", desk.now());
    const me = signIn && desk.state.accounts.get(signIn.account);
    // The loan holds while its end lies ahead of the clock. No loan counts as 0 and so as expired.
    const isLent = me && (lentReleases(me).get(release?.id ?? "") ?? 0) > desk.now();
    // The active release is open to all, even without signing in. Others need an account with a
    // running loan or the "releases" right.
    const isOpen = release?.active || (release && me && (isLent || may({ desk, me }, "releases")));
    // A missing release and a closed one get the same answer, so it doesn't tell whether the id
    // exists.
    if (!isOpen) return refuse(404, "هذا الإصدار غير موجود.", "not-found");
    // Seeded releases have no bytes and send just the two letters that isPackage looks for.
    return new Bytes(release.bytes ?? "PK", "application/vnd.android.package-archive");
  },

  "POST /update-report": ({ desk, text, number }) => {
    // A build that isn't a number fails as well, since NaN > 0 is false.
    const isWhole = text("release") !== "" && number("build") > 0;
    if (!isWhole || !["start", "ready", "error"].includes(text("kind"))) refuse(400, "تقرير غير مفهوم.");
    // The other two kinds are accepted but change nothing.
    if (text("kind") !== "ready") return;
    // Counts reports, not phones: a second "ready" for the same build adds another one.
    for (const notice of kept(desk.state).notices)
      if (notice.builds.includes(number("build"))) notice.reached = (notice.reached ?? 0) + 1;
  },
};

export const sentences: Sentence[] = [
  ["تقرير غير مفهوم.", "This report can't be read.", "Bu rapor okunamadı."],
  ["هذا الإصدار غير موجود.", "This release doesn't exist.", "Böyle bir sürüm yok."],
  ["لم يتحقق الخادم من هذا الإصدار.", "The server hasn't verified this release.", "Sunucu bu sürümü doğrulamadı."],
  [
    "الرجوع إلى بناء أقدم للمالك وحده.",
    "Only the owner goes back to an older build.",
    "Eski bir sürüme yalnızca sahip dönebilir.",
  ],
  ["يُرفض ما لم يُنشر فقط.", "Only drafts can be rejected.", "Yalnızca taslaklar reddedilir."],
  ["ملف الحزمة لم يعد موجوداً على الخادم.", "The package is no longer on the server.", "Paket artık sunucuda yok."],
  ["هذا الملف ليس حزمة زورفا.", "This file isn't a ZORVA package.", "Bu dosya bir ZORVA paketi değil."],
  [
    "رقم البناء هذا مستعمل. ارفع بناءً برقم أعلى.",
    "This build number is taken. Upload a build with a higher one.",
    "Bu yapı numarası kullanılmış. Daha yüksek numaralı bir yapı yükle.",
  ],
  [
    "اكتب السبب الذي سيقرؤه المتأثرون.",
    "Enter the reason that those affected will read.",
    "Etkilenenlerin okuyacağı nedeni yaz.",
  ],
];
