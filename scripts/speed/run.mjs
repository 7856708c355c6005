// npm run speed -- [--files]
// Builds the app, measures it and prints one table: the figure, what it should be, whether it is. Counts repeat; times
// are noisy by a fifth, and more so on a busy machine. `npm run speed:why` shows where the time of one scene goes.
import { readFileSync } from "node:fs";
import { browser, buildApp, median, serveApp, sum } from "./app.mjs";
import { measureFirstLoad } from "./first-load.mjs";
import { measureIdle, measureStartTraffic } from "./idle.mjs";
import { measureLeaks } from "./leaks.mjs";
import { measureLongChat } from "./long-chat.mjs";
import { measureLongLists } from "./long-lists.mjs";
import { measureRedraws } from "./redraws.mjs";
import { measureStart } from "./start.mjs";

/**
 * The path is relative, so the command has to start in the folder that holds `package.json`.
 */
const { firstLoadLimitKB } = JSON.parse(readFileSync("package.json", "utf8"));
const started = Date.now();
/**
 * Holds two kinds of row: a title alone in its array, or five strings for a figure. The loop that
 * prints tells them apart by the missing second entry, and nothing is shown before all is
 * measured.
 */
const rows = [];
let missed = 0;
const group = (title) => rows.push([title]);
/** `limit` is the most that the figure may be; without one it only informs. */
function add(what, figure, unit, limit, note = "") {
  // One decimal only below ten and only where there is a fraction: 1.26 gives 1.3, 12.6 gives 13
  // and 2 stays 2. The unit brings its own space, so that "×" can stand close.
  const text = `${figure < 10 && figure % 1 ? figure.toFixed(1) : Math.round(figure)}${unit}`;
  // Compares the figure before rounding: 1.34 against 1.3 is printed as 1.3 and still counts as
  // over. A figure equal to its limit passes.
  const isOver = limit !== undefined && figure > limit;
  if (isOver) missed++;
  rows.push([
    isOver ? "✗" : limit === undefined ? " " : "✓",
    what,
    text,
    limit === undefined ? "" : `≤ ${limit}${unit}`,
    note,
  ]);
}
/**
 * Adds up the counts whose name matches. A name that doesn't match gives an empty array, which
 * `flatMap` drops: `{ ChatRow: 2, Tabs: 1 }` with `/^ChatRow$/` comes to 2, and without a pattern
 * to 3.
 */
const total = (table, wanted = /./) =>
  sum(Object.entries(table).flatMap(([name, count]) => (wanted.test(name) ? count : [])));
/**
 * `{ a: 1, b: 2.5, c: 3 }` reads "a, b ×2.5, c ×3": a single one goes without its count, and
 * `Number` takes off the ".0" that `toFixed` leaves.
 */
const list = (table) =>
  Object.entries(table)
    .map(([name, count]) => `${name}${count === 1 ? "" : ` ×${Number(count.toFixed(1))}`}`)
    .join(", ");

await buildApp("shipped", { sourcemap: "hidden" });
// The patterns further down pick components by name, such as `ChatRow`, so what is counted by name
// runs on this build. Sizes and times come from the other one.
await buildApp("named", { named: true });
const shipped = await serveApp("shipped");
// Towns of their own: the messages of one would be news to the idle ones, and each of those has its own time.
const [busy, ...quiet] = await Promise.all(Array.from({ length: 4 }, () => serveApp("named")));

// What waits for what comes is alone, and so is what is timed; what is counted on simulated time bears company.
const load = await measureFirstLoad(shipped, "shipped");
const traffic = await measureStartTraffic(shipped, "sara");
const redraws = await measureRedraws(busy);
/**
 * Each of the three idle measures has a quiet town to itself, and the one for leaks is alone on
 * `shipped` meanwhile. A further measure in here needs a town of its own.
 */
const [idle, web, many, leaks] = await Promise.all([
  measureIdle(quiet[0], "talker", { phone: true, chat: "طويل" }),
  measureIdle(quiet[1], "talker", { places: ["hidden"] }),
  measureIdle(quiet[2], "many", { phone: true, places: ["chats"] }),
  measureLeaks(shipped),
]);
const start = await measureStart(shipped);
const chat = await measureLongChat(shipped);
const lists = await measureLongLists(shipped);
// All measures are through by now; what follows only reckons with their figures.
await browser.close();

