/*
 * Opens the appearance sheet when a wallpaper event names a chat, and passes the chosen theme to
 * it and back. The event writes the chat's key to the sheets store, and the sheet is drawn from
 * there.
 */
import { Suspense, useEffect } from "react";
import { listen } from "../../core/events";
import { useStore } from "../../core/store";
import { chosenTheme } from "../../settings/chosenTheme";
import { account, notify } from "../../state/app";
import { closeSheet, openSheet, sheets } from "../../state/place/sheets";
import { useShownChat } from "../../state/place/shownChat";
import { ChatLook } from "../screens";

/** The appearance of the chat that asked for it. Support tickets ask by the same event and have their own. */
export function LookLayer() {
  const chatKey = useStore(sheets, ({ look }) => look);
  const profileId = useStore(account, ({ user }) => user.id);
  const theme = useStore(chosenTheme);
  const chatName = useShownChat()?.person.name;
  // "dm:12" opens the sheet, while a key with another prefix is ignored. What listen returns
  // serves as the effect's cleanup.
  useEffect(() => listen("wallpaper", (key) => /^(dm|group):/.test(key) && openSheet({ look: key })), []);
  if (!chatKey) return null;
  return (
    <Suspense>
      <ChatLook
        profileId={profileId}
        chatKey={chatKey}
        chatName={chatName}
        theme={theme}
        onTheme={chosenTheme.set}
        onClose={() => closeSheet("look")}
        onNotify={notify}
      />
    </Suspense>
  );
}
