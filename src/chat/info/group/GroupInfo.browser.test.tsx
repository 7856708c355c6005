/*
 * Runs the real group screen in a browser against a faked server, to prove two things at once: a
 * chosen picture is shrunk before it is uploaded, and a name typed during that upload is neither
 * sent nor lost. The test holds the upload open with a promise of its own, types, and then lets it
 * finish.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { show } from "../../../ui/testScreen";
import { GroupInfo } from "./GroupInfo";

/**
 * `vi.mock` factories are moved above the imports, so what they use has to be hoisted as well. By
 * default an upload never settles; the test swaps in an answer of its own.
 */
const server = vi.hoisted(() => ({
  upload: vi.fn((_scope: string, _id: string, _file: File) => new Promise<{ id: string }>(() => {})),
  posts: [] as unknown[],
}));
/**
 * Owned by the same id that the screen gets as `currentUserId`, so the user has the right to edit.
 */
const group = { id: "g", name: "الحارة", memberCount: 1, owner: "sara", description: "جيران" };
// Replaces just `api` and keeps the rest of the module as it is.
vi.mock("../../../core/app", async (original) => ({
  ...(await original<object>()),
  // A call with a body counts as a change and is recorded; one without is a read, answered with no
  // messages or with the group and an empty member list.
  async api(path: string, body?: unknown) {
    if (body) server.posts.push(body);
    return path.startsWith("/messages") ? { messages: [] } : { group, members: [] };
  },
}));
vi.mock("../../../core/uploads", () => ({ upload: server.upload }));

test("a group's picture goes up small, and what is typed meanwhile stays", async () => {
  const ends = { onSavePrefs: vi.fn(), onClose: vi.fn(), onChanged: vi.fn(), onRemoved: vi.fn() };
  show(<GroupInfo person={group} currentUserId="sara" friends={[]} {...ends} />);
  await page.getByRole("button", { name: "تعديل الاسم" }).click();
  // The button rests until the details are known, and so does the picture picker, so the upload
  // below has to wait for this.
  await expect.element(page.getByRole("button", { name: "حفظ" })).toBeEnabled();

  let answer = (_: { id: string }) => {};
  // The promise hands out its `resolve` at once, so `answer` ends this one upload whenever the
  // test wants.
  server.upload.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  const canvas = new OffscreenCanvas(2_000, 1_000);
  canvas.getContext("2d");
  const photo = new File([await canvas.convertToBlob({ type: "image/png" })], "beach.png", { type: "image/png" });
  const chooser = document.querySelector<HTMLInputElement>("input[type=file]");
  await page.elementLocator(chooser as HTMLInputElement).upload(photo);
  await expect.poll(() => server.upload.mock.calls.length).toBe(1);
  const sent = server.upload.mock.lastCall?.[2] as File;
  // The longer edge comes down from 2,000 to 640, a factor of 0.32, which makes 1,000 into 320 and
  // keeps the proportions.
  expect(await createImageBitmap(sent)).toMatchObject({ width: 640, height: 320 });

  const name = page.getByLabelText("اسم المجموعة");
  await name.fill("حارتنا");
  // Released only after typing, so the save ends while the field holds something newer than what
  // was sent.
  answer({ id: "photo" });
  await expect.element(page.getByText("تم حفظ التغيير.")).toBeVisible();
  await expect.element(name).toHaveValue("حارتنا");
  // Exactly one post, with the name from before the typing: the new one stays in the field until
  // it is saved itself.
  expect(server.posts).toEqual([{ action: "edit", id: "g", name: "الحارة", description: "جيران", avatarId: "photo" }]);
});
