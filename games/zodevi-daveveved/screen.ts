/*
 * Draws a case into elements that the page already has, and turns clicks into calls on the current
 * orders. Each draw gets a complete ShownCase: fixed parts are built in the callbacks given to
 * keep, while changing texts and states are written afterwards. The panels share two variables,
 * the orders and the robots' characters. Call obey before the first draw, because a suspect's card
 * gets its question buttons from the orders in force when it is made.
 */
import { byId, goTo, keep, write } from "../dom";
import { hasWon } from "./career";
import type { CaseClue, CaseResult, Phase, Role } from "./case";
import { face } from "./faces";
import { cluePicture, scene } from "./pictures";
import { TOPICS, type Topic } from "./robots";
import { fill, type Texts } from "./texts";

/** What the panels show of a case, from the phone or from the server. */
type ShownCase = {
  theme: string;
  role: Role;
  stage: string;
  phase: Phase;
  suspects: string[];
  bots: { id: string; personality: string }[];
  clues: Pick<CaseClue, "kind" | "excludes">[];
  clueCount: number;
  canDiscover: boolean;
  canOpen: boolean;
  /** The suspects with a card, and what stands on it. */
  cards: { id: string; tags: string[] }[];
  /**
   * Left out, it means no: question buttons may be there but are disabled.
   */
  canAsk?: boolean;
  /** Whom this player may name. */
  choices: string[];
  isBusy?: boolean;
  result?: CaseResult | null;
  /** How it ended, in words. */
  verdict: string;
  culprit?: string;
  /** Who named whom, once that may be known. */
  votes?: Record<string, string>;
  name(id: string): string;
};

export type Orders = {
  discover(): void;
  openVote(): void;
  vote(choice: string): void;
  /**
   * Without it, suspects' cards are made with no question buttons.
   */
  ask?(id: string, topic: Topic): void;
};

/**
 * The text goes in as plain text, so angle brackets in it are shown and not read as markup.
 */
export function element(tag: string, className = "", text = ""): HTMLElement {
  const made = document.createElement(tag);
  made.className = className;
  made.textContent = text;
  return made;
}

export function button(text: string, press: () => void, className = ""): HTMLButtonElement {
  const made = element("button", className, text) as HTMLButtonElement;
  // A button inside a form would otherwise submit it.
  made.type = "button";
  made.addEventListener("click", press);
  return made;
}

