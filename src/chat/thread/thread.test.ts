/*
 * Drives a chat thread from outside, against a pretended phone and server: a test opens the chat,
 * acts on it, and reads the outcome from the view or from what the server was asked. `pass(0)`
 * lets answers that are ready arrive, a larger number moves the clock on as well, and an
 * expectation without a `pass` before it checks what must hold at once. Planned answers have to
 * stand in `next` before the step that asks for them. `asked()` empties the record, so its place
 * decides what the next check counts. A second `start()` is a restart of the app on the same
 * phone.
 */
import { describe, expect, it, vi } from "vitest";
import { LONGEST_MESSAGE, type Message } from "../../core/records";
import { OUTBOX_KEY } from "../send/outbox";
import { createWorld, cutOff, heldAnswer, refusal } from "./testWorld";

describe("an open chat", () => {
  it("tells how far its reader is, and no further", async () => {
    const { start, pass, push, write, requests, asked } = createWorld();
    const { texts, get, actions } = start().open();
    await pass(0);
    expect(texts()).toEqual(["0", "1", "2"]);
    // This empties `requests` as well, so the checks below count from the push on.
    expect(asked()).toEqual(["page", "delivered", "read"]);

    // With 900 below, the reader is no longer at the end: the next message is told as delivered,
    // but not as read.
    actions.scrolled({ above: 0, below: 900 });
    const { created_at } = write("ali", "3");
    push();
    await pass(0);
    expect(get()).toMatchObject({ newBelow: true, atBottom: false });
    expect(requests).toMatchObject([{ kind: "page" }, { kind: "delivered", timestamp: created_at }]);
    actions.sawBottom();
    await pass(0);
    // Skips the page and the delivery checked above; the one thing left is the read, up to the
    // time of the newest message.
    expect(requests.slice(2)).toMatchObject([{ kind: "read", timestamp: created_at }]);
  });

  it("draws its rows anew when their person comes back to it in another time zone", async () => {
    const { start, pass, show } = createWorld();
    const { get } = start().open();
    await pass(0);
    const [before] = get().rows;
    // Two zones, so that at least one switch is a real change wherever the tests run.
    for (const zone of ["Asia/Damascus", "America/New_York"]) {
      vi.stubEnv("TZ", zone);
      show(false);
      show(true);
      await pass(0);
    }
    // Comes before the check, so that a failure there doesn't leave the zone set for later tests.
    vi.unstubAllEnvs();
    // `toBe` compares the object itself: a row that was merely kept would be the same one, though
    // its text hasn't changed.
    expect(get().rows[0]).not.toBe(before);
  });

  it("keeps the stars that another page has given meanwhile", async () => {
    const { start, pass } = createWorld();
    // Both are opened before either gives a star, so neither has read the other's. If the second
    // saved just its own list, m0 would be lost.
    const pages = [start().open(), start().open()] as const;
    await pass(0);
    for (const [index, { get, actions }] of pages.entries())
      actions.toggleStars(
        get()
          .rows.slice(index, index + 1)
          .map(({ message }) => message),
      );
    // Needs no `pass`: a thread reads its stars from storage when it is made.
    expect(start().open().get().stars).toEqual(["m0", "m1"]);
  });

  it("tells nothing as read that comes behind something else, until it lies open again", async () => {
    const { start, pass, push, write, asked } = createWorld();
    const { setCovered } = start().open();
    await pass(0);
    asked();
    setCovered(true);
    write("ali", "3");
    push();
    await pass(0);
    // The covered chat still asks and tells the delivery; just the read is held back.
    expect(asked()).toEqual(["page", "delivered"]);
    setCovered(false);
    await pass(0);
    // No page is asked for here: uncovering the chat tells the read by itself.
    expect(asked()).toEqual(["read"]);
  });

  it("tells nothing as read that comes while its person is away, until they are back", async () => {
    const { start, pass, push, write, asked, show } = createWorld();
    start().open();
    // An hour without a key or a touch makes the person count as away, though the page is visible
    // the whole time.
    await pass(3_600_000);
    asked();
    write("ali", "3");
    push();
    await pass(0);
    expect(asked()).toEqual(["page", "delivered"]);
    show(true);
    await pass(0);
    // Coming back also asks for news, so the read isn't the one thing in the list.
    expect(asked()).toContain("read");
  });

  it("doesn't ask at each key and scroll while the server hears nothing, and tells what was read once it answers", async () => {
    const { start, pass, device, next, asked } = createWorld();
    let press = () => {};
    // Must be in place before the chat opens, since that is when the thread hands over its
    // listener.
    device.page.onActivity = (run) => {
      press = run;
      return () => {};
    };
    next.set("read", [cutOff()]);
    const { actions } = start().open();
    await pass(0);
    expect(asked()).toEqual(["page", "delivered", "read"]);
    // Both would tell the read again if the failure weren't remembered; the list below has to stay
    // empty.
    press();
    actions.sawBottom();
    await pass(0);
    expect(asked()).toEqual([]);
    // Any answer from the server releases what was held back, without a key or a scroll.
    device.events.emit("server-answered");
    await pass(0);
    expect(asked()).toEqual(["read"]);
  });

  it("tells what was read once more when its person leaves before the server has answered again", async () => {
    const { start, pass, next, asked } = createWorld();
    next.set("read", [cutOff()]);
    const { close } = start().open();
    await pass(0);
    asked();
    // Closing is the last chance to tell it, so the held-back read goes out without waiting for
    // the server to be heard again.
    close();
    await pass(0);
    expect(asked()).toEqual(["read"]);
  });

  it("tells as read what its person sees, also when the clock is set right meanwhile", async () => {
    const { start, pass, device, asked } = createWorld();
    const { now } = device.clock;
    start().open();
    // Leaps an hour between the opening and the first answer. The activity noted at the opening
    // then looks an hour old, and still the person must not count as away. `now` was taken out
    // beforehand, or this function would call itself without end.
    device.clock.now = () => now() + 3_600_000;
    await pass(0);
    expect(asked()).toContain("read");
  });

  it("marks nothing that was read on another device", async () => {
    const { start, pass, page, next, asked, messages } = createWorld();
    const read = messages[2]?.created_at ?? 0;
    // The own receipt reaches the newest message, so there is nothing to tell. It covers the
    // delivery too, although `delivered_at` is 0.
    const receipts = [{ user_id: "me", delivered_at: 0, read_at: read }];
    next.set("page", [Response.json({ ...page(), receipts })]);
    start().open();
    await pass(0);
    expect(asked()).toEqual(["page"]);
  });

  it("tells a delivery again after a failure, which it shows until then", async () => {
    const { start, pass, next, asked, push } = createWorld();
    next.set("delivered", [refusal(500, "الخدمة متوقفة")]);
    const { get } = start().open();
    await pass(0);
    expect(get().error).toBe("الخدمة متوقفة");
    push();
    await pass(0);
    // After the refused delivery no read follows; the next page brings both, in their order.
    expect(asked()).toEqual(["page", "delivered", "page", "delivered", "read"]);
    expect(get().error).toBe("");
  });

  it("tells that new messages will disappear, whoever has chosen it", async () => {
    const { start, pass, push, next, page } = createWorld();
    const { get } = start().open();
    await pass(0);
    // Planned anew in each turn, because a planned answer serves once and the server's own page
    // has no `disappear`.
    const timed = () => next.set("page", [Response.json({ ...page(), disappear: 3_600 })]);
    const told: string[] = [];
    for (let turn = 0; turn < 2; turn++) {
      timed();
      push();
      await pass(0);
      told.push(get().notice);
      // Longer than the 4,200 ms that a notice lasts. The first one is gone before the second page
      // comes, so the empty text in the second turn means that the same duration isn't told twice.
      await pass(5_000);
    }
    expect(told).toEqual(["ستختفي الرسائل الجديدة تلقائياً بعد المدة المحددة.", ""]);
  });

  it("misses no message that comes while an answer is under way", async () => {
    const { start, pass, push, write, next, page } = createWorld();
    const slow = heldAnswer();
    next.set("page", [slow.answer]);
    const { texts } = start().open();
    await pass(0);
    // Taken before "3" is written, so this answer can't hold it.
    const early = structuredClone(page());
    write("ali", "3");
    // Falls while the first question is under way. Its answer is older than the message, so a
    // further question has to follow it.
    push();
    slow.give(early);
    await pass(0);
    expect(texts()).toEqual(["0", "1", "2", "3"]);
  });

  it("shows only the newest answer, but loses no change that an older one told", async () => {
    // Three messages fill the page of three: the fourth pushes m0 out of it.
    const { start, pass, push, next, page } = createWorld(3, 3);
    const { texts, say, actions } = start().open();
    await pass(0);
    const slow = heldAnswer();
    next.set("page", [slow.answer]);
    push();
    await pass(0);
    say("3");
    actions.scrolled({ above: 0, below: 900 });
    await pass(0);
    // This answer belongs to a question older than the one that brought "3". Its empty list must
    // not clear the rows, but the hiding of m0 is told here and nowhere else.
    slow.give({ ...page(), messages: [], changes: [{ id: "m0", kind: "hide" }] });
    await pass(0);
    expect(texts()).toEqual(["0", "1", "2", "3"]);
    push();
    await pass(0);
    // m0 had already slid out of the page and still stood in the list, so its absence there
    // doesn't remove it. It goes because the late answer's change was remembered.
    expect(texts()).toEqual(["1", "2", "3"]);
  });

  it("asks ever more slowly, and not at all while nobody looks", async () => {
    // An empty chat has nothing to deliver or to read, so the counts below are of pages alone.
    const { start, pass, show, asked } = createWorld(0);
    const { close } = start().open();
    await pass(40_000);
    expect(asked()).toHaveLength(3);
    show(false);
    await pass(60_000);
    expect(asked()).toEqual([]);
    show(true);
    await pass(0);
    expect(asked()).toEqual(["page"]);
    // From here neither time nor a change of visibility may ask anything: closing stops the poll
    // and takes back the listeners.
    close();
    show(false);
    show(true);
    await pass(60_000);
    expect(asked()).toEqual([]);
  });

  it("opens with what the phone has kept, and says why there is no more", async () => {
    const { start, pass, phone, next, device, messages } = createWorld();
    const disappears = device.clock.now() + 60_000;
    // Expires a minute from now. The time of 1 keeps it ahead of the other two, which have the
    // clock's.
    messages[0] = { id: "m0", created_at: 1, text: "0", expires_at: disappears };
    // This first visit is what puts the list on the phone.
    start().open();
    await pass(0);
    next.set("page", [refusal(500, "متوقف")]);
    const second = start().open();
    await pass(0);
    expect([second.texts(), second.get().error]).toEqual([["0", "1", "2"], "متوقف"]);
    // From here on the server can tell nothing, so m0 has to go by the phone's own clock.
    phone.serve = cutOff;
    await pass(60_000);
    expect(second.texts()).toEqual(["1", "2"]);
    const third = start().open();
    await pass(0);
    expect(third.texts()).toEqual(["1", "2"]);
    // No network shows as `offline` without an error text; the refusal above was an answer, and
    // its words were shown.
    expect(third.get()).toMatchObject({ offline: true, error: "", list: "rows" });
  });

  it("has a face for a chat that can't be loaded, and one for an empty chat", async () => {
    const { start, pass, next, messages } = createWorld(0);
    next.set("page", [refusal(500)]);
    const { get, actions } = start().open();
    // Nothing is kept on the phone yet, so there are no rows to show before the first answer.
    expect(get().list).toBe("loading");
    await pass(0);
    expect(get().list).toBe("failed");
    // The planned refusal is used up, so this question gets the real, empty page.
    actions.refreshThread();
    await pass(0);
    expect([get().list, messages]).toEqual(["empty", []]);
  });

  it("is empty at once when it was cleared, on the phone as well", async () => {
    const { start, pass, device, messages, phone } = createWorld();
    const { texts } = start().open();
    await pass(0);
    // Emptied on the server as well, or the refresh after the event would bring the messages back.
    messages.length = 0;
    device.events.emit("chat-cleared", "dm:ali~me");
    expect(texts()).toEqual([]);
    await pass(0);
    // With the network cut, the next run can show just what the phone has kept, and that must be
    // nothing.
    phone.serve = cutOff;
    const again = start().open();
    await pass(0);
    expect(again.texts()).toEqual([]);
  });
});

