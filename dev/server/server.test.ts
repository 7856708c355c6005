/*
 * Tests messages and chunked uploads through the server's own endpoints, with a clock that `pass`
 * moves on. Each test asks as one or more seeded people and compares what the two sides of a chat
 * get to see. Many of them do several things in one moment on purpose, because paging, read marks
 * and deltas all depend on messages having distinct, rising times. `CHAT` and `READ` name the same
 * private chat for writing and for reading.
 */
import { createHash } from "node:crypto";
import { beforeEach, describe, expect, test } from "vitest";
import type { Message, MessagesAnswer } from "../../src/core/records";
import { openServer } from "./testServer";

const CHAT = { scope: "dm", scopeId: "user-ahmad~user-sara" };
const READ = `/messages?scope=dm&id=${CHAT.scopeId}`;

let { ask, pass, server } = openServer();
// Every test starts from a fresh server, so messages, settings and passed time don't leak from one
// into the next.
beforeEach(() => {
  ({ ask, pass, server } = openServer());
});

/**
 * The text doubles as the client id, so writing the same text twice as one person in this chat
 * gives back the first message. Tests that need several messages use different texts.
 */
const write = (who: string, text: string, clientId = text) =>
  ask<{ id: string }>(who, "/messages", { ...CHAT, text, clientId }).value.id;
const texts = (messages: Message[]) => messages.map(({ text }) => text);

