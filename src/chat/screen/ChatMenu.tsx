import { Ban, Brush, EyeOff, Flag, ImageIcon, Info, type LucideIcon } from "lucide-react";
import { useRef } from "react";
import { chatRef } from "../../core/chatRef";
import { emit } from "../../core/events";
import { useFocus, useStepBack } from "../../ui/layers";
import type { ChatScreenDialog, ConversationScreenProps } from "./ConversationScreen";

interface Props extends Pick<ConversationScreenProps, "kind" | "onInfo" | "onQuickPrivacy"> {
  chatId: string;
  top: number;
  onDialog(dialog: ChatScreenDialog): void;
  onClose(): void;
}

interface Entry {
  label: string;
  Icon: LucideIcon;
  danger?: boolean;
  run?: (() => void) | undefined;
}

export function ChatMenu({ kind, chatId, top, onInfo, onQuickPrivacy, onDialog, onClose }: Props) {
  const menu = useRef<HTMLDivElement>(null);
  useStepBack(true, onClose);
  useFocus(menu);

  const isGroup = kind === "group";
  const entries: (Entry | false)[] = [
    { label: isGroup ? "معلومات المجموعة" : "معلومات الجهة", Icon: Info, run: onInfo },
    { label: "خلفية المحادثة", Icon: ImageIcon, run: () => emit("wallpaper", chatRef(kind, chatId)) },
    onQuickPrivacy !== undefined && { label: "إخفاء شاشة زورفا الآن", Icon: EyeOff, run: onQuickPrivacy },
    !isGroup && { label: "إبلاغ", Icon: Flag, run: () => onDialog("report") },
    !isGroup && { label: "حظر", Icon: Ban, danger: true, run: () => onDialog("block") },
    { label: "مسح محتوى الدردشة", Icon: Brush, danger: true, run: () => onDialog("clear") },
  ];
  return (
    <>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: a second way to close, beside the back button */}
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: Escape closes, too */}
      <div className="v2-chat-scrim" onClick={onClose} />
      <div ref={menu} className="v2-chat-menu" role="menu" tabIndex={-1} aria-label="خيارات المحادثة" style={{ top }}>
        {entries.map(
          (entry) =>
            entry && (
              <button
                key={entry.label}
                type="button"
                role="menuitem"
                className={entry.danger ? "is-danger" : undefined}
                onClick={() => {
                  onClose();
                  entry.run?.();
                }}
              >
                <entry.Icon aria-hidden="true" />
                {entry.label}
              </button>
            ),
        )}
      </div>
    </>
  );
}
