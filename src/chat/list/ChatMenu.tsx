/*
 * Shows the actions for one chat in a dialog, with labels that follow the chat's present state, so
 * that pin, archive and mute each work as a toggle. Changes to the chat's preferences go through
 * `save`, which closes the menu on success and otherwise leaves it open with the error. Catching
 * up and deleting take the other order: the menu closes first, then the caller's callback runs.
 * Mute times and folders sit in parts that unfold in place.
 */
import {
  Archive,
  ArchiveRestore,
  Bell,
  BellOff,
  ChevronDown,
  Folder,
  type LucideIcon,
  Pin,
  PinOff,
  Sparkles,
  Trash2,
} from "lucide-react";
import { type ReactNode, useState } from "react";
import { isMuted } from "../../core/muted";
import type { ChatFolder, ChatPrefsPatch, ChatSummary } from "../../core/records";
import { serverNow } from "../../state/app";
import { Dialog } from "../../ui/Dialog";
import { noI18n } from "../../ui/noI18n";
import { useTask } from "../../ui/useTask";
import { CATCH_UP_MIN_UNREAD, isArchived, MUTE_CHOICES, muteUntil } from "./rules";
import "./ChatMenu.css";

interface ChatMenuProps {
  title: string;
  /**
   * Undefined when there is no chat record: the menu then counts it as unpinned, without unread
   * messages or folder, and offers no deletion.
   */
  chat: ChatSummary | undefined;
  folders: ChatFolder[];
  onClose(): void;
  /**
   * Must reject when the change was not saved, since only that keeps the menu open and gives it an
   * error to show.
   */
  onSave(patch: ChatPrefsPatch): Promise<unknown>;
  onCatchUp(): void;
  onDelete?: () => void;
}

/** What a held chat row offers. */
export function ChatMenu({ title, chat, folders, onClose, onSave, onCatchUp, onDelete }: ChatMenuProps) {
  const { busy, error, run } = useTask();
  // Read once on mount, so that the archive and mute labels are judged against one moment and
  // don't change with a later render.
  const [now] = useState(serverNow);
  // The caller's promise runs inside `run`, which also gives `busy` and `error`. The menu closes
  // only on a truthy answer, so after a failure the person can try again in the same place.
  const save = async (patch: ChatPrefsPatch) => {
    if (await run(() => onSave(patch), "تعذر حفظ التغيير.")) onClose();
  };
  // Builds a click handler that closes before it goes on, so that the closing can't fall after
  // whatever `next` opens.
  const leaveTo = (next: () => void) => () => {
    onClose();
    next();
  };
  // An empty `folderId` means that the chat is in no folder, which is also the value saved to take
  // it out of one.
  const { unread = 0, folderId = "" } = chat ?? {};
  const pinned = Boolean(chat?.pinnedAt);
  const archived = isArchived(chat, now);

  // The disabled fieldset locks every button inside it while a save runs, so a second can't start.
  // A mute deadline takes `serverNow()` at the click and not `now`, or the time the menu stood
  // open would be cut from it. Choosing the folder the chat is already in saves an empty id: in
  // "work", clicking "work" takes it out.
  return (
    <Dialog title={title} titleRaw onClose={onClose}>
      <fieldset className="wa-chatmenu" disabled={busy}>
        {unread >= CATCH_UP_MIN_UNREAD && (
          <Entry icon={Sparkles} label={`لخّص ما فاتني (${unread})`} onClick={leaveTo(onCatchUp)} />
        )}
        <Entry
          icon={pinned ? PinOff : Pin}
          label={pinned ? "إلغاء التثبيت" : "تثبيت في الأعلى"}
          onClick={() => save({ pinned: !pinned })}
        />
        <Entry
          icon={archived ? ArchiveRestore : Archive}
          label={archived ? "إلغاء الأرشفة" : "أرشفة"}
          onClick={() => save({ archived: !archived })}
        />
        {isMuted(chat, now) ? (
          <Entry icon={Bell} label="تشغيل الإشعارات" onClick={() => save({ mutedUntil: 0 })} />
        ) : (
          <Unfolding icon={BellOff} label="كتم الإشعارات" heading="مدة الكتم">
            {MUTE_CHOICES.map(([label, ms]) => (
              <Choice key={label} onClick={() => save({ mutedUntil: muteUntil(ms, serverNow()) })}>
                {label}
              </Choice>
            ))}
          </Unfolding>
        )}
        {folders.length > 0 && (
          <Unfolding icon={Folder} label="نقل إلى مجلد" heading="المجلد">
            {folders.map(({ id, name }) => (
              <Choice key={id} isOn={id === folderId} onClick={() => save({ folderId: id === folderId ? "" : id })}>
                <span {...noI18n(true)}>{id === folderId ? `${name} ✓` : name}</span>
              </Choice>
            ))}
            {folderId && <Choice onClick={() => save({ folderId: "" })}>بدون مجلد</Choice>}
          </Unfolding>
        )}
        {onDelete && chat && <Entry icon={Trash2} label="حذف المحادثة" isDanger onClick={leaveTo(onDelete)} />}
      </fieldset>
      {error && (
        <p className="wa-chatmenu-error" role="alert">
          {error}
        </p>
      )}
    </Dialog>
  );
}

interface EntryProps {
  icon: LucideIcon;
  label: string;
  onClick(): void;
  isDanger?: boolean;
}

function Entry({ icon: Icon, label, onClick, isDanger }: EntryProps) {
  return (
    <button type="button" className={isDanger ? "danger" : undefined} onClick={onClick}>
      <Icon />
      <span data-tpl="">{label}</span>
    </button>
  );
}

interface UnfoldingProps {
  icon: LucideIcon;
  label: string;
  heading: string;
  children: ReactNode;
}

function Unfolding({ icon: Icon, label, heading, children }: UnfoldingProps) {
  // Held by each part for itself, so opening the mute times doesn't fold the folders, and both
  // start folded when the menu is mounted.
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <button type="button" aria-expanded={isOpen} onClick={() => setOpen(!isOpen)}>
        <Icon />
        <span>{label}</span>
        <ChevronDown className="zv-chev zv-fold" />
      </button>
      {isOpen && (
        <div className="wa-chatmenu-subs">
          <h3>{heading}</h3>
          {children}
        </div>
      )}
    </>
  );
}

/**
 * Without `isOn` the `aria-pressed` attribute is left out, so mute times are announced as plain
 * buttons and folders as toggles.
 */
function Choice({ isOn, onClick, children }: { isOn?: boolean; onClick(): void; children: ReactNode }) {
  return (
    <button type="button" className="wa-chatmenu-sub" aria-pressed={isOn} onClick={onClick}>
      {children}
    </button>
  );
}