/** The panels of a case, shared by the solo game and the online match. Whoever plays sets the orders. */
export function createScreen({ L, kindName, story }: Texts) {
  // Unset until obey is called; the optional calls let earlier clicks pass without effect.
  let orders: Orders | undefined;
  let characters = new Map<string, string>();

  // An id that is not among the robots has no character, and face is then given undefined.
  function portrait(id: string, className = ""): HTMLElement {
    const made = element("span", `portrait ${className}`);
    made.innerHTML = face(id, characters.get(id));
    return made;
  }

  function drawFile({ theme, role, stage, phase, result, clues, clueCount, ...shown }: ShownCase): void {
    const [setting = "", brief = ""] = story(theme);
    const picture = byId("scene");
    // The theme drawn last is remembered on the element itself, so the scene is rebuilt only when
    // it changes.
    if (picture.dataset.theme !== theme) {
      picture.dataset.theme = theme;
      picture.innerHTML = scene(theme);
    }
    document.body.dataset.phase = phase;
    byId("file").classList.toggle("solved", result === "detectives-win");
    byId("role").dataset.role = role;
    write(byId("setting"), setting);
    write(byId("brief"), brief);
    write(byId("role"), L()[role]);
    write(byId("stage"), stage);
    write(byId("progress"), fill(L().evidence, clues.length, clueCount));
    // Two clues of three give 67%. A clueCount of 0 gives 0%, where the division would give NaN.
    byId("progressBar").style.inlineSize = `${clueCount ? Math.round((100 * clues.length) / clueCount) : 0}%`;
    byId<HTMLButtonElement>("discover").disabled = !shown.canDiscover;
    byId<HTMLButtonElement>("open").disabled = !shown.canOpen;
  }

  function drawClues({ clues, clueCount, name }: ShownCase): void {
    // The index is part of the key, so two clues of the same kind that clear the same suspects
    // still have keys of their own.
    const keys = clues.map(({ kind, excludes }, index) => JSON.stringify([index, kind, excludes]));
    const cards = keep(byId("clues"), keys, (key) => {
      const { kind = "", excludes } = clues[keys.indexOf(key)] ?? { excludes: [] };
      const card = element("article", "clue");
      const text = element("div");
      card.innerHTML = cluePicture(kind);
      text.append(element("span", "kind"), element("p"));
      text.lastElementChild?.append(element("span"), element("b"));
      card.append(text, ...excludes.map((id) => portrait(id, "cleared")));
      return card;
    });
    // Written on every draw and outside the callback, so a new language or name reaches a card
    // whether or not it has just been made.
    clues.forEach(({ kind, excludes }, index) => {
      const card = cards[index];
      write(card?.querySelector(".kind"), kindName(kind));
      write(card?.querySelector("p span"), L().clears);
      write(card?.querySelector("b"), excludes.map(name).join(L().sep));
    });
    // One slot for each clue still closed: with 1 of 3 open, two question marks remain.
    const missing = Array.from({ length: Math.max(0, clueCount - clues.length) }, (_, index) => String(index));
    keep(byId("missing"), missing, () => element("span", "slot", "?"));
  }

  function drawSuspects({ cards, clues, canAsk = false, name }: ShownCase): void {
    const elements = keep(
      byId("bots"),
      cards.map(({ id }) => id),
      (id) => {
        const card = element("article", "suspect");
        card.append(portrait(id), element("b"), element("span", "tags"));
        // The buttons hold on to the ask that was current when the card was made, unlike the vote
        // buttons, which look the orders up at each click.
        const { ask } = orders ?? {};
        if (ask) {
          const topics = element("div", "topics");
          topics.append(...TOPICS.map((topic) => button("", () => ask(id, topic))));
          card.append(topics);
        }
        return card;
      },
    );
    cards.forEach(({ id, tags }, index) => {
      const card = elements[index];
      if (!card) return;
      card.classList.toggle(
        "cleared",
        clues.some(({ excludes }) => excludes.includes(id)),
      );
      write(card.querySelector("b"), name(id));
      // Tags are keyed by their position and not their text, so a changed tag is rewritten in its
      // place.
      const places = keep(card.querySelector(".tags") as HTMLElement, Object.keys(tags), () => element("span"));
      for (const [place, tag] of tags.entries()) write(places[place], tag);
      // The buttons were added in the order of TOPICS, so a button's place tells its topic. A card
      // without buttons skips the loop.
      for (const [place, ask] of card.querySelectorAll("button").entries()) {
        write(ask, fill(L().ask, L().topics[TOPICS[place] ?? "evidence"]));
        ask.disabled = !canAsk;
      }
    });
  }

  function drawVotes({ choices, isBusy = false, name }: ShownCase): void {
    const buttons = keep(byId("votes"), choices, (id) => {
      // Reads the orders at the click, so the button obeys whoever is in charge by then.
      const choice = button("", () => orders?.vote(id));
      choice.append(portrait(id), element("span"));
      return choice;
    });
    choices.forEach((id, index) => {
      const choice = buttons[index] as HTMLButtonElement;
      write(choice.lastElementChild, name(id));
      choice.disabled = isBusy;
    });
  }

  /** The votes fall one after the other under the suspects whom they name; then the culprit is shown. */
  function drawVerdict({ suspects, culprit, votes = {}, phase, role, result = null, verdict, name }: ShownCase): void {
    const voters = Object.keys(votes);
    // Until the culprit is known there are no columns, whatever the votes. Then the culprit gets
    // one even without a vote, beside each suspect who was named, in the order of the suspects.
    const named = culprit ? suspects.filter((id) => id === culprit || Object.values(votes).includes(id)) : [];
    const columns = keep(byId("tally"), named, (id) => {
      const column = element("div", id === culprit ? "culprit" : "");
      const ballots = element("div");
      // The turn counts over all voters and not within a column: if three voters name c, d and c,
      // the ballots under c get 0 and 2, and the one under d gets 1.
      for (const [turn, voter] of voters.entries()) {
        if (votes[voter] !== id) continue;
        const ballot = portrait(voter);
        ballot.style.setProperty("--turn", String(turn));
        ballots.append(ballot);
      }
      column.append(ballots, portrait(id), element("span"));
      return column;
    });
    named.forEach((id, index) => {
      write(columns[index]?.lastElementChild, name(id));
    });
    const ballot = byId("ballot");
    ballot.style.setProperty("--votes", String(voters.length));
    const isWon = hasWon({ phase, role, result });
    ballot.classList.toggle("won", isWon);
    // A tie is not marked as lost, nor is a case that has no result yet.
    ballot.classList.toggle("lost", result !== null && result !== "tie" && !isWon);
    // Goes by the result alone, whichever role the viewer has.
    ballot.classList.toggle("caught", result === "detectives-win");
    write(byId("result"), verdict);
  }

  // Added once for each createScreen. The orders are looked up at the click, so obey needs no new
  // listeners.
  byId("discover").addEventListener("click", () => orders?.discover());
  byId("open").addEventListener("click", () => orders?.openVote());

  return {
    draw(shown: ShownCase): void {
      // Has to come before the panels, since their portraits look up the characters here.
      characters = new Map(shown.bots.map(({ id, personality }) => [id, personality]));
      drawFile(shown);
      drawClues(shown);
      drawSuspects(shown);
      drawVotes(shown);
      drawVerdict(shown);
    },

    portrait,

    /** Nothing to play yet, or no more. */
    close(): void {
      // Lasts until the next draw, which sets both buttons again from canDiscover and canOpen.
      for (const id of ["discover", "open"]) byId<HTMLButtonElement>(id).disabled = true;
    },

    /** Hands the buttons to the solo game or to the online match. */
    obey(next: Orders): void {
      orders = next;
      // Old cards would keep calling the former ask, or lack the buttons altogether, so they are
      // removed and the next draw makes new ones.
      byId("bots").replaceChildren();
    },

    /** Brings what has just happened into sight. */
    follow(what: "file" | "clue" | "ballot"): void {
      // The newest clue is the last card; with no clue open there is none, and nothing happens.
      const place = what === "clue" ? byId("clues").lastElementChild : byId(what);
      if (place) goTo(place, what === "file" ? "start" : "nearest");
    },
  };
}

export type Screen = ReturnType<typeof createScreen>;
