/*
 * Lays sheets over the watch screen: one for content shared into the app, one for adding to a list
 * and one for a report. The shared content comes from the parent through props and is cleared by
 * `onSharedHandled`, while the other two follow `addTarget` and `reportOpen` in the screen's
 * wishes. A sheet therefore closes by changing its source, and the shared sheet can open the list
 * sheet just by setting a wish.
 */
import { useState } from "react";
import { api, device } from "../../core/app";
import { privateChatId } from "../../core/chatRef";
import type { AppUser, Person, SharedContent } from "../../core/records";
import { keepLast, useStore } from "../../core/store";
import { notify } from "../../state/app";
import { itemFromLink } from "../items/item";
import { AddToListSheet } from "../library/AddToListSheet";
import { libraryEntryOf } from "../library/entry";
import { SharedContentSheet } from "../sheets/SharedContentSheet";
import { WatchReportSheet } from "../sheets/WatchReportSheet";
import { useScreen } from "./screen";

interface SheetsProps {
  profile: AppUser;
  linked: boolean;
  shared?: SharedContent | undefined;
  /**
   * Has to clear `shared` in the parent, since the sheet stays up as long as that prop is set.
   */
  onSharedHandled(): void;
  friends: Person[];
}

/** What opens over the screen's pages. */
export function Sheets(props: SheetsProps) {
  const { library, wishes, wish } = useScreen();
  const { addTarget, reportOpen } = useStore(wishes, ({ addTarget, reportOpen }) => ({ addTarget, reportOpen }));
  return (
    <>
      {props.shared && <Shared {...props} shared={props.shared} />}
      {addTarget && (
        <AddToListSheet
          library={library}
          item={addTarget}
          onClose={() => wish({ addTarget: undefined })}
          notify={notify}
        />
      )}
      {reportOpen && <Report />}
    </>
  );
}

/**
 * Mounted anew for each report, so the link it keeps is taken afresh each time. With nothing on,
 * that link is an empty string.
 */
function Report() {
  const { watching, together, library, wish } = useScreen();
  const close = () => wish({ reportOpen: false });
  // What was on when the report was begun.
  const [url] = useState(() => watching.get().current?.url ?? "");
  async function send(reason: string, detail: string) {
    // A rejection leaves `send` here, before the sheet is closed and thanks are given, so the
    // written text isn't lost.
    await library.report(url, reason, together.get().roomId, detail);
    close();
    notify("وصلنا بلاغك. شكراً لك.");
  }
  return <WatchReportSheet onSend={send} onClose={close} />;
}

function Shared({ shared, onSharedHandled, profile, linked, friends }: SheetsProps & { shared: SharedContent }) {
  const { watching, library, wish, withAccount } = useScreen();
  // A second press after a lost answer sends the same message.
  const [messageIdOf] = useState(() => keepLast((_friend: string, _link: string) => device.uuid()));

  async function watchTogether(link: string) {
    // The sheet goes first, so it doesn't cover the screen while the link is being opened.
    onSharedHandled();
    // Opening resets the player to its details tab, so the room tab must be chosen afterwards, and
    // only if the link did open.
    if (await watching.open(link)) watching.change({ type: "tab", tab: "room" });
  }
  return (
    <SharedContentSheet
      payload={shared}
      friends={friends}
      linked={linked}
      onClose={onSharedHandled}
      onWatch={({ address, files }) => {
        onSharedHandled();
        // An address takes precedence; files are opened when it is empty or absent.
        if (address) void watching.open(address, { isOwn: true });
        else watching.openFiles(files);
      }}
      onWatchWithFriends={(link) => withAccount(() => void watchTogether(link))}
      onSend={async (friend, text) => {
        // A private chat's id is made from both people's ids.
        const scopeId = privateChatId(profile.id, friend);
        await api("/messages", { scope: "dm", scopeId, text, clientId: messageIdOf(friend, text) });
      }}
      onFavorite={async (link) => {
        const item = itemFromLink(link);
        // Thrown so that the sheet's promise rejects and the success path isn't taken. Adding to a
        // list, below, ignores such a link silently instead.
        if (!item) throw new Error("الرابط غير صالح.");
        await library.addFavorite(libraryEntryOf(item));
      }}
      onAddToList={(link) => {
        const item = itemFromLink(link);
        // This sets the wish that makes `Sheets` show the list sheet; the shared content isn't
        // marked as handled by it.
        if (item) wish({ addTarget: libraryEntryOf(item) });
      }}
      notify={notify}
    />
  );
}
