import { mkdirSync } from "node:fs";
import type { Locator, Page } from "playwright";
import { expect, test } from "vitest";
import { ALL_TOOLS, NAMED_TOOL_GROUPS, type Tool, type ToolId } from "../../src/drafttools/registry/tools";
import { moveToSpeechEngine } from "../speechEngine";
import { createWorld, type Opening } from "../world";
import { countOpenThings, type OpenThings } from "./openThings";

// The walk through all tools beside the composer. Each module has its file: what a person gives to each of its tools, and
// what comes of it. To see the faces, too:
//   TOOL_PICTURES=/tmp/faces [TOOL_LOOK=light,left,keys,whole,empty] npx vitest run --project journeys journeys/tools/basics.test.ts
// `left`: from the left; `keys`: above the keyboard; `whole`: all of a face at once; `empty`: only opened, in a chat without
// messages.

/** Stands in the texts, messages and file names of a walk. No request may ever hold it. */
export const SECRET = "قرطبونة";

const PICTURES = process.env.TOOL_PICTURES;
const LOOK = process.env.TOOL_LOOK?.split(",") ?? [];
const WHOLE = ".dt { --drawer: calc(100dvh - 130px) !important }";

/** A tool that is open, and the chat around it. */
export interface OpenTool {
  page: Page;
  face: Locator;
  /** fills the field with this label */
  fill(label: string, text: string): Promise<void>;
  /** presses the button or link with exactly this name */
  press(name: string): Promise<void>;
  /** ticks a box, or takes one of a few */
  choose(name: string): Promise<void>;
  /** gives files to the picker with this label */
  pick(label: string, ...files: PickedFile[]): Promise<void>;
  /** waits until the face shows a text */
  shows(text: string | RegExp): Promise<void>;
  /** writes the draft */
  write(text: string): Promise<void>;
  /** waits until the draft is this text */
  drafted(text: string): Promise<void>;
  /** waits for the review of a file that would be sent, and closes it */
  reviewed(name: string): Promise<void>;
  /** Leaves the picture now, before a last press that closes the drawer. */
  look(): Promise<void>;
  /** The other person writes. */
  hear(text: string): Promise<void>;
  /** Opens the same tool in another tab of the browser. */
  again(): Promise<OpenTool>;
}

export interface PickedFile {
  name: string;
  mimeType: string;
  buffer: Buffer;
}

export type Walk = (tool: OpenTool) => Promise<void>;

interface Settings {
  /** a group in place of a private chat */
  group?: true;
  /** on the computer of the speech engine */
  engine?: true;
  context?: Opening["context"];
}

/** Opens one tool after the other, lets it work, closes the drawer and finds as much open as before. */
export function walkThrough<Id extends ToolId>(walks: Record<Id, Walk>, settings: Settings = {}): void {
  const tools = ALL_TOOLS.filter(({ id }) => id in walks).map((tool) => ({ tool, walk: walks[tool.id as Id] }));
  const ids = tools.map(({ tool }) => tool.id).join(", ");

  test(`people get what they want of ${ids}, and keep it to themselves`, async () => {
    const chat = await openChat(settings);
    for (const { tool, walk } of tools) {
      try {
        await walkOne(chat, tool, walk);
      } catch (error) {
        throw new Error(`${tool.id}, ${tool.title}: ${error}`, { cause: error });
      }
    }
    expect(await chat.sent()).not.toContain(SECRET);
  });
}

type Chat = Awaited<ReturnType<typeof openChat>>;

async function walkOne(chat: Chat, tool: Tool, walk: Walk): Promise<void> {
  const { page } = chat;
  const openThings = () => page.evaluate(() => (window as unknown as { openThings(): OpenThings }).openThings());
  const before = await openThings();
  const open = await openTool(chat, page, tool);
  try {
    if (!LOOK.includes("empty")) await walk(open);
  } finally {
    // also of the place where a walk got stuck
    await open.look();
  }

  const close = page.locator(".dt .dt-shut");
  if (await close.isVisible()) await close.click();
  await expect.poll(openThings, { message: "what is open after the tool was closed" }).toEqual(before);
}

