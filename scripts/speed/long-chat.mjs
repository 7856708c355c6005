// A chat of 20,000 messages beside one of 100 and one of 20, on a phone that keeps its rows; then the way up through the
// long one.
import { at, median, rest } from "./app.mjs";

const SLOW = 4;
const names = { tall: "طويل", middle: "وسيط", short: "قصير" };

export async function measureLongChat(world, { rounds = 3, pages = 10 } = {}) {
  const phone = await world.open("talker", { phone: true });
  const { page } = phone;
  await phone.openChats();
  for (const name of Object.values(names)) {
    await phone.openChat(name);
    await rest(1_000);
    await phone.closeChat();
  }
  const seen = Object.fromEntries(Object.keys(names).map((which) => [which, { ms: [], work: [] }]));
  for (let round = 0; round < rounds; round++) {
    const order = Object.keys(names);
    for (const which of round % 2 ? order.reverse() : order) {
      const { ms, work } = seen[which];
      // A new start, so that the rows come from the device. The screen's own code is there already.
      await phone.slowDown(1);
      await page.goto(phone.home);
      await phone.openChats();
      await phone.openChat("آخر");
      await phone.closeChat();
      await rest(300);
      await phone.slowDown(SLOW);
      work.push(await phone.work(async () => ms.push(await phone.openChat(names[which]))));
      await phone.slowDown(1);
      await rest(500);
      if (round === 0) seen[which].held = await phone.held();
    }
  }

  await page.goto(phone.home);
  await phone.openChats();
  await phone.openChat(names.tall);
  await rest(1_000);
  await phone.slowDown(SLOW);
  const way = [];
  for (let step = 0; step < pages; step++) {
    let frames;
    const ms = await phone.work(async () => {
      frames = await page.evaluate(climb, at);
    });
    way.push({ ms, ...frames });
  }
  await phone.slowDown(1);
  const top = await phone.held();
  await phone.close();
  const open = Object.entries(seen).map(([which, { ms, work, held }]) => [
    which,
    { ms: median(ms), work: median(work), held },
  ]);
  return { open: Object.fromEntries(open), way, top };
}

/** Asks for the older messages, then scrolls up through them as a thumb does. Tells of the frames that took too long. */
async function climb({ list: selector, older, bubble }) {
  const list = document.querySelector(selector);
  const count = () => document.querySelectorAll(bubble).length;
  const frame = () => new Promise(requestAnimationFrame);
  const gaps = [];
  let last = performance.now();
  const tick = async () => {
    const now = await frame();
    gaps.push(now - last);
    last = now;
  };
  const before = count();
  document.querySelector(older).click();
  while (count() <= before) await tick();
  while (list.scrollTop > 0) {
    list.scrollTop -= 100;
    await tick();
  }
  await tick();
  return {
    frames: gaps.length,
    long: gaps.filter((gap) => gap > 50).length,
    longest: Math.max(...gaps),
    bubbles: count(),
  };
}
