/*
 * Shows the picker three times for one group with a mocked api: a failed load, a load in two
 * pages, and a draw from the cache.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { api } from "../../core/app";
import { show } from "../../ui/testScreen";
import { MentionPicker } from "./MentionPicker";

vi.mock("../../core/app", () => ({ api: vi.fn(), onSessionWipe: vi.fn(), sessionGeneration: () => 1 }));

const picker = (query: string) => <MentionPicker groupId="g 1" query={query} meId="me" onPick={() => {}} />;

test("a large group is fetched page by page, once, and again only after a failure", async () => {
  const asked = vi.mocked(api);
  asked.mockRejectedValueOnce(new Error("offline"));
  const failed = show(picker("z"));
  await vi.waitFor(() => expect(asked).toHaveBeenCalledOnce());
  failed.leave();

  // Member 3 has no username and is left out; member 1 has no name, so the username stands in its
  // place.
  asked.mockImplementation(async (path) =>
    path.includes("offset")
      ? { members: [{ id: "2", name: "زيد", username: "zaid" }, { id: "3" }] }
      : { members: [{ id: "1", username: "zein" }], hasMore: true, nextOffset: 50 },
  );
  const first = show(picker("z"));
  await expect.element(page.getByRole("option", { name: "زيد" })).toBeVisible();
  expect(first.host.textContent).toBe("zein@zeinزيد@zaid");
  first.leave();
  const again = show(picker("za"));
  // Checked without waiting, because the cache fills the very first draw.
  expect(again.host.textContent).toBe("زيد@zaid");
  // One path from the failure, two from the pages, none from the last picker.
  expect(asked.mock.calls.map(([path]) => path)).toEqual([
    "/groups?id=g%201",
    "/groups?id=g%201",
    "/groups?id=g%201&offset=50",
  ]);
});
