/*
 * Drives the draft of a formal ticket against a fake server, a fake upload and a Map that plays
 * the phone's storage. openForm builds one form and signs "sara" in, and a second form on the same
 * Map stands for the app opened again. The tests break a send halfway, restore words and files,
 * cancel against different server errors, and sign out while a send is under way.
 */
import { expect, it, vi } from "vitest";
import { ApiError } from "../../../core/server/answer";
import { createTicketDraft } from "./draft";

const kept = () => new Map<string, unknown>();
/**
 * The names matter more than the content: a restored file is matched by its name with those that
 * were chosen.
 */
const photos = [1, 2, 3, 4, 5].map((number) => new File(["x"], `${number}.jpg`, { type: "image/jpeg" }));

/** The form on a phone whose storage outlives the page, with a server that answers as told. */
function openForm(storage = kept()) {
  // Creating gives a number and submitting gives a ticket. The empty answer serves "cancel-draft",
  // where success is all that counts.
  const api = vi.fn(async (_: string, body: Record<string, unknown>): Promise<unknown> => {
    if (body.action === "draft") return { id: "d", number: "ZV-9" };
    return body.action === "submit" ? { ticket: { id: "d" } } : {};
  });
  const upload = vi.fn(async (_scope: string, _id: string, { name }: File) => ({ id: `file-${name}` }));
  // Stands in until createTicketDraft hands over its own start function through whileSignedIn, so
  // begin may only be called after that.
  let begin = (_: string) => () => {};
  const draft = createTicketDraft({
    api: api as never,
    upload: upload as never,
    localRead: async (key) => storage.get(key) as never,
    localWrite: async (key, value) => void storage.set(key, value),
    whileSignedIn: (start) => {
      begin = start as typeof begin;
    },
  });
  // Signing in starts the read from storage, and what comes back is the function that signs out
  // again.
  const leave = begin("sara");
  const actions = () => api.mock.calls.map(([, body]) => body.action);
  return { draft, api, upload, leave, actions, storage };
}

it("goes on with the file that didn't arrive, also after the app was closed", async () => {
  const first = openForm();
  first.draft.write({ subject: "الصوت", fields: { since: " ", area: " chats " } });
  first.draft.attach(photos);
  // Answers given once are used up in order, so two files arrive before the third one fails.
  first.upload.mockImplementationOnce(async () => ({ id: "file-1.jpg" }) as never);
  first.upload.mockImplementationOnce(async () => ({ id: "file-2.jpg" }) as never);
  first.upload.mockRejectedValueOnce(new Error("انقطع الاتصال."));
  expect(await first.draft.send()).toBeUndefined();
  expect(first.draft.get()).toMatchObject({ error: "انقطع الاتصال.", busy: false, draft: { number: "ZV-9" } });
  // The blank "since" is dropped and " chats " is trimmed before the request is made.
  expect(first.api.mock.calls[0]?.[1].fields).toEqual({ area: "chats" });

  const second = openForm(first.storage);
  // Restoring is asynchronous. A send before it would start from an empty form and create another
  // draft.
  await vi.waitFor(() => expect(second.draft.get().draft).toBeDefined());
  // The server already has the words, so this write must change nothing.
  second.draft.write({ subject: "آخر" });
  expect(second.draft.get().words.subject).toBe("الصوت");
  expect(await second.draft.send()).toEqual({ id: "d" });
  // Two attachment ids were kept, so the upload goes on at index 2, which is 3.jpg.
  expect(second.upload.mock.calls.map(([, , { name }]) => name)).toEqual(["3.jpg", "4.jpg", "5.jpg"]);
  const attachmentIds = photos.map(({ name }) => `file-${name}`);
  // The only request is the submit: the kept draft isn't created again, and the ids from both
  // starts stay in the order of the files.
  expect(second.api.mock.calls).toEqual([["/ticket-workflow", { action: "submit", id: "d", attachmentIds }]]);

  const third = openForm(first.storage);
  await Promise.resolve();
  expect(third.draft.get().draft).toBeUndefined();
});

it("keeps what is typed and chosen, and says how many files the phone couldn't keep", async () => {
  const { draft, storage } = openForm();
  draft.write({ subject: "الصوت" });
  draft.attach(photos);
  const reopen = async () => {
    const { draft } = openForm(storage);
    await vi.waitFor(() => expect(draft.get().words.subject).toBe("الصوت"));
    return draft;
  };
  expect((await reopen()).get()).toMatchObject({ files: photos, missing: 0 });
  // The phone was full for the last choice, and still holds the one before.
  storage.set("sara:ticket-draft-files", [new File(["x"], "0.jpg"), ...photos.slice(0, 2)]);
  // 0.jpg isn't among the five chosen names and is left out. Two of the five remain, so 5 - 2 = 3
  // are missing.
  expect((await reopen()).get()).toMatchObject({ files: photos.slice(0, 2), missing: 3 });
  storage.delete("sara:ticket-draft-files");
  const poorer = await reopen();
  expect(poorer.get()).toMatchObject({ files: [], missing: 5 });
  poorer.write({ description: "ينقطع" });
  // Writing words keeps the five chosen names along with them, so the count outlives another
  // start.
  expect((await reopen()).get().missing).toBe(5);
  poorer.attach(photos.slice(0, 1));
  expect(poorer.get().missing).toBe(0);
});

it("lets go of a draft that the server no longer has, and keeps one that it couldn't be asked about", async () => {
  const { draft, api } = openForm();
  api.mockImplementationOnce(async () => ({ id: "d" }));
  // The submit fails after the draft was created, which leaves a draft that can be cancelled.
  api.mockRejectedValueOnce(new ApiError("انتهت المسودة.", 404));
  await draft.send();
  // A 503 doesn't tell whether the draft still exists, so it has to stay.
  api.mockRejectedValueOnce(new ApiError("", 503));
  expect(await draft.cancel()).toBe(false);
  expect(draft.get()).toMatchObject({ error: "تعذر إلغاء المسودة.", draft: { id: "d" } });
  api.mockRejectedValueOnce(new ApiError("انتهت المسودة.", 404));
  expect(await draft.cancel()).toBe(true);
  expect(draft.get().draft).toBeUndefined();
});

it("sends nothing twice, and nothing for who has left", async () => {
  const { draft, leave, actions } = openForm();
  draft.attach(photos);
  // The second call gets the promise of the first. Leaving then happens while the "draft" request
  // is still unanswered, and its late answer must neither restore the draft nor start an upload.
  const sending = [draft.send(), draft.send()];
  leave();
  expect(await Promise.all(sending)).toEqual([undefined, undefined]);
  expect(actions()).toEqual(["draft"]);
  expect(draft.get()).toMatchObject({ files: [], draft: undefined, busy: false });
});
