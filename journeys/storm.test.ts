/*
 * Two pages write to each other while random mishaps hit requests, sockets and network, and in the
 * end both must hold what the server holds. Each seed is one storm: both people live through it at
 * once and return the texts they wrote, then the server's list is compared with those texts, and
 * each page with the server's list. The storms share one world, so texts carry their seed and each
 * check filters by it.
 */
import type { Page } from "playwright";
import { expect, test } from "vitest";
import type { Mishap } from "../dev/server/control";
import { seededRandom } from "../dev/sim/random";
import { button, createWorld } from "./world";

// A few of the storms that `npm run storm` plays by the thousand, over the real pages, storage and sockets.

const SEEDS = [1, 2, 3];
const DEEDS = 6;
const CHAT = "scope=dm&id=user-ahmad~user-sara";
/**
 * The path is left out here because live() draws it separately for each mishap.
 */
const MISHAPS: Omit<Mishap, "path">[] = [
  { status: 503, times: 2 },
  { status: 429 },
  { fate: "cut", times: 2 },
  { fate: { late: 900 }, times: 2 },
  { method: "POST", fate: "cut" },
  { method: "POST", fate: { late: 1_500 } },
];

async function enterChat(page: Page, peer: string): Promise<void> {
  await button(page, "المحادثات").click();
  await page.locator(".zv-chat", { hasText: peer }).click();
}

async function write(page: Page, text: string, isFile: boolean): Promise<void> {
  if (!isFile) {
    await page.getByLabel("رسالتك").fill(text);
    return button(page, "إرسال").click();
  }
  // The file's name, content and caption all come from one text, so an attachment can be looked up
  // among the messages like any plain one.
  const file = { name: `${text}.txt`, mimeType: "text/plain", buffer: Buffer.from(text) };
  await button(page, "إرفاق").click();
  await page.getByLabel("اختيار أي ملف").setInputFiles(file);
  await page.getByLabel("تعليق · اختياري").fill(text);
  await button(page, "إرسال المرفق").click();
}

test("two pages write through storms and reload: both hold what the server has, each message once", async () => {
  const { open, control, connect } = await createWorld();
  const people = [
    { name: "sara", peer: "أحمد", page: await open("sara") },
    { name: "ahmad", peer: "سارة", page: await open("ahmad") },
  ];
  await Promise.all(people.map(({ page, peer }) => enterChat(page, peer)));

  async function live({ name, peer, page }: (typeof people)[number], seed: number): Promise<string[]> {
    const written: string[] = [];
    // The name's length keeps the two apart: for seed 1, sara draws from 104 and ahmad from 105.
    // The same seed gives the same choices again, so one draw more or less changes all deeds after
    // it.
    const random = seededRandom(seed * 100 + name.length);
    const pick = <Item>(items: Item[]) => items[Math.floor(random() * items.length)] as Item;
    const say = async (text: string, isFile = false) => {
      // Noted before it is sent, so a text that gets lost on the way is still expected at the end.
      written.push(text);
      await write(page, text, isFile);
    };
    for (let deed = 1; deed <= DEEDS; deed++) {
      const isFile = random() < 0.2;
      await say(`${name} ${seed}.${deed}`, isFile);
      // One draw picks the trouble by ranges. With 0.2 a plain message is followed by a reload,
      // while a file falls through to the next branch and the page goes offline; 0.6 orders a
      // mishap and 0.95 drops the sockets.
      const luck = random();
      // A phone needs some milliseconds to put a file away; no finger is quicker.
      if (luck < 0.3 && !isFile) {
        await page.reload();
        await enterChat(page, peer);
      } else if (luck < 0.45) {
        await connect(page, false);
        await say(`${name} ${seed}.${deed} offline`);
        await connect(page, true);
      } else if (luck < 0.9) await control({ next: { path: pick(["/messages", "*"]), ...pick(MISHAPS) } });
      else await control({ dropSockets: true });
    }
    return written;
  }

  async function onServer(): Promise<string[]> {
    const call = { as: "sara", path: `/messages?${CHAT}` };
    const { messages = [] } = await control<{ messages?: { text: string }[] }>({ call });
    return messages.map(({ text }) => text);
  }

  for (const seed of SEEDS) {
    const written = await Promise.all(people.map((person) => live(person, seed)));
    // The space and the dot bind the number: " 1." fits "sara 1.4" but not "sara 2.1".
    const ofThisStorm = (texts: string[]) => texts.filter((text) => text.includes(` ${seed}.`));
    const arrived = async () => ofThisStorm(await onServer()).sort();
    // Both sides are sorted, as the two writers mix in no fixed order. Whole lists are compared,
    // so a message stored twice fails as surely as a lost one.
    await expect.poll(arrived, { timeout: 60_000, message: `storm ${seed}` }).toEqual(written.flat().sort());
    const sent = ofThisStorm(await onServer());
    for (const { page, name } of people) {
      const shown = async () => ofThisStorm(await page.locator(".v2-bubble > p").allTextContents());
      // Nothing is sorted here: the page must show the server's order too, with no bubble twice.
      await expect.poll(shown, { timeout: 60_000, message: `storm ${seed}, ${name}` }).toEqual(sent);
    }
  }
}, 360_000);
