import type { Difficulty, Round, Stroke, Verdict } from "./round";
import { sketchFor } from "./sketches";

export interface RobotSettings {
  /** The campaign's stage, none in a free match. */
  stage: number | null;
  difficulty: Difficulty;
  /** Of a stage; a free match takes them from the toolbar. */
  rounds?: number;
  /** The robot's chance of guessing right. */
  skill: number;
  /** The share of its sketch that the robot draws. */
  detail: number;
  /** With fewer strokes a player's drawing does not count as one. */
  minStrokes: number;
}

export type Stage = Required<RobotSettings> & { stage: number };

const stage = (
  stage: number,
  difficulty: Difficulty,
  rounds: number,
  skill: number,
  detail: number,
  minStrokes: number,
): Stage => ({ stage, difficulty, rounds, skill, detail, minStrokes });

export const STAGES: Stage[] = [
  stage(1, "easy", 4, 0.3, 1, 2),
  stage(2, "easy", 4, 0.4, 1, 3),
  stage(3, "easy", 6, 0.45, 0.9, 3),
  stage(4, "medium", 4, 0.5, 0.9, 4),
  stage(5, "medium", 6, 0.55, 0.8, 4),
  stage(6, "medium", 8, 0.6, 0.75, 5),
  stage(7, "hard", 6, 0.65, 0.7, 5),
  stage(8, "hard", 8, 0.75, 0.6, 6),
];

const FREE: RobotSettings[] = [
  { stage: null, difficulty: "easy", skill: 0.4, detail: 1, minStrokes: 3 },
  { stage: null, difficulty: "medium", skill: 0.55, detail: 0.85, minStrokes: 4 },
  { stage: null, difficulty: "hard", skill: 0.7, detail: 0.7, minStrokes: 5 },
];

export function robotFor(number: number | null, difficulty?: Difficulty): RobotSettings {
  const settings =
    STAGES.find(({ stage }) => stage === number) ?? FREE.find((robot) => robot.difficulty === difficulty);
  if (!settings) throw new Error("bad difficulty");
  return { ...settings };
}

/** The robot never looks at the drawing: it is right with the chance of its skill, else takes either wrong word. */
export function robotGuess(options: string[], answer: string, skill: number, random: number): string {
  const inRange = Number.isFinite(random) && random >= 0 && random < 1;
  if (!Array.isArray(options) || !options.includes(answer) || !inRange) throw new Error("bad guess input");
  if (random < skill) return answer;
  const wrong = options.filter((option) => option !== answer);
  return wrong[Math.floor(((random - skill) / (1 - skill)) * 2) % 2] ?? answer;
}

export function robotVerdict(round: Round, robot: string, minStrokes: number): Verdict {
  return round.drawer === robot || round.strokes.length >= minStrokes ? "valid" : "wrong-drawing";
}

export function robotDrawing(answer: string, detail: number): Stroke[] {
  return sketchFor(answer, detail);
}
