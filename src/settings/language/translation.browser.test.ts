/*
 * Runs the translation and digit passes over real DOM nodes and checks what the page, the server
 * and the store get to see. `show` draws and watches some markup, while `translation` builds
 * passes around a simulated clock and a server and store that record their calls. Simulated time
 * moves only through `pass`, so a test changes the page, waits for `changesSeen` and then lets
 * time pass.
 */
import { afterEach, describe, expect, it, vi } from "vitest";
import type { Clock } from "../../core/device";
import { digitPasses } from "./digitPasses";
import { createTranslation, type Table } from "./translation";
import { type Passes, watchTexts } from "./watch";

/**
 * Set by `show`, so that a watcher is stopped before its nodes are taken away.
 */
let stopWatching = () => {};
afterEach(() => {
  stopWatching();
  document.body.replaceChildren();
});

/** Draws `html` and watches it; counts what the passes are asked to look at. */
function show(html: string, passes: Passes) {
  const root = document.createElement("main");
  root.innerHTML = html;
  document.body.append(root);
  // Counts texts, not attributes. A count that stays the same shows that a pass doesn't react to
  // its own writes for ever.
  const looks = { texts: 0 };
  const watcher = watchTexts(root, {
    attribute: passes.attribute,
    text(node) {
      looks.texts += 1;
      passes.text(node);
    },
  });
  stopWatching = watcher.stop;
  return { root, looks, walk: watcher.walk };
}

/** Observers are heard before this comes back. */
const changesSeen = () => new Promise((done) => setTimeout(done));

function simulatedClock() {
  let time = 0;
  let timers: { at: number; run: () => void }[] = [];
  const clock: Clock = {
    now: () => time,
    after(ms, run) {
      const timer = { at: time + ms, run };
      timers.push(timer);
      return () => {
        timers = timers.filter((other) => other !== timer);
      };
    },
    every: () => () => {},
  };
  return {
    clock,
    async pass(ms: number) {
      time += ms;
      // Due timers leave the list before they run, and one that they set waits for the next `pass`
      // even if its time has come. So `pass(450)` can do less than `pass(150)` followed by
      // `pass(300)`.
      const due = timers.filter(({ at }) => at <= time);
      timers = timers.filter(({ at }) => at > time);
      for (const { run } of due) run();
      // A real timeout lets observers and settled promises have their turn before the test goes
      // on.
      await changesSeen();
    },
  };
}

function translation(
  answer: (sources: string[]) => Table = () => ({}),
  stored: Table = {},
  ready?: () => Promise<unknown>,
) {
  const { clock, pass } = simulatedClock();
  const asked: string[][] = [];
  const written: Table[] = [];
  const passes = createTranslation({
    clock,
    stored,
    ready,
    store: (table) => written.push(table),
    // Being async, it turns an `answer` that throws into a rejected request.
    async ask(sources) {
      asked.push(sources);
      return answer(sources);
    },
  });
  return { passes, pass, asked, written };
}

