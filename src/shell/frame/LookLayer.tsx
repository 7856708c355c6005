import { Suspense, useEffect } from "react";
import { listen } from "../../core/events";
import { useStore } from "../../core/store";
import { account, notify } from "../app";
import { closeLayer, layers, openLayer } from "../../state/place/sheets";
import { ChatLook } from "../screens";
import { chosenTheme } from "../../settings/themes/chosen";
import { useShownChat } from "../../state/place/shownChat";

/** The appearance of the chat that asked for it. Support tickets ask by the same event and have their own. */
export function LookLayer() {
  const chatKey = useStore(layers, ({ look }) => look);
  const profileId = useStore(account, ({ user }) => user.id);
  const theme = useStore(chosenTheme);
  const chatName = useShownChat()?.person.name;
  useEffect(() => listen("wallpaper", (key) => /^(dm|group):/.test(key) && openLayer({ look: key })), []);
  if (!chatKey) return null;
  return (
    <Suspense>
      <ChatLook
        profileId={profileId}
        chatKey={chatKey}
        chatName={chatName}
        theme={theme}
        onTheme={chosenTheme.set}
        onClose={() => closeLayer("look")}
        onNotify={notify}
      />
    </Suspense>
  );
}
