/*
 * Takes screenshots of media cards, pending uploads, call log bubbles and an opened photo, in dark
 * and in light mode. The test makes the mocked file source answer by path, then puts three lists
 * on the screen one after another, the first through show and the others through redraw. It
 * asserts nothing about the pictures; a run fails when a step does, such as a click that finds no
 * button.
 */
import { test, vi } from "vitest";
import { page } from "vitest/browser";
import "../../ui/base.css";
import { show } from "../../ui/testScreen";
import { CallLogBubble } from "../bubble/CallLogBubble";
import { PendingAttachment } from "../bubble/PendingAttachment";
import { MediaCard } from "./MediaCard";
import "./zz.css";

/**
 * vi.mock runs before the module's own constants exist, so the object that its factory uses has to
 * be hoisted as well.
 */
const files = vi.hoisted(() => ({ get: async (_: string): Promise<Blob> => new Blob() }));
vi.mock("../../core/app", () => ({
  // Looks get up on each call, so the function that the test puts in later takes effect.
  privateFile: (path: string) => files.get(path),
  serverOrigin: "",
  device: { identity: { token: async () => "" } },
}));
/**
 * Draws a JPEG with a gradient from top to bottom. The middle colour stands at 60 % of the height,
 * which is 360 of the usual 600 pixels.
 */
async function photo(w = 900, h = 600) {
  const c = new OffscreenCanvas(w, h);
  const x = c.getContext("2d")!;
  const g = x.createLinearGradient(0, 0, 0, h);
  g.addColorStop(0, "#c0567c");
  g.addColorStop(0.6, "#ffae42");
  g.addColorStop(1, "#0b3040");
  x.fillStyle = g;
  x.fillRect(0, 0, w, h);
  return c.convertToBlob({ type: "image/jpeg" });
}
const noop = () => {}; const noop2 = () => {};
const B = ({ mine, children }: any) => (
  <article className={`v2-bubble ${mine ? "mine" : ""}`}>
    {children}
    <footer>
      <time>7:05 م</time>
    </footer>
  </article>
);

