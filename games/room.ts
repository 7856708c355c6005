import { byId, write } from "./dom";
import type { GameRoom, HostSave, MoveError } from "./link";
import { linkText } from "./roomTexts";

interface BarTexts {
  match?: string;
  voice: string;
  connecting: string;
  connected: string;
  leave: string;
}

/** What a game does when its host opens it, with a match or without. */
interface RoomPage {
  gameId: string;
  speak(locale: unknown): void;
  barTexts(): BarTexts;
  /** The match takes the page over; there is no way back. */
  enter(): void;
  /** The room, or whether a move is on its way, has changed. */
  show(): void;
  /** Without a match the page plays alone, perhaps with what the account keeps. */
  playAlone(save: HostSave | undefined): void;
  /** What to say of a refused move in place of the error's own words. */
  refusal?(error: MoveError): string | undefined;
}

function makeBar(): HTMLElement {
  const bar = document.createElement("section");
  bar.id = "onlineBar";
  bar.className = "panel";
  bar.hidden = true;
  const part = (tag: string, id: string) => Object.assign(document.createElement(tag), { id });
  const status = part("p", "onlineStatus");
  status.textContent = "—";
  status.role = "status";
  const leave = part("button", "onlineLeave");
  leave.className = "danger";
  const [match, players, voice] = [
    part("h3", "onlineMatch"),
    part("p", "onlinePlayers"),
    part("button", "onlineVoice"),
  ];
  bar.append(match, status, players, voice, leave);
  document.querySelector("header")?.after(bar);
  return bar;
}

/** Follows the match that the host may open. The server holds it: the page proposes moves and shows what comes back. */
export function followRoom<Room extends GameRoom>(page: RoomPage) {
  const link = window.ZorvaLink;
  const bar = makeBar();
  let room: Room | undefined;
  let isBusy = false;
  let voice: "connecting" | "connected" | "voice" = "voice";

  /** A late answer must not turn the match back. */
  const isOlder = (next: GameRoom) => (next.stateVersion ?? 0) < (room?.stateVersion ?? 0);

  const label = () => {
    const texts = page.barTexts();
    write(byId("onlineMatch"), texts.match ?? "");
    write(byId("onlineLeave"), texts.leave);
    write(byId("onlineVoice"), texts[voice]);
  };

  const propose = async (event: object) => {
    let refusal = "";
    try {
      await link.move(event);
    } catch (error) {
      const text = page.refusal?.(error as MoveError);
      refusal = text ?? linkText((error as Error).message, document.documentElement.lang);
    }
    write(byId("message"), refusal);
  };

  byId("onlineVoice").addEventListener("click", () => link.voice());
  byId("onlineLeave").addEventListener("click", () => link.exit());
  label();
  link.start(page.gameId, {
    init(config, save) {
      page.speak(config?.locale);
      const offered =
        config?.mode !== "solo" && config?.room?.gameId === page.gameId ? (config.room as Room) : undefined;
      if (offered && !room) {
        link.online = true;
        room = offered;
        bar.hidden = false;
        page.enter();
      } else if (offered && !isOlder(offered)) {
        room = offered;
      }
      label();
      if (room) page.show();
      else page.playAlone(save);
    },
    room(next) {
      if (next.id !== room?.id || (Number.isFinite(next.stateVersion) && isOlder(next))) return;
      room = next as Room;
      page.show();
    },
    voice(state) {
      voice = state === "connecting" || state === "connected" ? state : "voice";
      label();
    },
  });

  return {
    room: () => room,
    isBusy: () => isBusy,
    propose,
    /** A move during which the page's controls wait. */
    async send(event: object): Promise<void> {
      isBusy = true;
      page.show();
      await propose(event);
      isBusy = false;
      page.show();
    },
  };
}
