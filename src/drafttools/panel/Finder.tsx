/*
 * Draws the two bars that lead to a tool: one with the sections, one with the tools of the current
 * section. Neither keeps a choice of its own; what is current comes in from the drawer, and a
 * press goes back to it through onChoose. The only thing done here beside drawing is to scroll the
 * folded strip to the chosen tool.
 */
import { ChevronDown } from "lucide-react";
import { useLayoutEffect, useRef } from "react";
import { BATCH_GROUPS, NAMED_TOOL_GROUPS, type SectionId, type Tool, type ToolId } from "../registry/tools";

interface SectionBarProps {
  /** those with a tool to offer */
  sections: ReadonlySet<SectionId>;
  current: SectionId;
  onChoose(section: SectionId): void;
}

/** All sections in one line: a few with a button of their own, the others in a list. */
export function SectionBar({ sections, current, onChoose }: SectionBarProps) {
  // Sections without a tool are left out, except base, which always has its button. When one of
  // the buttons is current, chosen is undefined and the list shows its prompt; picking that prompt
  // leads to base.
  const batches = BATCH_GROUPS.filter(({ id }) => sections.has(id));
  const chosen = batches.find(({ id }) => id === current);
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset is for form fields
    <div className="dt-sections" role="group" aria-label="أقسام الأدوات">
      {NAMED_TOOL_GROUPS.filter(({ id }) => id === "base" || sections.has(id)).map(({ id, title }) => (
        <button key={id} type="button" aria-pressed={id === current} onClick={() => onChoose(id)}>
          <span>{title}</span>
        </button>
      ))}
      {batches.length > 0 && (
        <label className={chosen ? "dt-more is-on" : "dt-more"}>
          <span aria-hidden="true">{chosen?.title ?? "اختَر القسم"}</span>
          <ChevronDown aria-hidden="true" />
          <select
            aria-label="أقسام الدفعة الجديدة"
            value={chosen?.id ?? ""}
            onChange={({ target }) => onChoose((target.value || "base") as SectionId)}
          >
            <option value="">اختَر القسم</option>
            {batches.map(({ id, title }) => (
              <option key={id} value={id}>
                {title}
              </option>
            ))}
          </select>
        </label>
      )}
    </div>
  );
}

interface ToolBoardProps {
  tools: Tool[];
  current: ToolId | "privacy";
  /** Once a tool was chosen, the board is one line. */
  folded: boolean;
  /**
   * Also called for the tool that is already open: that press folds or unfolds the board.
   */
  onChoose(tool: ToolId): void;
}

export function ToolBoard({ tools, current, folded, onChoose }: ToolBoardProps) {
  const board = useRef<HTMLDivElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the chosen one moves with these two
  useLayoutEffect(() => {
    // Runs before the browser paints, so the strip isn't seen jumping. An unfolded board, or one
    // where no tool is chosen, is left alone.
    const chosen = folded && board.current?.querySelector<HTMLElement>('[aria-pressed="true"]');
    if (!chosen || !board.current) return;
    const [line, own] = [board.current.getBoundingClientRect(), chosen.getBoundingClientRect()];
    // The distance between the two centres, added to the present position. With the strip from 0
    // to 360 and the button from 300 to 400 it is (700 - 360) / 2 = 170. As a difference it holds
    // for right-to-left text too, and the browser stops at the ends.
    board.current.scrollLeft += (own.left + own.right - line.left - line.right) / 2;
  }, [folded, current]);
  return (
    <div ref={board} className={folded ? "dt-tools is-strip" : "dt-tools"}>
      {tools.map(({ id, title, icon: Icon }) => (
        <button key={id} type="button" aria-pressed={id === current} onClick={() => onChoose(id)}>
          <span className="dt-ico">
            <Icon aria-hidden="true" />
          </span>
          <span>{title}</span>
        </button>
      ))}
    </div>
  );
}
