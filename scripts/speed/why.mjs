// npm run speed:why -- start | plain | chat | older | list | search | idle [person]
// Prints the main thread's time by kind of work, then by function with file and line, the app's own code first.
import { readFileSync } from "node:fs";
import { SourceMap } from "node:module";
import { join } from "node:path";
import { fail } from "../install.mjs";
import { at, browser, buildApp, folder, rest, serveApp } from "./app.mjs";

/**
 * The second argument replaces the person that the scene would take.
 */
const [what = "start", given] = process.argv.slice(2);

const visit = async ({ page, home }) => {
  await page.goto(home, { waitUntil: "commit" });
  await page.evaluate((frame) => window.yard.painted(frame), at.frame);
};
const withoutCache = ({ tools }) => tools.send("Network.setCacheDisabled", { cacheDisabled: true });
/**
 * Each scene is a person, what is measured and, where needed, what prepares it unmeasured. Both
 * functions run twice, first for the trace and then for the profile, so they must work again after
 * a fresh load.
 */
const scenes = {
  start: ["sara", visit, withoutCache],
  plain: ["sara", visit, withoutCache],
  list: ["many", (phone) => phone.openChats().then(() => rest(300))],
  search: [
    "many",
    async ({ page }) => {
      await page.keyboard.type("سارةأحمد", { delay: 60 });
      await rest(200);
    },
    async (phone) => {
      await phone.openChats();
      await phone.page.locator(at.search).click();
    },
  ],
  chat: ["talker", (phone) => phone.openChat("طويل"), (phone) => phone.openChats()],
  older: [
    "talker",
    async ({ page }) => {
      for (let step = 0; step < 5; step++) {
        // Counted before the click, since the older messages could already be there after it and
        // the wait below would then see no growth.
        const before = await page.locator(at.bubble).count();
        await page.locator(at.older).click();
        await page.waitForFunction(
          ([bubble, count]) => document.querySelectorAll(bubble).length > count,
          [at.bubble, before],
        );
        await rest(200);
      }
    },
    async (phone) => {
      await phone.openChats();
      await phone.openChat("طويل");
    },
  ],
  idle: ["many", () => rest(31_000), (phone) => phone.openChats()],
};
// `hasOwn` also refuses inherited names such as `toString`. It stands before the build, so a
// mistyped scene fails at once.
if (!Object.hasOwn(scenes, what))
  fail(`There is no scene called "${what}". There are: ${Object.keys(scenes).join(", ")}.`);

await buildApp("dist", { named: true, sourcemap: true });
const world = await serveApp("dist");
if (what === "plain") await world.keepPlainPage();
const [person, act, prepare] = scenes[what];
const phone = await world.open(given ?? person, {
  phone: what === "chat" || what === "older",
  path: what === "plain" ? "/plain/" : undefined,
});
const { tools } = phone;
await prepare?.(phone);
// Lets the work of opening and preparing die down, so that it doesn't count as the scene's.
await rest(2_500);

const events = [];
tools.on("Tracing.dataCollected", ({ value }) => events.push(...value));
const categories =
  "devtools.timeline,disabled-by-default-devtools.timeline,disabled-by-default-v8.compile,v8,blink,toplevel";
await tools.send("Tracing.start", {
  transferMode: "ReportEvents",
  traceConfig: { includedCategories: categories.split(",") },
});
await act(phone);
/**
 * Listens before the end is asked for, so the event can't slip by. The last batches of `events`
 * come before it; reading them earlier would give only a part.
 */
const traced = new Promise((done) => tools.once("Tracing.tracingComplete", done));
await tools.send("Tracing.end");
await traced;

