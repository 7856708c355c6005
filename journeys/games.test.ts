/*
 * Plays the drawing game inside its host page, in two frames side by side, and alone on its
 * offline page, and finally measures the built pages. The tests cover progress kept by the host,
 * progress joined from two sources, a match between two players, fast taps, and the cost of
 * drawing. Chance is fixed for the hosted games, and clocks are faked where rounds or late answers
 * would take real time. State is read partly from the screen and partly from the table that the
 * game puts on window.
 */
import { readdirSync, readFileSync } from "node:fs";
import { join } from "node:path";
import { gzipSync } from "node:zlib";
import type { Frame, Page } from "playwright";
import { expect, test } from "vitest";
import type {} from "../games/rade-dirodudov/table";
import { createWorld } from "./world";

const DRAWING = "/dev/games/?game=rade-dirodudov&locale=en";

/** A phone on which the host of the games can be opened; chance is out of the game. */
async function openPhone(): Promise<Page> {
  const { open } = await createWorld();
  const page = await open("sara");
  // An init script runs at each later navigation and in frames too, so it reaches the games that
  // are opened afterwards, not the page already loaded.
  await page.addInitScript(() => {
    Math.random = () => 0.5;
  });
  return page;
}

/**
 * Resolves the path against the page's current address and returns the frames in it once their
 * boards are there. The number of frames depends on the address, which is why callers cast the
 * result to one or two.
 */
async function visit(page: Page, path: string): Promise<Frame[]> {
  await page.goto(new URL(path, page.url()).href);
  const frames = page.frames().filter((frame) => frame !== page.mainFrame());
  for (const frame of frames) await frame.locator("#board").waitFor();
  return frames;
}

async function draw(page: Page, frame: Frame, strokes: number): Promise<void> {
  // The mouse works in viewport coordinates, so the board has to be scrolled into view before its
  // box is measured.
  await frame.locator("#board").scrollIntoViewIfNeeded();
  const board = await frame.locator("#board").boundingBox();
  if (!board) throw new Error("The board is not on the screen.");
  for (let i = 1; i <= strokes; i++) {
    // Strokes stand side by side: the second goes from x 60 to 80 and from y 60 to 120, measured
    // from the board's corner. A board too narrow for the number of strokes would let the last
    // ones miss.
    await page.mouse.move(board.x + 30 * i, board.y + 60);
    await page.mouse.down();
    await page.mouse.move(board.x + 30 * i + 20, board.y + 120, { steps: 4 });
    await page.mouse.up();
  }
}

/**
 * The canvas as an encoded image, so two drawings can be compared as strings.
 */
const drawing = (frame: Frame) => frame.locator("#board").evaluate((board: HTMLCanvasElement) => board.toDataURL());

test("a stage won on a phone that stores nothing is there when a late host opens the game again", async () => {
  const page = await openPhone();
  await page.addInitScript(() => {
    // Only the game's own frame fails to store. The host's path begins with /dev/games/, so it
    // keeps its storage and can hold the progress.
    if (location.pathname.startsWith("/games/"))
      Storage.prototype.setItem = () => {
        throw new DOMException("Full", "QuotaExceededError");
      };
  });
  await page.clock.install();
  const [game] = (await visit(page, DRAWING)) as [Frame];
  await game.locator("#stages button").first().click();
  for (let round = 1; round <= 4; round++) {
    // In rounds 1 and 3 the player draws and submits; in rounds 2 and 4 the player guesses.
    if (round % 2) {
      await draw(page, game, 2);
      await game.locator("#submit").click();
    } else {
      await page.clock.runFor(10_000);
      // Takes the right answer from the game's state, since the test is about winning and not
      // about recognising a drawing.
      const answer = await game.evaluate(() => window.ZorvaDraw.match?.round.answer);
      await game.locator(`#choices [value="${answer}"]`).click();
    }
    await page.clock.runFor(2_000);
    // There is no next round after the fourth, so the result stays on the screen to be read.
    if (round < 4) await game.locator("#next").click();
  }
  await expect.poll(() => game.locator("#message").textContent()).toContain("You won! +110 XP ★★★ · Stage 2 is open");

  // The second visit loads the game afresh while the host holds its answer back for 5,000 ms. The
  // stars are empty until then, which shows that they come from the host and not from the game's
  // storage.
  const [again] = (await visit(page, `${DRAWING}&late=5000`)) as [Frame];
  const stage = again.locator("#stages button").first();
  expect(await stage.textContent()).toContain("☆☆☆");
  await page.clock.runFor(5_000);
  await expect.poll(() => stage.textContent()).toContain("★★★");
  expect(await again.locator("#stats").textContent()).toBe("Matches played: 1 · won: 1");
});

