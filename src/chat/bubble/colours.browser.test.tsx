/*
 * Checks in a real browser that the texts in bubbles stand out enough from what lies under them. A
 * fixed set of messages is drawn once as another's and once as one's own, then the themes are
 * applied in turn and the computed colours are read back. Colours are blended on a canvas of one
 * pixel, because grounds may be translucent and lie in layers. Failures are gathered as lines of
 * text, so one run names them all, and the tests expect an empty list.
 */
import { afterAll, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import "../../ui/base.css";
import "../../settings/chatlook/chatlook.css";
import { lookProps, paintLook } from "../../settings/chatlook/paint";
import { applyTheme } from "../../settings/themes/apply";
import { themeCatalog } from "../../settings/themes/catalog";
import { contrastRatio } from "../../settings/themes/colors";
import { defaultTheme, type Theme } from "../../settings/themes/theme";
import { show } from "../../ui/testScreen";
import type { BubbleMessage } from "./content";
import { MessageBubble } from "./MessageBubble";
import type { MessageBubbleProps } from "./props";

// The rest of the module stays real. Only api is replaced: paths that start with "/watch" get the
// title that draw waits for, and others an empty object.
vi.mock("../../core/app", async (original) => ({
  ...(await original<object>()),
  api: async (path: string) => (path.startsWith("/watch") ? { title: "عود" } : {}),
}));

const root = document.documentElement;
const context = new OffscreenCanvas(1, 1).getContext("2d", { willReadFrequently: true });
afterAll(() => root.removeAttribute("style"));

/** What is seen of colours that are laid over each other. */
function painted(...colours: string[]): string {
  // Colours are laid from the bottom up, and the canvas blends them: black and then half
  // transparent white give about #808080. The pixel is not cleared between calls, so the first
  // colour has to be opaque, or the last result shines through.
  if (!context) throw new Error("no canvas");
  for (const colour of colours) {
    context.fillStyle = colour;
    context.fillRect(0, 0, 1, 1);
  }
  const [red = 0, green = 0, blue = 0] = context.getImageData(0, 0, 1, 1).data;
  return `#${[red, green, blue].map((value) => value.toString(16).padStart(2, "0")).join("")}`;
}

/**
 * Contrasts already worked out, by the text colour and its grounds in order. Many elements share
 * the same colours, and reading a pixel back is slow.
 */
const known = new Map<string, number>();

function contrastOf(colour: string, grounds: string[]): number {
  const key = [colour, ...grounds].join();
  const contrast = known.get(key) ?? contrastRatio(painted(...grounds, colour), painted(...grounds));
  known.set(key, contrast);
  return contrast;
}

/**
 * Looks at direct text nodes only, so a text is measured at the element that gives it its colour
 * and not again at the ones around it. Mere white space doesn't count.
 */
const hasText = ({ childNodes }: Element) => [...childNodes].some((node) => node instanceof Text && node.data.trim());

/** The texts in an element with their contrast to all that lies under them. */
function textsIn(element: Element, below: string[] = []): { text: string | null; contrast: number }[] {
  // A mark that nobody has to read has a ground of its own.
  if (element.ariaHidden || element instanceof SVGElement) return [];
  const { color, backgroundColor } = getComputedStyle(element);
  // Each level adds its own ground on top of those below. A transparent one changes nothing when
  // painted.
  const grounds = [...below, backgroundColor];
  const own = hasText(element) ? [{ text: element.textContent, contrast: contrastOf(color, grounds) }] : [];
  return [...own, ...[...element.children].flatMap((child) => textsIn(child, grounds))];
}

/**
 * Each entry holds only what sets it apart, and talk fills in the rest. A new look of a bubble is
 * tested once it has an entry here.
 */
const messages: Partial<BubbleMessage>[] = [
  { text: "هون https://oud.example/1", reply_to: "0", reply_name: "سعاد", reply_text: "وين؟", sender_role: "support" },
  { text: "هون", phase: "failed", error: "لا شبكة" },
  { file_id: "f", file_name: "plan.pdf", file_mime: "application/pdf", file_size: 9 },
  { payload: { type: "poll", question: "متى؟", options: ["اليوم"] } },
  { payload: { type: "event", title: "عشاء", startsAt: 0, place: "البيت", description: "" } },
  { payload: { type: "contact", name: "سعاد", phone: "123" } },
  { payload: { type: "location", latitude: 33.5, longitude: 36.3, label: "المقهى" } },
  {
    text: "@عمر تعال",
    edited_at: 1,
    reactions: [
      { u: "me", e: "❤️" },
      { u: "x", e: "❤️" },
    ],
  },
  { deleted_at: 1 },
  { file: new File(["1"], "plan.pdf"), phase: "sending", stage: "uploading", sentBytes: 1, totalBytes: 2 },
  { file: new File(["1"], "film.mp4", { type: "video/mp4" }), phase: "paused", sentBytes: 1, totalBytes: 2 },
  { file_id: "v", file_name: "voice-1.webm", file_mime: "audio/webm", file_size: 9 },
  { file_id: "m", file_name: "film.mp4", file_mime: "video/mp4", file_size: 9 },
];
const view = {
  ...{ scope: "group" as const, scopeId: "g", meId: "me", meName: "سارة", mePhoto: "", peerName: "" },
  ...{ showDay: false, endsRun: true, isTurn: false, picked: false, selecting: false, starred: false, busy: false },
  ...{ zone: 0, read: false, delivered: false, translation: undefined, actions: {} as MessageBubbleProps["actions"] },
};
const talk = (theme?: string) => (
  <div {...(theme && lookProps(paintLook({ theme })))}>
    {["omar", "me"].flatMap((sender) =>
      messages.map((message, index) => {
        // The sender is part of the id, since each message is drawn twice and keys have to differ.
        // "me" equals meId in the view.
        const id = `${sender}-${index}`;
        return <MessageBubble key={id} {...view} message={{ id, sender, name: "عمر", created_at: 1, ...message }} />;
      }),
    )}
  </div>
);

/** Running text needs 4.5, where the chosen colour of the bubble leaves so much to anything. */
function unreadable(where: string): string[] {
  return [...document.querySelectorAll(".v2-bubble")].flatMap((bubble) => {
    const { color, backgroundColor } = getComputedStyle(bubble);
    // A bubble whose own contrast is 10 asks for 4.5, as 7 would be more than needed. One with 5
    // asks for only 3.5, since smaller or paler texts can't be held to more than its colours give.
    const needed = Math.min(4.5, 0.7 * contrastOf(color, [backgroundColor]));
    return textsIn(bubble)
      .filter(({ contrast }) => contrast < needed)
      .map(({ text }) => `${where}: "${text}" in ${bubble.className}`);
  });
}

function unreadableAnywhere(redraw: (element: ReturnType<typeof talk>) => void): string[] {
  const found: string[] = [];
  redraw(talk());
  // First the app's own themes, with no look on the chat. A light theme is tried in light mode
  // only, any other in both.
  for (const theme of themeCatalog)
    for (const mode of theme.scheme === "light" ? ["light"] : ["dark", "light"]) {
      root.dataset.mode = mode;
      applyTheme(theme);
      found.push(...unreadable(`${theme.id} ${mode}`));
    }
  const isLight = ({ scheme }: Theme) => scheme === "light";
  // Then a chat with a look of its own inside an app of the opposite scheme, where colours of the
  // app could leak in. One app theme stands for each side: the default and the first light one of
  // the catalog.
  for (const app of [defaultTheme, ...themeCatalog.filter(isLight).slice(0, 1)]) {
    root.dataset.mode = isLight(app) ? "light" : "dark";
    applyTheme(app);
    for (const theme of themeCatalog.filter((theme) => isLight(theme) !== isLight(app))) {
      redraw(talk(theme.id));
      found.push(...unreadable(`${theme.id} in ${app.id}`));
    }
  }
  return found;
}

async function draw() {
  const { redraw } = show(talk());
  // The title of the link preview arrives later than the bubbles. Measured before that, it would
  // be missed.
  await expect.element(page.getByText("عود").last()).toBeInTheDocument();
  return redraw;
}

test("whatever a bubble holds is readable in every theme of the app and of the chat", async () => {
  expect(unreadableAnywhere(await draw())).toEqual([]);
});

test("and on web views that know no relative colours", async () => {
  // Goes backwards because deleteRule moves the later rules up by one. The rules are not put back,
  // so a test that needs them has to run before this one.
  for (const sheet of document.styleSheets)
    for (let index = sheet.cssRules.length - 1; index >= 0; index--)
      if (sheet.cssRules[index] instanceof CSSSupportsRule) sheet.deleteRule(index);
  expect(unreadableAnywhere(await draw())).toEqual([]);
});
