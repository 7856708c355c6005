// From navigation to the signed-in frame out of what the device has kept, beside an empty page with React.
import { at, median, rest } from "./app.mjs";

const SLOW = 4;

/** The browser's own cache is off: the phone's files come from its package, without compiled code beside them. */
export async function measureStart(world, rounds = 7) {
  const pages = {};
  for (const [name, person, path, frame] of [
    ["app", "sara", undefined, at.frame],
    ["many", "many", undefined, at.frame],
    ["empty", "sara", "/empty/", "nav"],
  ]) {
    const phone = await world.open(person, { path });
    await rest(1_500);
    await phone.tools.send("Network.setCacheDisabled", { cacheDisabled: true });
    await phone.slowDown(SLOW);
    pages[name] = { phone, frame, ms: [], work: [] };
  }
  for (let round = 0; round < rounds; round++)
    for (const { phone, frame, ms, work } of Object.values(pages)) {
      await phone.page.goto(phone.home, { waitUntil: "commit" });
      ms.push(await phone.page.evaluate((selector) => window.yard.painted(selector), frame));
      // The browser counts anew from each navigation on.
      work.push((await phone.metrics()).TaskDuration * 1000);
      await phone.page.goto("about:blank");
    }
  for (const { phone } of Object.values(pages)) await phone.close();
  return Object.fromEntries(
    Object.entries(pages).map(([name, { ms, work }]) => [name, { ms: median(ms), work: median(work) }]),
  );
}
