import { Eye } from "lucide-react";
import { type ReactNode, useState } from "react";
import { Layer } from "../../ui/layers";
import { Note } from "../../ui/rows";
import { useAssistSession } from "../session/hooks";
import { PhoneSign } from "./PhoneSign";
import "./InCallAssistMenu.css";

interface InCallAssistMenuProps {
  callId: string;
  onDone(): void;
}

/** Begins to help, or to be helped, while the two talk. */
export function InCallAssistMenu({ callId, onDone }: InCallAssistMenuProps) {
  const { view, ctl } = useAssistSession();
  const [hasTried, setTried] = useState(false);
  const begin = async (ask: (callId: string) => Promise<void>) => {
    setTried(true);
    await ask(callId);
    // Why it failed has to be read.
    if (!ctl.get().error) onDone();
  };
  const item = (sign: ReactNode, text: string, ask: (callId: string) => Promise<void>) => (
    <button type="button" className="zv-row" role="menuitem" disabled={view.busy} onClick={() => begin(ask)}>
      {sign}
      <b>{text}</b>
    </button>
  );
  return (
    <Layer level="dialog" scope="assistance-menu" modal onBack={onDone}>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: a second way to close, beside the keys */}
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: the layer hears the keys */}
      <div className="as-menu-veil" onClick={onDone} />
      <div className="as-callmenu" role="menu" aria-label="المساعدة عن بُعد">
        {item(
          <PhoneSign is="seen">
            <Eye />
          </PhoneSign>,
          "أحتاج مساعدة: أشارك شاشتي",
          ctl.inviteInCall,
        )}
        {item(
          <PhoneSign is="knocking">
            <Eye />
          </PhoneSign>,
          "أريد مساعدته: أطلب رؤية شاشته",
          ctl.requestInCall,
        )}
        {hasTried && view.error && <Note tone="error">{view.error}</Note>}
      </div>
    </Layer>
  );
}
