/*
 * Runs a game page in one or two frames and plays both the app and the server towards it. A
 * message from a frame is matched to its phone and handled by its type in `answers`; moves change
 * the room, and `share` then sends it to the phones whose version is behind. A timer ticks the
 * room four times a second for deadlines and robots. Saves and records lie in `localStorage`, so
 * they outlive a reload, while the room itself does not.
 */
import type { GameRoom } from "../../games/link";
import type { Moment, OnlineRecord, Referee, Seat } from "./referee";
import { createRoom, type Room } from "./room";

/**
 * Stands in for the app's screen that frames a game page, and for the game server behind it. The settings stand in
 * the address: `?game=kingdoms&play=match&locale=en&late=3000&silent=1&name=sara&name=omar`.
 */

const found = import.meta.glob<Referee>("./referees/*.ts", { eager: true, import: "referee" });
const referees = Object.values(found);

const settings = new URLSearchParams(location.search);
/**
 * An unknown or missing game falls back on the first referee found.
 */
const referee = referees.find(({ gameId }) => gameId === settings.get("game")) ?? referees[0];
const isMatch = settings.get("play") === "match";
/**
 * The key alone counts, whatever its value. A silent host still handles the page's messages but
 * posts nothing back.
 */
const isSilent = settings.has("silent");
const locale = settings.get("locale") ?? "ar";
const late = Number(settings.get("late") ?? 0);
const [first = "sara", second = "omar"] = settings.getAll("name");

interface Phone {
  seat: Seat;
  frame: HTMLIFrameElement;
  /** Messages pass in neither direction while the line is cut. */
  isCut: boolean;
  /**
   * Starts true in a match and turns false for good on `exit`; from then on the page gets the solo
   * config and no room states.
   */
  inMatch: boolean;
  isTalking: boolean;
  /** The newest room that this phone has been sent. */
  version: number;
}

const moment = (): Moment => ({ now: Date.now(), random: Math.random });
const wait = (ms: number) => new Promise((done) => setTimeout(done, ms));

/** The player's account: what outlives a phone. */
const account = (game: Referee, seat: Seat) => {
  // Keyed by game and seat, not by username: another name in the address finds the same save and
  // record.
  const key = (what: string) => `game-host.${what}.${game.gameId}.${seat}`;
  const read = (what: string) => JSON.parse(localStorage.getItem(key(what)) ?? "null");
  const write = (what: string, value: unknown) => localStorage.setItem(key(what), JSON.stringify(value));
  return {
    save: (): { state: unknown } | null => read("save"),
    keep: (state: unknown) => write("save", { state }),
    record: (): OnlineRecord => read("record") ?? { played: 0, wins: 0, xp: 0 },
    // Only "win" raises `wins`. A draw with 20 xp turns 3 played, 1 won, 70 xp into 4, 1 and 90.
    book({ outcome, xp }: { outcome: string; xp: number }) {
      const { played, wins, xp: before } = this.record();
      write("record", { played: played + 1, wins: wins + Number(outcome === "win"), xp: before + xp });
    },
  };
};

