/*
 * Keeps a board of topics, each with its own items to tick off, in the state of one component, so
 * it is gone once that unmounts. The board owns the whole list: a topic's box holds no state and
 * sends up a partial topic, which is merged into a new array. Items are changed the same way, one
 * level down, and travel up as a complete `items` list. New topics and new items draw their ids
 * from one counter.
 */
import { ListPlus, Trash2 } from "lucide-react";
import { useRef, useState } from "react";
import { IconButton } from "../../ui/buttons";
import { TickBox } from "../../ui/choosing";
import { Aside } from "../kit/asides";
import { Hint, Made, Next, Step } from "../kit/face";
import { Group } from "../kit/group";
import { bringIntoSight } from "../kit/sight";
import { TextField } from "../kit/TextField";
import { cleanField } from "./fields";
import "./practical.css";

interface Item {
  id: number;
  text: string;
  isDone: boolean;
}

interface Topic {
  id: number;
  title: string;
  items: Item[];
}

/**
 * The two counts are kept by disabling the add buttons once they are reached; nothing trims a
 * longer list. `MAX_TITLE` serves both the title fields and the cleaning, so the two can't drift
 * apart.
 */
const MAX_TOPICS = 8;
const MAX_ITEMS = 12;
const MAX_TITLE = 80;

/**
 * Copies the list and the changed entry and leaves the other entries as the same objects. An id
 * that isn't in the list changes nothing.
 */
const changeOne = <One extends { id: number }>(list: One[], id: number, change: Partial<One>): One[] =>
  list.map((one) => (one.id === id ? { ...one, ...change } : one));
const without = <One extends { id: number }>(list: One[], id: number): One[] => list.filter((one) => one.id !== id);

/** What has to be talked about, and what of it is done. */
export function DiscussionBoard() {
  const [title, setTitle] = useState("");
  const [topics, setTopics] = useState<Topic[]>([]);
  // The last id given out, shared by topics and items: a topic, an item in it and a second topic
  // get 1, 2 and 3. It never goes back, so a removed entry's id isn't used again as a React key.
  // Being a ref, it counts without causing a render.
  const made = useRef(0);
  const clean = cleanField(title, MAX_TITLE);

  const addTopic = () => {
    if (!clean) return;
    setTopics([...topics, { id: ++made.current, title: clean, items: [] }]);
    setTitle("");
  };
  return (
    <>
      <Step>
        <Hint>
          لوحة مواضيع وتحقّق خاصة بهالجلسة. سجّل المهام وعدّلها بإيدك؛ ما بنقرأ المحادثة أو منحفظ اللوحة بعد إغلاق الأداة.
        </Hint>
        <TextField label="موضوع جديد" maxLength={MAX_TITLE} value={title} onChange={setTitle} />
        <Next disabled={!clean || topics.length >= MAX_TOPICS} onClick={addTopic}>
          أضف الموضوع
        </Next>
      </Step>
      {topics.length > 0 && (
        <Made title="لوحة المواضيع">
          {topics.map((topic, at) => (
            <TopicBox
              key={topic.id}
              topic={topic}
              number={at + 1}
              newId={() => ++made.current}
              onChange={(change) => setTopics(changeOne(topics, topic.id, change))}
              onRemove={() => setTopics(without(topics, topic.id))}
            />
          ))}
        </Made>
      )}
    </>
  );
}

interface TopicBoxProps {
  topic: Topic;
  /**
   * The place on the board counted from 1, used for labels only. When the first of three topics is
   * removed, the others become 1 and 2 but keep their ids, and with them their fields on the page.
   */
  number: number;
  newId(): number;
  onChange(change: Partial<Topic>): void;
  onRemove(): void;
}

/**
 * Used as a ref callback, which React calls with the element on mounting and with null on
 * unmounting. It must stay outside the component: a function made anew in each render would be
 * called again each time and would scroll while somebody types.
 */
function show(row: HTMLElement | null): void {
  if (row) bringIntoSight(row, "nearest");
}

/**
 * Puts the cursor into an item's field as soon as the item is added. The browser's own scrolling
 * is held back so that `show` alone decides how far the page moves.
 */
function writeInto(field: HTMLElement | null): void {
  field?.focus({ preventScroll: true });
  show(field);
}

function TopicBox({ topic: { title, items }, number, newId, onChange, onRemove }: TopicBoxProps) {
  // Builds on the `items` of the current render and sends the full list, since the board's merge
  // replaces `items` as a whole.
  const changeItem = (id: number, change: Partial<Item>) => onChange({ items: changeOne(items, id, change) });
  return (
    <Group title={`الموضوع ${number}`}>
      <div ref={show} className="dt-entry">
        <TextField
          aria-label={`اسم الموضوع ${number}`}
          maxLength={MAX_TITLE}
          value={title}
          onChange={(title) => onChange({ title })}
        />
        <IconButton icon={<Trash2 />} label={`احذف الموضوع ${number}`} onClick={onRemove} />
      </div>
      {items.map(({ id, text, isDone }, at) => (
        <div key={id} className="dt-entry">
          <TickBox checked={isDone} onChange={(next) => changeItem(id, { isDone: next })}>
            <span className="dt-unseen">{`اكتمل البند ${at + 1} من موضوع ${number}`}</span>
          </TickBox>
          <TextField
            ref={writeInto}
            aria-label={`بند ${at + 1} من موضوع ${number}`}
            maxLength={160}
            value={text}
            onChange={(text) => changeItem(id, { text })}
          />
          <IconButton
            icon={<Trash2 />}
            label={`احذف البند ${at + 1} من موضوع ${number}`}
            onClick={() => onChange({ items: without(items, id) })}
          />
        </div>
      ))}
      <Aside
        icon={<ListPlus aria-hidden="true" />}
        disabled={items.length >= MAX_ITEMS}
        onClick={() => onChange({ items: [...items, { id: newId(), text: "", isDone: false }] })}
      >
        {`أضف بنداً للموضوع ${number}`}
      </Aside>
    </Group>
  );
}
