/*
 * Shows one safety case with its evidence and history, and takes a decision on it. The case itself
 * comes from the parent and is never copied into state, so a refreshed case shows at once while
 * the typed reason stays. Downloads and decisions run through two separate deeds that the parent
 * owns. A decision that succeeds ends in onClose, the same callback that the back button uses.
 */
import { ArrowRight, FileDown } from "lucide-react";
import { useLayoutEffect, useRef, useState } from "react";
import { api } from "../../../core/app";
import { formatDateTime } from "../../../settings/language/format";
import { Pill } from "../../../ui/buttons";
import { TextArea } from "../../../ui/fields";
import { useStepBack } from "../../../ui/layers";
import { noI18n } from "../../../ui/noI18n";
import { Group, Note, PanelSection, Row } from "../../../ui/rows";
import type { Deeds } from "../../kit/deeds";
import { Facts } from "../../kit/marks";
import { savePrivateFile } from "../../kit/savePrivateFile";
import {
  decisionsOf,
  evidenceFileName,
  isHarsh,
  SAFETY_ACTIONS,
  type SafetyCase,
  type SafetyEvidence,
  stateOf,
} from "./cases";

/**
 * Counted after trimming, while the upper limit is the field's maxLength and so counts outer
 * spaces, too.
 */
const SHORTEST_REASON = 3;
const LONGEST_REASON = 500;

interface OpenCaseProps {
  of: SafetyCase;
  /**
   * Downloads wait for this one and decisions for the other, so a running download doesn't disable
   * the decision buttons.
   */
  reading: Deeds;
  deciding: Deeds;
  onClose(): void;
}

export function OpenCase({ of, reading, deciding, onClose }: OpenCaseProps) {
  const { title, number, summary, status, targetLabel, evidence, history } = of;
  const top = useRef<HTMLElement>(null);
  // A layout effect runs before the browser paints, so the case doesn't first flash up at the
  // scroll position of the list. With no dependencies it runs once per mount: the parent's key
  // mounts anew for another id, but a refresh of the same case doesn't make the page jump.
  useLayoutEffect(() => {
    top.current?.scrollIntoView({ behavior: "instant" });
  }, []);
  useStepBack(true, onClose);

  // The id becomes part of a path and has to be encoded. The name only serves for the saved file:
  // slashes in it become "_", and a missing one becomes "evidence".
  const download = ({ id, name }: SafetyEvidence) =>
    void reading.perform({
      run: () => savePrivateFile(`/api/admin-safety/evidence/${encodeURIComponent(id)}`, evidenceFileName(name)),
      failure: "تعذر فتح الدليل.",
    });
  return (
    <>
      <section ref={top} className="zv-block zv-case">
        <Pill mini className="zv-case-back" icon={<ArrowRight className="zv-flip" />} onClick={onClose}>
          رجوع للقضايا
        </Pill>
        <h2 dir="auto" {...noI18n(true)}>
          {title}
        </h2>
        <Note>
          <bdi dir="ltr" {...noI18n(true)}>
            {number}
          </bdi>
        </Note>
        <Note>{summary ? <bdi {...noI18n(true)}>{summary}</bdi> : stateOf(status).name}</Note>
        {targetLabel && (
          <Note>
            <bdi {...noI18n(true)}>{targetLabel}</bdi>
          </Note>
        )}
      </section>
      {evidence.length > 0 && (
        <Group title="الأدلة المصرح بها">
          {evidence.map((piece) =>
            piece.kind === "file" ? (
              <Row
                key={piece.id}
                icon={<FileDown />}
                title={piece.name || "تنزيل الدليل"}
                titleDir={piece.name ? "ltr" : undefined}
                noI18n={piece.name ? "title" : undefined}
                chevron={false}
                disabled={reading.busy}
                onClick={() => download(piece)}
              />
            ) : (
              <p key={piece.id} className="zv-case-words" dir="auto" {...noI18n(true)}>
                {piece.text}
              </p>
            ),
          )}
        </Group>
      )}
      {history.length > 0 && (
        <ol className="zv-case-trail">
          {history.map(({ id, actorLabel, action, at, reason }) => (
            <li key={id}>
              <Facts
                of={[
                  <bdi key="actor" {...noI18n(true)}>
                    {actorLabel}
                  </bdi>,
                  SAFETY_ACTIONS[action] ?? action,
                  formatDateTime(at),
                ]}
              />{" "}
              <span dir="auto" {...noI18n(true)}>
                {reason}
              </span>
            </li>
          ))}
        </ol>
      )}
      <Decision of={of} deciding={deciding} onDecided={onClose} />
    </>
  );
}

/**
 * Keeps the reason as typed and sends it trimmed. It shows nothing for a case without an action
 * that the app knows.
 */
function Decision({ of, deciding, onDecided }: Pick<OpenCaseProps, "of" | "deciding"> & { onDecided(): void }) {
  const [typed, setTyped] = useState("");
  // Unknown actions are dropped and harsh ones put last: ["restrict", "dance", "dismiss"] becomes
  // ["dismiss", "restrict"].
  const actions = decisionsOf(of);
  const reason = typed.trim();
  // This has to stay below useState, because hooks must run in the same order on every render.
  if (actions.length === 0) return null;

  const decide = (action: string) => {
    const label = SAFETY_ACTIONS[action] ?? "";
    // The question comes first, and run sends nothing until it is confirmed. After a failure done
    // isn't called, so the case stays open with its reason.
    void deciding.perform({
      question: { title: `${label}؟`, text: "سيتم تسجيل القرار وسببه.", ok: label, danger: isHarsh(action) },
      run: () => api("/admin-safety", { action, id: of.id, reason }),
      success: "حُفظ القرار.",
      failure: "تعذر حفظ القرار.",
      done: onDecided,
    });
  };
  return (
    <PanelSection>
      <TextArea
        label="سبب القرار"
        dir="auto"
        rows={2}
        maxLength={LONGEST_REASON}
        value={typed}
        onChange={({ target }) => setTyped(target.value)}
      />
      <div className="zv-case-deeds">
        {actions.map((action) => (
          <Pill
            key={action}
            kind={isHarsh(action) ? "danger" : "quiet"}
            disabled={deciding.busy || reason.length < SHORTEST_REASON}
            onClick={() => decide(action)}
          >
            {SAFETY_ACTIONS[action]}
          </Pill>
        ))}
      </div>
    </PanelSection>
  );
}
