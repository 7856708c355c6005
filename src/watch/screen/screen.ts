import { createContext, use } from "react";
import { api, device, privateFile } from "../../core/app";
import { createStore, type Readable } from "../../core/store";
import { upload } from "../../core/uploads";
import { loadWatchSettings, type WatchPlayerSettings } from "../../media/player/settings";
import { shareInvite } from "../../people/codes/invite";
import { account, notify } from "../../state/app";
import { nativePlayerAdapter } from "../app";
import type { WatchMediaItem } from "../items/item";
import type { EntryDraft, WatchLibrary } from "../library/entry";
import { createWatchLibrary } from "../library/library";
import type { Together } from "../rooms/room";
import { createTogether } from "../rooms/together";
import { createShelf, type Shelf } from "./shelf";
import { createWatching, type Question, type Watching } from "./watching";

interface ScreenWishes {
  settings: WatchPlayerSettings;
  /** watching without a history; it lasts as long as the screen */
  isPrivate: boolean;
  /** what stands in the link field */
  link: string;
  /** the field wants to be typed in */
  asksForLink: boolean;
  /** what is about to go into a list */
  addTarget: EntryDraft | undefined;
  reportOpen: boolean;
}

/** What all parts of the watch screen work with; one for each time that it is made. */
export interface Screen {
  watching: Watching;
  together: Together;
  library: WatchLibrary;
  shelf: Shelf;
  wishes: Readable<ScreenWishes>;
  wish(part: Partial<ScreenWishes>): void;
  ask(question: Question): Promise<boolean>;
  share(item: WatchMediaItem): Promise<void>;
  copy(item: WatchMediaItem): Promise<void>;
  /** Runs it for whoever has an account, and else leads to the sign-in. */
  withAccount(run: () => void): void;
  /** Leads to an empty link field. */
  startOver(): void;
}

interface Options extends Pick<Screen, "ask"> {
  /** signed in to an account of the server */
  linked: boolean;
  onAccount(): void;
}

export function createScreen({ linked, onAccount, ask }: Options): Screen {
  const wishes = createStore<ScreenWishes>({
    settings: loadWatchSettings(),
    isPrivate: false,
    link: "",
    asksForLink: false,
    addTarget: undefined,
    reportOpen: false,
  });
  const wish: Screen["wish"] = (part) => wishes.set((now) => ({ ...now, ...part }));
  const { detect } = nativePlayerAdapter;
  const library = createWatchLibrary(linked);
  const shelf = createShelf(library, notify);
  const together = createTogether({ device, api, privateFile, upload, detect, me: () => account.get().user.id });
  const { placeOf } = shelf;
  const watching = createWatching({ device, api, library, together, detect, notify, placeOf, wishes, ask });

  return {
    watching,
    together,
    library,
    shelf,
    wishes,
    wish,
    ask,
    async share({ url }) {
      if (!url) return notify("هذا الملف على هاتفك فقط ولا رابط له.", "bad");
      const told = await shareInvite(url).catch(() => "");
      if (told) notify(told);
    },
    async copy({ url }) {
      try {
        await navigator.clipboard.writeText(url);
        notify("نُسخ الرابط.");
      } catch {
        notify("تعذر النسخ.", "bad");
      }
    },
    withAccount: (run) => (linked ? run() : onAccount()),
    startOver() {
      watching.close();
      watching.change({ type: "go", page: "home" });
      wish({ link: "", asksForLink: true });
    },
  };
}

const Given = createContext<Screen | null>(null);
export const ScreenProvider = Given.Provider;

export function useScreen(): Screen {
  const screen = use(Given);
  if (!screen) throw new Error("This stands outside the watch screen.");
  return screen;
}
