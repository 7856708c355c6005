import { byId, write } from "../dom";
import type { createBoard } from "./board";
import { offer } from "./offer";
import type { RoundResult, RoundView, Stroke } from "./round";

/** Everything that a match of any kind shows on the screen. */
export interface Showing {
  score: string;
  roundLabel: string;
  phase: string;
  secondsLeft: number | null;
  drawer: string;
  guesser: string;
  category: string;
  secret: string;
  champion: string;
  canDraw: boolean;
  /** The words to choose from while somebody guesses. */
  options: string[];
  canGuess: boolean;
  next: "hidden" | "ready" | "busy";
  strokes: Stroke[];
  /** Strokes on their way and the line being drawn. */
  over: Stroke[];
  /** Somebody else is drawing. */
  isTheirs: boolean;
  /** On the edge of the paper: the word for who draws it, and how it went when the round is over. */
  stamp: Stamp | null;
}

export interface Stamp {
  word: string;
  verdict: string[];
  /** To be celebrated. */
  isWin: boolean;
  stars?: number;
}

export const RESULT_TEXT: Record<RoundResult, string> = {
  "drawer-wins": "فاز الرسّام",
  "guesser-wins": "فاز المخمّن",
  "both-lose": "خسر الطرفان",
  "no-contest": "أُلغيت الجولة",
};

/** How the round went. A wrong guess only wins when the drawing did not show the word. */
export function verdictOf({ result, guess, answer }: RoundView): string[] {
  const { t } = window.ZorvaText;
  const isUnfit = result === "guesser-wins" && guess !== answer;
  return [...(isUnfit ? [t("الرسمة لا تطابق")] : []), ...(result ? [t(RESULT_TEXT[result] ?? "—")] : [])];
}

const HURRY_SECONDS = 10;

function showStamp(stamp: Stamp | null): void {
  const box = byId("stamp");
  const key = JSON.stringify(stamp);
  if (box.dataset.stamp === key) return;
  box.dataset.stamp = key;
  box.hidden = !stamp;
  if (!stamp) return;
  const { word, verdict, isWin, stars } = stamp;
  const line = (tag: string, textContent: string) => Object.assign(document.createElement(tag), { textContent });
  box.classList.toggle("win", isWin);
  box.classList.toggle("over", verdict.length > 0);
  box.replaceChildren(line("b", word), ...verdict.map((text) => line("span", text)));
  if (stars) box.append(line("i", "★".repeat(stars)));
}

export function createShow(
  board: ReturnType<typeof createBoard>,
  label: (id: string) => string,
  guess: (id: string) => void,
) {
  const { t } = window.ZorvaText;
  const tools = document.querySelectorAll<HTMLButtonElement | HTMLInputElement>(".tools :is(button, input)");

  const showTime = (seconds: number | null) => {
    write(byId("timer"), seconds === null ? "—" : t("{0} ث", seconds));
    byId("timer").classList.toggle("hot", seconds !== null && seconds <= HURRY_SECONDS);
  };

  const show = (view: Showing) => {
    const texts = ["score", "roundLabel", "phase", "drawer", "guesser", "category", "secret", "champion"] as const;
    for (const id of texts) write(byId(id), view[id]);
    showTime(view.secondsLeft);
    const isBlank = view.strokes.length + view.over.length === 0;
    for (const tool of tools) tool.disabled = !view.canDraw || (isBlank && /^(undo|clear)$/.test(tool.id));
    byId("play").classList.toggle("drawing", view.canDraw);

    const choices = byId("choices");
    offer(
      choices,
      view.options.map((id) => [id, label(id)]),
      guess,
    );
    for (const button of choices.querySelectorAll("button")) button.disabled = !view.canGuess;

    const next = byId<HTMLButtonElement>("next");
    next.hidden = view.next === "hidden";
    next.disabled = view.next === "busy";
    board.paint(view.strokes, view.over, view.isTheirs);
    showStamp(view.stamp);
  };

  return { show, showTime };
}
