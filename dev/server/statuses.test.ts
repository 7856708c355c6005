/*
 * Follows one picture status from upload to its end, as its owner, a friend and an outsider meet
 * it. The picture is uploaded first, because creating the status needs the file's id. All later
 * steps share one server whose clock stands still until `pass`.
 */
import { expect, test } from "vitest";
import { openServer } from "./testServer";

interface Feed {
  mine: { id: string; views: number }[];
  people: { user: { id: string }; items: { id: string; seen: boolean; file_id?: string }[]; allSeen: boolean }[];
}

test("a status lives a day among friends, who are seen to have seen it", () => {
  const { ask, pass } = openServer();
  const act = (who: string, action: string, fields = {}) =>
    ask<{ id: string; viewers: { id: string }[] }>(who, "/statuses", { action, ...fields });
  const feed = (who: string) => ask<Feed>(who, "/statuses").value;
  const picture = new Uint8Array(64);
  const target = "/upload?scope=status&id=user-heba";
  const fileId = ask<{ id: string }>("heba", target, picture, { "content-type": "image/png" }).value.id;
  const { id } = act("heba", "create", { kind: "image", fileId, text: "غيوم" }).value;

  // Asks anew on each call, so it shows the feed after the latest action.
  const atSara = () => feed("sara").people.find(({ user }) => user.id === "user-heba");
  expect(atSara()).toMatchObject({ allSeen: false, items: [{ id, seen: false, file_id: fileId }] });
  act("sara", "view", { id });
  expect(atSara()?.allSeen).toBe(true);
  expect(feed("sara").people.at(-1)?.allSeen).toBe(true);
  expect(act("heba", "viewers", { id }).value.viewers).toMatchObject([{ id: "user-sara" }]);
  expect(act("sara", "viewers", { id }).status).toBe(403);
  // An outsider gets 404, as if the status didn't exist; sara, who can see it, gets 403 for its
  // viewers.
  expect(act("omar", "view", { id }).status).toBe(404);
  expect([ask("sara", `/file/${fileId}`).status, ask("omar", `/file/${fileId}`).status]).toEqual([200, 404]);

  act("heba", "hide", { id });
  expect(feed("heba").mine).toEqual([]);
  // Hiding clears only heba's own list.
  expect(atSara()).toBeDefined();
  // Lands exactly 24 hours after the creation, so the last moment is already too late.
  pass(24 * 3_600_000);
  expect(feed("sara").people).toEqual([]);
  expect(ask("sara", `/file/${fileId}`).status).toBe(404);
});
