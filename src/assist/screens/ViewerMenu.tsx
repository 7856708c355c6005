/*
 * Builds the helper's menu of rarer actions from the session and the viewer's state. Phone keys
 * become commands through the session store, while filling the stage changes the local viewer
 * alone.
 */
import { House, Layers2, type LucideIcon, Maximize, Minimize, PointerOff, Volume1, Volume2 } from "lucide-react";
import { useStore } from "../../core/store";
import { Menu, type MenuEntry } from "../../ui/Menu";
import { assistSession } from "../app";
import type { AssistCommand } from "../session/frames";
import type { AssistSessionRecord } from "../session/record";
import type { Viewer } from "./viewer";

interface ViewerMenuProps {
  viewer: Viewer;
  session: AssistSessionRecord;
  onClose(): void;
}

/**
 * The command is fixed when the entry is built, and it is sent when the entry is run.
 */
const press = (Icon: LucideIcon, label: string, command: AssistCommand): MenuEntry => ({
  Icon,
  label,
  run: () => assistSession.sendCommand(command),
});

/** The keys of the owner's phone that are pressed more rarely. */
export function ViewerMenu({ viewer, session, onClose }: ViewerMenuProps) {
  const isFilling = useStore(viewer, ({ isFilling }) => isFilling);
  const isLive = session.controlLive === true;
  // A condition that fails leaves false in the list, which the type allows for. Home and recents
  // also need the scope "device", as they would lead out of a single shared app. Filling needs no
  // control, so it is offered to a helper who just watches.
  const entries: (MenuEntry | false)[] = [
    isLive && session.scope === "device" && press(House, "الشاشة الرئيسية", { k: "home" }),
    isLive && session.scope === "device" && press(Layers2, "التطبيقات الأخيرة", { k: "recents" }),
    isLive && press(Volume1, "خفض صوت الهاتف", { k: "voldown" }),
    isLive && press(Volume2, "رفع صوت الهاتف", { k: "volup" }),
    {
      Icon: isFilling ? Minimize : Maximize,
      label: isFilling ? "إظهار الشاشة كاملة" : "ملء المساحة (تكبير)",
      run: viewer.toggleFilling,
    },
    isLive && { Icon: PointerOff, label: "التخلي عن التحكم", danger: true, run: assistSession.stopControl },
  ];
  return (
    <div className="as-more">
      <Menu label="المزيد" entries={entries} onClose={onClose} />
    </div>
  );
}
