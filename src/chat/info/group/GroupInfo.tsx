/*
 * Shows a group's info screen and steers the pages, menu and dialogs above it. One `details` store
 * per mount does the work with the server; `view` is its current state, and `rightsOf` turns that
 * into what this user may do. Both go to the child parts as `shared`, so they all judge by the
 * same data. The `page`, `layer`, `search` and unsaved `texts` live here, which lets them outlast
 * the child that shows them.
 */
import { EllipsisVertical, Eraser, LogOut, Pencil, Search, ShieldCheck, Trash2, UserRoundPlus } from "lucide-react";
import { useRef, useState } from "react";
import { api } from "../../../core/app";
import { chatRef } from "../../../core/chatRef";
import { emit } from "../../../core/events";
import type { ChatPrefsPatch, ChatSummary, GroupChat, Person } from "../../../core/records";
import { useStore } from "../../../core/store";
import { upload } from "../../../core/uploads";
import { shrinkImageToJpeg } from "../../../media/files/prepare/image";
import { shareInvite } from "../../../people/codes/invite";
import { ClearChatDialog } from "../../../people/dialogs/ClearChatDialog";
import { formatDate } from "../../../settings/language/format";
import { IconButton } from "../../../ui/buttons";
import { useConfirm } from "../../../ui/Dialog";
import { Menu } from "../../../ui/Menu";
import { InfoSheet } from "../../../ui/profile";
import { Group, Note, Row } from "../../../ui/rows";
import { useLoading } from "../../../ui/useLoading";
import { ChatInfoRows } from "../ChatInfoRows";
import { Outcome } from "../Outcome";
import { createGroupDetails, type GroupDeps, type GroupTexts } from "./details";
import { GroupAddPage } from "./GroupAddPage";
import { GroupEditPage } from "./GroupEditPage";
import { GroupHead, GroupSettings } from "./GroupHead";
import { GroupMembers } from "./GroupMembers";
import { GroupPermissionsPage } from "./GroupPermissionsPage";
import type { GroupPage } from "./pages";
import { rightsOf } from "./rules";
import "./group.css";

interface GroupInfoProps {
  person: GroupChat;
  currentUserId: string;
  /** who can be added */
  friends: Person[];
  chat?: ChatSummary | undefined;
  onSavePrefs(patch: ChatPrefsPatch): Promise<void>;
  onClose(): void;
  /** awaited after every change */
  onChanged(): Promise<void>;
  /** the user has left the group or deleted it */
  onRemoved(): void;
}

/** Every row of the group loads it anew. */
const PICTURE_EDGE = 640;

/** The picture goes up small, and without the place and the camera that it was taken with. */
const uploadPicture: GroupDeps["upload"] = async (scope, id, file) => {
  // Whatever went wrong while shrinking, the user gets a sentence to act on instead of a decoder's
  // error. Nothing is uploaded in that case.
  const picture = await shrinkImageToJpeg(file, PICTURE_EDGE).catch(() => {
    throw new Error("تعذر فتح هذه الصورة. اختر صورة أخرى.");
  });
  // The name is fixed, so the file's own name doesn't go up, and the type is taken from the
  // shrunken picture rather than the chosen file.
  return upload(scope, id, new File([picture], "group.jpg", { type: picture.type }));
};

