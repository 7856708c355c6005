/*
 * Runs the group's store against a small fake server and checks what it sends and what its view
 * holds afterwards. `answer` pages through the `server` object for reads, while writes are
 * recorded in `posts` and leave `server` as it was. Tests therefore change `server` by hand to
 * play other people, and replace single calls to make them late or failing. All of this state is
 * built anew before each test.
 */
import { beforeEach, expect, test, vi } from "vitest";
import type { GroupMember } from "../../../core/records";
import { createGroupDetails, type GroupDeps, type GroupDetails } from "./details";

const people = (...ids: string[]): GroupMember[] => ids.map((id) => ({ id, name: id, groupRole: "member" }));

/**
 * A permission left out here is missing from the answer as well, so the defaults in `isForAll`
 * apply: "send" for all, the other two for admins.
 */
let server: { members: GroupMember[]; description: string; perm_send?: string; perm_edit?: string };
/**
 * Bodies that reached the default `api`. A call replaced by a rejection leaves no trace here.
 */
let posts: object[];
let group: GroupDetails;
let deps: { [Name in keyof GroupDeps]: ReturnType<typeof vi.fn> };

const PAGE = 2;
/**
 * With five members, offset 0 gives a and b and more to come (2 < 5); offset 4 gives e and no
 * more, since 6 < 5 is false. `nextOffset` is sent even then, so the store has to heed `hasMore`.
 */
function answer(path: string) {
  const offset = Number(new URL(path, "http://app.test").searchParams.get("offset"));
  const { members, ...rest } = server;
  return {
    group: { id: "g", name: "الحارة", owner: "a", ...rest },
    members: members.slice(offset, offset + PAGE),
    hasMore: offset + PAGE < members.length,
    nextOffset: offset + PAGE,
    memberCount: members.length,
  };
}

const ids = () => group.get().members.map(({ id }) => id);

beforeEach(() => {
  server = { members: people("a", "b", "c", "d", "e"), description: "جيران" };
  posts = [];
  deps = {
    api: vi.fn(async (path: string, body?: object) => {
      // A call without a body is a read, one with a body is an action.
      if (!body) return answer(path);
      posts.push(body);
      return { url: "https://app.test/?group=1" };
    }),
    upload: vi.fn(async () => ({ id: "photo" })),
    share: vi.fn(async () => "تم فتح المشاركة."),
    onChanged: vi.fn(async () => {}),
  };
  // The listed count of 4 differs from the five on the server, so a count taken from the list can
  // be told from one that was read.
  group = createGroupDetails({ id: "g", name: "الحارة", memberCount: 4 }, deps as unknown as GroupDeps);
});

test("members come page by page, each once, and begin anew after a change", async () => {
  await group.load();
  // The server now holds x, y, b, c, d, e. Offset 2 gives b and c, and b is already known, so c
  // alone is added. The fake doesn't really remove b: the read after the change starts at 0 and
  // finds x, y and six members in all.
  server.members.shift(); // whoever leaves moves the pages
  server.members.unshift(...people("x", "y"));
  await group.loadMore();
  expect(ids()).toEqual(["a", "b", "c"]);
  expect(await group.remove("b")).toBe(true);
  expect(ids()).toEqual(["x", "y"]);
  expect(deps.onChanged).toHaveBeenCalledOnce();
  expect(group.get()).toMatchObject({ done: "تم حفظ التغيير.", busy: false, memberCount: 6, next: 2 });
});

test("the first answer, come late, doesn't undo what was done meanwhile", async () => {
  let answerLate = () => {};
  // The answer is made at once, with the old description, and merely held back. `add` reads again
  // in the meantime, so the late answer no longer carries the latest number and is dropped.
  deps.api.mockImplementationOnce((path: string) => {
    const late = answer(path);
    return new Promise((resolve) => (answerLate = () => resolve(late)));
  });
  const first = group.load();
  server.description = "جيران وأصدقاء";
  await group.add(["f"]);
  answerLate();
  await first;
  expect(group.get().group.description).toBe("جيران وأصدقاء");
});

test("a refusal is told in the server's words and changes nothing", async () => {
  await group.load();
  const before = group.get();
  deps.api.mockRejectedValueOnce(new Error("هذا متاح للمشرفين فقط."));
  expect(await group.setRole("b", "admin")).toBe(false);
  expect(group.get()).toEqual({ ...before, error: "هذا متاح للمشرفين فقط." });
  expect(deps.onChanged).not.toHaveBeenCalled();
});

test("what was done counts as done, also when the group can't be read again", async () => {
  await group.load();
  // The action itself still succeeds; just the reading afterwards throws. That must end in
  // `details: "failed"` and not in an error about the action.
  deps.api.mockImplementation(async (_, body) => {
    if (!body) throw new Error("لا شبكة.");
  });
  expect(await group.remove("b")).toBe(true);
  expect(group.get()).toMatchObject({ done: "تم حفظ التغيير.", error: "", details: "failed" });
});

test("one permission is changed and the others are sent as they are", async () => {
  Object.assign(server, { perm_edit: "all" });
  await group.load();
  await group.toggle("send");
  await group.toggle("add");
  // The fake keeps no changes, so the second toggle finds "send" at its default "all" again and
  // sends it so.
  expect(posts).toEqual([
    { action: "permissions", id: "g", send: "admins", edit: "all", add: "admins" },
    { action: "permissions", id: "g", send: "all", edit: "all", add: "all" },
  ]);
});

test("what another admin has changed meanwhile stays", async () => {
  await group.load();
  Object.assign(server, { name: "حارتنا", perm_send: "admins" });
  await group.edit({ description: "أصدقاء" });
  await group.toggle("add");
  // The trip through JSON drops `avatarId: undefined`, as sending the body as JSON would.
  expect(JSON.parse(JSON.stringify(posts))).toEqual([
    { action: "edit", id: "g", name: "حارتنا", description: "أصدقاء" },
    { action: "permissions", id: "g", send: "admins", edit: "admins", add: "all" },
  ]);
});

test("a picture goes up before the group takes it, and stays where nothing is said of it", async () => {
  const texts = { name: "الحارة", description: "" };
  const photo = new File([], "photo.jpg");
  deps.upload.mockRejectedValueOnce(new Error("الملف كبير."));
  expect(await group.edit(texts, photo)).toBe(false);
  expect(posts).toEqual([]);
  // A file gives its uploaded id, null takes the picture away, and undefined leaves the key out.
  for (const picture of [photo, null, undefined]) await group.edit(texts, picture);
  expect(JSON.parse(JSON.stringify(posts))).toEqual([
    { action: "edit", id: "g", ...texts, avatarId: "photo" },
    { action: "edit", id: "g", ...texts, avatarId: null },
    { action: "edit", id: "g", ...texts },
  ]);
});

test("closing the share sheet is no failure", async () => {
  // `invite` still answers false here, but a cancelled share leaves the error text empty.
  deps.share.mockRejectedValueOnce(new Error("Share canceled"));
  await group.invite();
  expect(group.get()).toMatchObject({ error: "", busy: false });
  expect(deps.share).toHaveBeenCalledWith("https://app.test/?group=1");
});

test("one action runs at a time", async () => {
  await group.load();
  // The first call marks the store busy before it waits for anything, so the second is turned away
  // without a request.
  const [first, second] = await Promise.all([group.remove("b"), group.remove("c")]);
  expect([first, second]).toEqual([true, false]);
  expect(posts).toEqual([{ action: "remove-member", id: "g", target: "b" }]);
});
