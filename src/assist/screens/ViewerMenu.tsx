import { House, Layers2, type LucideIcon, Maximize, Minimize, PointerOff, Volume1, Volume2 } from "lucide-react";
import { useRef } from "react";
import { useStore } from "../../core/store";
import { useFocus, useStepBack } from "../../ui/layers";
import { assistSession } from "../app";
import type { AssistCommand } from "../session/frames";
import type { AssistSessionRecord } from "../session/record";
import type { Viewer } from "./viewer";

interface ViewerMenuProps {
  viewer: Viewer;
  session: AssistSessionRecord;
  onClose(): void;
}

interface Entry {
  Icon: LucideIcon;
  text: string;
  isWarning?: boolean;
  run(): unknown;
}

const press = (Icon: LucideIcon, text: string, command: AssistCommand): Entry => ({
  Icon,
  text,
  run: () => assistSession.sendCommand(command),
});

/** The keys of the owner's phone that are pressed more rarely. */
export function ViewerMenu({ viewer, session, onClose }: ViewerMenuProps) {
  const isFilling = useStore(viewer, ({ isFilling }) => isFilling);
  const menu = useRef<HTMLDivElement>(null);
  useStepBack(true, onClose);
  useFocus(menu);

  const isLive = session.controlLive === true;
  const entries: (Entry | false)[] = [
    isLive && session.scope === "device" && press(House, "الشاشة الرئيسية", { k: "home" }),
    isLive && session.scope === "device" && press(Layers2, "التطبيقات الأخيرة", { k: "recents" }),
    isLive && press(Volume1, "خفض صوت الهاتف", { k: "voldown" }),
    isLive && press(Volume2, "رفع صوت الهاتف", { k: "volup" }),
    {
      Icon: isFilling ? Minimize : Maximize,
      text: isFilling ? "إظهار الشاشة كاملة" : "ملء المساحة (تكبير)",
      run: viewer.toggleFilling,
    },
    isLive && { Icon: PointerOff, text: "التخلي عن التحكم", isWarning: true, run: assistSession.stopControl },
  ];
  return (
    <>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: a second way to close, beside the button and the keys */}
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: Escape closes, too */}
      <div className="as-scrim" onClick={onClose} />
      <div ref={menu} className="as-more" role="menu" tabIndex={-1} aria-label="المزيد">
        {entries.map(
          (entry) =>
            entry && (
              <button
                key={entry.text}
                type="button"
                role="menuitem"
                className={entry.isWarning ? "is-warn" : undefined}
                onClick={() => {
                  onClose();
                  entry.run();
                }}
              >
                <entry.Icon aria-hidden="true" />
                {entry.text}
              </button>
            ),
        )}
      </div>
    </>
  );
}
