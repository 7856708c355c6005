import { type Readable, useStore } from "../../core/store";
import { fresh, place, shownChat } from "../../shell/app";
import type { OpenChat } from "./place";

/** The open chat depends on the page and on the friends list, whose record of the person is the freshest. */
const chatSource: Readable<OpenChat | undefined> = {
  get: shownChat,
  subscribe(run) {
    const undos = [place.subscribe(run), fresh.subscribe(run)];
    return () => {
      for (const undo of undos) undo();
    };
  },
};
export const useShownChat = () => useStore(chatSource);