test("a phone ahead in its campaign and an account ahead in its matches end up with the best of both", async () => {
  const page = await openPhone();
  const account = { stats: { played: 9, wins: 5 }, campaign: { stars: { 2: 1 }, xp: 300 } };
  // Seeds both sides before the game opens: the first two keys are the game's own progress, the
  // third is what the host has saved for the account.
  await page.evaluate((state) => {
    localStorage.setItem("zorva.draw.stats.v1", '{"played":2,"wins":1}');
    localStorage.setItem("zorva.draw.campaign.v1", '{"stars":{"1":3},"xp":100}');
    localStorage.setItem("game-host.save.rade-dirodudov.1", JSON.stringify({ state }));
  }, account);
  await visit(page, DRAWING);
  const saved = () => page.evaluate(() => JSON.parse(localStorage.getItem("game-host.save.rade-dirodudov.1") ?? ""));
  // The statistics are the account's 9 and 5, the stars of both sides are united, and the points
  // are the higher number, 300, not the sum of 400. With stars on stages 1 and 2, stage 3 is open.
  const joined = { stats: account.stats, campaign: { stars: { 1: 3, 2: 1 }, xp: 300, unlocked: 3 } };
  await expect.poll(saved).toMatchObject({ state: joined });
});

test("two people see one match, whatever their names and the network do", async () => {
  const page = await openPhone();
  await page.setViewportSize({ width: 800, height: 900 });
  // If a page inserted this name as markup, the image would fail to load and change the title. The
  // name must appear letter for letter, and the title is checked at the end.
  const name = "<img src=x onerror=document.title='caught'>";
  const [sara, omar] = (await visit(page, `${DRAWING}&play=match&name=sara&name=${encodeURIComponent(name)}`)) as [
    Frame,
    Frame,
  ];
  await expect.poll(() => sara.locator("#onlineStatus").textContent()).toBe("Your turn: draw the word");
  expect(await sara.locator("#guesser").textContent()).toBe(`@${name}`);
  expect(await omar.locator("#secret").textContent()).toBe("Hidden from you");

  const blank = await drawing(omar);
  // Keeps the latest message that reaches omar's frame, so it can be delivered a second time when
  // it is out of date.
  await omar.evaluate(() => window.addEventListener("message", ({ data }) => Object.assign(window, { last: data })));
  await draw(page, sara, 3);
  // Equality alone would also hold for two empty boards, so the next line compares with the blank
  // one as well.
  await expect.poll(async () => (await drawing(omar)) === (await drawing(sara))).toBe(true);
  expect(await drawing(omar)).not.toBe(blank);

  // A phone that was away sees the newest room, and a late answer from before does not turn it back.
  const late = await omar.evaluate(() => (window as unknown as { last: object }).last);
  const [sarasLine, omarsLine] = [page.locator("figcaption button").first(), page.locator("figcaption button").last()];
  // The button switches omar's connection: this click takes him offline, and the same button
  // brings him back after sara has submitted.
  await omarsLine.click();
  await expect.poll(() => sara.locator("#onlinePlayers").textContent()).toContain(" · offline");
  await sara.locator("#submit").click();
  await expect.poll(() => sara.locator("#onlineStatus").textContent()).toBe("Your opponent is guessing");
  await omarsLine.click();
  await expect.poll(() => omar.locator("#onlineStatus").textContent()).toBe("Your turn: guess the word");
  // Listeners on one window run in the order they were added. This one comes last, so it reads the
  // status after the game has dealt with the old message.
  const statusAfterIt = await page.evaluate((message) => {
    const phone = window.frames[1] as Window;
    return new Promise((done) => {
      const read = () => done(phone.document.getElementById("onlineStatus")?.textContent);
      phone.addEventListener("message", read, { once: true });
      phone.postMessage(message, "*");
    });
  }, late);
  expect(statusAfterIt).toBe("Your turn: guess the word");

  await omar.locator("#choices button").first().click();
  for (const frame of [sara, omar]) {
    await expect.poll(() => frame.locator("#phase").textContent()).toBe("Round over");
    expect(await frame.locator("#message").textContent()).toBe("");
  }

  await page.clock.install();
  // sara goes offline before leaving, so the way back to the campaign must not depend on an
  // answer; the faked 5 seconds cover the waiting.
  await sarasLine.click();
  await sara.locator("#onlineLeave").click();
  await page.clock.runFor(5_000);
  await sara.locator("#campaign").waitFor();
  expect(await page.title()).not.toBe("caught");
});