group("1 First load, compressed");
add("script and styles that the page names", load.named, " KB", firstLoadLimitKB);
add("all files before the signed-in frame", load.first, " KB", undefined, "with sign-in client, fonts, pictures");
add("fetched in the 6 s after it", load.later, " KB");

group("2 Navigation to the signed-in frame, 4 times slowed down");
// A ratio, because both pages are loaded in turn on the same machine and its speed mostly cancels
// out: 900 ms to 500 ms is 1.8× and passes.
add(
  "beside the same frame as plain HTML",
  start.app.ms / start.plain.ms,
  "×",
  2,
  `${Math.round(start.app.ms)} ms to ${Math.round(start.plain.ms)} ms`,
);
add(
  "the same in work of the main thread",
  start.app.work / start.plain.work,
  "×",
  undefined,
  `${Math.round(start.app.work)} ms to ${Math.round(start.plain.work)} ms`,
);
add("with 5,000 friends and 2,000 chats, beside a few", start.many.ms / start.app.ms, "×", 1.3);

group("3 Redraws");
/**
 * Turns the counts of all presses into those of one, so it has to equal the number of presses they
 * were taken over. One stray draw in ten presses gives 0.1, which is already over a limit of 0.
 */
const KEYS = 10;
/**
 * "?" is what the probe calls a component without a name, so nameless ones count as part of the
 * composer. The pattern is anchored: a new component inside the composer counts as outside until
 * its name is added here.
 */
const composer = /^(Composer|ComposerBanner|CameraButton|\?)$/;
add(
  "a key press: components outside the composer",
  (total(redraws.key.draws) - total(redraws.key.draws, composer)) / KEYS,
  "",
  0,
);
// The figure is for one press, but the note lists the changes of all presses together.
add("a key press: changes in the page", total(redraws.key.changes) / KEYS, "", 2, list(redraws.key.changes));
add(
  "a message in the open chat: bubbles drawn",
  total(redraws.message.draws, /^MessageBubble$/),
  "",
  2,
  "the new one and the one above it",
);
add("… rows of the chat list", total(redraws.message.draws, /^ChatRow$/), "", 1);
add(
  "… components in all",
  total(redraws.message.draws),
  "",
  undefined,
  `${redraws.message.commits} commits, ${total(redraws.message.changes)} changes in the page`,
);
// Takes names with "Bubble" anywhere, with "List" or "Bar" at the end, or with "Block" or "Tabs"
// at the start. `ChatRow` fits none of these and has the next row to itself.
add(
  "a typing note, on and off: bubbles and lists drawn",
  total(redraws.typing.draws, /Bubble|List$|^Block|^Tabs|Bar$/),
  "",
  0,
);
add("… rows of the chat list", total(redraws.typing.draws, /^ChatRow$/), "", 2);
// Commits and changes share one figure, as both have to be zero. The note names what drew and what
// changed, cut to 200 characters to keep the table readable.
for (const place of ["home", "chats", "chat"]) {
  const { commits, draws, changes } = idle[place];
  add(
    `a minute of polls without news, ${place}: commits, changes`,
    commits + total(changes),
    "",
    0,
    list({ ...draws, ...changes }).slice(0, 200),
  );
}

group("4 A chat of 20,000 messages, 4 times slowed down");
/**
 * Chats of 20,000, 100 and 20 messages. Ratios close to 1 mean that opening one doesn't cost more
 * as its history grows.
 */