// Runs once for each mode. The mode is also part of the screenshots' names, so the second run
// doesn't overwrite the first one's.
test.each(["dark", "light"])("%s", async (mode) => {
  document.documentElement.dataset.mode = mode;
  document.documentElement.dir = "rtl";
  document.documentElement.lang = "ar";
  const picture = await photo();
  // The end of the path decides: p gets the picture, bad fails, and the rest get a promise that
  // never settles, so those files stay loading for as long as the test runs.
  files.get = async (path) => {
    if (path.endsWith("p")) return picture;
    if (path.endsWith("bad")) throw new Error("تعذر تحميل الملف أو لم تعد تملك صلاحية الوصول.");
    return new Promise(() => {});
  };
  // One id serves the message and its file; p and bad are the endings that the answers above look
  // for.
  const m = (file_id: string, file_name: string, file_mime: string, file_size: number) => ({
    id: file_id,
    file_id,
    file_name,
    file_mime,
    file_size,
  });
  const P = new File([picture], "beach.jpg", { type: "image/jpeg" });
  // 90,000 one-byte letters, the same number that the uploads of this file further down give as
  // their total.
  const doc = new File(["x".repeat(90000)], "تقرير السنة الأخير والنهائي.pdf", { type: "application/pdf" });
  const acts = { onCancel: noop2, onPause: noop };
  const first = (
    <div className="v2-messages">
      <B>
        <MediaCard message={m("p", "beach.jpg", "image/jpeg", 300000)} />
        <p>شوفي لون السما الليلة</p>
      </B>
      <B mine>
        <MediaCard message={m("x", "big.jpg", "image/jpeg", 30000000)} />
      </B>
      <B>
        <MediaCard message={m("v", "clip.mp4", "video/mp4", 8200000)} />
      </B>
      <B mine>
        <MediaCard message={m("d", "تقرير السنة الأخير والنهائي.pdf", "application/pdf", 820000)} />
      </B>
      <B>
        <MediaCard message={m("bad", "budget-2027-final-version.xlsx", "", 82000)} />
      </B>
      <B>
        <MediaCard message={m("a", "ptt-1.mp3", "audio/mpeg", 30820000)} />
      </B>
    </div>
  );
  const { redraw } = show(first);
  // Names are matched in part unless exact is asked for, so these words are enough for the long
  // file name.
  await page.getByRole("button", { name: "فتح budget" }).click();
  await new Promise((r) => setTimeout(r, 400));
  await document.fonts.ready;
  await page.screenshot({ path: `zz/media-${mode}.png` });
  // More than the list can scroll, so the browser stops at its end and the second shot shows the
  // last bubbles.
  document.querySelector(".v2-messages")!.scrollTop = 9999;
  await page.screenshot({ path: `zz/media2-${mode}.png` });
  // The new key makes React build the list afresh, so it starts at the top instead of keeping the
  // scroll position set above.
  redraw(
    <div className="v2-messages" key="2">
      <B mine>
        <PendingAttachment file={P} stage="uploading" sent={400} total={1000} {...acts} />
      </B>
      <B mine>
        <PendingAttachment file={P} stage="uploading" failed onRetry={noop} onCancel={noop2} />
      </B>
      <B mine>
        <PendingAttachment file={new File(["x".repeat(9000)], "a.mp4")} stage="waiting" onCancel={noop2} />
      </B>
      <B mine>
        <PendingAttachment file={doc} stage="uploading" sent={40000} total={90000} {...acts} />
      </B>
      <B mine>
        <PendingAttachment
          file={doc}
          stage="uploading"
          sent={40000}
          total={90000}
          paused
          resumes
          onResume={noop}
          onCancel={noop2}
        />
      </B>
      <B mine>
        <PendingAttachment
          file={new File(["x".repeat(9000)], "ptt-1.m4a")}
          stage="uploading"
          sent={4000}
          total={9000}
          {...acts}
        />
      </B>
    </div>,
  );
  await new Promise((r) => setTimeout(r, 400));
  // Logs class, tag, top and height of the third bubble, the waiting a.mp4, and of what is inside
  // it. The cut to 999 elements comes before the filter, so it counts the elements of the other
  // bubbles too.
  console.log([...document.querySelectorAll(".v2-bubble, .v2-bubble *")].slice(0,999).filter(e=>e.closest(".v2-bubble:nth-child(3)")).map(e=>e.className+" "+e.tagName+" "+Math.round(e.getBoundingClientRect().top)+" "+Math.round(e.getBoundingClientRect().height)).join("\n"));
  await page.screenshot({ path: `zz/pending-${mode}.png` });
  document.querySelector(".v2-messages")!.scrollTop = 9999;
  await page.screenshot({ path: `zz/pending2-${mode}.png` });
  // The payload is spread last, so a call can replace the audio mode with video. A duration of
  // 3725 seconds is 1 hour, 2 minutes and 5 seconds.
  const call = (id: string, payload: any, own: boolean, name = "سارة") => (
    <CallLogBubble
      message={{ id, created_at: Date.now(), payload: { type: "call", mode: "audio", ...payload } }}
      own={own}
      peer={{ id: "s", name }}
    />
  );
  redraw(
    <div className="v2-messages" key="3">
      {call("1", { outcome: "completed", duration: 3725 }, true)}
      {call("2", { outcome: "completed", mode: "video" }, false)}
      {call("3", { outcome: "missed", mode: "video" }, true)}
      {call("4", { outcome: "missed" }, false)}
      {call("5", { outcome: "declined" }, false)}
      {call("6", { outcome: "busy" }, true, "عبد الرحمن محمد المصطفى")}
      <B>
        <MediaCard message={m("p", "beach.jpg", "image/jpeg", 300000)} />
      </B>
    </div>,
  );
  await new Promise((r) => setTimeout(r, 400));
  await page.screenshot({ path: `zz/calls-${mode}.png` });
  // Relies on the photo card at the end of the third list. A click wants exactly one match, so a
  // second button of this name would make it fail.
  await page.getByRole("button", { name: "عرض الصورة" }).click();
  await new Promise((r) => setTimeout(r, 400));
  await page.screenshot({ path: `zz/view-${mode}.png` });
});