describe("an own message", () => {
  it("stands in the list at once, and stays the same row when the server has it", async () => {
    const { start, pass, next } = createWorld(1);
    const { get, say, texts } = start().open();
    await pass(0);
    const slow = heldAnswer();
    next.set("send", [slow.answer]);
    // The spaces around the text are dropped before it becomes a row, as the check below shows.
    say(" مرحبا ");
    expect(get().composer.draft).toBe("");
    const [first, sending] = get().rows;
    expect(sending?.message).toMatchObject({ text: "مرحبا", phase: "sending" });
    // The list asked for after the sending never comes, so the id m9 can have come from the answer
    // to "send" alone.
    next.set("page", [heldAnswer().answer]);
    slow.give({ id: "m9" });
    await pass(0);
    expect(get().rows[1]).toMatchObject({ key: sending?.key, message: { id: "m9", phase: "sent" } });
    // The same object, not an equal one: a change to the second row must not draw the first anew.
    expect(get().rows[0]).toBe(first);
    expect(texts()).toEqual(["0", "مرحبا"]);
  });

  it("that says the same as the last one before the chat was opened again isn't taken for it", async () => {
    const { start, pass, next, write } = createWorld(0);
    write("me", "وينك؟");
    const { say, texts } = start().open();
    await pass(0);
    // The new message stays on its way, so nothing but its text could link it to the equal one
    // that was there before. Both have to stand.
    next.set("send", [heldAnswer().answer]);
    say("وينك؟");
    expect(texts()).toEqual(["وينك؟", "وينك؟"]);
  });

  it("stands in the list while that loads, though an equal older one comes with it", async () => {
    const { start, pass, next, page, write } = createWorld(0);
    write("me", "وينك؟");
    // Puts a minute between the old message and the equal one written below.
    await pass(60_000);
    const [first, sent] = [heldAnswer(), heldAnswer()];
    next.set("page", [first.answer]);
    next.set("send", [sent.answer]);
    const { say, texts } = start().open();
    // The list is asked for before the message is written, so the page given below holds the old
    // one alone.
    await pass(0);
    say("وينك؟");
    await pass(0);
    first.give(page());
    await pass(0);
    expect(texts()).toEqual(["وينك؟", "وينك؟"]);
  });

  it("stands there once when it has overtaken the question for the list", async () => {
    const { start, pass, next, page, push, write } = createWorld(1);
    const { say, texts } = start().open();
    await pass(0);
    const [asked, sent] = [heldAnswer(), heldAnswer()];
    next.set("page", [asked.answer]);
    next.set("send", [sent.answer]);
    push();
    await pass(0);
    say("هلا");
    await pass(0);
    // The server has the message before it answers the older question, so the page already holds
    // it while the answer to "send" is still out. Without a match by what it says, it would stand
    // there twice.
    write("me", "هلا");
    asked.give(page());
    await pass(0);
    expect(texts()).toEqual(["0", "هلا"]);
  });

  it("stays the same row from its first moment, however late the answer to it comes", async () => {
    const { start, pass, next, push, write } = createWorld(1);
    const { say, get } = start().open();
    await pass(0);
    const sent = heldAnswer();
    next.set("send", [sent.answer]);
    say("هلا");
    // The key from the first moment, before the server knows of the message.
    const key = get().rows[1]?.key;
    await pass(0);
    const { id } = write("me", "هلا");
    // The list brings the message first and the answer to "send" comes later with the same id;
    // neither may change the key, or the row would be taken for a new one.
    push();
    await pass(0);
    expect(get().rows.slice(1)).toMatchObject([{ key, message: { id } }]);
    sent.give({ id });
    await pass(0);
    expect(get().rows.slice(1)).toMatchObject([{ key, message: { id } }]);
  });

  it("that met no network goes out when there is one, in the next run without its chat", async () => {
    const { start, pass, phone, findNetwork, messages } = createWorld(0);
    const { serve } = phone;
    const { say, get } = start().open();
    phone.serve = cutOff;
    say("أولى");
    await pass(60_000);
    expect(get().rows[0]?.message).toMatchObject({ phase: "failed" });
    phone.serve = serve;
    // `phone.serve` alone tells the app nothing; this is the signal that starts the waiting
    // message.
    findNetwork();
    await pass(0);
    phone.serve = cutOff;
    say("ثانية");
    await pass(0);
    phone.serve = serve;
    // No chat is opened in this run: knowing who is signed in is enough to send what waits.
    start().storage.setSessionIdentity("me");
    await pass(0);
    // Each stands there once and in the order of writing, so no retry has doubled one.
    expect(messages.map(({ text }) => text)).toEqual(["أولى", "ثانية"]);
  });

  it("that the server refuses says so until its writer takes it back, and doesn't leave by itself after a restart", async () => {
    const { start, pass, next, messages } = createWorld(0);
    // Planned once: a second attempt would succeed and show in `messages`, which must stay empty
    // after the restart.
    next.set("send", [refusal(403, "لا يمكنك الكتابة هنا.")]);
    const { say, get, bubble } = start().open();
    say("لا");
    await pass(0);
    const refused = get().rows[0]?.message;
    const reason = { phase: "failed", error: "لا يمكنك الكتابة هنا." };
    expect(refused).toMatchObject(reason);
    const { get: later } = start().open({ closed: true });
    await pass(0);
    expect([later().rows[0]?.message, messages]).toMatchObject([reason, []]);
    // Taking back a refused text returns it to the composer, from which it can be sent again.
    if (refused) bubble.cancel(refused);
    expect(get()).toMatchObject({ list: "empty", composer: { draft: "لا" } });
  });

  it("leaves though its chat is read-only by now: the server says whether it may, and nothing waits for a later time", async () => {
    const { start, pass, phone, messages, next } = createWorld(0);
    const { serve } = phone;
    phone.serve = cutOff;
    const first = start().open();
    first.say("انتظار");
    await pass(0);
    phone.serve = serve;
    // Meant for the message that waits from the first run. If "ممنوع" were sent too, the server
    // would take it and it would show in `messages`.
    next.set("send", [refusal(403)]);
    const { get, setRights, say } = start().open({ closed: true });
    say("ممنوع");
    await pass(0);
    // Opening the chat to writing lets nothing go out afterwards: the refused message is `final`,
    // and the one typed while it was closed was never put in line.
    setRights({ closed: false });
    await pass(500);
    expect([get().rows, messages]).toMatchObject([[{ message: { text: "انتظار", phase: "failed", final: true } }], []]);
  });

  it("never goes out in the name of who signs in next, and waits for its writer", async () => {
    const { start, pass, phone, requests, keep } = createWorld(0);
    const { serve } = phone;
    phone.serve = cutOff;
    const app = start();
    app.open().say("سر");
    await pass(500);
    await app.storage.endSession();
    const signedOut = app.storage.wipeLocalSession();
    phone.user = "other";
    phone.serve = serve;
    // A minute with a network, but with another person on the phone: a sending that looked at the
    // connection alone would go out here.
    await pass(60_000);
    await signedOut;
    app.open({}, "other");
    await pass(60_000);
    expect(requests.filter(({ kind }) => kind === "send")).toEqual([]);
    // Signing out leaves the message on the phone for its writer; it isn't thrown away.
    expect(keep.get(OUTBOX_KEY)).toContain("سر");
    phone.user = "me";
    app.open();
    await pass(0);
    // `as` is noted by the server at the moment of asking, so it proves who was signed in when the
    // message left.
    expect(requests.filter(({ kind }) => kind === "send")).toMatchObject([{ text: "سر", as: "me" }]);
  });

  it("that is half-written waits in its chat until it is sent or emptied, and for nobody else", async () => {
    const { start, write } = createWorld(0);
    // A new run for each look, so the draft can come from nowhere but what the phone keeps.
    const draft = (me?: string) => start().open({}, me).get().composer.draft;
    const { open, hasUnsent } = start();
    const { actions, say } = open();
    actions.type("شو رأيك", 3);
    actions.startEdit(write("me", "قديم"));
    // An edit that was begun but not changed doesn't take the place of the draft.
    expect(draft()).toBe("شو رأيك");
    const me = { id: "me", name: "me" };
    // The same person in another chat: a draft belongs to one chat as well as to one person.
    expect(start().openThread({ scope: "dm", scopeId: "omar~me", me }).get().composer.draft).toBe("");
    expect(await hasUnsent()).toBe(true);
    actions.cancelEdit();
    say("شو رأيك؟");
    expect(draft()).toBe("");
    expect(await hasUnsent()).toBe(false);
    actions.type("سر", 2);
    expect(draft("other")).toBe("");
  });

  it("that is half-written waits on a full phone, too, for as long as the person is in", async () => {
    const { start, device, keep } = createWorld(0);
    const { open, hasUnsent } = start();
    const { actions } = open();
    actions.type("شو", 2);
    const { setItem } = device.storage;
    // Throws as a browser does when its storage is full.
    device.storage.setItem = () => {
      throw new DOMException("full", "QuotaExceededError");
    };
    actions.type("شو رأيك", 7);
    // The phone still holds the shorter "شو"; the newer text, which could just be remembered, has
    // to win over it.
    expect(open().get().composer.draft).toBe("شو رأيك");
    // Now nothing is left on the phone, so `hasUnsent` can be answered from memory alone.
    keep.clear();
    expect(await hasUnsent()).toBe(true);
    // Another person in the same run: what was remembered for the first doesn't count for them.
    open({}, "other");
    expect(await hasUnsent()).toBe(false);
    actions.type("سر", 2);
    device.storage.setItem = setItem;
    actions.type("سرّ", 3);
    // Once there is room the text is written to the phone again, which the second value proves;
    // the first could have come from memory.
    expect([open().get().composer.draft, [...keep.values()].join()]).toEqual(["سرّ", expect.stringContaining("سرّ")]);
  });

  it("that is half-written still answers what it answered, after an edit and in the next run", async () => {
    const { start, pass, write, keep, requests, messages, push } = createWorld(0);
    const [asked, own] = [write("ali", "وينك؟"), write("me", "قديم")];
    const { actions } = start().open();
    actions.replyTo(asked);
    actions.type("بالبيت", 6);
    // Puts an edit over the answer being written; the next run must find the text and what it
    // answers, not the edit.
    actions.startEdit(own);
    const { get, actions: later } = start().open();
    expect(get().composer).toMatchObject({ draft: "بالبيت", purpose: { replyTo: { name: "ali" } } });
    await pass(0);
    // Once the rows are loaded, the text of the answered message is there as well as the name.
    expect(get().composer.purpose).toMatchObject({ replyTo: { id: asked.id, text: "وينك؟" } });
    later.sendFromComposer();
    await pass(0);
    const sent = requests.filter(({ kind }) => kind === "send");
    expect(sent).toMatchObject([{ text: "بالبيت", replyTo: asked.id }]);
    // Sending leaves no draft behind, neither the text nor what it answered.
    expect([...keep.keys()].filter((key) => key.includes("draft"))).toEqual([]);
    later.replyTo(asked);
    // The server's deleted form: no text and a `deleted_at`. A message that is gone can't be
    // answered, so the purpose falls back to writing.
    messages[0] = { ...asked, text: "", deleted_at: 1 };
    push();
    await pass(0);
    expect(get().composer.purpose).toEqual({ kind: "write" });
    // As an earlier version kept it.
    keep.set("zorva.own.draft:me:dm:ali~me", JSON.stringify("مسودة"));
    // A bare string is taken as the text alone, with nothing that it edits or answers.
    expect(start().open().get().composer).toMatchObject({ draft: "مسودة", purpose: { kind: "write" } });
  });
});

