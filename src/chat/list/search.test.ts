import { expect, it } from "vitest";
import { createTestDevice } from "../../core/testDevice";
import { createChatSearch, SEARCH_AFTER_MS } from "./search";

it("asks once the typing rests, and takes only the latest text's answer", async () => {
  const { device, pass } = createTestDevice();
  const asked = new Map<string, (found: string[] | Error) => void>();
  const search = createChatSearch({
    clock: device.clock,
    api: (path) =>
      new Promise((resolve, reject) =>
        asked.set(path, (found) =>
          found instanceof Error ? reject(found) : resolve({ results: found.map((id) => ({ id })) } as never),
        ),
      ),
  });
  const found = () => search.get().results.map(({ id }) => id);
  const type = async (text: string) => {
    search.type(text);
    await pass(SEARCH_AFTER_MS);
  };

  search.type("البح");
  await type(" البحر ");
  expect([...asked.keys()]).toEqual([`/chats?q=${encodeURIComponent("البحر")}`]);

  await type("قهوة");
  const [sea, coffee] = asked.values();
  coffee?.(["coffee"]);
  sea?.(["sea"]);
  await pass(0);
  expect(found()).toEqual(["coffee"]);

  search.type("ق");
  expect(found()).toEqual([]);
  await pass(SEARCH_AFTER_MS);
  expect(asked.size).toBe(2);

  await type("مفاتيح");
  [...asked.values()].at(-1)?.(new Error("no network"));
  await pass(0);
  expect(search.get()).toEqual({ query: "مفاتيح", results: [], searching: false });
});