function openGame(game: Referee): void {
  const phones: Phone[] = [];
  const room: Room | null = isMatch ? createRoom(game, `room-${Date.now()}`, [first, second]) : null;
  // The finished room is shared with both phones, and again after later changes; this flag lets
  // its result count once.
  let booked = false;

  const post = ({ frame, isCut }: Phone, type: string, fields: object = {}) => {
    if (isCut || isSilent) return;
    frame.contentWindow?.postMessage({ channel: "zorva-game-sdk", gameId: game.gameId, type, ...fields }, "*");
  };

  const postProgress = (phone: Phone) => {
    if (game.progress) post(phone, "progress", { progress: game.progress(account(game, phone.seat).record()) });
  };

  // Gives a page its whole state at once, at the start or after a cut. The version is noted here,
  // so that a `share` right after it doesn't send this phone the same room again.
  const open = (phone: Phone, type: "init" | "resume") => {
    const { seat, inMatch } = phone;
    phone.version = room?.version ?? 0;
    const config = { locale, mode: inMatch ? "room" : "solo", room: inMatch ? room?.seenBy(seat, Date.now()) : null };
    post(phone, type, { config, save: account(game, seat).save() });
    postProgress(phone);
  };

  const book = ({ result }: GameRoom) => {
    if (booked || !result) return;
    booked = true;
    // Goes by the seats in the result, not by the phones, so a player who has left the match is
    // booked too.
    for (const entry of result.players) account(game, entry.seat as Seat).book(entry);
    phones.forEach(postProgress);
  };

  /** Sends the room to everybody who lacks its newest state; the player whose move it was gets it as the answer. */
  const share = (mover?: Phone, ref?: unknown) => {
    for (const phone of phones) {
      if (!room || !phone.inMatch || phone.version === room.version) continue;
      // Noted even if the line is cut and `post` drops the message: the phone catches up through
      // `resume`, which carries the whole room.
      phone.version = room.version;
      const state = room.seenBy(phone.seat, Date.now());
      post(phone, "room-state", phone === mover ? { room: state, ref } : { room: state });
      book(state);
    }
  };

  const answers: Record<string, (phone: Phone, message: Record<string, unknown>) => unknown> = {
    async ready(phone) {
      // Holds back the first answer by the `late` setting, to show the page how a slow host feels.
      await wait(late);
      // Joining comes before `open`, so that the player's own `init` already shows the joined
      // room, and the match if this was the second player.
      if (phone.inMatch) room?.join(phone.seat, moment());
      open(phone, "init");
      share();
    },
    event(phone, { event, ref }) {
      // Whatever the room or the referee throws becomes a rejection with the page's own `ref`. An
      // error's `code`, such as "not-your-turn", is passed on; without one the page reads
      // "refused".
      try {
        if (!room || !phone.inMatch) throw new Error("There is no match.");
        room.move(phone.seat, event as { type: string }, moment());
        share(phone, ref);
      } catch (error) {
        const { message, code } = error as Error & { code?: string };
        post(phone, "event-rejected", { ref, message, code: code ?? "refused" });
      }
    },
    save: ({ seat }, { state }) => account(game, seat).keep(state),
    async "voice-request"(phone) {
      // One message serves as a switch: the first request opens the line, the next closes it.
      phone.isTalking = !phone.isTalking;
      if (!phone.isTalking) return post(phone, "voice-state", { state: "closed" });
      post(phone, "voice-state", { state: "connecting" });
      await wait(800);
      post(phone, "voice-state", { state: "connected" });
    },
    exit(phone) {
      // The seat is given up first and `inMatch` cleared before `share`, so only the other phone
      // hears of the forfeit. The frame then loads anew, and its next `ready` is answered with a
      // solo game.
      room?.leave(phone.seat);
      phone.inMatch = false;
      share();
      phone.frame.src = game.address;
    },
  };

  const addPhone = (seat: Seat, username: string) => {
    const figure = document.createElement("figure");
    const caption = document.createElement("figcaption");
    const cut = document.createElement("button");
    const frame = document.createElement("iframe");
    const phone: Phone = { seat, frame, isCut: false, inMatch: isMatch, isTalking: false, version: 0 };
    figure.className = "phone";
    frame.name = `phone${seat}`;
    frame.src = game.address;
    caption.textContent = `@${username}`;
    cut.textContent = "Cut the line";
    cut.addEventListener("click", () => {
      phone.isCut = !phone.isCut;
      cut.textContent = phone.isCut ? "Join the line" : "Cut the line";
      // The room learns of the line first; the `resume` then carries the restored connection, and
      // `share` tells the other phone.
      room?.connect(seat, !phone.isCut);
      if (!phone.isCut) open(phone, "resume");
      share();
    });
    caption.append(cut);
    figure.append(caption, frame);
    document.getElementById("phones")?.append(figure);
    phones.push(phone);
  };

  window.addEventListener("message", ({ source, data }) => {
    // The sending window decides which seat speaks, not anything written in the message.
    const phone = phones.find(({ frame }) => frame.contentWindow === source);
    if (!phone || phone.isCut || data?.channel !== "zorva-game-sdk" || data.gameId !== game.gameId) return;
    // Only the handlers' own names count; a type like "toString" would otherwise find an inherited
    // function.
    if (Object.hasOwn(answers, data.type)) answers[data.type]?.(phone, data);
  });

  addPhone(1, first);
  if (isMatch) addPhone(2, second);
  setInterval(() => {
    room?.tick(moment());
    // Cheap on most ticks: with the version unchanged, no phone is sent anything.
    share();
  }, 250);
}

const form = document.getElementById("settings") as HTMLFormElement;
const games = form.elements.namedItem("game") as HTMLSelectElement;
games.append(...referees.map(({ title, gameId }) => new Option(title, gameId, false, gameId === referee?.gameId)));
(form.elements.namedItem("play") as HTMLSelectElement).value = isMatch ? "match" : "solo";
(form.elements.namedItem("locale") as HTMLSelectElement).value = locale;
(form.elements.namedItem("late") as HTMLInputElement).value = String(late);
(form.elements.namedItem("silent") as HTMLInputElement).checked = isSilent;
form.addEventListener("change", () => form.requestSubmit());
document.getElementById("newPhone")?.addEventListener("click", () => {
  // Clears the keys under "zorva." and leaves those under "game-host.", so the phone is new but
  // the account stays. `Object.keys` gives a finished list, so removing while looping skips none.
  for (const key of Object.keys(localStorage)) if (key.startsWith("zorva.")) localStorage.removeItem(key);
  location.reload();
});

if (referee) openGame(referee);
