import { chatRef } from "../../core/chatRef";
import { useStore } from "../../core/store";
import { ClearChatDialog } from "../../people/dialogs/ClearChatDialog";
import { fresh, notify } from "../../shell/app";
import { CatchUpDialog } from "./CatchUpDialog";
import { ChatMenu } from "./ChatMenu";
import { FolderManager } from "./FolderManager";
import { type ChatTarget, closeLayer, layers, openLayer } from "../../state/place/sheets";

/** What the chat lists open: the menu of a held row, what that leads to, and the folders. */
export function ListDialogs() {
  const { chatMenu, deleteChat, catchUp, folders } = useStore(layers);
  return (
    <>
      {chatMenu && <Menu key={chatRef(chatMenu.scope, chatMenu.id)} {...chatMenu} />}
      {deleteChat && <Delete {...deleteChat} />}
      {catchUp && <CatchUpDialog {...catchUp} onClose={() => closeLayer("catchUp")} />}
      {folders && <Folders />}
    </>
  );
}

function Menu(target: ChatTarget) {
  const { scope, id, title } = target;
  const { chat, folders } = useStore(fresh, ({ chats, folders }) => ({ chat: chats[chatRef(scope, id)], folders }));
  return (
    <ChatMenu
      title={title}
      chat={chat}
      folders={folders}
      onClose={() => closeLayer("chatMenu")}
      onSave={(patch) => fresh.saveChatPrefs(scope, id, patch)}
      onCatchUp={() => openLayer({ catchUp: target })}
      onDelete={() => openLayer({ deleteChat: target })}
    />
  );
}

function Delete({ scope, id }: ChatTarget) {
  const done = () => {
    closeLayer("deleteChat");
    notify(scope === "group" ? "حُذفت رسائل المجموعة من عندك." : "حُذفت المحادثة. صاحبها ما زال في «أصدقائي».");
  };
  return (
    <ClearChatDialog
      fromList
      scope={scope === "group" ? "group" : "dm"}
      scopeId={id}
      onClose={() => closeLayer("deleteChat")}
      onDone={done}
    />
  );
}

function Folders() {
  const folders = useStore(fresh, ({ folders }) => folders);
  return <FolderManager folders={folders} onClose={() => closeLayer("folders")} onAction={fresh.folderAction} />;
}
