/*
 * Draws the drawer and holds which section and tool are chosen. The outer component puts the draft
 * and the messages into contexts and passes the rest to a memoised drawer, which gives the open
 * tool its callbacks through Host. On each drawing the tools are narrowed twice, by what the chat
 * can offer and by the privacy choice, and the chosen one is looked up in what is left; if it
 * isn't there, the privacy view takes its place. Merely closing keeps the choice, while closing
 * and clearing sets it back to the start.
 */
import { ShieldCheck, X } from "lucide-react";
import { memo, Suspense, useCallback, useEffect, useMemo, useRef, useState } from "react";
import { holdPage } from "../../core/restart";
import type { SpokenTarget } from "../../media/speech/captions";
import { Late } from "../../ui/Late";
import { useStepBack } from "../../ui/layers";
import type { ScheduleReview } from "../kit/contract";
import { Busy } from "../kit/face";
import { availableTools, type Offer, type SectionId, type Tool, type ToolId } from "../registry/tools";
import { SectionBar, ToolBoard } from "./Finder";
import { Draft, faceOf, Host, Messages } from "./faces";
import { PrivacyView } from "./PrivacyView";
import { useKeys } from "./useKeys";
import { usePrivacy } from "./usePrivacy";
import { useSight } from "./useSight";
import "./panel.css";

export interface DraftToolsPanelProps extends DrawerProps {
  draft: string;
  scheduleReview?: ScheduleReview | undefined;
}

/**
 * The memo compares these by identity. A callback that the parent makes anew on each drawing would
 * redraw the whole drawer with each letter typed.
 */
interface DrawerProps {
  accountId: string;
  scopeKey?: string;
  /** Closed, it keeps what was chosen. */
  isOpen: boolean;
  /** opened by a key, not by a finger */
  byKey?: boolean;
  onClose(): void;
  onAdd(text: string): void;
  onReplace(text: string): void;
  onNavigateVoice?: ((target: SpokenTarget) => void) | undefined;
  onFile?: ((file: File) => void) | undefined;
  /** the other person's name, in a private chat */
  handoffRecipient?: string | undefined;
  /** the chat is a group's */
  groupTopics?: boolean;
}

/** The drawer with the small tools for what is being written. They work on this phone and never send anything. */
export function DraftToolsPanel({ draft, scheduleReview, ...drawer }: DraftToolsPanelProps) {
  // The drawer only learns whether there are messages to read, as a boolean, so a changed list
  // reaches the tools that read it but not the bars.
  return (
    <Draft value={draft}>
      <Messages value={scheduleReview}>
        <Drawer {...drawer} readsMessages={scheduleReview !== undefined} />
      </Messages>
    </Draft>
  );
}

/**
 * The chosen tool may meanwhile be switched off or no longer offered. It stays noted here, and is
 * open again once it is back.
 */
interface Place {
  tool: ToolId | "privacy";
  section: SectionId;
  /** the tool stands in front, its neighbours in one line above it */
  folded: boolean;
}

/**
 * Compared by identity further down: only this very object makes the view begin at the line above
 * the bars. Choosing the same tool by hand makes a new object, and the view begins lower.
 */
const START: Place = { tool: "review", section: "base", folded: false };