/** A group with its members, and what each of them may do with it. */
export function GroupInfo(props: GroupInfoProps) {
  const { person, currentUserId, friends, chat, onSavePrefs, onClose, onChanged, onRemoved } = props;
  // The initializer runs on the first render only, so the store survives re-renders. It also keeps
  // the `person` and `onChanged` of that render.
  const [details] = useState(() =>
    createGroupDetails(person, { api, upload: uploadPicture, share: shareInvite, onChanged }),
  );
  const view = useStore(details);
  // `undefined` is the main screen.
  const [page, setPage] = useState<GroupPage>();
  // Kept here rather than in the edit page, so that going back and opening it again brings the
  // unsaved typing back.
  const [texts, setTexts] = useState<Partial<GroupTexts>>({});
  const [layer, setLayer] = useState<"menu" | "clear">();
  // `undefined` means that the search is closed, "" that it is open with nothing typed; testing
  // for truthiness would mix the two.
  const [search, setSearch] = useState<string>();
  const members = useRef<HTMLElement>(null);
  const { ask, dialog } = useConfirm();
  useLoading(details.load, view.details === "failed");

  const { group, details: state } = view;
  // Worked out anew on each render, so the buttons follow a change of role or permissions as soon
  // as `view` has it.
  const rights = rightsOf(view, currentUserId, person.role);
  const { isOwner, isAdmin, mayEdit, mayAdd } = rights;
  // Each page starts without the last action's message, because the pages show the same `view` in
  // their own `Outcome`.
  const open = (next: GroupPage) => {
    details.say("");
    // Opening a page is also a fresh try at details that failed to load; the edit page, for one,
    // keeps its controls disabled until they are known. The page opens without waiting for the
    // answer.
    if (state === "failed") void details.load();
    setPage(next);
  };
  // Clears the message as well, unlike `doneWith`, which leaves it so that the main screen can
  // show how the action ended.
  const backToMain = () => {
    details.say("");
    setPage(undefined);
  };
  /** Another page may have been opened while the server answered. */
  const doneWith = (done: GroupPage) => () => setPage((now) => (now === done ? undefined : now));
  const clear = () => setLayer("clear");
  const close = () => setLayer(undefined);
  const searchChat = () => {
    // The info screen closes first, then the chat is told by event to start its search, under the
    // key built from this group's id.
    onClose();
    emit("chat-action", { key: chatRef("group", group.id), action: "search" });
  };
  // The owner's way out is deleting the group for everyone; anyone else just leaves. The same
  // `isOwner` picks the wording of the question and the call that follows, so the two can't drift
  // apart.
  const leave = async () => {
    const isSure = await ask({
      ...(isOwner
        ? { title: "حذف المجموعة للجميع؟", ok: "حذف المجموعة" }
        : { title: "مغادرة المجموعة؟", ok: "مغادرة" }),
      about: group.name,
      danger: true,
    });
    // `onRemoved` needs both a yes and a truthy answer from the store. After a refusal or a
    // failure the screen stays as it was.
    if (isSure && (await (isOwner ? details.deleteForAll() : details.leave()))) onRemoved();
  };

  const shared = { details, view, rights, onPage: open };
  return (
    <InfoSheet
      className="is-group"
      title="معلومات المجموعة"
      label={`معلومات ${group.name}`}
      onBack={onClose}
      end={
        <>
          <IconButton
            label="المزيد"
            icon={<EllipsisVertical />}
            aria-haspopup="menu"
            aria-expanded={layer === "menu"}
            onClick={() => setLayer("menu")}
          />
          {layer === "menu" && (
            <Menu
              label="المزيد"
              onClose={close}
              entries={[
                { label: "بحث في المحادثة", Icon: Search, run: searchChat },
                mayAdd && { label: "إضافة أعضاء", Icon: UserRoundPlus, run: () => open("add") },
                mayEdit && { label: "تعديل الاسم والوصف والصورة", Icon: Pencil, run: () => open("edit") },
                isAdmin && { label: "أذونات المجموعة", Icon: ShieldCheck, run: () => open("permissions") },
                { label: "مسح محتوى الدردشة", Icon: Eraser, run: clear },
              ]}
            />
          )}
        </>
      }
    >
      <GroupHead
        {...shared}
        onSearch={() => {
          details.say("");
          // Toggles between open and closed, and closing drops what was typed.
          setSearch(search === undefined ? "" : undefined);
          // Waits for the next frame, so that the scroll aims at the list after the search field
          // has come or gone.
          requestAnimationFrame(() => members.current?.scrollIntoView());
        }}
      />
      <ChatInfoRows
        scope="group"
        scopeId={group.id}
        person={group}
        currentUserId={currentUserId}
        chat={chat}
        onSavePrefs={onSavePrefs}
        onLeave={onClose}
      />
      <GroupSettings {...shared} />
      <GroupMembers
        {...shared}
        ref={members}
        currentUserId={currentUserId}
        search={search}
        onSearch={setSearch}
        onGiven={onClose}
      />
      <Group>
        <Row tone="danger" icon={<Eraser />} title="مسح محتوى الدردشة" chevron={false} onClick={clear} />
        <Row
          tone="danger"
          icon={isOwner ? <Trash2 /> : <LogOut />}
          title={isOwner ? "حذف المجموعة" : "الخروج من المجموعة"}
          chevron={false}
          disabled={view.busy}
          onClick={() => void leave()}
        />
      </Group>
      {group.created_at && <Note>{`أُنشئت في ${formatDate(group.created_at, { dateStyle: "long" })}`}</Note>}
      {!page && <Outcome {...view} />}
      {page === "permissions" && <GroupPermissionsPage {...shared} onBack={backToMain} />}
      {page === "edit" && (
        <GroupEditPage {...shared} texts={texts} onTexts={setTexts} onBack={backToMain} onDone={doneWith("edit")} />
      )}
      {page === "add" && <GroupAddPage {...shared} friends={friends} onBack={backToMain} onDone={doneWith("add")} />}
      {layer === "clear" && (
        <ClearChatDialog
          scope="group"
          scopeId={group.id}
          name={group.name}
          onClose={close}
          onDone={() => {
            // The dialog goes and the screen stays. The message is put into the store, since the
            // main screen's `Outcome` reads it from `view`.
            close();
            details.say("تم مسح محتوى الدردشة.");
          }}
        />
      )}
      {dialog}
    </InfoSheet>
  );
}
