/*
 * Lists what can be done with a chat and passes each choice on: to callbacks for the info and
 * quick privacy, to an app-wide event for the wallpaper, and to onDialog for report, block and
 * clear. Entries that don't apply become false in their place, so the others keep their order.
 */
import { Ban, Brush, EyeOff, Flag, ImageIcon, Info } from "lucide-react";
import { chatRef } from "../../core/chatRef";
import { emit } from "../../core/events";
import { Menu } from "../../ui/Menu";
import type { ChatScreenDialog, ConversationScreenProps } from "./props";

interface Props extends Pick<ConversationScreenProps, "kind" | "onInfo" | "onQuickPrivacy"> {
  chatId: string;
  /**
   * viewport pixels, as the header measured them at the press
   */
  top: number;
  onDialog(dialog: ChatScreenDialog): void;
  onClose(): void;
}

export function ChatMenu({ kind, chatId, top, onInfo, onQuickPrivacy, onDialog, onClose }: Props) {
  // A group gets neither report nor block.
  const isGroup = kind === "group";
  return (
    <Menu
      label="خيارات المحادثة"
      top={top}
      onClose={onClose}
      entries={[
        { label: isGroup ? "معلومات المجموعة" : "معلومات الجهة", Icon: Info, run: onInfo },
        { label: "خلفية المحادثة", Icon: ImageIcon, run: () => emit("wallpaper", chatRef(kind, chatId)) },
        onQuickPrivacy !== undefined && { label: "إخفاء شاشة زورفا الآن", Icon: EyeOff, run: onQuickPrivacy },
        !isGroup && { label: "إبلاغ", Icon: Flag, run: () => onDialog("report") },
        !isGroup && { label: "حظر", Icon: Ban, danger: true, run: () => onDialog("block") },
        { label: "مسح محتوى الدردشة", Icon: Brush, danger: true, run: () => onDialog("clear") },
      ]}
    />
  );
}
