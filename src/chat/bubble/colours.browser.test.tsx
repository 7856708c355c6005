import { afterAll, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import "../../ui/base.css";
import "../../settings/chatlook/chatlook.css";
import { lookProps, paintLook } from "../../settings/chatlook/paint";
import { applyTheme } from "../../settings/themes/apply";
import { themeCatalog } from "../../settings/themes/catalog";
import { contrastRatio } from "../../settings/themes/colors";
import { show } from "../../ui/testScreen";
import type { BubbleMessage } from "./content";
import { MessageBubble } from "./MessageBubble";
import type { MessageBubbleProps } from "./props";

vi.mock("../../core/app", async (original) => ({
  ...(await original<object>()),
  api: async (path: string) => (path.startsWith("/watch") ? { title: "عود" } : {}),
}));

const root = document.documentElement;
const context = new OffscreenCanvas(1, 1).getContext("2d", { willReadFrequently: true });
afterAll(() => root.removeAttribute("style"));

/** What is seen of colours that are laid over each other. */
function painted(...colours: string[]): string {
  if (!context) throw new Error("no canvas");
  for (const colour of colours) {
    context.fillStyle = colour;
    context.fillRect(0, 0, 1, 1);
  }
  const [red = 0, green = 0, blue = 0] = context.getImageData(0, 0, 1, 1).data;
  return `#${[red, green, blue].map((value) => value.toString(16).padStart(2, "0")).join("")}`;
}

const known = new Map<string, number>();

/** Of an element's text with all that lies under it in its bubble. */
function contrastOf(element: Element, bubble: Element): number {
  const colours = [getComputedStyle(element).color];
  for (let at: Element | null = element; at && at !== bubble.parentElement; at = at.parentElement)
    colours.unshift(getComputedStyle(at).backgroundColor);
  const key = colours.join();
  const contrast = known.get(key) ?? contrastRatio(painted(...colours), painted(...colours.slice(0, -1)));
  known.set(key, contrast);
  return contrast;
}

const messages: Partial<BubbleMessage>[] = [
  { text: "هون https://oud.example/1", reply_to: "0", reply_name: "سعاد", reply_text: "وين؟", sender_role: "support" },
  { text: "هون", phase: "failed", error: "لا شبكة" },
  { file_id: "f", file_name: "plan.pdf", file_mime: "application/pdf", file_size: 9 },
  { payload: { type: "poll", question: "متى؟", options: ["اليوم"] } },
  { payload: { type: "event", title: "عشاء", startsAt: 0, place: "البيت", description: "" } },
  { payload: { type: "contact", name: "سعاد", phone: "123" } },
];
const view = {
  ...{ scope: "group" as const, scopeId: "g", meId: "me", meName: "سارة", mePhoto: "", peerName: "" },
  ...{ showDay: false, endsRun: true, picked: false, selecting: false, starred: false, busy: false },
  ...{ read: false, delivered: false, translation: undefined, actions: {} as MessageBubbleProps["actions"] },
};
const talk = (theme?: string) => (
  <div {...(theme && lookProps(paintLook({ theme })))}>
    {["omar", "me"].flatMap((sender) =>
      messages.map((message, index) => {
        const id = `${sender}-${index}`;
        return <MessageBubble key={id} {...view} message={{ id, sender, name: "عمر", created_at: 1, ...message }} />;
      }),
    )}
  </div>
);

const hasText = ({ childNodes }: Element) => [...childNodes].some((node) => node instanceof Text && node.data.trim());

/** Running text needs 4.5, where the chosen colour of the bubble leaves so much to anything. */
function unreadable(where: string): string[] {
  return [...document.querySelectorAll(".v2-bubble")].flatMap((bubble) => {
    const needed = Math.min(4.5, 0.7 * contrastOf(bubble, bubble));
    // A mark that nobody has to read has a ground of its own.
    return [...bubble.querySelectorAll("*:not([aria-hidden] *)")]
      .filter((element) => hasText(element) && contrastOf(element, bubble) < needed)
      .map((element) => `${where}: "${element.textContent}" in ${bubble.className}`);
  });
}

function unreadableAnywhere(redraw: (element: ReturnType<typeof talk>) => void): string[] {
  const found: string[] = [];
  redraw(talk());
  for (const theme of themeCatalog)
    for (const mode of theme.scheme === "light" ? ["light"] : ["dark", "light"]) {
      root.dataset.mode = mode;
      applyTheme(theme);
      found.push(...unreadable(`${theme.id} ${mode}`));
    }
  // A light chat in a dark app, and the other way round.
  for (const app of ["zorva-red-neon", "pearl"]) {
    const theme = themeCatalog.find(({ id }) => id === app);
    root.dataset.mode = theme?.scheme === "light" ? "light" : "dark";
    if (theme) applyTheme(theme);
    for (const { id } of themeCatalog) {
      redraw(talk(id));
      found.push(...unreadable(`${id} in ${app}`));
    }
  }
  return found;
}

test("whatever a bubble holds is readable in every theme of the app and of the chat", async () => {
  const { redraw } = show(talk());
  await expect.element(page.getByText("عود").last()).toBeInTheDocument();
  expect(unreadableAnywhere(redraw)).toEqual([]);

  // Older web views know no relative colours.
  for (const sheet of document.styleSheets)
    for (let index = sheet.cssRules.length - 1; index >= 0; index--)
      if (sheet.cssRules[index] instanceof CSSSupportsRule) sheet.deleteRule(index);
  expect(unreadableAnywhere(redraw)).toEqual([]);
});