describe("a translated page", () => {
  const words: [string, string][] = [
    ["حفظ", "Save"],
    ["بحث", "Search"],
    ["{} رسائل", "{} messages"],
  ];

  it("translates texts, placeholders and templates, and nothing that a person wrote", () => {
    const { passes } = translation();
    passes.addDictionary(words);
    // The two lines with `3 رسائل` differ in `data-tpl` alone: only the marked one may be filled
    // from a template. In the bubble, `data-ui` marks what the interface says itself.
    const { root } = show(
      `<button> حفظ </button><input placeholder="بحث" value="حفظ"><textarea>حفظ</textarea>
       <b data-no-i18n>حفظ</b><code>حفظ</code><i data-tpl>3 رسائل</i><u>3 رسائل</u>
       <div class="v2-bubble"><p>حفظ</p><small data-ui>حفظ</small></div>`,
      passes,
    );
    const read = (selector: string) => root.querySelector(selector)?.textContent;
    expect(read("button")).toBe(" Save ");
    expect(root.querySelector("input")?.placeholder).toBe("Search");
    expect(root.querySelector("input")?.value).toBe("حفظ");
    expect(["textarea", "b", "code", ".v2-bubble p"].map(read)).toEqual(Array(4).fill("حفظ"));
    expect(read("small")).toBe("Save");
    expect(read("i")).toBe("3 messages");
    expect(read("u")).toBe("3 رسائل");
  });

  it("follows a text that changes while its translation is on the way", async () => {
    const { passes, pass, asked } = translation((sources) =>
      Object.fromEntries(sources.map((text) => [text, `<${text}>`])),
    );
    const { root, looks } = show("<p>واحد</p>", passes);
    const text = root.querySelector("p")?.firstChild as Text;
    // The first text already waits to be sent, so the batch after 150 ms holds both, and the
    // answer for the old one must not land on the new one.
    text.data = "اثنان";
    await changesSeen();
    await pass(150);
    expect(asked).toEqual([["واحد", "اثنان"]]);
    expect(text.data).toBe("<اثنان>");
    // Its translation is known by now, so no second request follows.
    text.data = "واحد";
    await changesSeen();
    expect(text.data).toBe("<واحد>");

    // the translation is Arabic script itself, and still no reason to look again and again
    const before = looks.texts;
    await changesSeen();
    await pass(60_000);
    expect(looks.texts).toBe(before);
    expect(asked).toHaveLength(1);
  });

  it("sends a screen's texts in batches, writes them down once and pauses after a failure", async () => {
    let isAway = false;
    const { passes, pass, asked, written } = translation((sources) => {
      if (isAway) throw new Error("away");
      return Object.fromEntries(sources.map((text) => [text, "known"]));
    });
    const long = "ن".repeat(241);
    const items = Array.from({ length: 41 }, (_, index) => `<li>نص ${index}</li>`);
    // The long text stands here twice, as text and as title, but is sent once. With the 41 items
    // that makes 42 sources, in batches of 40 and 2; `hi 5` has no Arabic and isn't sent.
    const { root, walk } = show(`<p>${long}</p><p title="${long}">hi 5</p>${items.join("")}`, passes);
    await pass(150);
    await pass(300);
    expect(asked.map((sources) => sources.length)).toEqual([40, 2]);
    expect(asked.flat().filter((source) => source === long)).toHaveLength(1);
    expect(written).toHaveLength(2);
    // Nothing is new since the last batch, so nothing is written.
    passes.save();
    expect(written).toHaveLength(2);

    isAway = true;
    root.append("جديد");
    await changesSeen();
    await pass(150);
    // The server would answer again, yet the failure holds back requests for 20 seconds: at 19,999
    // ms there is still none.
    isAway = false;
    root.append("آخر");
    await changesSeen();
    await pass(19_999);
    expect(asked).toHaveLength(3);
    await pass(1);
    // Looking at the page again brings back the text whose request failed, along with the newer
    // one.
    walk();
    await pass(150);
    expect(asked[3]).toEqual(["جديد", "آخر"]);
  });

  it("keeps the built-in words against the server's and asks for none of them", async () => {
    const { passes, pass, asked, written } = translation(undefined, { حفظ: "Keep", لاحقاً: "Later" });
    const { root, walk } = show("<p>بحث</p><p>غيره</p>", passes);
    // Rows added with `true` are written down with the rest; those added without it, as on the
    // next line, are not.
    passes.addDictionary(words, true);
    passes.addDictionary([["لاحقاً", "Afterwards"]]);
    walk();
    // Only `جديد` is taken. The built-in words win for three of the others, and an empty string is
    // no translation, so `غيره` is still asked for.
    passes.merge({ حفظ: "Store", غيره: "", بحث: 5, لاحقاً: "Then", جديد: "New" });
    await pass(150);
    expect(asked).toEqual([["غيره"]]);
    expect(root.textContent).toBe("Searchغيره");
    // What comes with its own file at each start isn't written down.
    expect(written.at(-1)).toEqual({ ...Object.fromEntries(words), جديد: "New" });
  });
});

it("tells the server of no name that ends like a sentence, and takes no sentence of the server's for a name", async () => {
  const { passes, pass, asked } = translation();
  // The name ends in a letter and a full stop just as the sentence does. In a label or heading it
  // still fills the template, while the paragraph goes to the server whole.
  const html = `<b aria-label="محادثة سارة ع."></b><h2 data-tpl>محادثة سارة ع.</h2><p data-tpl>محادثة مغلقة. انتظر قليلاً.</p>`;
  const { root, walk } = show(html, passes);
  // The page was first looked at without this template, hence the `walk` after it.
  passes.addDictionary([["محادثة {}", "Chat with {}"]]);
  walk();
  await pass(150);
  expect(asked).toEqual([["محادثة مغلقة. انتظر قليلاً."]]);
  expect(root.querySelector("b")?.ariaLabel).toBe("Chat with سارة ع.");
  expect(root.querySelector("h2")?.textContent).toBe("Chat with سارة ع.");
});

