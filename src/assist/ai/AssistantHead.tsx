/*
 * Draws the top of the assistant's screen: the levels as tabs, a line with the level's hint and
 * the plan's texts, and the row of tools. Levels and the plan come from the assistant store. The
 * tools mix that store and the speaker's state with the open set, the toggle and the screenshot
 * handed down by the parent, so a press on a panel's tool travels up and comes back as a new set.
 */
import { AudioLines, Brain, Lock, type LucideIcon, Smartphone, Volume2, VolumeX } from "lucide-react";
import { useStore } from "../../core/store";
import { assistant, speaker } from "./app";
import { ASSISTANT_LEVELS } from "./choices";
import { ASSISTANT_PANELS } from "./panels";
import { isAllowed, planTexts } from "./plan";
import type { Screenshot } from "./useScreenshot";
import "../../ui/bars.css";
import "./AssistantHead.css";

/**
 * A plain string, because the keys of ASSISTANT_PANELS are panel ids too, next to the fixed "talk"
 * and "memory".
 */
export type PanelId = string;

interface AssistantHeadProps {
  open: ReadonlySet<PanelId>;
  onToggle(panel: PanelId): void;
  screenshot: Screenshot;
}

/** What one asks with: the level, what is left of the day, and the tools. */
export function AssistantHead(props: AssistantHeadProps) {
  return (
    <div className="ai-head">
      <Levels />
      <Tools {...props} />
    </div>
  );
}

function Levels() {
  const level = useStore(assistant, ({ level }) => level);
  // May be missing. The plan's texts are then left out, while the tabs and the hint still show.
  const { answer: plan } = useStore(assistant.plan);
  return (
    <>
      <div className="zv-tabs" role="tablist" aria-label="مستوى الذكاء">
        {ASSISTANT_LEVELS.map(({ id, label }) => {
          // Only puts a lock on the tab. The tab can still be pressed, and chooseLevel gets the id
          // either way, so what a locked level leads to is settled there.
          const isLocked = !isAllowed(plan, id);
          return (
            <button
              key={id}
              type="button"
              role="tab"
              aria-selected={id === level}
              className={`${id === level ? "is-on zv-lean" : ""}${isLocked ? " is-locked" : ""}`.trim() || undefined}
              onClick={() => assistant.chooseLevel(id)}
            >
              {label}
              {isLocked && <Lock />}
            </button>
          );
        })}
      </div>
      <div className="ai-line">
        <span>{ASSISTANT_LEVELS.find(({ id }) => id === level)?.hint}</span>
        {plan && (
          <span>
            {planTexts(plan).map((text) => (
              <span key={text} data-tpl="">
                {text}
              </span>
            ))}
          </span>
        )}
      </div>
    </>
  );
}

/**
 * A panel from ASSISTANT_PANELS gets its button unless its isOffered returns false; one without
 * isOffered counts as offered.
 */
function Tools({ open, onToggle, screenshot }: AssistantHeadProps) {
  // While busy, a voice talk can't be started, but one that is open can still be closed.
  const { isAloud, isBusy } = useStore(assistant, ({ isAloud, isBusy }) => ({ isAloud, isBusy }));
  const isSpeaking = useStore(speaker, ({ isSpeaking }) => isSpeaking);
  // Until there is an answer the plain label shows: only an enabled that is exactly false marks
  // the memory as stopped.
  const { answer: memory } = useStore(assistant.memory);
  // Gives a Tool what makes it a panel's switch. With {memory} open, "memory" gets isOn true and
  // "talk" gets false.
  const panel = (id: PanelId) => ({ isOn: open.has(id), onClick: () => onToggle(id) });
  return (
    <div className="ai-tools">
      <Tool Icon={AudioLines} label="محادثة صوتية" disabled={isBusy && !open.has("talk")} {...panel("talk")} />
      {speaker.isAble && (
        <Tool Icon={Volume2} label="ردّ صوتي" isOn={isAloud} onClick={() => assistant.setAloud(!isAloud)} />
      )}
      {isSpeaking && <Tool Icon={VolumeX} label="إيقاف الصوت" onClick={speaker.stop} />}
      <Tool
        Icon={Brain}
        label={memory?.enabled === false ? "ذاكرة المساعد (متوقفة)" : "ذاكرة المساعد"}
        {...panel("memory")}
      />
      {Object.entries(ASSISTANT_PANELS).map(
        ([id, tool]) =>
          tool && tool.isOffered?.() !== false && <Tool key={id} Icon={tool.Icon} label={tool.label} {...panel(id)} />,
      )}
      {screenshot.isOffered && (
        <Tool
          Icon={Smartphone}
          label={screenshot.isCapturing ? "إيقاف مشاركة الشاشة" : "شاشتي"}
          isOn={screenshot.isCapturing}
          onClick={screenshot.toggle}
        />
      )}
    </div>
  );
}

interface ToolProps {
  Icon: LucideIcon;
  label: string;
  /** missing: it only does something once */
  isOn?: boolean;
  /**
   * missing: it can be pressed
   */
  disabled?: boolean;
  onClick(): void;
}

function Tool({ Icon, label, isOn, disabled, onClick }: ToolProps) {
  return (
    <button
      type="button"
      aria-pressed={isOn}
      disabled={disabled}
      onClick={({ currentTarget }) => {
        // Brings a half-hidden tool to the middle where the row scrolls sideways; "nearest" moves
        // up or down only if the button is out of sight. It comes before the action, which may
        // change the row.
        currentTarget.scrollIntoView({ inline: "center", block: "nearest" });
        onClick();
      }}
    >
      <Icon />
      {label}
    </button>
  );
}
