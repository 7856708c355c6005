/*
 * Draws the player's career and the campaign's chapters from the records. `draw` can be called
 * again after any change: it reads the records afresh and updates the elements that `keep`
 * returns. A tap on a case hands its stage to `open`.
 */
import { byId, keep, write } from "../dom";
import { achievementsFor, campaignView, rankFor, stageConfig } from "./campaign";
import { progressView } from "./career";
import type { Records } from "./records";
import { button, element } from "./screen";
import { fill, type Texts } from "./texts";

const LEVEL_XP = 250;

/** The career and the campaign, with a button for each of its cases. */
export function createArchive({ L }: Texts, records: Records, open: (stage: number) => void) {
  // Index of the chapter last scrolled to; -1 until there has been one.
  let shownChapter = -1;

  // Chapters count from 1 and the list of names from 0. A chapter without a name gets an empty
  // one.
  const chapterTitle = (chapter: number): string => fill(L().chapter, chapter, L().chapterNames[chapter - 1] ?? "");

  const stageTitle = (stage: number): string => {
    const config = stageConfig(stage);
    return `${chapterTitle(config.chapter)} · ${fill(L().caseN, config.case)}`;
  };

  function drawCareer(): void {
    const { level, xp, rounds, wins, next } = progressView(records.career());
    write(byId("career"), fill(L().career, level, xp, rounds, wins, next));
    // `next` is taken as the XP still missing: with 100 to go, the bar stands at 100 * (250 - 100)
    // / 250 = 60%.
    byId("career").style.setProperty("--level", `${(100 * (LEVEL_XP - next)) / LEVEL_XP}%`);
    write(byId("rank"), fill(L().rank, L().ranks[rankFor(level)]));

    const earned = achievementsFor(records.career(), records.campaign());
    const tags = keep(byId("achievements"), earned, () => element("span", "award"));
    const { ach } = L();
    earned.forEach((id, index) => {
      // An id without a text of its own is treated as a chapter award: "chapter-3" fills the
      // shared text with "3".
      const text = Object.hasOwn(ach, id) ? ach[id as keyof typeof ach] : fill(ach.chapter, id.replace("chapter-", ""));
      write(tags[index], text);
    });
  }

  function drawChapters(playing: number | null): void {
    const { chapters, total, max, next } = campaignView(records.campaign());
    const boxes = keep(
      byId("chapters"),
      chapters.map(({ id }) => String(id)),
      (key) => {
        const box = element("div", "chapter");
        // Relies on chapter ids running from 1 in the order of the list.
        const cases = chapters[Number(key) - 1]?.cases ?? [];
        box.append(element("h3"), ...cases.map(({ stage }) => button("", () => open(stage))));
        // Two spans per button, the first for the case's title and the last for its stars or lock,
        // filled in below on each draw.
        for (const one of box.querySelectorAll("button")) one.append(element("span"), element("span"));
        return box;
      },
    );
    chapters.forEach(({ id, cases }, index) => {
      write(boxes[index]?.querySelector("h3"), chapterTitle(id));
      const buttons = boxes[index]?.querySelectorAll("button") ?? [];
      cases.forEach(({ stage, stars, unlocked }, place) => {
        const one = buttons[place];
        if (!one) return;
        write(one.firstElementChild, `${fill(L().caseN, place + 1)} `);
        // Two stars give "★★☆". More than 3 would make `repeat` throw.
        write(one.lastElementChild, unlocked ? "★".repeat(stars) + "☆".repeat(3 - stars) : "🔒");
        one.disabled = !unlocked;
        one.title = unlocked ? "" : L().locked;
        one.ariaCurrent = String(stage === playing);
        one.classList.toggle("next", stage === next);
      });
    });
    const text =
      next === null ? fill(L().archiveDone, total, max) : fill(L().archiveProgress, total, max, stageTitle(next));
    write(byId("chapterProgress"), text);

    // Three stages to a chapter: a `next` of 4 gives index 1, the second box. With nothing left to
    // play, the index stays as it was and the strip isn't moved.
    const chapter = next === null ? shownChapter : Math.floor(next / 3);
    const box = boxes[chapter];
    // Scrolls only when the chapter changes, so a redraw doesn't undo the player's own scrolling.
    if (chapter === shownChapter || !box) return;
    shownChapter = chapter;
    const strip = byId("chapters");
    const middle = (part: Element) => part.getBoundingClientRect().left + part.clientWidth / 2;
    // Moves by the distance between the two centres: a box centred at 500 in a strip centred at
    // 200 scrolls by 300.
    strip.scrollLeft += middle(box) - middle(strip);
  }

  return {
    stageTitle,
    draw(playing: number | null): void {
      drawCareer();
      drawChapters(playing);
    },
  };
}
