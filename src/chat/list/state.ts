import { api, device, whileSignedIn } from "../../core/app";
import { untilHad } from "../../core/parts";
import { createStore, watch } from "../../core/store";
import { account, fresh, place } from "../../state/app";
import { createClearedChats } from "./clearedChats";
import { createChatSearch } from "./search";

interface ListChoice {
  /** "all", "unread" or a folder's id; the private chats and the groups share it */
  filter: string;
  /** whose archive is open */
  archive: "" | "dm" | "group";
}

const START: ListChoice = { filter: "all", archive: "" };

export const listChoice = createStore(START);
export const setFilter = (filter: string) => listChoice.set((now) => ({ ...now, filter }));
export const openArchive = (archive: ListChoice["archive"]) => listChoice.set((now) => ({ ...now, archive }));

export const chatSearch = createChatSearch({ clock: device.clock, api });

export const clearedChats = createClearedChats({
  ...device,
  api,
  account,
  fresh,
  forget: async (key) => (await untilHad(device.clock, () => import("../app"))).forgetChat(key),
});

/** A page opens on its list. A chat lies over its page, and leads back into the archive that it was opened from. */
watch(
  place,
  ({ page }) => page,
  () => openArchive(""),
);

/** The next account begins with lists of its own. */
whileSignedIn(() => () => {
  listChoice.set(START);
  chatSearch.type("");
});