const { tall, middle, short } = chat.open;
add(
  "opens beside one of 100, main thread",
  tall.work / middle.work,
  "×",
  1.3,
  `${Math.round(tall.work)} ms to ${Math.round(middle.work)} ms`,
);
add(
  "opens beside one of 20, main thread",
  tall.work / short.work,
  "×",
  1.2,
  `${Math.round(tall.work)} ms to ${Math.round(short.work)} ms`,
);
add(
  "… until it is painted",
  tall.ms / short.ms,
  "×",
  undefined,
  `${Math.round(tall.ms)} ms to ${Math.round(short.ms)} ms`,
);
add("elements in the page", tall.held.elements, "", 1500, `${short.held.elements} with 20 messages`);
add("memory", tall.held.mb, " MB", undefined, `${short.held.mb.toFixed(1)} MB with 20 messages`);
const { way, top } = chat;
// `way` has one entry for each page of older messages. The median keeps a single disturbed page
// from deciding the row.
add(
  "1,000 messages up: frames over 50 ms, of each page of 100",
  median(way.map(({ long }) => long)),
  "",
  1,
  `of ${median(way.map(({ frames }) => frames))}`,
);
add("… longest frame", median(way.map(({ longest }) => longest)), " ms", 100);
// The note sets the last page against the first: 30 ms after 20 ms reads 1.5×, a sign that pages
// cost more the more is already loaded.
add(
  "… main thread for each page",
  median(way.map(({ ms }) => ms)),
  " ms",
  undefined,
  `last to first ${(way.at(-1).ms / way[0].ms).toFixed(1)}×`,
);
add("… bubbles in the page at the top", way.at(-1).bubbles, "", 250, `${top.nodes} nodes, ${top.mb.toFixed(1)} MB`);

group("5 5,000 friends and 2,000 chats, beside three");
add(
  "the list opens, main thread",
  lists.many.open / lists.talker.open,
  "×",
  1.5,
  `${Math.round(lists.many.open)} ms to ${Math.round(lists.talker.open)} ms`,
);
// A difference and not a ratio: 4 ms to 2 ms is twice as much, yet only 2 ms more, and passes.
add(
  "a letter in its search, main thread, more than with three",
  lists.many.key - lists.talker.key,
  " ms",
  3,
  `${lists.many.key.toFixed(1)} ms to ${lists.talker.key.toFixed(1)} ms`,
);
add("memory more than with three", lists.many.held.mb - lists.talker.held.mb, " MB", 10);

group("6 Traffic and timers");
add("requests at a known person's start", traffic.requests, "", 18, list(traffic.paths));
add("… bytes", traffic.kb, " KB");
for (const [place, name, limit] of [
  ["home", "home", 13],
  ["chats", "the chat list", 14],
  // Its own messages are asked for beside all the rest.
  ["chat", "an open chat", 18],
])
  add(
    `an idle minute on ${name}: requests`,
    idle[place].requests,
    "",
    limit,
    `${idle[place].kb.toFixed(1)} KB; ${list(idle[place].paths)}`,
  );
add(
  "… on the list of 2,000 chats: main thread, beside three",
  many.chats.work / idle.chats.work,
  "×",
  2,
  `${Math.round(many.chats.work)} ms to ${Math.round(idle.chats.work)} ms; ${Math.round(many.chats.kb)} KB`,
);
add("a hidden minute: requests", idle.hidden.requests, "", 0);
add("… timers that wake the phone", total(idle.hidden.timers), "", 0);
add("… timers in a browser", total(web.hidden.timers), "", undefined, "the sign-in client's own among them");

group("7 Fifty chats opened and closed");
/**
 * Growth from one state to a later one. It is negative when memory was given back, which passes
 * any limit here.
 */
const kept = (one, other, key) => other[key] - one[key];
add("memory that stays", kept(leaks.before, leaks.after, "mb"), " MB", 5);
// What is loaded once and kept shows in the first fifty; what every visit leaves behind shows
// again in the second. That is why this limit is the tighter one.
add("… more after the same fifty again", kept(leaks.after, leaks.again, "mb"), " MB", 1);
add("… nodes that are in no page any more", kept(leaks.before, leaks.again, "loose"), "", 500);
add("the list behind, after a chat: moved by", leaks.moved, " px", 0);

// A row with a title alone has no `what` and starts a group after an empty line. `trimEnd` takes
// off the padding where limit and note are empty.
for (const [mark, what, figure, limit, note] of rows)
  console.log(
    what === undefined
      ? `\n${mark}`
      : `${mark} ${what.padEnd(58)} ${figure.padStart(9)} ${limit.padStart(10)}  ${note}`.trimEnd(),
  );
if (process.argv.includes("--files")) console.log(`\nFirst load by file\n${load.files.join("\n")}`);
console.log(`\n${missed} over their limit; ${Math.round((Date.now() - started) / 1000)} s`);
// Ends the process although the served towns were not closed. The code is 0 even with figures over
// their limits, so only the table tells of them.
process.exit(0);
