/*
 * Takes in files, whole or in chunks, and hands them out again. Both ways in end in keep(), which
 * stores the bytes under a new id with their owner and target. A chunked upload is started, filled
 * in any order and then completed; until then it waits in `uploads`, and its owner can ask which
 * chunks have arrived. On the way out, a file is shown to its owner, to those it's open to, and to
 * members of a chat that shows it.
 */
import { createHash } from "node:crypto";
import type { StoredFile, UploadSession } from "../../../src/core/records";
import { Bytes, type Call, type Endpoints, type OpenEndpoints, refuse, type Sentence } from "../call";
import { chatOf, hasDisappeared } from "../chats";
import { accountOf } from "../people";
import { openPicture } from "../pictures";
import { appSettings } from "../settings";
import { records, type State, type StoredBytes } from "../state";

/**
 * 52,428,800 bytes; a file of exactly this size still passes.
 */
const MAX_BYTES = 50 * 1024 * 1024;
/** For what never changes: else each look into a chat fetches its photos anew, and without a network there are none. */
const KEPT_A_WEEK = { "cache-control": "private, max-age=604800, immutable" };

/** A file that arrives in chunks. */
interface Upload {
  id: string;
  owner: string;
  /**
   * "scope:id", as targetOf() builds it. It's settled at the start, so completing the upload
   * doesn't ask again.
   */
  target: string;
  name: string;
  mime: string;
  size: number;
  sha256: string;
  /**
   * One slot per chunk, undefined until it arrives. The length is fixed at the start and the
   * position gives the chunk's place in the file.
   */
  chunks: (Uint8Array | undefined)[];
}

export const uploads = records<State, Map<string, Upload>>(() => new Map());

/**
 * Lowercase hex. Digests are compared as plain strings, so clients must send theirs in the same
 * form.
 */
export const digestOf = (bytes: Uint8Array) => createHash("sha256").update(bytes).digest("hex");

/** While the staff have stopped what people upload, nothing gets through. */
export function mustTakeUploads({ desk }: Pick<Call, "desk">): void {
  // Only an explicit false stops uploads; a setting that's absent counts as on.
  if (appSettings(desk.state.settings).uploads === false) refuse(403, "رفع الملفات متوقف مؤقتاً.", "uploads-off");
}

/** Where a file goes: the sender's own profile, or a chat that they belong to. */
function targetOf(call: Call): string {
  mustTakeUploads(call);
  const [scope, id] = [call.text("scope"), call.text("id")];
  const isOwn = ["profile", "status", "watch"].includes(scope);
  if (!isOwn) chatOf(call, scope, id);
  return `${scope}:${id}`;
}

function keep({ desk, me }: Call, file: Omit<StoredBytes, "id" | "owner">): StoredFile {
  const stored = { ...file, id: desk.newId(), owner: me.id };
  desk.state.files.set(stored.id, stored);
  // A file for a profile becomes the account's picture at once. The version goes from nothing to
  // 1, then 2, and so on, which gives each picture an address of its own.
  if (file.target.startsWith("profile:")) me.picture = { file: stored.id, version: (me.picture?.version ?? 0) + 1 };
  return { id: stored.id, name: file.name, mime: file.mime, size: file.bytes.length };
}

function uploadOf({ desk, me }: Call, id: string): Upload {
  const upload = uploads(desk.state).get(id);
  // Somebody else's upload gets the same answer as one that doesn't exist.
  return upload?.owner === me.id ? upload : refuse(404, "انتهت جلسة الرفع.", "not-found");
}

/**
 * The indexes of the filled slots: with the first and third of three chunks in, this is [0, 2].
 */
const received = ({ chunks }: Upload) => chunks.flatMap((chunk, index) => (chunk ? [index] : []));

function session({ desk }: Call, upload: Upload): UploadSession {
  const { chunkSize } = desk.state.settings;
  return { uploadId: upload.id, chunkSize, total: upload.chunks.length, received: received(upload) };
}

