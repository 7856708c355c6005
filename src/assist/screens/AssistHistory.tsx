/*
 * Unfolds the list of past remote help sessions. Nothing is requested until the group is first
 * opened; the answer then lives in a question store that belongs to the mounted component, so
 * folding and unfolding shows it again without another request. The rows below only turn an
 * entry's fields into texts.
 */
import { useState } from "react";
import { api, sessionGeneration } from "../../core/app";
import { createQuestion } from "../../core/question";
import { useStore } from "../../core/store";
import { formatDateTime } from "../../settings/language/format";
import { noI18n } from "../../ui/noI18n";
import { Group, Note, Row } from "../../ui/rows";
import { LoadingIndicator } from "../../ui/states";
import { type AssistPerms, type AssistScope, assistPeerName } from "../session/record";
import { assistEndText } from "../session/texts";
import { SharedScope } from "./SharedScope";

/**
 * Apart from the id, any field may be missing: a session that was never begun, for example, may
 * have no start.
 */
interface AssistHistoryEntry {
  id: string;
  helper?: { name?: string; username?: string };
  scope?: AssistScope;
  appLabel?: string;
  perms?: AssistPerms;
  joinedAt?: number;
  startedAt?: number;
  endedAt?: number;
  endReason?: string;
}

/**
 * A reply without a history counts as an empty one, so it is still an answer and not an endless
 * wait.
 */
const ask = async () => (await api<{ history?: AssistHistoryEntry[] }>("/assist?history=1")).history ?? [];

/** Who was on this phone. It is asked for when somebody wants to know. */
export function AssistHistory() {
  const [isOpen, setOpen] = useState(false);
  // The initializer runs once per mount; a question made anew on each render would lose its
  // answer.
  const [question] = useState(() => createQuestion(ask, { whose: sessionGeneration }));
  const toggle = () => {
    // Only opening asks, and only while there is no answer. An empty list is truthy and isn't
    // asked for again, but after a failure without an answer the next opening tries once more.
    if (!isOpen && !question.get().answer) void question.load();
    setOpen(!isOpen);
  };
  return (
    <Group title="سجل الجلسات">
      <Row
        title={isOpen ? "إخفاء السجل" : "من دخل إلى جهازك ومتى"}
        hint="بيانات وصفية فقط: لا صور ولا نصوص ولا أي محتوى"
        expanded={isOpen}
        onClick={toggle}
      />
      {isOpen && <Sessions question={question} />}
    </Group>
  );
}

/**
 * Without entries an error comes first, then the note that there are none, then the loading sign.
 * Once there are entries they are shown, even if an error stands beside them.
 */
function Sessions({ question }: { question: ReturnType<typeof createQuestion<AssistHistoryEntry[]>> }) {
  const { answer, error } = useStore(question);
  if (!answer || answer.length === 0)
    return (
      <div className="as-unfolded">
        {error ? (
          <Note tone="error">{error}</Note>
        ) : answer ? (
          <Note>لا توجد جلسات بعد.</Note>
        ) : (
          <LoadingIndicator label="جارٍ التحميل…" />
        )}
      </div>
    );
  return (
    <ul className="as-list">
      {answer.map((entry) => (
        <Session key={entry.id} entry={entry} />
      ))}
    </ul>
  );
}

/**
 * The name is marked with noI18n only when the helper has a name or username; a text that stands
 * in for one stays unmarked.
 */
function Session({ entry }: { entry: AssistHistoryEntry }) {
  const { helper, scope, appLabel, perms, joinedAt, startedAt, endedAt, endReason } = entry;
  return (
    <li>
      <b dir="auto" {...noI18n(Boolean(helper?.name || helper?.username))}>
        {assistPeerName({ peer: helper })}
      </b>
      <span>
        <SharedScope scope={scope} appLabel={appLabel} />
        {" · "}
        <span>{perms?.control ? "مشاهدة وتحكم" : "مشاهدة فقط"}</span>
        {perms?.voice && (
          <>
            {" · "}
            <span>صوت</span>
          </>
        )}
      </span>
      <span className="as-times">
        <Moment name="دخل" at={joinedAt} />
        <Moment name="بدأ" at={startedAt} />
        <Moment name="انتهى" at={endedAt} />
      </span>
      {endReason && <span className="as-why">{assistEndText(endReason)}</span>}
    </li>
  );
}

const SHORT: Intl.DateTimeFormatOptions = { day: "numeric", month: "short", hour: "numeric", minute: "2-digit" };

/**
 * A missing time and 0 both give a dash, so the three moments keep their places in the row.
 */
function Moment({ name, at }: { name: string; at: number | undefined }) {
  return (
    <span>
      <span>{name}</span> <bdi>{at ? formatDateTime(at, SHORT) : "—"}</bdi>
    </span>
  );
}
