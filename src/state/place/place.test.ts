/*
 * Drives a place through its own methods and reads the result from `get` or through `openChat`.
 * Each test makes a new place, so none depends on another.
 */
import { expect, it } from "vitest";
import type { GroupChat, Person } from "../../core/records";
import { createPlace, openChat } from "./place";

const ali = { id: "ali", name: "Ali" } as Person;
const club = { id: "club", name: "Club" } as GroupChat;

it("shows the chat of its own page only, with the freshest record of the person", () => {
  const place = createPlace();
  // The list holds a newer record of the same id, so the expected name is "Ali H." and not the one
  // given to `openPrivateChat`.
  const shown = () => openChat(place.get(), () => [{ ...ali, name: "Ali H." }]);
  place.openPrivateChat(ali);
  expect(shown()).toEqual({ kind: "dm", key: "dm:ali", person: { id: "ali", name: "Ali H." } });
  place.openGroupChat(club);
  expect(shown()?.key).toBe("group:club");
  // Another page hides the group's chat without forgetting the group, so going back to "groups"
  // shows it again.
  place.go("more");
  expect(shown()).toBeUndefined();
  place.go("groups");
  expect(shown()?.key).toBe("group:club");
  // Closing drops the person as well as the group, so the friends page has no chat left either.
  place.closeChat();
  place.go("friends");
  expect(shown()).toBeUndefined();
});

it("leads to a found message once, and not again from another page", () => {
  const place = createPlace();
  const shown = () => openChat(place.get(), () => [])?.message;
  place.openPrivateChat(ali, "m1");
  expect(shown()).toBe("m1");
  place.go("watch");
  // `go` clears the message but keeps the person: the chat is open again, only without its target.
  place.openChats();
  expect(shown()).toBeUndefined();
});

it("takes the late news of a group only while that one is open", () => {
  const place = createPlace();
  place.openGroupChat(club);
  place.groupChanged("other", undefined);
  // `toBe` asks for the same object: news of another id must not touch the record.
  expect(place.get().group).toBe(club);
  place.groupChanged("club", { ...club, role: "admin" });
  expect(place.get().group?.role).toBe("admin");
  place.groupChanged("club", undefined);
  expect(place.get().group).toBeUndefined();
});

it("leads from a voice room and a shared screen back to where one was before both", () => {
  const place = createPlace();
  // "more" is remembered as previous; "voicerooms" and "assist" are passed over, so it is still
  // "more" after both.
  for (const page of ["more", "voicerooms", "assist"] as const) place.go(page);
  expect(place.get().returns.previous).toBe("more");
});

it("keeps nothing of an account", () => {
  const place = createPlace();
  const start = place.get();
  place.openPrivateChat(ali);
  place.openFrom("market", "home");
  place.setAdminSection("team");
  place.reset();
  expect(place.get()).toEqual(start);
});