export const endpoints: Endpoints = {
  "POST /upload": (call) => {
    const sha256 = call.headers["x-file-sha256"];
    const { body: bytes, headers } = call;
    if (bytes.length === 0) refuse(400, "الملف فارغ.", "empty");
    if (bytes.length > MAX_BYTES) refuse(413, "الملف كبير جداً.", "too-large");
    // The digest is optional here and checked only if the client sent one.
    if (sha256 && sha256 !== digestOf(bytes)) refuse(422, "وصل الملف ناقصاً. أعد المحاولة.", "bad-digest");
    // The name comes percent-encoded, because a header can't carry letters such as Arabic ones
    // directly.
    const name = decodeURIComponent(headers["x-file-name"] ?? "") || "file";
    // targetOf() runs while this argument is built, so its refusals come before anything is
    // stored.
    return keep(call, {
      name,
      mime: headers["content-type"] ?? "application/octet-stream",
      bytes,
      target: targetOf(call),
    });
  },

  "POST /upload-session start": (call) => {
    const { desk, me, text, number } = call;
    const { features, chunkSize } = desk.state.settings;
    if (!features.resumableUpload) refuse(404, "هذه الخدمة غير متاحة.", "not-found");
    if (number("size") > MAX_BYTES) refuse(413, "الملف كبير جداً.", "too-large");
    // Array.from fills the slots with real undefined values. An array with mere holes would fail
    // the `index in chunks` test when a chunk arrives.
    const upload: Upload = {
      id: desk.newId(),
      owner: me.id,
      target: targetOf(call),
      name: text("name"),
      mime: text("mime"),
      size: number("size"),
      sha256: text("sha256"),
      chunks: Array.from({ length: Math.ceil(number("size") / chunkSize) }),
    };
    uploads(desk.state).set(upload.id, upload);
    return session(call, upload);
  },

  "GET /upload-session": (call) => session(call, uploadOf(call, call.text("upload"))),

  "POST /upload-chunk": (call) => {
    const upload = uploadOf(call, call.text("upload"));
    const { chunkSize } = call.desk.state.settings;
    const index = call.number("idx");
    // Every chunk is full except perhaps the last. With 10 bytes and a chunk size of 4 there are
    // three slots, and index 2 must bring 10 - 2 * 4 = 2 bytes.
    const length = Math.min(chunkSize, upload.size - index * chunkSize);
    // `in` turns away indexes past the end as well as negative and fractional ones.
    if (!(index in upload.chunks) || call.body.length !== length) refuse(400, "جزء غير متوقع من الملف.", "bad-chunk");
    if (call.headers["x-chunk-sha256"] !== digestOf(call.body)) refuse(422, "وصل جزء تالف من الملف.", "bad-digest");
    // A chunk sent twice just replaces itself, so a client may repeat one when unsure.
    upload.chunks[index] = call.body;
    return { received: received(upload) };
  },

  "POST /upload-session complete": (call) => {
    const upload = uploadOf(call, call.text("uploadId"));
    const parts = upload.chunks.filter((chunk) => chunk !== undefined);
    // The upload stays in place here, so the client can send what's missing and complete it again.
    if (parts.length < upload.chunks.length) refuse(409, "ما زالت أجزاء من الملف ناقصة.", "incomplete");
    const bytes = new Uint8Array(Buffer.concat(parts));
    // Removed before the digest is checked: a file that proves damaged can't be mended chunk by
    // chunk and has to be started anew.
    uploads(call.desk.state).delete(upload.id);
    if (upload.sha256 !== digestOf(bytes)) refuse(422, "وصل الملف تالفاً. أعد رفعه.", "bad-digest");
    return keep(call, { name: upload.name, mime: upload.mime, bytes, target: upload.target });
  },

  "GET /file/*": ({ desk, me, rest }) => {
    const file = desk.state.files.get(rest);
    const chats = [...desk.state.chats.values()].filter(({ members }) => members.has(me.id));
    // Looks only through chats that the caller is in, so knowing a file's id isn't enough to get
    // it.
    const shown = chats.flatMap(({ messages }) => messages.filter(({ file_id }) => file_id === rest));
    const isShared = shown.some((message) => !hasDisappeared(message, desk.now()));
    const isMine = file?.owner === me.id || file?.isOpenTo?.(me.id, desk.now());
    // A status and a watch room's film will disappear, too. What stands in two messages stays as long as one of them.
    const stays = chats.some(({ group }) => group?.avatarId === rest) || shown.some(({ expires_at }) => !expires_at);
    // A file that doesn't exist and one the caller may not see get the same answer.
    if (!file || !(isMine || isShared || stays)) return refuse(404, "لم يعد الملف متاحاً.", "not-found");
    // Only lasting files get the week in the browser's cache; a copy of a disappearing one could
    // outlive its message.
    return new Bytes(file.bytes, file.mime, stays ? KEPT_A_WEEK : {});
  },
};

/**
 * These handlers use no `me`. Clear-Site-Data makes the browser drop what it has cached for this
 * origin, including files kept for a week; the inner quotes are part of the header's syntax.
 */
export const openEndpoints: OpenEndpoints = {
  "GET /goodbye": () => new Bytes("", "text/plain", { "clear-site-data": '"cache"' }),

  "GET /avatar/*": ({ desk, rest, text }) => {
    // The long caching is given only if the address carries `v`. Without it, the same address may
    // show another picture later.
    const file = desk.state.files.get(accountOf(desk.state, rest).picture?.file ?? "");
    // A new picture has another version in its address.
    return openPicture(file?.bytes, text("v") ? KEPT_A_WEEK : {}) ?? refuse(404, "لا صورة لهذا الحساب.", "not-found");
  },
};

export const sentences: Sentence[] = [
  ["الملف كبير جداً.", "The file is too large.", "Dosya çok büyük."],
  ["انتهت جلسة الرفع.", "The upload has expired.", "Yüklemenin süresi doldu."],
  ["جزء غير متوقع من الملف.", "An unexpected part of the file.", "Dosyanın beklenmeyen bir parçası."],
  ["رفع الملفات متوقف مؤقتاً.", "Uploads are stopped for now.", "Dosya yükleme şimdilik durduruldu."],
  ["لا صورة لهذا الحساب.", "This account has no photo.", "Bu hesabın fotoğrafı yok."],
  ["لم يعد الملف متاحاً.", "The file is no longer available.", "Dosya artık yok."],
  ["ما زالت أجزاء من الملف ناقصة.", "Parts of the file are still missing.", "Dosyanın bazı parçaları hâlâ eksik."],
  ["هذه الخدمة غير متاحة.", "This service isn't available.", "Bu hizmet kullanılamıyor."],
  ["وصل الملف تالفاً. أعد رفعه.", "The file arrived damaged. Upload it again.", "Dosya bozuk ulaştı. Yeniden yükle."],
  ["وصل الملف ناقصاً. أعد المحاولة.", "The file arrived incomplete. Try again.", "Dosya eksik ulaştı. Tekrar dene."],
  ["وصل جزء تالف من الملف.", "A part of the file arrived damaged.", "Dosyanın bir parçası bozuk ulaştı."],
];
