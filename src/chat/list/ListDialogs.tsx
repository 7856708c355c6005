/*
 * Mounts the dialogs that the chat lists can open, each according to its own entry in the `sheets`
 * store. A held row opens the menu, and the menu leads on to catching up or deleting by opening
 * another sheet for the same chat. The components here tie the dialogs to the stored data and to
 * the calls that change it.
 */
import { chatRef } from "../../core/chatRef";
import { useStore } from "../../core/store";
import { ClearChatDialog } from "../../people/dialogs/ClearChatDialog";
import { fresh, notify, place } from "../../state/app";
import { type ChatTarget, closeSheet, openSheet, sheets } from "../../state/place/sheets";
import { CatchUpDialog } from "./CatchUpDialog";
import { ChatMenu } from "./ChatMenu";
import { FolderManager } from "./FolderManager";

/** What the chat lists open: the menu of a held row, what that leads to, and the folders. */
export function ListDialogs() {
  // The menu is keyed by its chat, so moving to another chat mounts a new one. Without that, the
  // moment it was opened at and its unfolded parts would carry over.
  const { chatMenu, deleteChat, catchUp, folders } = useStore(sheets);
  return (
    <>
      {chatMenu && <Menu key={chatRef(chatMenu.scope, chatMenu.id)} {...chatMenu} />}
      {deleteChat && <Delete {...deleteChat} />}
      {catchUp && <CatchUpDialog {...catchUp} onClose={() => closeSheet("catchUp")} />}
      {folders && <Folders />}
    </>
  );
}

function Menu(target: ChatTarget) {
  // Kept whole, because the menu's own sheet is closed before the next one opens and that one
  // needs the same chat.
  const { scope, id, title } = target;
  // Read from the store at each change and not copied when the row was held, so the labels follow
  // the record. There may be no record, which leaves `chat` undefined.
  const { chat, folders } = useStore(fresh, ({ chats, folders }) => ({ chat: chats[chatRef(scope, id)], folders }));
  return (
    <ChatMenu
      title={title}
      chat={chat}
      folders={folders}
      onClose={() => closeSheet("chatMenu")}
      onSave={(patch) => {
        // One that was emptied is still open, though the list shows: it would come back with this chat.
        if (patch.archived) place.leaveArchive();
        // The promise is returned so that the menu waits for the save and learns of a failure.
        return fresh.saveChatPrefs(scope, id, patch);
      }}
      onCatchUp={() => openSheet({ catchUp: target })}
      onDelete={() => openSheet({ deleteChat: target })}
    />
  );
}

function Delete({ scope, id, title }: ChatTarget) {
  // Runs after the deletion is done, unlike `onClose`, which closes without a notice.
  const done = () => {
    closeSheet("deleteChat");
    notify(scope === "group" ? "حُذفت رسائل المجموعة من عندك." : "حُذفت المحادثة. صاحبها ما زال في «أصدقائي».");
  };
  return (
    <ClearChatDialog
      fromList
      scope={scope === "group" ? "group" : "dm"}
      scopeId={id}
      name={title}
      onClose={() => closeSheet("deleteChat")}
      onDone={done}
    />
  );
}

function Folders() {
  const folders = useStore(fresh, ({ folders }) => folders);
  return <FolderManager folders={folders} onClose={() => closeSheet("folders")} onAction={fresh.folderAction} />;
}