describe("a message's change", () => {
  it("by an edit that was begun waits in its chat, with what was being written before it", async () => {
    const { start, pass, write, next, messages } = createWorld(0);
    const own = write("me", "قديم");
    const { actions, close } = start().open();
    actions.type("مسودة", 5);
    actions.startEdit(own);
    actions.type("جديد", 4);
    close();
    const later = start().open();
    // The edit's new text stands in the composer, while the message in `purpose` keeps its old one
    // to compare with.
    expect(later.get().composer).toMatchObject({ draft: "جديد", purpose: { kind: "edit", message: { text: "قديم" } } });

    // It fails when the chat is closed, and a newer one is written there.
    let fail = () => {};
    // The promise runs its function at once, so `fail` is ready before the edit is sent. The
    // answer then waits until `fail()` is called.
    next.set("edit", [new Promise((resolve) => (fail = () => resolve(refusal(409))))]);
    later.actions.sendFromComposer();
    later.close();
    const newest = start().open();
    // The edit was sent but not answered, so a run that begins meanwhile still has it.
    expect(newest.get().composer.draft).toBe("جديد");
    newest.actions.type("أحدث", 4);
    // The failure reaches a thread that is closed. It must not save its older text over "أحدث",
    // which is why a closed thread writes no draft.
    fail();
    await pass(0);
    newest.close();
    const last = start().open();
    expect(last.get().composer.draft).toBe("أحدث");

    // It arrives when the chat is closed.
    last.actions.sendFromComposer();
    last.close();
    // The server of these tests answers an edit without changing the message, so the change is
    // made by hand.
    messages[0] = { ...own, text: "أحدث" };
    const { get } = start().open();
    await pass(0);
    // The list shows the edited text, so the edit counts as arrived, and the draft from before it
    // comes back.
    expect(get().composer).toMatchObject({ draft: "مسودة", purpose: { kind: "write" } });
  });

  it("by an edit says when its text is cut, as a new message does", () => {
    const { start, write } = createWorld(0);
    const { actions, get } = start().open();
    const fill = (length: number) => actions.type("a".repeat(length), length);
    // One below the limit is silent, the limit itself is told: with a field that cuts there, a
    // full text can't be told from a cut one.
    fill(LONGEST_MESSAGE - 1);
    expect(get().notice).toBe("");
    fill(LONGEST_MESSAGE);
    const { notice } = get();
    expect(notice).toContain("يُقصّ");
    actions.toggleStars([]);
    actions.startEdit(write("me", "قديم"));
    fill(LONGEST_MESSAGE);
    // `noticed` counts the times, not the texts, so it shows that the same words were told again.
    expect(get()).toMatchObject({ notice, noticed: 3 });
  });

  it("by an edit is saved once, and not at all when nothing changed", async () => {
    const { start, pass, asked, next, messages, requests } = createWorld(0);
    const { say, get, actions } = start().open();
    say("قبل");
    await pass(0);
    const edit = () => messages[0] && actions.startEdit(messages[0]);
    edit();
    // Sent with the text unchanged, the edit ends without a question to the server.
    actions.sendFromComposer();
    await pass(0);
    expect(get().composer).toMatchObject({ draft: "", purpose: { kind: "write" } });
    expect(asked()).not.toContain("edit");

    next.set("edit", [refusal(409, "انتهت المهلة.")]);
    edit();
    say("بعد");
    expect(get().composer.purpose).toMatchObject({ kind: "edit", saving: true });
    // The first saving is still under way, so this second attempt does nothing; the check finds
    // one edit, not two.
    actions.sendFromComposer();
    await pass(0);
    expect(requests.filter(({ kind }) => kind === "edit")).toMatchObject([{ id: "m0", text: "بعد" }]);
    // After a refusal the text stays and `saving` ends, so that it can be sent again.
    expect(get()).toMatchObject({ error: "انتهت المهلة.", composer: { draft: "بعد", purpose: { saving: false } } });

    // It was deleted meanwhile: what is typed next isn't its correction.
    next.set("edit", [refusal(404, "لم تعد هذه الرسالة موجودة.")]);
    actions.sendFromComposer();
    await pass(0);
    // The text is kept here too, but as a new message, since there is nothing left to edit.
    expect(get().composer).toMatchObject({ draft: "بعد", purpose: { kind: "write" } });
  });

  it("for several stops at the first failure, and what was done before shows as done", async () => {
    const { start, pass, next, phone } = createWorld();
    const { get, actions, bubble } = start().open();
    await pass(0);
    const rows = get().rows.map(({ message }) => message);
    for (const row of rows) bubble.pick(row, false);
    expect(get().selected).toHaveLength(3);
    // One success, then one refusal. The third row would get the server's own answer if it were
    // asked, and show as deleted.
    next.set("delete", [Response.json({}), refusal(403, "ليست لك.")]);
    const { serve } = phone;
    // Lets changes through and cuts off reads, so the marks below come from what the thread itself
    // did, not from a new list.
    phone.serve = (url, init) => (init.body ? serve(url, init) : cutOff());
    actions.removeMessages("delete", rows);
    await pass(0);
    expect(get()).toMatchObject({ error: "ليست لك.", selected: [] });
    expect(get().rows.map(({ message }) => "deleted_at" in message && !!message.deleted_at)).toEqual([
      true,
      false,
      false,
    ]);
  });

  it("by a reaction shows at once, and goes back when it failed", async () => {
    const { start, pass, next, requests } = createWorld(1);
    const { get, bubble } = start().open();
    await pass(0);
    // Read anew each time, because a change puts a new message object in the row.
    const message = () => get().rows[0]?.message as Message;
    const react = (emoji: string) => bubble.react(message(), emoji);
    const reactions = () => message().reactions;
    react("👍");
    // A person has one reaction: the heart takes the place of the thumb, though the first answer
    // is still out.
    react("❤️");
    expect(reactions()).toEqual([{ e: "❤️", u: "me" }]);
    // The same one again takes it back, which the server is told as `null`.
    react("❤️");
    expect(reactions()).toEqual([]);
    await pass(0);
    next.set("react", [refusal(500)]);
    react("😂");
    await pass(0);
    // Going back may leave an empty list or none at all; both mean no reaction.
    expect(reactions() ?? []).toEqual([]);
    const asked = requests.filter(({ kind }) => kind === "react").map(({ emoji }) => emoji);
    expect(asked).toEqual(["👍", "❤️", null, "😂"]);
  });

  it("that failed says so until the next one, or until the server answers again if it was only out of reach", async () => {
    const { start, pass, next, phone } = createWorld(1);
    const { get, actions } = start().open();
    await pass(0);
    const message = get().rows[0]?.message as Message;
    next.set("react", [refusal(500)]);
    actions.toggleReaction(message, "👍");
    // The list is asked for again during this minute, with success, and the refusal still has to
    // stand: an answer to a poll doesn't settle it.
    await pass(60_000);
    expect(get().error).toBe("مرفوض");
    actions.translateMessage(message);
    await pass(0);
    expect(get().error).toBe("");

    const { serve } = phone;
    // Just changes are cut off. The next poll gets through and shows that the server is back,
    // which ends this error without another act.
    phone.serve = (url, init) => (init.body ? cutOff() : serve(url, init));
    actions.toggleReaction(message, "👍");
    await pass(0);
    expect(get().error).toContain("تعذر الاتصال بالخادم.");
    await pass(20_000);
    expect(get().error).toBe("");
  });
});