test("a second tap on a guess leaves the end of the round on the screen", async () => {
  const { open } = await createWorld();
  const page = await open("sara", { context: { hasTouch: true } });
  await page.goto(new URL("/games/rade-dirodudov/offline/", page.url()).href);
  await page.evaluate(() => {
    const robot = {
      stage: null,
      difficulty: "easy",
      skill: 1,
      detail: 1,
      minStrokes: 1,
      you: "you",
      robot: "bot",
    } as const;
    // The robot is first in the list and submits at once, so the person is left with a guess to
    // make.
    window.ZorvaDraw.begin(["bot", "you"], "easy", 4, robot);
    window.ZorvaDraw.act({ type: "submit", actor: "bot" });
  });
  await page.locator("#play").evaluate((match) => match.scrollIntoView());
  const { x = 0, y = 0, height = 0 } = (await page.locator("#choices button").first().boundingBox()) ?? {};
  // The point is fixed on the screen, 40 px from the left and 8 px above the lower edge of the
  // first choice. The second tap lands there whatever has taken the button's place.
  const tap = () => page.touchscreen.tap(x + 40, y + height - 8);
  // Quick is what comes before one sees the new page: so the second tap is, however busy the machine.
  await page.evaluate(() => {
    // Frame callbacks no longer run, so work that the page leaves for the next frame stays undone
    // when the second tap comes.
    window.requestAnimationFrame = () => 0;
  });
  await tap();
  await page.locator("#next").waitFor();
  await tap();
  // Still the same phase: the second tap has not pressed the button for the next round.
  expect(await page.locator("#phase").textContent()).toBe("انتهت الجولة");
});

test("on a drawing of 500 strokes only the line under the finger is drawn anew, and a tap outlives a redraw", async () => {
  const page = await openPhone();
  await page.goto(new URL("/games/rade-dirodudov/offline/", page.url()).href);
  await page.locator("#reveal").click();
  const drawn = await page.evaluate(async () => {
    const { ZorvaDraw: table } = window;
    // 128 points with coordinates from 0 to 1: x runs evenly across, and y climbs in steps of a
    // seventh and falls back to 0 at every seventh point.
    const points = Array.from({ length: 128 }, (_, i): [number, number] => [i / 127, (i % 7) / 7]);
    for (let i = 0; i < 500; i++) table.act({ type: "stroke", actor: "a", points, color: "#172033", width: 0.01 });
    const { stroke } = CanvasRenderingContext2D.prototype;
    let count = 0;
    // Counting starts after the 500 strokes were added. Nothing in this function awaits, so no
    // frame comes between, and the count holds only what the pointer events draw directly.
    CanvasRenderingContext2D.prototype.stroke = function (...path: unknown[]) {
      count += 1;
      stroke.apply(this, path as [Path2D]);
    };
    const board = document.getElementById("board") as HTMLCanvasElement;
    const move = (type: string, clientX: number) =>
      board.dispatchEvent(new PointerEvent(type, { pointerId: 1, clientX, clientY: 400 }));
    move("pointerdown", 100);
    // Ten moves, from 101 to 110, may cost ten calls; redrawing the whole picture for each would
    // cost at least 5,000.
    for (let x = 101; x <= 110; x++) move("pointermove", x);
    // The line still under the finger is not among the round's strokes, so their number stays at
    // 500.
    return { strokes: table.match?.round.strokes.length, count };
  });
  expect(drawn).toEqual({ strokes: 500, count: 10 });

  await page.locator("#submit").click();
  await page.locator("#choices button").first().hover();
  await page.mouse.down();
  const seconds = await page.locator("#timer").textContent();
  // A changed timer means the screen was updated while the mouse button was down. Had that
  // replaced the choice button, press and release would hit different elements and the guess would
  // be lost.
  await expect.poll(() => page.locator("#timer").textContent()).not.toBe(seconds);
  await page.mouse.up();
  expect(await page.locator("#review button").count()).toBe(4);
  expect(await page.evaluate(() => window.ZorvaDraw.match?.round.phase)).toBe("review");
});

test("each game opens at once: everything it needs is in one page of at most 60 KB", () => {
  // Reads the built pages in dist/games, so the games have to be built before this test runs.
  const files = readdirSync("dist/games", { recursive: true, encoding: "utf8" }).filter((file) =>
    file.endsWith(".html"),
  );
  // Without this, an empty folder would let the loop pass with nothing checked.
  expect(files.length).toBeGreaterThan(0);
  for (const file of files) {
    const page = readFileSync(join("dist/games", file));
    // Measured after gzip, against 61,440 bytes; the file name is added to the failure message.
    expect(gzipSync(page).length, file).toBeLessThan(60 * 1024);
    // Scripts inside the page are fine; a script with a src or a link with an href would mean a
    // further request. With no such tag, match gives null.
    expect(page.toString().match(/<(script|link)[^>]* (src|href)=/g), file).toBeNull();
  }
});
