/*
 * Indexes words that recur in the visible messages of a group, and leads to the messages behind
 * each. findTopics takes a snapshot when the button is pressed, but which messages are current may
 * change afterwards. So each render filters the snapshot through isCurrent, and a click checks its
 * message once more before it jumps. The host's functions are optional, and without readVisible
 * there is no button.
 */
import { ArrowUp } from "lucide-react";
import { memo } from "react";
import { noI18n } from "../../ui/noI18n";
import type { ToolHost, VisibleMessage } from "../kit/contract";
import { Alert, Hint, Made, Next, Reading, Results, Step } from "../kit/face";
import { Group } from "../kit/group";
import { useOutcome } from "../kit/outcome";
import { isStillVisible } from "../kit/visible";
import { READ_MESSAGES, topicIndex } from "./topics";
import "./documents.css";

/**
 * Holds whole messages and not just their ids, since isCurrent and isStillVisible ask for the
 * message.
 */
interface FoundTopic {
  keyword: string;
  sources: VisibleMessage[];
}

/** Lists what a group talks about, and leads to where. */
export const TopicIndexTool = memo(function TopicIndexTool(
  props: Partial<Pick<ToolHost, "readVisible" | "isCurrent" | "jump">>,
) {
  const { readVisible, isCurrent, jump } = props;
  const found = useOutcome<FoundTopic[]>();
  // Without isCurrent, every source counts as openable.
  const isOpenable = (message: VisibleMessage) => isCurrent?.(message) ?? true;
  // Counts the sources after filtering: a topic from three messages stays while two of them are
  // current, and goes when one is left.
  const topics =
    found.is === "done"
      ? found.value
          .map(({ keyword, sources }) => ({ keyword, sources: sources.filter(isOpenable) }))
          .filter(({ sources }) => sources.length > 1)
      : [];

  const open = (message: VisibleMessage) => {
    if (isStillVisible(props, message)) jump?.(message.id);
    else
      found.run(() => {
        // The throw turns the outcome to failed, so the whole list gives way to the alert. The
        // word itself isn't shown.
        throw new Error("gone");
      });
  };
  return (
    <>
      <Step>
        <Hint>
          الفهرس بيجمع كلمات متكررة من آخر ١٠٠ رسالة مسموح فيها ضمن المجموعة الظاهرة، وبيدلّك على مصدرها. ما بيعدّل ترتيب
          الرسائل.
        </Hint>
        {readVisible ? (
          <Next onClick={() => found.run(() => findTopics(readVisible()))}>اعمل فهرس لهالمجموعة</Next>
        ) : (
          <Reading>الفهرس متاح بس ضمن مجموعة فيها رسائل ظاهرة للمراجعة.</Reading>
        )}
      </Step>
      <Results>
        {found.is === "failed" && <Alert>ما قدرت أراجع رسائل المجموعة حالياً.</Alert>}
        {found.is === "done" && (
          <Made title="نتيجة فهرس المواضيع">
            {topics.length === 0 && <Reading>ما ظهر موضوع متكرر بالرسائل المسموح فيها.</Reading>}
            {topics.map(({ keyword, sources }) => (
              <Group key={keyword} title={<bdi {...noI18n(true)}>{keyword}</bdi>}>
                <div className="dt-sources">
                  {sources.map((message, at) => (
                    <button key={message.id} type="button" disabled={!jump} onClick={() => open(message)}>
                      <ArrowUp aria-hidden="true" />
                      {`افتح مصدر ${at + 1}`}
                    </button>
                  ))}
                </div>
              </Group>
            ))}
          </Made>
        )}
      </Results>
    </>
  );
});

function findTopics(messages: VisibleMessage[]): FoundTopic[] {
  // The same window that topicIndex takes for itself, so the ids it returns are found among these
  // messages.
  const read = messages.slice(-READ_MESSAGES);
  return topicIndex(read).map(({ keyword, ids }) => ({
    keyword,
    sources: read.filter(({ id }) => ids.includes(id)),
  }));
}
