import { api, device, whileSignedIn } from "../../core/app";
import { untilHad } from "../../core/parts";
import { createStore } from "../../core/store";
import { account, fresh } from "../../state/app";
import { createClearedChats } from "./clearedChats";
import { createChatSearch } from "./search";

/** "all", "unread" or a folder's id; the private chats and the groups share it */
export const chatFilter = createStore("all");

export const chatSearch = createChatSearch({ clock: device.clock, api });

export const clearedChats = createClearedChats({
  ...device,
  api,
  account,
  fresh,
  forget: async (key) => (await untilHad(device.clock, () => import("../app"))).forgetChat(key),
});

/** The next account begins with lists of its own. */
whileSignedIn(() => () => {
  chatFilter.set("all");
  chatSearch.type("");
});
