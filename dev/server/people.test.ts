import { expect, test } from "vitest";
import type { Person } from "../../src/core/records";
import { openServer } from "./testServer";

test("friends of friends are suggested, unless one of the two has said no", () => {
  const { ask } = openServer();
  const suggested = (who: string) => {
    const { suggestions } = ask<{ suggestions: (Person & { mutual: number })[] }>(who, "/social", {
      action: "suggestions",
    }).value;
    return suggestions.map(({ username, mutual }) => `${username} ${mutual}`);
  };
  // Sara has added Tariq, who hasn't answered yet; Rana knows nobody.
  expect(suggested("sara")).toEqual(["zaid 1"]);
  expect(suggested("rana_q")).toEqual([]);
  expect(suggested("heba")).toEqual(["omar 3", "yazan 2", "souad 1", "maher 1", "tariq 1", "zaid 1"]);
  ask("omar", "/social", { action: "block", target: "user-heba" });
  ask("souad", "/social", { action: "suggest-me", on: false });
  expect(suggested("heba")).toEqual(["yazan 2", "maher 1", "tariq 1", "zaid 1"]);
});

test("a person is found by name in any case, but not by whom they have blocked", () => {
  const { ask } = openServer();
  const found = (who: string, name: string) =>
    ask<{ contact: Person | null }>(who, `/contacts?username=${name}`).value.contact?.name;
  expect(found("sara", "Rana_Q")).toBe("رنا القاسم");
  ask("omar", "/social", { action: "block", target: "user-sara" });
  expect(found("sara", "omar")).toBeUndefined();
  expect(found("sara", "nobody")).toBeUndefined();
});
