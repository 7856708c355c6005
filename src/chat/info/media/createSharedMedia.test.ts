/*
 * Checks the store that pages back through a chat: order, cursor, overlapping loads, retry after
 * failure and clearing during a request. A mocked `api` answers from a table of paths.
 */
import { beforeEach, expect, test, vi } from "vitest";
import type { Message, MessagesAnswer } from "../../../core/records";
import { createSharedMedia } from "./createSharedMedia";

const photo = (id: string, created_at: number): Message => ({ id, created_at, file_id: id, file_name: `${id}.jpg` });
/**
 * Keyed by exact path, so a wrong cursor finds no answer. Pages are oldest first; the second path
 * names the first message of page one, with the slash in "c/3" encoded as %2F.
 */
const answers: Record<string, MessagesAnswer> = {
  "/messages?scope=dm&id=a~b": { messages: [photo("c/3", 3), photo("d", 4)], hasMore: true },
  "/messages?scope=dm&id=a~b&before=3&beforeId=c%2F3": { messages: [photo("a", 1), photo("b", 2)], hasMore: false },
};
const api = vi.fn();
const open = () => createSharedMedia(api, "dm", "a~b");
const ids = ({ get }: ReturnType<typeof open>) => get().files.map(({ message }) => message.id);

beforeEach(() => {
  api.mockReset().mockImplementation(async (path: string) => answers[path]);
});

test("it goes back page by page, one request at a time, and tells of a failure until the next try", async () => {
  const media = open();
  // The second call returns at once because the first has already set `loading`.
  await Promise.all([media.load(), media.load()]);
  expect(ids(media)).toEqual(["d", "c/3"]);
  api.mockRejectedValueOnce(new Error("لا شبكة."));
  await media.load();
  expect(media.get()).toMatchObject({ error: "لا شبكة.", loading: false, hasMore: true });
  await media.load();
  expect(ids(media)).toEqual(["d", "c/3", "b", "a"]);
  expect(media.get()).toMatchObject({ error: "", hasMore: false, pages: 2 });
  // The first page, the rejected request and its retry.
  expect(api).toHaveBeenCalledTimes(3);
});

test("a chat that is cleared while a page comes stays clear", async () => {
  const media = open();
  await media.load();
  // Not awaited, so that the clearing falls between request and answer.
  const late = media.load();
  media.clear();
  await late;
  expect(media.get()).toMatchObject({ files: [], links: [], hasMore: false, loading: false });
});
