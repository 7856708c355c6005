/*
 * Offers the given tools as buttons and, for the chosen one, a form with the fields it needs. A
 * claim goes out on the press itself, while the other tools open a form whose submit sends them.
 * The forms share one name, reason and priority, and each request carries all three along with the
 * action, whichever fields were on show. The parent's perform runs the request and calls done,
 * which closes the form.
 */
import { useState } from "react";
import { api } from "../../../core/app";
import type { Ticket } from "../../../core/records";
import { Pill } from "../../../ui/buttons";
import { Field, TextArea } from "../../../ui/fields";
import { Choices, Section } from "../../../ui/rows";
import type { Deed } from "../../kit/deeds";
import { TICKET_ACTION_TEXT, type TicketTool } from "../rules";
import { TICKET_PRIORITIES } from "./texts";
import "./TicketTools.css";

interface TicketToolsProps {
  id: string;
  tools: readonly TicketTool[];
  /**
   * While true, the tool buttons and the submit button are disabled; the fields can still be
   * edited.
   */
  busy: boolean;
  /**
   * The boolean it resolves to is not read here: cleaning up goes through the deed's done.
   */
  perform(deed: Deed<unknown>): Promise<boolean>;
}

/** What the staff, and whom the server lets, do with a ticket. */
export function TicketTools({ id, tools, busy, perform }: TicketToolsProps) {
  // Holds only the wish. A form shows while this tool is also in the list, so it goes when the
  // tool is lost and returns if the tool does.
  const [chosen, setChosen] = useState<TicketTool>();
  const [username, setUsername] = useState("");
  const [reason, setReason] = useState("");
  const [priority, setPriority] = useState<Ticket["priority"]>("normal");
  // A tool may be lost while its form is open.
  const open = tools.find((tool) => tool === chosen);

  const run = (action: TicketTool) =>
    perform({
      run: () => api("/tickets", { id, action, username, reason, priority }),
      success: "تم حفظ الإجراء في سجل التذكرة.",
      failure: "تعذر تنفيذ الإجراء.",
      done() {
        // Whoever takes the ticket may be writing the reason for something else.
        if (action === "claim") return;
        // Closes the form and empties both texts, so the next tool doesn't start with an old
        // reason. The priority keeps its choice.
        setChosen(undefined);
        setUsername("");
        setReason("");
      },
    });

  // Must stay below the hooks: the list may become empty between renders, and React needs the same
  // hooks each time.
  if (tools.length === 0) return null;
  return (
    <Section title="أدوات الدعم">
      <div className="zv-support-tools">
        {tools.map((tool) => (
          <Pill
            key={tool}
            className={tool === open ? "is-chosen" : ""}
            aria-expanded={tool === "claim" ? undefined : tool === open}
            disabled={busy}
            onClick={() => (tool === "claim" ? void run(tool) : setChosen(tool === open ? undefined : tool))}
          >
            {TICKET_ACTION_TEXT[tool]}
          </Pill>
        ))}
      </div>
      {open && (
        <form
          className="zv-panel"
          onSubmit={(event) => {
            // Without this the browser would submit the form itself and load the page anew.
            event.preventDefault();
            void run(open);
          }}
        >
          {["transfer", "participant-add", "participant-remove"].includes(open) && (
            <Field
              label="اسم المستخدم"
              dir="ltr"
              placeholder="username"
              autoCapitalize="none"
              autoCorrect="off"
              spellCheck={false}
              required
              value={username}
              onChange={({ target }) => setUsername(target.value)}
            />
          )}
          {open === "priority" && (
            <Choices label="الأولوية" options={TICKET_PRIORITIES} value={priority} onChange={setPriority} />
          )}
          {["escalate", "reopen", "close"].includes(open) && (
            <TextArea
              key={open}
              label={open === "close" ? "ملاحظة الإغلاق (اختيارية)" : "السبب"}
              dir="auto"
              rows={2}
              required={open !== "close"}
              minLength={open === "close" ? undefined : 3}
              maxLength={500}
              value={reason}
              onChange={({ target }) => setReason(target.value)}
            />
          )}
          <Pill kind="main" type="submit" disabled={busy}>
            {busy ? "جارٍ الحفظ…" : "تنفيذ"}
          </Pill>
        </form>
      )}
    </Section>
  );
}
