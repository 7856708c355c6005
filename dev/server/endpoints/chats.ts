/*
 * Answers the chat list, searches message texts and stores how an account arranges its chats.
 * Pins, archiving, mutes and folder ids sit on the account's member record inside a chat, so one
 * person's order leaves the others' alone. The names of folders sit apart, in a list per account,
 * and the two are linked by folder id. GET reads both sides, POST /chats writes the member record,
 * and the folder calls edit the list.
 */
import type { ChatSearchResult } from "../../../src/chat/list/search";
import type { ChatFolder, ChatSummary } from "../../../src/core/records";
import { searchText } from "../../../src/core/searchText";
import { type Call, type Endpoints, refuse, type Sentence } from "../call";
import { chatOf, chatsOf, describe, memberOf, sees, unreadBy } from "../chats";
import type { Town } from "../families";
import { accountOf } from "../people";
import { idOf } from "../seed/people";
import { DAY_MS } from "../spans";
import { type Account, type Chat, pairOf, records } from "../state";

const MAX_FOLDERS = 6;
const MAX_RESULTS = 50;
/**
 * The latest time in milliseconds that a JavaScript Date can hold, so it still makes a valid date,
 * which Infinity wouldn't.
 */
const MUTED_FOREVER = 8.64e15;

/**
 * Callers push to and splice the array they get here, so an account must get the same array each
 * time.
 */
const folders = records<Account, ChatFolder[]>(() => []);

/** Sara keeps order: one pinned chat, one muted, one put away, and two folders. */
export function seed({ state, now }: Town): void {
  const sara = accountOf(state, idOf("sara"));
  // If the chat or the membership is missing, this gives a throwaway object: the assignments below
  // then have no effect instead of throwing.
  const mine = (key: string) => state.chats.get(key)?.members.get(sara.id) ?? {};
  const withPerson = (username: string) => mine(`dm:${pairOf(sara.id, idOf(username))}`);
  folders(sara).push({ id: "folder-family", name: "العائلة" }, { id: "folder-work", name: "العمل" });
  Object.assign(withPerson("souad"), { pinnedAt: now - DAY_MS, folderId: "folder-family" });
  Object.assign(withPerson("maher"), { archivedAt: now - 5 * DAY_MS });
  Object.assign(mine("group:group-hara"), { mutedUntil: MUTED_FOREVER });
  Object.assign(mine("group:group-work"), { folderId: "folder-work" });
  Object.assign(mine("group:group-family"), { folderId: "folder-family" });
}

function summary({ desk, me }: Call, chat: Chat): ChatSummary | undefined {
  const { pinnedAt, archivedAt, mutedUntil, folderId } = memberOf(chat, me.id);
  // Takes the last visible message in array order, so messages must be stored oldest first.
  const last = chat.messages.filter(sees(desk.state, chat, me.id, desk.now())).at(-1);
  const isNewGroup = chat.group && !last;
  // A direct chat with nothing visible is left out unless it's pinned or in a folder; being
  // archived or muted doesn't keep it. A group without visible messages stays, dated by its
  // creation.
  if (!last && !isNewGroup && !pinnedAt && !folderId) return undefined;
  return {
    scope: chat.scope,
    id: chat.id,
    at: last?.created_at ?? chat.group?.createdAt ?? 0,
    ...(last ? describe(desk.state, last) : { text: "" }),
    mine: last?.sender === me.id,
    unread: unreadBy(desk.state, chat, me.id, desk.now()),
    pinnedAt,
    archivedAt,
    mutedUntil,
    folderId,
  };
}

function search({ desk, me }: Call, text: string): ChatSearchResult[] {
  const query = searchText(text);
  // Every text includes the empty string, so an empty query would match all messages.
  if (!query) return [];
  const found = chatsOf(desk.state, me.id, "dm", "group").flatMap((chat) =>
    chat.messages
      .filter(({ text, deleted_at }) => !deleted_at && searchText(text).includes(query))
      .filter(sees(desk.state, chat, me.id, desk.now()))
      .map(({ id, text, created_at }) => ({ id, scope: chat.scope, chatId: chat.id, text, at: created_at })),
  );
  // Sorted before the cut, so the 50 results are the newest across all chats, not the first ones
  // found.
  return found.sort((one, other) => other.at - one.at).slice(0, MAX_RESULTS);
}

const folderName = ({ text }: Call) => text("name").trim().slice(0, 20) || refuse(400, "اكتب اسم المجلد.");

export const endpoints: Endpoints = {
  "GET /chats": (call) => {
    const query = call.text("q").trim();
    // A single letter isn't searched for: the caller gets the ordinary list.
    if (query.length >= 2) return { results: search(call, query) };
    const chats = chatsOf(call.desk.state, call.me.id, "dm", "group").map((chat) => summary(call, chat));
    return { chats: chats.filter((chat) => chat !== undefined), folders: folders(call.me) };
  },

  "POST /chats": (call) => {
    const { desk, field } = call;
    const chat = chatOf(call);
    const member = memberOf(chat, call.me.id);
    // Each field is changed only if it came with the right type, so a request can set one and
    // leave the rest. False stores 0, which summary() reads as not pinned.
    if (typeof field("pinned") === "boolean") member.pinnedAt = field("pinned") ? desk.now() : 0;
    if (typeof field("archived") === "boolean") member.archivedAt = field("archived") ? desk.now() : 0;
    if (typeof field("mutedUntil") === "number") member.mutedUntil = call.number("mutedUntil");
    if (typeof field("folderId") === "string") member.folderId = call.text("folderId");
    desk.state.chats.set(`${chat.scope}:${chat.id}`, chat);
  },

  "POST /chats folder.create": (call) => {
    if (folders(call.me).length >= MAX_FOLDERS) refuse(409, "وصلت إلى الحد الأعلى للمجلدات.", "too-many");
    folders(call.me).push({ id: call.desk.newId(), name: folderName(call) });
  },
  "POST /chats folder.rename": (call) => {
    const folder = folders(call.me).find(({ id }) => id === call.text("id"));
    if (!folder) return refuse(404, "هذا المجلد غير موجود.", "not-found");
    folder.name = folderName(call);
  },
  "POST /chats folder.delete": ({ desk, me, text }) => {
    const index = folders(me).findIndex(({ id }) => id === text("id"));
    // Without this check an unknown id would give splice(-1, 1), which removes the last folder.
    if (index >= 0) folders(me).splice(index, 1);
    for (const chat of chatsOf(desk.state, me.id, "dm", "group")) {
      const member = memberOf(chat, me.id);
      // Chats point to their folder by id, so those in the deleted one must let go of it.
      if (member.folderId === text("id")) member.folderId = "";
    }
  },
};

/**
 * Arabic first, worded exactly as in the refuse() calls above, then English and Turkish. Change a
 * wording in both places.
 */
export const sentences: Sentence[] = [
  ["اكتب اسم المجلد.", "Enter the folder's name.", "Klasörün adını yaz."],
  ["هذا المجلد غير موجود.", "This folder doesn't exist.", "Böyle bir klasör yok."],
  ["وصلت إلى الحد الأعلى للمجلدات.", "You can't have more folders.", "Daha fazla klasör oluşturamazsın."],
];