it("asks for the template of a text with values, and for none of the values", async () => {
  const answers: Table = {
    "محادثة {}": "Chat mit {}",
    "محادثة جديدة": "Neuer Chat",
    "{} رسائل": "{} Nachrichten",
    "اتصال {}": "Anruf",
  };
  const { passes, pass, asked } = translation((sources) =>
    Object.fromEntries(sources.map((text) => [text, answers[text] ?? ""])),
  );
  // `محادثة جديدة` fits `محادثة {}` as well, but it is a fixed text of its own and must not be
  // filled as a chat with somebody called `جديدة`.
  const html = `<b aria-label="محادثة سعاد"></b><h2 data-tpl>محادثة جديدة</h2><p data-tpl>سعاد · 3 رسائل</p><i data-tpl>اتصال سعاد</i>`;
  const { root, walk } = show(html, passes);
  // An empty target leaves the translation to the server, for fixed texts and templates alike.
  passes.addDictionary(Object.keys(answers).map((source) => [source, ""]));
  walk();
  await pass(150);
  expect(asked.flat().sort()).toEqual(Object.keys(answers).sort());
  expect(root.querySelector("b")?.ariaLabel).toBe("Chat mit سعاد");
  const read = () => [...root.querySelectorAll("[data-tpl]")].map((element) => element.textContent);
  // An answer that lost the place of its value is of no use, and isn't asked for again.
  expect(read()).toEqual(["Neuer Chat", "سعاد · 3 Nachrichten", "اتصال سعاد"]);
  walk();
  await pass(150);
  expect(asked).toHaveLength(1);
});

it("forgets with the account what only a page of it has shown", async () => {
  const { passes, pass, written } = translation(() => ({ سعاد: "Suad" }), { خالد: "Khaled" });
  passes.addDictionary([["حفظ", "Save"]], true);
  passes.merge({ بحث: "Search" });
  show("<p>سعاد</p>", passes);
  await pass(150);
  expect(written.at(-1)).toEqual({ خالد: "Khaled", حفظ: "Save", بحث: "Search", سعاد: "Suad" });
  // Drops what was stored (`خالد`) and what a page has shown (`سعاد`); the built-in and the merged
  // words stay.
  passes.forget();
  passes.merge({ جديد: "New" });
  passes.save();
  expect(written.at(-1)).toEqual({ حفظ: "Save", بحث: "Search", جديد: "New" });
});

it("keeps no answer that comes when its account has left", async () => {
  // Forgetting in here falls between the request and its answer.
  const { passes, pass, written } = translation(() => {
    passes.forget();
    return { سعاد: "Suad" };
  });
  show("<p>سعاد</p>", passes);
  await pass(150);
  passes.merge({ بحث: "Search" });
  passes.save();
  // A single table: the late answer caused no write, and isn't in what `save` writes either.
  expect(written).toEqual([{ بحث: "Search" }]);
});

it("asks nobody, and doesn't try on for ever, when a part of its own texts is gone", async () => {
  const ready = vi.fn(() => Promise.reject());
  const { passes, pass, asked } = translation(undefined, undefined, ready);
  show("<p>سعاد</p>", passes);
  // Three rounds give a retry time to show itself; `ready` must still have been called just once.
  for (let tries = 0; tries < 3; tries++) await pass(500);
  expect([asked, ready.mock.calls.length]).toEqual([[], 1]);
});

describe("an Arabic page", () => {
  const html = `<p>3 رسائل</p><p>@<b></b></p><bdi>٤</bdi><span dir="ltr"><i>٥</i></span><input title="6" value="7" dir="ltr" placeholder="ZV-0">
    <div class="v2-bubble"><p>8</p><small data-ui>9</small></div><b data-no-i18n>10</b>`;

  it("shapes digits and leaves what people wrote alone", async () => {
    const { root, looks } = show(html, digitPasses(true));
    // The sign and the name are separate text nodes. The `1` of `sami1` stays Western because an
    // `@` comes right before it, while the `2` becomes `٢`.
    root.querySelectorAll("p")[1]?.replaceChildren("@", "sami1 قبل 2");
    await changesSeen();
    const before = looks.texts;
    // `٤` in the `bdi` and `٥` in the left-to-right span turn Western. 8 and 9 in the bubble and
    // 10 under `data-no-i18n` stay as they were.
    expect(root.textContent?.replace(/\s+/g, " ")).toBe("٣ رسائل@sami1 قبل ٢45 8910");
    expect(root.querySelector("input")).toMatchObject({ title: "٦", value: "7", placeholder: "ZV-0" });
    await changesSeen();
    expect(looks.texts).toBe(before);
  });

  it("can show Western digits everywhere", () => {
    const { root } = show("<p title='٣'>٣ من 4</p>", digitPasses(false));
    // The attribute is rewritten as well as the text.
    expect(root.innerHTML).toBe('<p title="3">3 من 4</p>');
  });
});