describe("messages", () => {
  test("a repeated post is the same message, per chat and sender", () => {
    const first = write("sara", "مرحبا", "one");
    expect(write("sara", "مرحبا", "one")).toBe(first);
    expect(write("ahmad", "مرحبا", "one")).not.toBe(first);
    const elsewhere = { scope: "group", scopeId: "group-hara", text: "مرحبا", clientId: "one" };
    expect(ask<{ id: string }>("sara", "/messages", elsewhere).value.id).not.toBe(first);
    // The answer was lost, and the friendship ended before the next try.
    ask("ahmad", "/social", { action: "remove", target: "user-sara" });
    // The repeat has to be recognised before anything about the friendship can refuse it, or the
    // phone would show a sent message as failed.
    expect(write("sara", "مرحبا", "one")).toBe(first);
  });

  // The queries swap letters that people often write for each other, such as ه for ة and ا for أ,
  // so a match needs both sides folded to one form. Each path ends in `?` or `&` so that `q` can
  // follow it.
  test.each([
    ["/chats?", "نص ساعه وبوصل"],
    [`${READ}&`, "تكرم عينك، اربعة ساده"],
    ["/channels?", "اخبار المدينه"],
    ["/rooms?", "سهره عود وحكى"],
  ])("a search of %s finds %s, however it was written", (path, query) => {
    const answer = ask<Record<string, unknown[]>>("sara", `${path}q=${encodeURIComponent(query)}`).value;
    // Each endpoint names its list differently; the first one present is counted.
    expect((answer.results ?? answer.channels ?? answer.rooms)?.length).toBe(1);
  });

  test("nobody is notified of what they have read, nor of a muted chat", () => {
    const mute = (until: number) => ask("ahmad", "/chats", { ...CHAT, id: CHAT.scopeId, mutedUntil: until });
    // One millisecond back, so that a message written at this very moment still lies after it.
    const since = server.now() - 1;
    const news = () => {
      const { events } = ask<{ events: { text: string }[] }>("ahmad", `/activity?after=${since}`).value;
      return events.map(({ text }) => text);
    };
    write("sara", "أ");
    expect(news()).toEqual(["أ"]);
    // The read mark is set at the present moment and the next message follows without the clock
    // moving. It must still count as unread, so its time has to lie past the mark.
    ask("ahmad", "/messages", { ...CHAT, action: "read", timestamp: server.now() });
    write("sara", "ب");
    expect(news()).toEqual(["ب"]);
    mute(server.now() + 1000);
    expect(news()).toEqual([]);
    // The mute ends exactly when its time is reached. What comes next is news, but "ب" from before
    // isn't reported again.
    pass(1000);
    write("sara", "ج");
    expect(news()).toEqual(["ج"]);
  });

  test("messages of one moment have times of their own, in their order", () => {
    for (const text of ["أ", "ب", "ج"]) write("sara", text);
    const { messages } = ask<MessagesAnswer>("ahmad", READ).value;
    expect(texts(messages.slice(-3))).toEqual(["أ", "ب", "ج"]);
    // As many different times as messages: two with the same time would make a cursor such as
    // `afterCreated` skip or repeat one.
    expect(new Set(messages.map(({ created_at }) => created_at)).size).toBe(messages.length);
  });

  test("a delta brings what is new, changed, hidden and deleted, and nothing else", () => {
    const [edited = "", hidden = "", deleted = ""] = ["أ", "ب", "ج"].map((text) => write("sara", text));
    pass(1000);
    const page = ask<MessagesAnswer>("ahmad", READ).value;
    // A delta needs two marks: the newest message's time finds what was added, and the server's
    // time finds what happened to older messages.
    const newest = page.messages.at(-1)?.created_at;
    const delta = () =>
      ask<MessagesAnswer>("ahmad", `${READ}&sync=1&afterCreated=${newest}&since=${page.serverTime}`).value;
    expect(delta()).toMatchObject({ sync: true, messages: [], changes: [] });

    // All in the same millisecond as the page's answer.
    ask("sara", "/messages", { ...CHAT, action: "edit", id: edited, text: "أ!" });
    ask("ahmad", "/messages", { ...CHAT, action: "hide", id: hidden });
    ask("sara", "/messages", { ...CHAT, action: "delete", id: deleted });
    write("sara", "د");
    const news = delta();
    // The edited message lies before the cursor and comes because it changed. The deleted one
    // comes with its text emptied, and the hidden one is missing here and appears just among the
    // changes.
    expect(texts(news.messages)).toEqual(["أ!", "", "د"]);
    expect(news.changes).toEqual([
      { id: hidden, kind: "hide" },
      { id: deleted, kind: "delete" },
    ]);
    // Hiding was ahmad's own act, so sara still has the message.
    expect(texts(ask<MessagesAnswer>("sara", READ).value.messages)).toContain("ب");
  });

  test("a delta that would be longer than a page is answered with a page", () => {
    const { messages, serverTime } = ask<MessagesAnswer>("ahmad", READ).value;
    // A page holds 100, so 101 new messages are one too many for a delta.
    for (let index = 0; index < 101; index++) write("sara", `${index}`);
    const since = `&sync=1&afterCreated=${messages.at(-1)?.created_at}&since=${serverTime}`;
    const answer = ask<MessagesAnswer>("ahmad", READ + since).value;
    expect(answer).toMatchObject({ hasMore: true });
    // Without `sync` the phone can tell that this is a page to start from and not an addition to
    // what it has.
    expect(answer.sync).toBeUndefined();
    expect(answer.messages).toHaveLength(100);
    const first = answer.messages[0];
    // The page holds "1" to "100", so the one before its first message must be "0". Time and id
    // together mark the place, and the rest of the chat fits into one more page.
    const older = ask<MessagesAnswer>("ahmad", `${READ}&before=${first?.created_at}&beforeId=${first?.id}`).value;
    expect(older.messages.at(-1)?.text).toBe("0");
    expect(older.hasMore).toBe(false);
  });

  test("a cleared chat is empty for one side, and what comes in the same moment still arrives", () => {
    ask("sara", "/messages", { ...CHAT, action: "clear" });
    write("ahmad", "بعد المسح");
    // The clearing and the new message share a moment, so the message's time must come out later
    // than the clearing.
    expect(texts(ask<MessagesAnswer>("sara", READ).value.messages)).toEqual(["بعد المسح"]);
    expect(ask<MessagesAnswer>("ahmad", READ).value.messages.length).toBeGreaterThan(10);
  });

  test("what has disappeared opens no more, and is neither passed on nor answered", () => {
    // The timer is set before the message is written, as it applies to what is sent from then on.
    ask("sara", "/messages", { ...CHAT, action: "disappear", seconds: 60 });
    const { scope, scopeId } = CHAT;
    const fileId = ask<{ id: string }>("sara", `/upload?scope=${scope}&id=${scopeId}`, new Uint8Array([1])).value.id;
    const { id } = ask<{ id: string }>("sara", "/messages", { ...CHAT, fileId }).value;
    const tries = () => [
      ask("ahmad", `/file/${fileId}`).status,
      ask("ahmad", "/messages", { ...CHAT, action: "forward", sourceId: id }).status,
      ask("ahmad", "/messages", { ...CHAT, action: "react", id, emoji: "👍" }).status,
    ];
    // The same three calls succeed first, which shows that the later 404s come from the time that
    // passed and not from a wrong request.
    expect(tries()).toEqual([200, 200, 200]);
    pass(61_000);
    expect(tries()).toEqual([404, 404, 404]);
  });

  test("an answer that stays no longer quotes what has disappeared, also where a phone has it already", () => {
    ask("sara", "/messages", { ...CHAT, action: "disappear", seconds: 60 });
    const replyTo = write("sara", "الرمز 4821");
    // Switched off again so that the answer stays while the message it quotes keeps its 60
    // seconds.
    ask("sara", "/messages", { ...CHAT, action: "disappear", seconds: 0 });
    ask("ahmad", "/messages", { ...CHAT, text: "حفظته", replyTo });
    pass(1000);
    const { messages, serverTime } = ask<MessagesAnswer>("ahmad", READ).value;
    expect(messages.at(-1)?.reply_text).toBe("الرمز 4821");
    const since = `&sync=1&afterCreated=${messages.at(-1)?.created_at}&since=${serverTime}`;
    const news = () => ask<MessagesAnswer>("ahmad", READ + since).value.messages;
    expect(news()).toEqual([]);
    pass(61_000);
    // Nobody touched the answer itself. It comes again with the same `since` because the loss of
    // its quote counts as a change, and a phone that holds the old copy would otherwise go on
    // showing the code.
    expect(news()).toMatchObject([{ text: "حفظته", reply_text: "", reply_deleted: 1 }]);
  });

  test("a phone may keep the file of a message that stays, and none that will disappear", () => {
    const { scope, scopeId } = CHAT;
    const fileId = ask<{ id: string }>("sara", `/upload?scope=${scope}&id=${scopeId}`, new Uint8Array([1])).value.id;
    const kept = () => /max-age/.test(ask("ahmad", `/file/${fileId}`).headers["cache-control"] ?? "");
    ask("sara", "/messages", { ...CHAT, action: "disappear", seconds: 60 });
    ask("sara", "/messages", { ...CHAT, fileId });
    expect(kept()).toBe(false);
    ask("sara", "/messages", { ...CHAT, action: "disappear", seconds: 0 });
    // The same file is now in two messages, and one that stays is enough to let a phone keep it.
    ask("sara", "/messages", { ...CHAT, fileId });
    expect(kept()).toBe(true);
  });

  test("nobody reads or writes in the chats of others", () => {
    expect(ask("layla", READ).status).toBe(403);
    // Being named in the chat's id isn't enough to write there.
    expect(ask("rana_q", "/messages", { scope: "dm", scopeId: "user-rana_q~user-yazan", text: "؟" }).status).toBe(403);
  });
});

