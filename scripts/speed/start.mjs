// From navigation to the signed-in frame out of what the device has kept, beside the same frame as plain HTML.
import { at, median, rest } from "./app.mjs";

const SLOW = 4;

/** The browser's own cache is off: the phone's files come from its package, without compiled code beside them. */
export async function measureStart(world, rounds = 7) {
  await world.keepPlainPage();
  const pages = {};
  for (const [name, person, path] of [
    ["app", "sara"],
    ["many", "many"],
    ["plain", "sara", "/plain/"],
  ]) {
    const phone = await world.open(person, { path });
    await rest(1_500);
    await phone.tools.send("Network.setCacheDisabled", { cacheDisabled: true });
    await phone.slowDown(SLOW);
    pages[name] = { phone, ms: [], work: [] };
  }
  for (let round = 0; round < rounds; round++)
    for (const { phone, ms, work } of Object.values(pages)) {
      await phone.page.goto(phone.home, { waitUntil: "commit" });
      ms.push(await phone.page.evaluate((frame) => window.yard.painted(frame), at.frame));
      // The browser counts anew from each navigation on.
      work.push((await phone.metrics()).TaskDuration * 1000);
      await phone.page.goto("about:blank");
    }
  for (const { phone } of Object.values(pages)) await phone.close();
  return Object.fromEntries(
    Object.entries(pages).map(([name, { ms, work }]) => [name, { ms: median(ms), work: median(work) }]),
  );
}
