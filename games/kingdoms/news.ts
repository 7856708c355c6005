import { byId, write } from "../dom";
import type { LogLine } from "./game";
import { build, play } from "./parts";

const SHOWN_MS = 4500;
const MOST_CARDS = 3;
const FACETS = 18;

/** What the log says, whichever kingdom wrote it: the one that one plays alone, or the one among others. */
let written = "";

/** Shows the log, and what is worth a cheer or a sigh wherever the player happens to be on the page. */
export function createNews() {
  let seen: number | undefined;

  return (lines: readonly LogLine[]): void => {
    const newest = lines[0]?.id ?? seen ?? 0;
    const fresh = lines.filter(({ id }) => id > (seen ?? newest));
    seen = newest;
    for (const line of fresh.reverse()) if (line.mood) announce(line);

    const all = lines.map(({ text }) => text).join("\n");
    if (all === written) return;
    written = all;
    byId("log").replaceChildren(
      ...lines.map(({ text, mood }) => {
        const line = build("p", mood ?? "");
        write(line, text);
        return line;
      }),
    );
  };
}

function announce({ text, mood }: LogLine): void {
  const card = build("p", mood ?? "");
  const cards = byId("news").getElementsByTagName("p");
  write(card, text);
  byId("news").append(card);
  if (cards.length > MOST_CARDS) cards[0]?.remove();
  setTimeout(() => card.remove(), SHOWN_MS);
  if (mood === "great") cheer();
}

/** Leaning facets fly up from the news. */
function cheer(): void {
  for (let index = 0; index < FACETS; index += 1) {
    const facet = build("i", "facet");
    const across = (index / (FACETS - 1) - 0.5) * 2;
    const turn = `skewX(-18deg) rotate(${Math.round(across * 200)}deg)`;
    byId("news").append(facet);
    const flight = [
      { transform: "skewX(-18deg)", opacity: 1 },
      { transform: `translate(${across * 150}px, ${-230 - 90 * Math.random()}px) ${turn}`, opacity: 1, offset: 0.55 },
      { transform: `translate(${across * 190}px, ${-60 * Math.random()}px) ${turn}`, opacity: 0 },
    ];
    play(facet, flight, 1500 + 500 * Math.random()).finally(() => facet.remove());
  }
}
