/*
 * Checks that a stored profile is repaired field by field or refused as a whole, and that a server
 * profile becomes the app's user. Reading goes through an in-memory storage, so each case is a
 * plain value turned to JSON and back.
 */
import { expect, it } from "vitest";
import type { KeyValue } from "../device";
import type { LocalProfile, ServerProfile } from "../records";
import { isNetworkFailure, noAnswer } from "../server/answer";
import { askProfile, loadLocalProfile, nameInitial, PROFILE_STORAGE_KEY, saveLocalProfile, toAppUser } from "./profile";

/**
 * Answers only to the profile's key and fails each write as a full device would, so it serves the
 * reading tests and the saving test alike.
 */
const storageWith = (text: string): KeyValue => ({
  getItem: (key) => (key === PROFILE_STORAGE_KEY ? text : null),
  setItem() {
    throw new DOMException("full", "QuotaExceededError");
  },
  removeItem() {},
  keys: () => [],
});
const load = (stored: unknown) => loadLocalProfile(storageWith(JSON.stringify(stored)));

it.each([
  [{ color: "#12345" }, { color: "#753BE7" }],
  [{ color: "#AbC" }, { color: "#AbC" }],
  [
    { points: -3.7, wins: 12.9, coins: "5" },
    { points: 0, wins: 12, coins: 0 },
  ],
  [{ badges: ["a", 1, null] }, { badges: ["a"] }],
  [{ badges: "a" }, { badges: [] }],
  [{ age: 0 }, { age: undefined }],
  [{ age: 30.5 }, { age: undefined }],
  [{ age: 120 }, { age: 120 }],
  [{ avatarCrop: { x: 150, y: -5, zoom: 4 } }, { avatarCrop: { x: 100, y: 0, zoom: 3 } }],
  [{ avatarCrop: { x: 1, y: 1 } }, { avatarCrop: undefined }],
  [
    { username: 7, role: "owner" },
    { username: undefined, role: "owner" },
  ],
])("the device's profile with %j reads %j", (stored, read) => {
  // The name keeps its spaces, but the avatar is taken from the trimmed one, hence "A".
  expect(load({ id: "u1", name: " Ali ", ...stored })).toMatchObject({ id: "u1", name: " Ali ", avatar: "A", ...read });
});

it.each([[null], [[]], ["text"], [{ name: "Ali" }], [{ id: "u1", name: "  " }], [{ id: 1, name: "Ali" }]])(
  "%j is no profile",
  (stored) => {
    expect(load(stored)).toBeNull();
  },
);

it("reads a damaged profile as none and says why one can't be saved", () => {
  const storage = storageWith("{");
  expect(loadLocalProfile(storage)).toBeNull();
  expect(() => saveLocalProfile({} as LocalProfile, storage)).toThrow("تعذر حفظ البيانات على هذا الجهاز.");
});

it("carries the game counters over to the same account only", () => {
  const profile = { id: "u1", name: "علي", avatarUrl: "/api/avatar/u1?v=2", age: null } as ServerProfile;
  const kept = { id: "u1", points: 12.9, badges: ["first"] } as LocalProfile;
  // The profile has neither `createdAt` nor `joinedAt`, so `joinedAt` falls back to `now`, which
  // is 5.
  const user = (local: LocalProfile) => toAppUser(profile, { origin: "https://zorva.example", local, now: 5 });
  expect(user(kept)).toMatchObject({
    avatar: "ع",
    avatarUrl: "https://zorva.example/api/avatar/u1?v=2",
    joinedAt: 5,
    points: 12,
    wins: 0,
    badges: ["first"],
  });
  // With another id the kept counters are ignored: points are 0, not 12.
  expect(user({ ...kept, id: "u2" })).toMatchObject({ points: 0, badges: [] });
});

// A letter or digit wins over an earlier emoji. Without one the first whole character is taken,
// and a blank or missing name gives the fallback.
it.each([
  ["  💚 علي", "ع"],
  ["💚✨", "💚"],
  ["٣ نجوم", "٣"],
  [" ", "أ"],
  [undefined, "أ"],
])("the initial of '%s' is %s", (name, initial) => {
  expect(nameInitial(name)).toBe(initial);
});

it("takes an answer without a body for no answer, and not for a newcomer's", async () => {
  // `catch` turns a rejection into the verdict of `isNetworkFailure`: `undefined` means it
  // resolved without a profile, `true` that it failed as a network failure.
  const ask = (answer: object) => askProfile(async () => answer as never).catch(isNetworkFailure);
  expect([await ask({}), await ask(noAnswer)]).toEqual([undefined, true]);
});
