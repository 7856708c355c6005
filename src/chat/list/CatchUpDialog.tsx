/*
 * Asks the server to summarise a chat's unread messages and shows the answer in a dialog. One
 * state value carries the whole course: nothing while waiting, then either the summary or an error
 * text. Loading again clears it first, which brings the waiting message back.
 */
import { useState } from "react";
import { api, device } from "../../core/app";
import { timeoutSignal } from "../../core/device";
import { errorText } from "../../core/errors/text";
import type { ChatScope } from "../../core/records";
import { languageBase } from "../../settings/language/language";
import { Dialog } from "../../ui/Dialog";
import { noI18n } from "../../ui/noI18n";
import { LoadingIndicator } from "../../ui/states";
import { useLoading } from "../../ui/useLoading";
import { summaryLines } from "./rules";
import "./CatchUpDialog.css";

interface CatchUp {
  count: number;
  summary: string;
  truncated: boolean;
}

const CATCH_UP_MS = 60_000;

/**
 * The signal is made for each request, so another try gets the full 60 seconds rather than what
 * was left of the last.
 */
function askCatchUp(scope: ChatScope, scopeId: string): Promise<CatchUp> {
  const signal = timeoutSignal(device.clock, CATCH_UP_MS);
  return api("/ai/catchup", { scope, scopeId, lang: languageBase() }, { signal });
}

interface CatchUpDialogProps {
  scope: ChatScope;
  id: string;
  title: string;
  onClose(): void;
}

/** A summary of what was not read; it marks nothing as read. */
export function CatchUpDialog({ scope, id, title, onClose }: CatchUpDialogProps) {
  const [answer, setAnswer] = useState<CatchUp | { error: string }>();
  const load = () => {
    setAnswer(undefined);
    // Both outcomes land in the same state, so a failure is shown in the dialog instead of being
    // left as an unhandled rejection.
    askCatchUp(scope, id).then(setAnswer, (error) => setAnswer({ error: errorText(error, "تعذر التلخيص الآن.") }));
  };
  // `undefined` has to be ruled out first, as `in` throws on it.
  useLoading(load, answer !== undefined && "error" in answer);
  return (
    <Dialog title={`ما فاتني في ${title}`} onClose={onClose}>
      <div className="wa-catchup" aria-live="polite">
        {!answer ? (
          <div className="wa-empty">
            <LoadingIndicator label="أقرأ الرسائل غير المقروءة وألخّصها…" />
          </div>
        ) : "error" in answer ? (
          <p className="wa-chatmenu-error" role="alert">
            {answer.error}
          </p>
        ) : (
          <Summary {...answer} />
        )}
      </div>
    </Dialog>
  );
}

function Summary({ count, summary, truncated }: CatchUp) {
  // With nothing unread the summary text is ignored, and so is the note about automatic summaries.
  if (count === 0) return <p>لا رسائل غير مقروءة في هذه المحادثة.</p>;
  // When `truncated` is set, the count is worded as the last so many messages: 200 reads as the
  // last 200 unread, not as 200 in all.
  return (
    <>
      <ul {...noI18n(true)}>
        {summaryLines(summary).map((line, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the lines never move
          <li key={index} dir="auto">
            {line}
          </li>
        ))}
      </ul>
      <small>
        <span data-tpl="">{truncated ? `آخر ${count} رسالة غير مقروءة.` : `${count} رسالة غير مقروءة.`}</span>{" "}
        <span>التلخيص آلي وقد يخطئ، وبقيت الرسائل كما هي دون أن تُعلَّم مقروءة.</span>
      </small>
    </>
  );
}
