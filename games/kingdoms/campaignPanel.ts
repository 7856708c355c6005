/*
 * Draws the campaign's progress into elements that the page already has, found by their ids. Each
 * call works everything out again from the kingdom and the record, and a few marks on the elements
 * keep repeated drawing from disturbing the player.
 */
import { byId, keep, write } from "../dom";
import {
  ACHIEVEMENT_IDS,
  CAMPAIGN_STAGES,
  currentStage,
  type GoalLine,
  type KingdomsProgress,
  levelFor,
  MAX_STAGE,
  nextLevelXp,
  stageGoals,
} from "./campaign";
import type { Kingdom } from "./kingdom";
import { build, drawChips } from "./parts";
import type { Texts } from "./texts";

/** The campaign as it stands, and marks on the page where the stage's open goals are reached. */
export function drawCampaign({ T }: Texts, kingdom: Kingdom, progress: KingdomsProgress): void {
  const isDone = progress.completed.length === MAX_STAGE;
  const stage = currentStage(progress);
  // After the last stage currentStage still returns it, so the goals are emptied here; that also
  // clears the "wanted" marks below.
  const goals = isDone ? [] : stageGoals(stage, kingdom, progress);
  const title = (id: number) => T(`st${id}`);

  write(
    byId("campaignStage"),
    isDone ? T("campaignDone") : T("stageLine", { n: stage.id, total: MAX_STAGE, title: title(stage.id) }),
  );
  drawGoals(goals, T);
  drawChips(
    byId("campaignQuests"),
    CAMPAIGN_STAGES.map(({ id }) => {
      const isPassed = progress.completed.includes(id);
      const state = isPassed ? "done" : id === stage.id ? "current" : undefined;
      return { text: `${id}. ${title(id)}${isPassed ? " ✓" : ""}`, state };
    }),
  );
  // Has to follow the drawing of the chips, as it measures the chip in place.
  showChip(byId("campaignQuests"), stage.id);
  drawLevel(progress, T);
  drawChips(
    byId("achievementList"),
    ACHIEVEMENT_IDS.map((id) => {
      const isEarned = progress.achievements.includes(id);
      return { text: `${isEarned ? "🏆" : "○"} ${T(`ach.${id}`)}`, state: isEarned ? "done" : undefined };
    }),
  );

  const open = new Set<string | undefined>(goals.filter((goal) => !goal.done).map((goal) => goal.what));
  for (const place of document.querySelectorAll<HTMLElement>("[data-place]")) {
    place.classList.toggle("wanted", open.has(place.dataset.place));
  }
}

/** Brings a new stage's chip to the middle of its row; a row that turned its direction begins anew. */
function showChip(row: HTMLElement, id: number): void {
  // Holds direction and stage, such as "rtl4". While it is unchanged the row is left alone, so a
  // player who scrolled it is not pulled back at the next drawing.
  const shown = document.dir + id;
  if (row.dataset.shown === shown) return;
  row.dataset.shown = shown;
  // Works because the chips are drawn in stage order and the ids count from 1.
  const chip = row.children[id - 1]?.getBoundingClientRect();
  const box = row.getBoundingClientRect();
  if (chip) row.scrollBy({ left: chip.left + chip.width / 2 - box.left - box.width / 2 });
}

/**
 * The goal's name is the key, so a tile stays the same element while its numbers change and a tap
 * on it is not lost.
 */
function drawGoals(goals: GoalLine[], T: Texts["T"]): void {
  const tiles = keep(
    byId("goals"),
    goals.map((goal) => goal.what),
    (what) => {
      const tile = build("button", "goal", "span", "b");
      tile.dataset.go = what;
      return tile;
    },
  );
  goals.forEach(({ what, target, value, done }, index) => {
    const tile = tiles[index];
    write(tile?.querySelector("span"), T(`g.${what}`, { t: target }));
    write(tile?.querySelector("b"), done ? T("goalDone") : `${value} / ${target}`);
    tile?.classList.toggle("done", done);
  });
}

function drawLevel({ xp, wins }: KingdomsProgress, T: Texts["T"]): void {
  const level = levelFor(xp);
  const next = nextLevelXp(level);
  const from = nextLevelXp(level - 1);
  write(byId("levelLine"), T("levelLine", { level, xp, next, wins }));
  // The share of the present level alone: 100 XP is level 2, from 40 to 160, so the bar shows 60
  // of 120, or 50%.
  byId("levelFill").style.inlineSize = `${Math.round(((xp - from) * 100) / Math.max(1, next - from))}%`;
}
