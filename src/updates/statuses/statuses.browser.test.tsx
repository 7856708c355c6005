/*
 * Renders the status viewer and the composer in a browser, while server calls, downloads, uploads
 * and the camera are mocks. The viewer's cases look at taps, focus, pausing and the size of a
 * text. The composer's look at what it keeps between openings and after failures, and at what it
 * finally sends. Each mock answers with the same stored id unless a case says otherwise.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import "../../ui/base.css";
import type { AppUser } from "../../core/records";
import { Dialog } from "../../ui/Dialog";
import { button, show } from "../../ui/testScreen";
import { StatusComposer } from "./StatusComposer";
import { StatusViewer } from "./StatusViewer";
import type { StatusItem } from "./status";

/**
 * vitest lifts vi.mock above the imports, so the mocks its factories use must be hoisted too.
 */
const server = vi.hoisted(() => ({ api: vi.fn(), download: vi.fn(), upload: vi.fn(), photograph: vi.fn() }));
vi.mock("../../core/app", async (original) => ({
  ...(await original<object>()),
  api: server.api,
  privateFile: server.download,
}));
vi.mock("../../core/uploads", () => ({ upload: server.upload }));
vi.mock("../../media/capture/cameraPhoto", () => ({ takeCameraPhoto: server.photograph }));

const sara = { id: "sara", name: "سارة" } as AppUser;

beforeEach(() => {
  // The reset also drops answers that an earlier case queued but never used.
  for (const call of Object.values(server)) call.mockReset().mockResolvedValue({ id: "stored" });
  // vitest runs the returned function after each case, so a direction set on the document doesn't
  // reach the next one.
  return () => document.documentElement.removeAttribute("dir");
});

test.each<[string, number, number]>([
  ["rtl", 40, 320],
  ["ltr", 320, 40],
])(
  "a tap where reading ends leads on, the other one back, and what is left is downloaded no further: %s",
  async (dir, on, back) => {
    document.documentElement.dir = dir;
    // A download that never settles is still under way when the tap comes, so its signal shows
    // whether leaving the picture aborted it.
    server.download.mockReturnValue(new Promise(() => {}));
    const items = ["ورد", "بحر", "جبل"].map(
      (text): StatusItem => ({ id: text, file_id: text, text, kind: "image", created_at: 0 }),
    );
    const calls = { onClose: vi.fn(), onChanged: vi.fn() };
    show(<StatusViewer person={{ user: sara, items, allSeen: false }} mine={false} {...calls} />);
    // x is measured from the left edge in both directions of writing, which is why the two cases
    // swap 40 and 320.
    const tap = (x: number) =>
      page
        .getByRole("button")
        .nth(1)
        .click({ position: { x, y: 100 } });
    await tap(on);
    await expect.element(page.getByText("بحر")).toBeVisible();
    expect(server.download.mock.calls.map(([path, signal]) => [path, signal.aborted])).toEqual([
      [`/api/file/${items[0]?.id}`, true],
      [`/api/file/${items[1]?.id}`, false],
    ]);
    await tap(back);
    await expect.element(page.getByText("ورد")).toBeVisible();
    // Back at the first of three, two taps reach the last and the third goes past it, which closes
    // the viewer.
    for (const _ of items) await tap(on);
    expect(calls.onClose).toHaveBeenCalledOnce();
  },
);

test("a status is read out, and stands still while something lies over it", async () => {
  const items = [{ id: "a", text: "صباح الخير", kind: "text", created_at: 0 } as const];
  const viewer = (
    <StatusViewer
      key="status"
      person={{ user: sara, items, allSeen: false }}
      mine={false}
      onClose={() => {}}
      onChanged={() => {}}
    />
  );
  const { redraw } = show(viewer);
  const isRunning = () => document.querySelector<HTMLElement>(".is-now")?.style.animationPlayState !== "paused";
  await expect.element(button("صباح الخير")).toHaveFocus();
  expect(isRunning()).toBe(true);
  // The key lets React match the viewer across redraws, so it is paused and resumed instead of
  // being mounted anew.
  redraw([viewer, <Dialog key="call" fromAfar title="مكالمة" onClose={() => {}} />]);
  await vi.waitFor(() => expect(isRunning()).toBe(false));
  redraw([viewer]);
  await vi.waitFor(() => expect(isRunning()).toBe(true));
});

