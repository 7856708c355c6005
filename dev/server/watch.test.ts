/*
 * Drives watch rooms, uploads and playlists through a test server, by asking as one account or
 * another and checking status and value. Each test opens its own server, so no rooms or lists
 * carry over. Steps within a test build on each other: an id or a link's token from an early
 * answer is what the later requests use.
 */
import { expect, test } from "vitest";
import { FILMS_ORIGIN } from "../films/films";
import { openServer } from "./testServer";

interface Room {
  room: {
    memberCount: number;
    serverTime: number;
    playback: { state: string; position: number };
    media?: { fileId?: string };
  };
}

test("a room has one film and one clock for whoever was invited, until its owner closes it", () => {
  const { ask, pass } = openServer();
  const { id, url } = ask<{ id: string; url: string }>("sara", "/watch", {
    action: "create",
    name: "سهرة",
    everyone: true,
  }).value;
  // Knowing the room's id is not enough; the token from the link has to be used first.
  expect(ask("omar", `/watch?id=${id}`).status).toBe(403);
  const token = new URL(url).searchParams.get("watch");
  expect(ask<{ id: string }>("omar", "/watch", { action: "join", token }).value.id).toBe(id);

  const media = { platform: "link", url: `${FILMS_ORIGIN}/souk.webm`, title: "السوق" };
  ask("omar", "/watch", { action: "media", id, media });
  ask("omar", "/watch", { action: "playback", id, state: "playing", position: 4 });
  // Two seconds pass while the film plays, yet the position comes back as 4, not 6: the room
  // reports what was last told.
  pass(2_000);
  const { room } = ask<Room>("sara", `/watch?id=${id}`).value;
  expect(room).toMatchObject({ memberCount: 2, media, playback: { state: "playing", position: 4 } });

  // A member who steers the film still can't close the room.
  expect(ask("omar", "/watch", { action: "close", id }).status).toBe(403);
  expect(ask("sara", "/watch", { action: "close", id }).status).toBe(200);
  expect(ask("omar", `/watch?id=${id}`).status).toBe(404);
});

test("an uploaded film opens to the room's members alone", () => {
  const { ask } = openServer();
  const { id, url } = ask<{ id: string; url: string }>("sara", "/watch", {
    action: "create",
    name: "سهرة",
    everyone: true,
  }).value;
  const token = new URL(url).searchParams.get("watch");
  const film = ask<{ id: string }>("sara", `/upload?scope=watch&id=${id}`, new Uint8Array(9), {
    "content-type": "video/webm",
  }).value;
  expect(ask("omar", "/watch", { action: "media", id, fileId: film.id }).status).toBe(403);
  ask("sara", "/watch", { action: "media", id, fileId: film.id });
  // Someone outside gets 404 for the file, not 403, so the answer doesn't reveal that it exists.
  expect(ask("omar", `/file/${film.id}`).status).toBe(404);
  ask("omar", "/watch", { action: "join", token });
  expect(ask("omar", `/file/${film.id}`).status).toBe(200);
  // Access follows membership at the time of asking: the same request gives 404, then 200 after
  // joining, then 404 again after leaving.
  ask("omar", "/watch", { action: "leave", id });
  expect(ask("omar", `/file/${film.id}`).status).toBe(404);
});

test("a list that is put in order keeps what another phone has added", () => {
  const { ask } = openServer();
  const list = ask<{ id: string }>("omar", "/watch-library", { action: "list-create", name: "سهرات" }).value.id;
  const add = (name: string) =>
    ask("omar", "/watch-library", { action: "list-add", id: list, item: { url: `https://a.example/${name}` } });
  const items = () =>
    ask<{ items: { id: string; url: string }[] }>("omar", `/watch-library?part=playlist&id=${list}`).value.items;
  for (const name of ["one", "two"]) add(name);
  // This order is taken before "three" is added, so it names two of the three items. The one it
  // doesn't name has to stay, behind those it does.
  const order = items()
    .map(({ id }) => id)
    .reverse();
  add("three");
  ask("omar", "/watch-library", { action: "list-order", id: list, order });
  expect(items().map(({ url }) => url.split("/").at(-1))).toEqual(["two", "one", "three"]);
  expect(add("two").value).toEqual({ duplicate: true });
});
