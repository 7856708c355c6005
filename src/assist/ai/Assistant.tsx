/*
 * Puts the assistant's screen together from the head with its tools, the opened panels, the thread
 * and the composer. The talk itself lives in the shared assistant store, which the parts read and
 * call on their own. Which panels are open is known only here: the head gets the set and the
 * toggle, and each panel closes through that same toggle.
 */
import { ScreenShare } from "lucide-react";
import { type ReactNode, useEffect, useState } from "react";
import { useStore } from "../../core/store";
import { Pill } from "../../ui/buttons";
import { Late } from "../../ui/Late";
import { useStepBack } from "../../ui/layers";
import { bringIntoView } from "../../ui/nearScreen";
import { InfoSheet } from "../../ui/profile";
import { AssistantComposer } from "./AssistantComposer";
import { AssistantHead, type PanelId } from "./AssistantHead";
import { AssistantThread } from "./AssistantThread";
import { assistant, speaker } from "./app";
import { MemoryConsent, MemoryPanel } from "./MemoryPanel";
import { ASSISTANT_PANELS } from "./panels";
import { useScreenshot } from "./useScreenshot";
import { VoiceList } from "./VoiceList";
import { VoiceTalkBar } from "./VoiceTalkBar";
import "./Assistant.css";

/**
 * Reads the setting at the moment of the call, not at render, so a panel that keeps hold of this
 * function still follows a later change.
 */
const say = (text: string) => {
  if (assistant.get().isAloud) void speaker.speak(text);
};

/** One asks, and the server's AI answers: in writing, aloud or with a picture. */
export function Assistant({ onBack }: { onBack(): void }) {
  // Several panels may be open at once. The set is replaced and never changed in place, since
  // React tells a new state by its identity.
  const [open, setOpen] = useState<ReadonlySet<PanelId>>(new Set());
  const { hasThread, isAloud } = useStore(assistant, ({ thread, isAloud }) => ({
    hasThread: thread.length > 0,
    isAloud,
  }));
  const screenshot = useScreenshot();
  // Whatever open returns goes back to React as the clean-up for when the screen goes, so braces
  // around the call would need a return. The same holds for follow below.
  useEffect(() => assistant.open(), []);
  useEffect(() => speaker.follow(), []);

  // Opens a closed panel and closes an open one. Toggling the voice talk also ends drawing mode,
  // and toggling the memory asks for it to be loaded.
  const toggle = (panel: PanelId) => {
    if (panel === "talk") assistant.choose({ isDrawing: false });
    if (panel === "memory") void assistant.memory.load();
    // Works on the newest set, so two toggles before one render both count. From {memory},
    // toggling "talk" gives {memory, talk}, and toggling "memory" then leaves {talk}.
    setOpen((now) => (now.has(panel) ? new Set([...now].filter((one) => one !== panel)) : new Set([...now, panel])));
  };

  return (
    <InfoSheet
      className="zv-ai"
      title="مساعد زورفا"
      subtitle="اسأل، اكتب، ترجم"
      onBack={onBack}
      end={
        hasThread && (
          <Pill mini onClick={() => void assistant.clear()}>
            محادثة جديدة
          </Pill>
        )
      }
      head={<AssistantHead open={open} onToggle={toggle} screenshot={screenshot} />}
      footer={<AssistantComposer />}
    >
      {open.has("talk") && (
        <VoiceTalkBar
          onClose={() => toggle("talk")}
          transcribe={assistant.transcribe}
          ask={assistant.askAloud}
          keep={assistant.write}
          say={speaker.isAble ? speaker.speak : undefined}
          stopSaying={speaker.stop}
        />
      )}
      {Object.entries(ASSISTANT_PANELS).map(
        ([id, panel]) =>
          panel &&
          open.has(id) && (
            <Opened key={id} onClose={() => toggle(id)}>
              <Late scope={`assistant ${id}`} onClose={() => toggle(id)}>
                <panel.Panel say={say} voice={speaker.speak} />
              </Late>
            </Opened>
          ),
      )}
      {screenshot.isCapturing && (
        <p className="ai-capture" role="status">
          <ScreenShare aria-hidden="true" />
          <span>
            الشاشة تُلتقط الآن. انتقل إلى التطبيق أو الصفحة التي تريد المساعدة فيها، ثم ارجع إلى زورفا: تُرفق آخر لقطة
            بسؤالك ويتوقف الالتقاط. لا يُرسل شيء قبل أن تضغط إرسال.
          </span>
        </p>
      )}
      {isAloud && <VoiceList />}
      <MemoryConsent />
      {open.has("memory") && (
        <Opened onClose={() => toggle("memory")}>
          <MemoryPanel />
        </Opened>
      )}
      <AssistantThread isHeard={isAloud || open.has("talk")} />
    </InfoSheet>
  );
}

/** What a tool has opened comes into sight, however long the talk is. A step back closes it. */
function Opened({ onClose, children }: { onClose(): void; children: ReactNode }) {
  // Can be a plain true, because an Opened is rendered only while its panel is open; closing the
  // panel unmounts it.
  useStepBack(true, onClose);
  // As an imported function the ref callback keeps its identity, so React calls it when the
  // element mounts and not on each render, which would pull the view back again and again.
  return <div ref={bringIntoView}>{children}</div>;
}