test("a text status shows whole, however long it is", async () => {
  // 22 characters twelve times make 264, and the twelve line breaks added below bring it to 276,
  // just within STATUS_TEXT_MAX.
  const text = "كلام طويل عن يوم طويل ".repeat(12);
  const items = [{ id: "a", text: text.replaceAll("يوم", "يوم\n"), kind: "text", created_at: 0 } as const];
  const person = { user: sara, items, allSeen: false };
  show(<StatusViewer person={person} mine={false} onClose={() => {}} onChanged={() => {}} />);
  const words = document.querySelector(".zv-showing-words") as HTMLElement;
  // The words must overflow at first, or the fit awaited next would prove nothing. One pixel is
  // allowed for rounding.
  expect(words.scrollHeight).toBeGreaterThan(words.clientHeight + 1);
  await expect.poll(() => words.scrollHeight - words.clientHeight).toBeLessThanOrEqual(1);
  // A box that had collapsed would also have nothing to scroll, so it must keep a third of the
  // window's height.
  expect(words.clientHeight).toBeGreaterThan(innerHeight / 3);
});

test("what was written of a status is there when its dialog opens again, until it is posted", async () => {
  const open = () => show(<StatusComposer profile={sara} onClose={() => {}} onDone={() => {}} />);
  const first = open();
  await page.getByLabelText("نص الحالة").fill("صباح الخير");
  first.leave();
  const second = open();
  await expect.element(page.getByLabelText("نص الحالة")).toHaveValue("صباح الخير");
  await button("نشر الحالة").click();
  // The dialog is left only once the post has gone out, since it is posting that empties the
  // draft.
  await vi.waitFor(() => expect(server.api).toHaveBeenCalled());
  second.leave();
  open();
  await expect.element(page.getByLabelText("نص الحالة")).toHaveValue("");
});

test("a refused file or photo leaves what was chosen before; the caption is trimmed, a text is not", async () => {
  const [onClose, onDone] = [vi.fn(), vi.fn()];
  show(<StatusComposer profile={sara} onClose={onClose} onDone={onDone} />);
  const post = button("نشر الحالة");
  const posted = () => server.api.mock.lastCall?.[1];
  await page.getByLabelText("نص الحالة").fill("  ");
  await expect.element(post).toBeDisabled();
  await page.getByLabelText("نص الحالة").fill(" صباح الخير ");
  await page.getByRole("radio", { name: "خلفية 3" }).click();
  await post.click();
  // The spaces typed around the text are still there, though spaces alone kept the button
  // disabled.
  expect(posted()).toEqual({ action: "create", text: " صباح الخير ", bg: "g3" });

  const chooser = page.getByLabelText("اختيار صورة أو فيديو");
  // These bytes are no real film: videoDuration gives 0 when the browser can't read one, and that
  // passes the limit on length.
  const film = new File(["film"], "sea.webm", { type: "video/webm" });
  await chooser.upload(film);
  await page.getByPlaceholder("أضف تعليقاً (اختياري)").fill(" البحر ");
  await chooser.upload(new File(["plan"], "plan.pdf", { type: "application/pdf" }));
  await expect.element(page.getByRole("alert")).toHaveTextContent("اختر صورة أو فيديو.");
  // A cancelled camera counts as no failure: the alert about the PDF goes and no new one comes.
  server.photograph.mockRejectedValueOnce(new Error("User cancelled photos app"));
  await page.getByRole("tab", { name: "كاميرا" }).click();
  await expect.element(page.getByRole("alert")).not.toBeInTheDocument();
  // Only the first upload fails. The second post gets the default answer, with the film and
  // caption still in place.
  server.upload.mockRejectedValueOnce(new Error("لا شبكة."));
  await post.click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("لا شبكة.");
  await post.click();
  // The text's post closed once and the film's second try once more; the failed try didn't close.
  // As onClose is a mock, the same composer stays on screen throughout.
  await vi.waitFor(() => expect(onClose).toHaveBeenCalledTimes(2));
  expect(server.upload.mock.lastCall?.slice(0, 3)).toEqual([
    "status",
    "sara",
    expect.objectContaining({ name: "sea.webm" }),
  ]);
  // fileId is the id that the mocked upload answered with, and the caption has lost its outer
  // spaces.
  expect(posted()).toEqual({ action: "create", kind: "video", fileId: "stored", text: "البحر" });
  expect(onDone).toHaveBeenCalledTimes(2);
});