it("searches once the typing pauses, and shows no answer to an earlier question", async () => {
  const { start, pass, next, requests } = createWorld();
  const { get, actions } = start().open();
  const searches = () => requests.filter(({ kind }) => kind === "search").map(({ q }) => q);
  actions.openSearch();
  actions.search("س");
  await pass(1_000);
  // One letter alone isn't searched for, even after a whole second.
  expect(searches()).toEqual([]);
  const slow = heldAnswer();
  next.set("search", [slow.answer, Response.json({ results: [{ id: "m1", created_at: 1 }] })]);
  actions.search("سل");
  // Shorter than the pause that starts a search, so "سل" is never asked; the 350 ms further on are
  // enough.
  await pass(300);
  actions.search("سلا");
  await pass(350);
  actions.search("سلام");
  await pass(350);
  // The late answer to "سلا" is empty. If it were taken, it would wipe the result for "سلام" that
  // is already shown.
  slow.give({ results: [] });
  await pass(0);
  expect(searches()).toEqual(["سلا", "سلام"]);
  expect(get().search).toMatchObject({ searching: false, results: [{ id: "m1" }] });
  actions.pickResult("m1");
  expect(get()).toMatchObject({ search: { state: "closed" }, scroll: { to: "message", id: "m1" } });
});

it("opens at the message that its reader comes for, or says that it stands further up", async () => {
  const { start, pass, next } = createWorld(60);
  const { openThread } = start();
  const openAt = async (id: string) => {
    // Opened without the helper of the test world, which passes no message to `open`.
    const thread = openThread({ scope: "dm", scopeId: "ali~me", me: { id: "me", name: "me" } });
    thread.open(id);
    await pass(0);
    return thread.get();
  };
  const { rows, scroll } = await openAt("m20");
  expect(scroll).toEqual({ to: "message", id: "m20" });
  // A row from the server has the message's id as its key.
  expect(rows.map(({ key }) => key)).toContain("m20");
  // The 60 messages end at m59, so the loaded list can't hold this one and a notice takes the
  // place of the jump.
  expect((await openAt("m99")).notice).toContain("أقدم من المحمّلة");
  // The phone holds it, and the server is slow.
  next.set("page", [heldAnswer().answer]);
  // The rows kept on the phone are enough to jump, without waiting for the answer.
  expect((await openAt("m21")).scroll).toEqual({ to: "message", id: "m21" });
});