/** ms of each kind of work without what it contains, as the thread's own time. */
function byKind() {
  // Thread ids are compared together with the process id, as two processes may use the same one.
  // Without such an entry the events of all threads count.
  const main = events.find(({ name, args }) => name === "thread_name" && args.name === "CrRendererMain");
  const totals = {};
  const ofMain = events.filter(
    ({ ph, tid, pid, tdur }) => ph === "X" && tdur > 0 && (!main || (tid === main.tid && pid === main.pid)),
  );
  // Of two that start together the longer comes first, so that what contains comes before what it
  // contains; the stack below relies on it.
  ofMain.sort((one, other) => one.ts - other.ts || other.dur - one.dur);
  const open = [];
  for (const event of ofMain) {
    while (open.length && open.at(-1).ts + open.at(-1).dur <= event.ts) open.pop();
    const outer = open.at(-1);
    // A task of 10 ms with a layout of 4 ms inside first gets 10, then loses 4: task 6, layout 4.
    // Nesting goes by `ts` and `dur`, the sums by the thread's time `tdur`, in microseconds.
    totals[event.name] = (totals[event.name] ?? 0) + event.tdur / 1000;
    if (outer) totals[outer.name] -= event.tdur / 1000;
    open.push(event);
  }
  return totals;
}
const print = (table, count) => {
  const rows = Object.entries(table)
    .sort((one, other) => other[1] - one[1])
    .slice(0, count);
  for (const [name, ms] of rows) if (ms >= 0.5) console.log(`${ms.toFixed(1).padStart(8)} ms  ${name}`);
};
console.log(`${what}, by kind of work`);
print(byKind(), 14);

// Starts over from a fresh page and prepares again, so the profiler sees the same scene while its
// sampling stays out of the figures above.
await phone.page.goto(phone.home);
await phone.page.locator(at.frame).waitFor();
await prepare?.(phone);
await rest(1_500);
await tools.send("Profiler.enable");
await tools.send("Profiler.setSamplingInterval", { interval: 200 });
await tools.send("Profiler.start");
await act(phone);
const { profile } = await tools.send("Profiler.stop");

const maps = new Map();
function placeOf({ functionName, url, lineNumber, columnNumber }) {
  const [, file] = url.match(/\/(assets\/[^?]+\.js)/) ?? [];
  if (!file) return `${functionName || "(nameless)"} ${url.split("/").pop()}`;
  // Each source map is parsed once and kept, as `placeOf` runs for every function on the stack of
  // every sample.
  if (!maps.has(file))
    maps.set(file, new SourceMap(JSON.parse(readFileSync(join(folder, "dist", `${file}.map`), "utf8"))));
  const { originalSource = "", originalLine = 0 } = maps.get(file).findEntry(lineNumber, columnNumber);
  return `${functionName || "(nameless)"} ${originalSource.replace(/^(\.\.\/)+/, "").replace(/.*node_modules\//, "")}:${originalLine + 1}`;
}
const nodes = new Map(profile.nodes.map((node) => [node.id, node]));
/**
 * The profile names only the children of a node; this turns it round, so that a sample can be
 * followed up to the root.
 */
const parents = new Map(profile.nodes.flatMap(({ id, children = [] }) => children.map((child) => [child, id])));
const own = {};
const whole = {};
for (const [index, id] of profile.samples.entries()) {
  // The time from this sample to the next, from microseconds to ms. The last sample has no next
  // one and counts 0.
  const ms = (profile.timeDeltas[index + 1] ?? 0) / 1000;
  const seen = new Set();
  for (let at = id; at !== undefined; at = parents.get(at)) {
    const { callFrame } = nodes.get(at);
    const place = placeOf(callFrame);
    if (at === id && !/^\((idle|program|root)\)/.test(place)) own[place] = (own[place] ?? 0) + ms;
    // `seen` keeps a function that calls itself from counting twice: a sample of 0.2 ms in a → b →
    // a gives `a` 0.2, not 0.4. Callers and callees each get the full time, so these figures add
    // up to more than the scene took.
    if (/ src\//.test(place) && !seen.has(place)) whole[place] = (whole[place] ?? 0) + ms;
    seen.add(place);
  }
}
console.log("\nthe app's functions, with all that they call");
print(whole, 32);
console.log("\nfunctions alone");
print(own, 22);
await browser.close();
await world.close();
process.exit(0);