async function openTool(chat: Chat, page: Page, tool: Tool): Promise<OpenTool> {
  const box = page.getByLabel("رسالتك");
  await box.fill("");
  await page.locator('.v2-compose-box [aria-expanded="false"]').click();
  await page.locator(".v2-draft-tools-trigger[aria-expanded]").click();
  const drawer = page.locator(".dt");
  await chooseSection(drawer, tool);
  await drawer.getByRole("button", { name: tool.title, exact: true }).click();

  const face = page.locator(".dt-tool");
  await face.getByText("عم افتح الأداة المحلية…").waitFor({ state: "detached" });
  return {
    page,
    face,
    hear: chat.hear,
    again: async () => openTool(chat, await chat.openTab(), tool),
    async look() {
      if (!PICTURES || !(await face.isVisible())) return;
      mkdirSync(PICTURES, { recursive: true });
      await page.screenshot({ path: `${PICTURES}/${[tool.id, ...LOOK].join("-")}.png` });
    },
    fill: (label, text) =>
      face
        .getByLabel(label, { exact: true })
        // What stands in a text area counts as part of the label around it.
        .or(face.getByRole("textbox", { name: label, exact: true }))
        .fill(text),
    press: (name) =>
      face
        .getByRole("button", { name, exact: true })
        .or(face.getByRole("link", { name, exact: true }))
        .click(),
    choose: (name) =>
      face
        .getByRole("radio", { name, exact: true })
        .or(face.getByRole("checkbox", { name, exact: true }))
        .click(),
    pick: (label, ...files) => face.getByLabel(label, { exact: true }).setInputFiles(files),
    shows: (text) => face.getByText(text).first().waitFor(),
    write: (text) => box.fill(text),
    drafted: (text) => expect.poll(() => box.inputValue()).toBe(text),
    async reviewed(name) {
      const review = page.getByRole("dialog").filter({ hasText: name }).last();
      await review.waitFor();
      await page.keyboard.press("Escape");
      await review.waitFor({ state: "detached" });
    },
  };
}

async function chooseSection(drawer: Locator, { section }: Tool): Promise<void> {
  const named = NAMED_TOOL_GROUPS.find(({ id }) => id === section);
  if (named) await drawer.getByRole("button", { name: named.title, exact: true }).click();
  else await drawer.locator("select").first().selectOption(section);
}

// Chats without files, which the page would open by itself.
const PRIVATE = { scope: "dm", scopeId: "user-layla~user-sara", tab: /المحادثات/, name: "ليلى خوري" };
const GROUP = { scope: "group", scopeId: "group-work", tab: /المجموعات/, name: "فريق التصميم" };

/** Sara's chat, in a language that the app has no texts of: she reads them as they are written. */
async function openChat({ group, engine, context }: Settings) {
  const world = await createWorld();
  const { tab, name, ...chat } = group ? GROUP : PRIVATE;
  const requests: string[] = [];
  const prepare = async (page: Page) => {
    await page.addInitScript(countOpenThings);
    page.on("request", (request) => requests.push(readable(request.url()), request.postData() ?? ""));
    page.on("websocket", (socket) => socket.on("framesent", ({ payload }) => requests.push(String(payload))));
    await page.route("**/api/ai/ui", (route) => route.fulfill({ json: { out: [] } }));
  };
  const enter = async (page: Page) => {
    await page.getByRole("button", { name: tab }).first().click();
    await page.locator(".zv-chat", { hasText: name }).click();
    await page.locator(".v2-bubble").first().waitFor();
  };
  const page = await world.open("sara", {
    lang: "fa",
    ...(LOOK.includes("light") && { mode: "light" }),
    context: { ...context, ...(LOOK.includes("keys") && { viewport: { width: 360, height: 420 } }) },
    before: prepare,
  });
  if (engine) await moveToSpeechEngine(page, `?as=sara&lang=fa${LOOK.includes("light") ? "&mode=light" : ""}`);
  if (LOOK.includes("whole")) await page.addStyleTag({ content: WHOLE });
  await enter(page);
  if (LOOK.includes("left")) await page.evaluate(() => document.documentElement.setAttribute("dir", "ltr"));
  if (LOOK.includes("empty")) {
    for (const name of ["خيارات المحادثة", "مسح محتوى الدردشة", "مسح المحتوى"])
      await page.getByRole("button", { name, exact: true }).or(page.getByRole("menuitem", { name })).click();
    await page.locator(".v2-bubble").first().waitFor({ state: "detached" });
  }
  const early = requests.filter((url) => /drafttools/i.test(url));
  expect(early, "what a chat loads of the tools before anybody has opened them").toEqual([]);

  return {
    page,
    async openTab(): Promise<Page> {
      const other = await page.context().newPage();
      await prepare(other);
      await other.goto(page.url());
      await enter(other);
      return other;
    },
    async hear(text: string) {
      const body = { ...chat, text, clientId: crypto.randomUUID() };
      await world.control({ call: { as: "layla", path: "/messages", body } });
      await page.locator(".v2-bubble", { hasText: text }).first().waitFor();
    },
    /** everything that has left the phone */
    async sent(): Promise<string> {
      // Whatever the translator has met before this text was asked for before it, or with it.
      const last = "آخر الجولة";
      await page.evaluate((text) => document.body.append(text), last);
      await expect.poll(() => requests.join("\n")).toContain(last);
      return requests.join("\n");
    },
  };
}

function readable(url: string): string {
  try {
    return decodeURIComponent(url);
  } catch {
    return url;
  }
}