it("walks through the pins in turn", async () => {
  const { start, pass, next, page, messages } = createWorld();
  next.set("page", [Response.json({ ...page(), pinned: messages })]);
  const { get, actions } = start().open();
  await pass(0);
  // The place is read before the jump: 0, 1 and 2 for the three pins, then 0 again, where the
  // fourth jump goes to m0.
  const seen = [0, 1, 2, 3].map(() => {
    const { pin } = get();
    actions.jumpToNextPin();
    return [pin, get().scroll];
  });
  expect(seen.map(([pin]) => pin)).toEqual([0, 1, 2, 0]);
  expect(seen[3]?.[1]).toEqual({ to: "message", id: "m0" });
});

it("selects by a long press that stays in its place; the click that ends it changes nothing", async () => {
  const { start, pass } = createWorld();
  const { get, bubble } = start().open();
  await pass(0);
  const [first, second] = get().rows.map(({ message }) => message);
  if (!first || !second) throw new Error("no rows");
  const at = (clientX: number) => ({ button: 0, clientX, clientY: 0, target: null });
  // The whole gesture: finger down, a move, long enough to count as a hold, then the release and
  // the click that follows it.
  const press = async (row: typeof first, moved: number) => {
    bubble.hold(at(0), row);
    bubble.move(at(moved));
    await pass(380);
    bubble.cancelHold();
    bubble.tap(at(moved), row, get().selected.length > 0);
  };
  // 13 is too far and breaks the hold, 12 is not. The click after the broken hold selects nothing
  // either.
  await press(first, 13);
  expect(get().selected).toEqual([]);
  await press(first, 12);
  // By the time of the click a row is selected, so an ordinary tap would take it out again; the
  // click that ends a hold is passed over.
  expect(get().selected).toEqual([first]);
  // Later taps count again: the second row goes in, the first one out.
  bubble.tap(at(0), second, true);
  bubble.tap(at(0), first, true);
  expect(get().selected).toEqual([second]);
});
