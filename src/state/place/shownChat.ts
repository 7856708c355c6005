import { undoAll } from "../../core/events";
import { messageablePeople } from "../../core/people/social";
import { type Readable, useStore } from "../../core/store";
import { fresh, place } from "../app";
import { type OpenChat, openChat, type PlaceView } from "./place";

/** The open chat depends on the page and on the friends list, whose record of the person is the freshest. */
export const shownChat: Readable<OpenChat | undefined> = {
  get: () => openChat(place.get(), () => messageablePeople(fresh.get().social)),
  subscribe(run) {
    const undos = [place.subscribe(run), fresh.subscribe(run)];
    return undoAll(undos);
  },
};
export const useShownChat = () => useStore(shownChat);

const isInChat = (view: PlaceView) => openChat(view, () => []) !== undefined;
/** Whether a chat is open, for what needn't know which: it follows the place alone. */
export const useIsInChat = () => useStore(place, isInChat);
