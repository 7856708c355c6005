/*
 * Decides what a report on a person is about before showing a form. It loads the private chat, has
 * `reportable` pick a message and then opens the dialog for that message, or the one for the
 * person if there is none. Until the answer is in, a dialog with a loading sign can already be
 * closed.
 */
import { useEffect, useState } from "react";
import { api } from "../../core/app";
import { messagesPath } from "../../core/chatRef";
import type { Message, MessagesAnswer, Person } from "../../core/records";
import { Dialog } from "../../ui/Dialog";
import { LoadingIndicator } from "../../ui/states";
import { ReportMessageDialog, ReportPersonDialog } from "./ReportDialogs";
import { reportable } from "./sender";

async function findReportable(scopeId: string, personId: string): Promise<Message | undefined> {
  try {
    const { messages = [] } = await api<MessagesAnswer>(messagesPath("dm", scopeId));
    return reportable(messages, personId);
  } catch {
    return undefined; // the person can be reported without a message
  }
}

interface ReportPersonFlowProps {
  /** the private chat */
  scopeId: string;
  person: Person;
  onClose(): void;
  onBlocked(name: string): void;
}

/** Reports the person's latest message, on which staff can judge; without one, the person. */
export function ReportPersonFlow({ scopeId, person, ...ends }: ReportPersonFlowProps) {
  // Undefined means still looking; an object without a message means that the search is over and
  // found none.
  const [found, setFound] = useState<{ message?: Message | undefined }>();
  useEffect(() => {
    // Turns false when the chat or person changes or the flow closes, so a late answer can't put
    // another person's message into the report.
    let isCurrent = true;
    setFound(undefined);
    void findReportable(scopeId, person.id).then((message) => isCurrent && setFound({ message }));
    return () => {
      isCurrent = false;
    };
  }, [scopeId, person.id]);

  if (!found)
    return (
      <Dialog title={`إبلاغ عن ${person.name}`} onClose={ends.onClose}>
        <LoadingIndicator label="جارٍ التحقق من المحادثة…" />
      </Dialog>
    );
  return found.message ? (
    <ReportMessageDialog message={found.message} {...ends} />
  ) : (
    <ReportPersonDialog person={person} {...ends} />
  );
}