/** The bars don't change with the draft: only the open tool hears of it. */
const Drawer = memo(function Drawer(props: DrawerProps & { readsMessages: boolean }) {
  const { accountId, scopeKey = "", isOpen, byKey = false, onClose, onAdd, onReplace, onNavigateVoice, onFile } = props;
  const { handoffRecipient: recipient = "", groupTopics = false, readsMessages } = props;
  const [place, setPlace] = useState(START);
  // Handing back the same object spares a redraw. The section stays, so the bars don't jump when
  // one looks at the switches.
  const showPrivacy = () => setPlace((now) => (now.tool === "privacy" ? now : { ...now, tool: "privacy" }));
  const { privacy, isKept, change } = usePrivacy(accountId, showPrivacy);
  const box = useRef<HTMLElement>(null);
  useStepBack(isOpen, onClose);
  // What holdPage returns runs as the effect's cleanup, so the hold ends when the drawer closes or
  // goes away.
  useEffect(() => (isOpen ? holdPage() : undefined), [isOpen]);
  useKeys(box, isOpen && byKey);

  const reset = useCallback(() => {
    onClose();
    setPlace(START);
  }, [onClose]);
  // The open tool reads this from a context, so a new object redraws it. It is rebuilt only when
  // one of its parts changes.
  const host = useMemo(() => {
    // A file that is handed over ends the work here: the drawer closes and forgets its place
    // before the file goes on.
    const review = (file: File) => {
      reset();
      onFile?.(file);
    };
    // This only closes, so the same tool is chosen when one comes back from the voice message.
    const leave = (target: SpokenTarget) => {
      onClose();
      onNavigateVoice?.(target);
    };
    const chat = { accountId, scopeKey, recipient, onAdd, onReplace, close: onClose };
    // Both stay undefined when the chat didn't give them, so a tool can tell that there is nowhere
    // to go.
    return { ...chat, onFile: onFile && review, onNavigate: onNavigateVoice && leave };
  }, [accountId, scopeKey, recipient, onAdd, onReplace, onClose, reset, onFile, onNavigateVoice]);

  // Tools for groups need both: a group whose messages can't be read gives group: false.
  const offers: Record<Offer, boolean> = {
    file: onFile !== undefined,
    messages: readsMessages,
    recipient: recipient !== "",
    group: groupTopics && readsMessages,
  };
  const available = availableTools(offers);
  // With everything off this is empty, so the bars vanish and the privacy view is drawn. That view
  // gets the available tools instead, or one could not switch a tool on again.
  const active = privacy.enabled ? available.filter(({ id }) => !privacy.disabled.includes(id)) : [];
  const tool = active.find(({ id }) => id === place.tool);

  // The part to which the view is scrolled: the switches themselves, the strip of tools once it is
  // folded, or else the bar of sections.
  const first = place.tool === "privacy" ? ".dt-tool" : place.folded ? ".dt-tools" : ".dt-sections";
  useSight(box, isOpen && place, place === START ? ".dt-vow" : first, first);

  // Has to come after the hooks, which React needs in the same order in each drawing, closed or
  // open.
  if (!isOpen) return null;
  const inSection = active.filter(({ section }) => section === place.section);
  return (
    <section ref={box} className="dt" aria-label="أدوات المسودة" tabIndex={-1}>
      <p className="dt-vow">بتشتغل على هالجهاز وما بتبعت شي تلقائياً.</p>
      <div className="dt-bar">
        <div className="dt-privacy">
          <span className="dt-ico" aria-hidden="true">
            <ShieldCheck />
          </span>
          <button type="button" aria-pressed={!tool} onClick={showPrivacy}>
            خصوصية الأدوات
          </button>
          <small>{privacy.enabled ? "اختياري · على الجهاز" : "الأدوات متوقفة"}</small>
        </div>
        <button type="button" className="dt-shut" onClick={reset}>
          <X aria-hidden="true" />
          إغلاق ومسح المعاينات
        </button>
      </div>
      {active.length > 0 && (
        <>
          <SectionBar
            sections={new Set(active.map(({ section }) => section))}
            current={place.section}
            onChoose={(section) => {
              // The base section keeps its button even when its tools are all off. Then there is
              // no first tool, and the privacy view opens.
              const first = active.find((one) => one.section === section);
              setPlace({ section, tool: first?.id ?? "privacy", folded: false });
            }}
          />
          <ToolBoard
            tools={inSection}
            current={tool?.id ?? "privacy"}
            folded={place.folded || !tool}
            onChoose={(id) => setPlace({ ...place, tool: id, folded: id !== tool?.id || !place.folded })}
          />
        </>
      )}
      {tool ? (
        <Host value={host}>
          <OpenTool key={tool.id} tool={tool} onClose={onClose} />
        </Host>
      ) : (
        <div className="dt-tool">
          <PrivacyView tools={available} privacy={privacy} isKept={isKept} onChange={change} />
        </div>
      )}
    </section>
  );
});

/**
 * Drawn with the tool's id as key. Tools of one section can share a component, and without the key
 * the input of one would show up in the next.
 */
function OpenTool({ tool, onClose }: { tool: Tool; onClose(): void }) {
  const Face = faceOf(tool);
  return (
    <div className="dt-tool" {...markOf(tool)}>
      <Late scope={`tool ${tool.id}`} onClose={onClose}>
        <Suspense fallback={<Busy>عم افتح الأداة المحلية…</Busy>}>
          <Face feature={tool.feature} />
        </Suspense>
      </Late>
    </div>
  );
}

/**
 * Marks the tool's box by its section: "final-network" gives data-final-tool and a "next-" section
 * data-next-tool, both with the feature. Others such as "work" give data-batch-feature with the
 * id, and base gives no mark.
 */
function markOf({ id, section, feature }: Tool) {
  if (section.startsWith("final-")) return { "data-final-tool": feature };
  if (section.startsWith("next-")) return { "data-next-tool": feature };
  return section === "base" ? {} : { "data-batch-feature": id };
}