describe("uploads in chunks", () => {
  // The pattern repeats every 251 bytes, which doesn't divide the chunk size, so the first two
  // chunks differ. With a period of 256 they would be equal, and the swapped digest below would be
  // accepted.
  const file = new Uint8Array(600_000).map((_, index) => index % 251);
  const digest = (bytes: Uint8Array) => createHash("sha256").update(bytes).digest("hex");

  test("chunks are checked, missing ones refuse the end, and the whole comes out as it went in", () => {
    const { scope, scopeId: id } = CHAT;
    const about = { scope, id, name: "a.bin", mime: "application/octet-stream", size: file.length };
    const start = { action: "start", ...about, sha256: digest(file) };
    const session = ask<{ uploadId: string; chunkSize: number; total: number }>("sara", "/upload-session", start).value;
    const { uploadId, chunkSize, total } = session;
    // Chunks of 262,144 bytes: two full ones and a last one of 75,712.
    expect(total).toBe(3);
    const chunk = (index: number) => file.slice(index * chunkSize, (index + 1) * chunkSize);
    const send = (index: number, sha256 = digest(chunk(index))) =>
      ask("sara", `/upload-chunk?upload=${uploadId}&idx=${index}`, chunk(index), { "x-chunk-sha256": sha256 });
    const complete = () => ask<{ id: string }>("sara", "/upload-session", { action: "complete", uploadId });

    // Chunks may come in any order; the last goes first here.
    expect(send(2).value).toEqual({ received: [2] });
    expect(send(0, digest(chunk(1))).status).toBe(422);
    // The chunk with the wrong digest wasn't kept, so 0 and 1 are both still missing.
    expect(complete().status).toBe(409);
    send(0);
    send(1);
    const { id: fileId } = complete().value;
    // If the file isn't found, the shortened copy makes the digests differ and the test fails.
    expect(digest(server.state.files.get(fileId)?.bytes ?? file.slice(1))).toBe(digest(file));
    expect(ask("ahmad", `/upload-session?upload=${uploadId}`).status).toBe(404);
  });
});
