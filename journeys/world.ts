import { existsSync } from "node:fs";
import { type BrowserContext, type BrowserContextOptions, chromium, type Locator, type Page } from "playwright";
import { preview } from "vite";
import { afterAll, onTestFinished } from "vitest";
import type {} from "../dev/page/page";
import type { Command } from "../dev/server/control";
import { findBrowser, mediaFlags } from "../scripts/browser.mjs";
import { oldWebView } from "./oldWebView";

export interface Opening {
  /** inside the phone's shell, with its plug-ins at `window.phone` */
  phone?: boolean;
  /** "fa" is a language that the app has no texts of */
  lang?: "en" | "tr" | "fa";
  mode?: "light";
  /** more of the address, as in "friend=layla" */
  query?: string;
  /** prepares the page before it is opened */
  before?(page: Page): Promise<void>;
  /** its timers follow `jump` from the start, not only its dates */
  clock?: true;
  /** as in `{ permissions: ["microphone", "camera"] }`; two phones find each other without any server between them */
  context?: BrowserContextOptions;
}

/** Server and browser take longer to start than most stories last, so those of one file share them. */
let stage: ReturnType<typeof openStage> | undefined;

async function openStage() {
  if (!existsSync("dist/index.html")) throw new Error("There is no built app yet: run `npm run build` first.");
  const [server, browser] = await Promise.all([
    preview({ logLevel: "error", preview: { port: 0, host: "localhost" } }),
    chromium.launch({ executablePath: findBrowser(), args: mediaFlags }),
  ]);
  const address = server.httpServer.address();
  return { server, browser, port: typeof address === "object" ? address?.port : undefined };
}

afterAll(async () => {
  const open = await stage;
  await open?.browser.close();
  await open?.server.close();
});

/**
 * The built app with a server that has just begun, and as many people as the story needs. It ends with the test, which
 * fails when a page has thrown an error.
 */
export async function createWorld() {
  stage ??= openStage();
  const { browser, port } = await stage;
  const errors: Error[] = [];
  const cutOff = new Set<string>();
  const clocks = new Set<BrowserContext>();
  let ahead = 0;

  onTestFinished(async () => {
    for (const browsing of browser.contexts()) await browsing.close();
    if (errors.length > 0) throw new AggregateError(errors, `A page has thrown: ${errors[0]?.stack}`);
  });

  /**
   * Opens the app on a phone of its own, in the oldest web view that it supports: signed in as a person, or as someone
   * who comes for the first time.
   */
  async function open(
    person?: string,
    { phone, lang, mode, query, clock, context, before }: Opening = {},
  ): Promise<Page> {
    const browsing = await browser.newContext({
      viewport: { width: 360, height: 740 },
      locale: "ar",
      // They would take requests away from `page.route`.
      serviceWorkers: "block",
      ...context,
    });
    const { run, missing } = oldWebView(phone === true);
    await browsing.addInitScript(run, missing);
    if (clock || ahead) await takeClock(browsing);
    const page = await browsing.newPage();
    await before?.(page);
    page.on("pageerror", (error) => errors.push(error));
    const wishes = { as: person, lang, mode, phone: phone && "" };
    const given = Object.entries(wishes).filter((wish): wish is [string, string] => typeof wish[1] === "string");
    const search = [new URLSearchParams(given).toString(), query].filter(Boolean).join("&");
    await page.goto(`http://${person ? `${person}.` : ""}localhost:${port}/${search && `?${search}`}`);
    return page;
  }

  async function takeClock(browsing: BrowserContext): Promise<void> {
    if (clocks.has(browsing)) return;
    clocks.add(browsing);
    await browsing.clock.install({ time: Date.now() + ahead });
  }

  /** Lets time pass at once, on the server and on every phone. What has come due happens as soon as someone asks. */
  async function jump(ms: number): Promise<void> {
    for (const browsing of browser.contexts()) await takeClock(browsing);
    ahead += ms;
    await control({ ahead: ms });
    for (const browsing of clocks) await browsing.clock.fastForward(ms);
  }

  /** Makes the server misbehave, or lets somebody do something without a page. */
  async function control<Answer = unknown>(command: Command): Promise<Answer> {
    const init = { method: "POST", body: JSON.stringify(command) };
    const answer = await fetch(`http://localhost:${port}/dev/control`, init);
    if (!answer.ok) throw new Error(await answer.text());
    return answer.json();
  }

  /** Takes a person's phone off the network, or back on. The app's own files stay, as on a real phone. */
  async function connect(page: Page, isOnline: boolean): Promise<void> {
    const [phone = ""] = new URL(page.url()).hostname.split(".");
    if (isOnline) cutOff.delete(phone);
    else cutOff.add(phone);
    await control({ cutOff: [...cutOff] });
    await page.evaluate((online) => window.setOnline(online), isOnline);
  }

  await control({ reset: true });
  return { open, control, connect, jump };
}

export const button = (page: Page | Locator, name: string) => page.getByRole("button", { name, exact: true });

export const googleButton = (page: Page) => page.getByRole("button", { name: "تسجيل الدخول عبر Google" });

/** Signs in with one of the accounts in the window that opens for it. */
export async function chooseAccount(page: Page, who: string): Promise<void> {
  const [accounts] = await Promise.all([page.waitForEvent("popup"), googleButton(page).click()]);
  const closed = accounts.waitForEvent("close");
  // The window closes at the click, often before the click has been confirmed.
  const click = accounts.getByRole("button", { name: who }).first().click();
  await Promise.all([closed, click.catch(() => {})]);
}

/** One tab of the staff's panel. */
export async function openPanel(page: Page, section: string): Promise<void> {
  await page.getByRole("button", { name: "المزيد", exact: true }).click();
  await page.getByRole("button", { name: /لوحة الإدارة/ }).click();
  await page.getByRole("tab", { name: section, exact: true }).click();
}
