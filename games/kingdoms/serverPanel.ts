/*
 * Draws the online progress as one summary line and two rows of chips. The record arrives with
 * fields of unknown type, so numbers pass through `whole` and lists through `entries` before they
 * are shown.
 */
import { byId, write } from "../dom";
import { drawChips } from "./parts";
import type { Texts } from "./texts";

const MOST_ACHIEVEMENTS = 30;
const MOST_CHALLENGES = 10;

type Fields = Record<string, unknown>;

/**
 * A missing, negative, fractional or textual number becomes 0: 2.5 and "7" both do.
 */
const whole = (value: unknown): number =>
  Number.isSafeInteger(value) && (value as number) >= 0 ? (value as number) : 0;

/**
 * Anything but an array gives an empty list, and a long one is cut at `most`. `Object` turns a
 * null entry into an empty object, so reading its fields cannot throw.
 */
const entries = (value: unknown, most: number): Fields[] =>
  Array.isArray(value) ? value.slice(0, most).map((entry) => Object(entry)) : [];

/** The player's online progress, as the server computed it. */
export function drawServerProgress(progress: Fields, { T }: Texts): void {
  write(
    byId("serverLine"),
    T("srvLine", {
      level: Math.max(1, whole(progress.level)),
      xp: whole(progress.xp),
      next: whole(progress.nextLevelXp),
      wins: whole(progress.wins),
      played: whole(progress.played),
    }),
  );
  drawChips(
    byId("serverAchievements"),
    entries(progress.achievements, MOST_ACHIEVEMENTS).map(({ id }) => {
      // `T` gives back the key when it has no text for it; an achievement unknown to the texts
      // then shows its bare id.
      const name = T(`ach.${id}`);
      return { text: `🏆 ${name === `ach.${id}` ? id : name}`, state: "done" };
    }),
  );
  drawChips(
    byId("serverChallenges"),
    entries(progress.challenges, MOST_CHALLENGES).map((challenge) => {
      // An unknown period reads as daily and an unknown metric as matches played. Claimed is asked
      // before completed, so a challenge that is both says claimed.
      const text = T("srvCh", {
        period: T(challenge.period === "weekly" ? "weekly" : "daily"),
        p: whole(challenge.progress),
        g: whole(challenge.goal),
        metric: T(challenge.metric === "wins" ? "m.wins" : "m.played"),
        xp: whole(challenge.rewardXp),
        state: challenge.claimed ? T("chClaimed") : challenge.completed ? T("chDone") : "",
      });
      return { text, state: challenge.completed ? "done" : undefined };
    }),
  );
  // Shown last, when the line and the chips are already filled.
  byId("serverProgress").hidden = false;
}
