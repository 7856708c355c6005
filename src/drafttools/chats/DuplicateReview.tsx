/*
 * Finds groups of equal messages among those visible, on request, and lets one mark or open each.
 * The search result is a snapshot, whereas the chat goes on, so each drawing filters it again by
 * what is still visible. Marks are ids in this component's state and touch nothing in the chat.
 */
import { ArrowUp, Tag, Undo2 } from "lucide-react";
import { useState } from "react";
import { Aside, Fact, Line } from "../kit/asides";
import type { ToolHost, VisibleMessage } from "../kit/contract";
import { Hint, Made, Next, Quote, Reading, Results, Step } from "../kit/face";
import { Group } from "../kit/group";
import { useOutcome } from "../kit/outcome";
import { isStillVisible } from "../kit/visible";
import { findDuplicateGroups } from "./messages";

/** Lists messages that came more than once, to be told apart for a moment. */
export function DuplicateReview(props: Pick<ToolHost, "readVisible" | "isCurrent" | "jump">) {
  const { readVisible, jump } = props;
  const found = useOutcome<VisibleMessage[][]>();
  const [marked, setMarked] = useState<string[]>([]);
  const isHere = (row: VisibleMessage) => isStillVisible(props, row);
  // A group needs two messages to be a repetition. If two of three have gone from view, the one
  // left is no duplicate any more and its group disappears.
  const groups =
    found.is === "done" ? found.value.map((group) => group.filter(isHere)).filter(({ length }) => length > 1) : [];
  // Counts only marks on rows that are shown. With two rows marked and one of them gone, it says
  // 1, though both ids are still in the list.
  const count = groups.flat().filter(({ id }) => marked.includes(id)).length;

  // A new search starts without marks. The messages are read inside the run, at the time of the
  // request.
  const start = (read: () => VisibleMessage[]) => {
    setMarked([]);
    found.run(() => findDuplicateGroups(read()));
  };
  // Works as a switch: a second touch takes the mark away again.
  const mark = (id: string) => setMarked(marked.includes(id) ? marked.filter((one) => one !== id) : [...marked, id]);
  return (
    <>
      <Step>
        <Hint>وضع المراجعة بيصنّف الرسائل المتطابقة الظاهرة بعد طلبك. التصنيف ما بيحذف أو يخبّي الرسالة بالمحادثة.</Hint>
        <Next disabled={!readVisible} onClick={() => readVisible && start(readVisible)}>
          راجع التكرار الظاهر
        </Next>
      </Step>
      <Results>
        {found.is === "done" && (
          <Made title="نتيجة مراجعة التكرار">
            {groups.length === 0 && <Reading>ما في تكرار واضح.</Reading>}
            {groups.map((group, at) => (
              <Group key={group[0]?.id} title={`مجموعة ${at + 1} · ${group.length} مرات`}>
                <Quote>{group[0]?.text ?? ""}</Quote>
                {group.map((row, place) => {
                  // Counts from one: the first row of the second group is "2.1". It is a place and
                  // not an identity, so it can change when rows or groups drop out; marks go by
                  // id.
                  const number = `${at + 1}.${place + 1}`;
                  const isMarked = marked.includes(row.id);
                  // Opening checks isHere once more, because the message may have gone between the
                  // drawing and the touch.
                  return (
                    <Line key={row.id}>
                      <Aside
                        icon={<ArrowUp aria-hidden="true" />}
                        disabled={!jump}
                        onClick={() => isHere(row) && jump?.(row.id)}
                      >{`افتح التكرار ${number}`}</Aside>
                      <Aside
                        icon={isMarked ? <Undo2 aria-hidden="true" /> : <Tag aria-hidden="true" />}
                        onClick={() => mark(row.id)}
                      >{`${isMarked ? "تراجع عن التصنيف" : "صنّف كتكرار"} ${number}`}</Aside>
                    </Line>
                  );
                })}
              </Group>
            ))}
            {count > 0 && <Fact>{`عدد التصنيفات المؤقتة: ${count}`}</Fact>}
          </Made>
        )}
      </Results>
    </>
  );
}
