/*
 * Checks how a link is picked out of a text, what a preview shows for the server's answer, and how
 * lookups are queued and limited in time. The lookups run on a test clock that moves when `pass`
 * is called.
 */
import { expect, test } from "vitest";
import { createTestDevice } from "../../core/testDevice";
import { createLinkLookups, extractLink, linkPreviewFrom } from "./links";

// The last row has 20 characters before its 2,048 letters, so it exceeds the limit of 2,048 for
// the whole link.
test.each([
  ["شوف https://maps.example.com/corniche، حلو", "https://maps.example.com/corniche"],
  ["(HTTPS://example.com/a?b=c#d).", "https://example.com/a?b=c#d"],
  ["«https://example.com»", "https://example.com/"],
  // only the first one counts
  ["https://bank.example@evil.example https://ok.example/", null],
  ["http://example.com ftp://example.com example.com https://localhost/", null],
  [`https://example.com/${"a".repeat(2_048)}`, null],
])("%s leads to %s", (text, link) => expect(extractLink(text)).toBe(link));

const LINK = "https://www.example.com/oud";

test.each([
  [{ title: " عود ", thumbnail: "https://i.example/1", site: "فيديو" }, ["عود", "https://i.example/1", "فيديو"]],
  [{ title: "عود", thumbnail: "http://i.example/1" }, ["عود", "", "example.com"]],
  [{ thumbnail: "HTTPS://i.example/1", title: 7 }, ["", "HTTPS://i.example/1", "example.com"]],
  [{ thumbnail: "http://i.example/1", site: "فيديو" }, undefined],
  [null, undefined],
])("%j shows %j", (meta, shown) => {
  const content = linkPreviewFrom(LINK, meta);
  expect(content ? [content.title, content.image, content.site] : undefined).toEqual(shown);
});

test("two links are asked about at a time, each once, and none for longer than it may take", async () => {
  const { device, pass } = createTestDevice();
  const asked: string[] = [];
  const lookups = createLinkLookups({
    clock: device.clock,
    api: (path, _, options) => {
      asked.push(path.slice(-1));
      // Gives no answer and fails on abort, so a lookup holds its slot for the full nine seconds.
      return new Promise((_, reject) => options?.signal?.addEventListener("abort", reject));
    },
  });
  // Six requests for five links: the second "a" shares the promise of the first.
  const answers = ["a", "b", "c", "d", "e", "a"].map((name) => lookups.fetchLinkMeta(`https://x.example/${name}`));
  await pass(0);
  expect(asked.join("")).toBe("ab");
  await pass(9_000);
  expect(asked.join("")).toBe("abcd");
  // At 18 seconds "c" and "d" give up and "e" starts; at 27 it gives up too, and each failure has
  // become null.
  await pass(18_000);
  expect(await Promise.all(answers)).toEqual(Array(6).fill(null));
  expect(asked.join("")).toBe("abcde");
});
