/*
 * Keeps titled notes in component state and lets the user search, sort and remove them. Adding
 * appends to one array in the outer component, and the inner list shows a filtered view of it and
 * asks for removal by id. That list is mounted only while there is a note, so removing the last
 * one also discards its query and its sort order.
 */
import { ArrowDownWideNarrow, Plus, Trash2 } from "lucide-react";
import { useLayoutEffect, useRef, useState } from "react";
import { noI18n } from "../../ui/noI18n";
import { SearchField } from "../../ui/SearchField";
import { Aside } from "../kit/asides";
import type { ToolHost } from "../kit/contract";
import { cut } from "../kit/cut";
import { DraftTextField } from "../kit/draft";
import { Hint, Made, Next, Reading, Step } from "../kit/face";
import { Group } from "../kit/group";
import { bringIntoSight } from "../kit/sight";
import { TextField } from "../kit/TextField";
import { findNotes, type MemoryNote } from "./notes";

const MOST_NOTES = 20;
const LONGEST_NOTE = 500;

/** Orders a few memories for as long as the tool is open. */
export function MemoryNotes({ draft }: Pick<ToolHost, "draft">) {
  const [name, setName] = useState("");
  const [note, setNote] = useState("");
  const [notes, setNotes] = useState<MemoryNote[]>([]);
  // Ids come from a counter and not from the array's length, so a removed note's id is not given
  // out again. After adding 1, 2 and 3 and removing 2, the next note gets 4.
  const made = useRef(0);
  // Checks nothing itself: the button that calls it is disabled while either text is blank or the
  // list is full.
  const add = () => {
    setNotes([...notes, { id: ++made.current, name: name.trim(), note: note.trim() }]);
    setName("");
    setNote("");
  };
  return (
    <>
      <Step>
        <Hint>رتّب الملاحظات المختارة بهالجلسة فقط. ما تنحفظ بعد إغلاق الأداة وما بتنشارك.</Hint>
        <TextField label="عنوان الذكرى" maxLength={75} value={name} onChange={setName} />
        <DraftTextField
          label="نص الذكرى"
          maxLength={LONGEST_NOTE}
          draft={draft}
          take={cut(draft, LONGEST_NOTE)}
          takeLabel="اختر نص المسودة الحالية"
          value={note}
          onChange={setNote}
        />
        <Next
          icon={<Plus aria-hidden="true" />}
          disabled={!name.trim() || !note.trim() || notes.length >= MOST_NOTES}
          onClick={add}
        >
          أضف ذكرى
        </Next>
      </Step>
      {notes.length > 0 && <Notes notes={notes} onRemove={(id) => setNotes(notes.filter((one) => one.id !== id))} />}
    </>
  );
}

function Notes({ notes, onRemove }: { notes: MemoryNote[]; onRemove(id: number): void }) {
  const [query, setQuery] = useState("");
  const [isNewestFirst, setNewestFirst] = useState(false);
  const found = findNotes(notes, query, isNewestFirst);
  // Notes are appended, so the last of the unfiltered array is the newest, whichever way the list
  // is sorted.
  const latest = notes.at(-1)?.id;
  const latestNote = useRef<HTMLDivElement>(null);
  // The new note is already in the document here, but not yet painted. The ref is null when the
  // query hides that note, and then nothing scrolls. Ids start at 1, so testing for truth rules
  // out only the empty list. Removing the newest note makes the one before it the latest and runs
  // this again.
  useLayoutEffect(() => {
    if (latest && latestNote.current) bringIntoSight(latestNote.current, "nearest");
  }, [latest]);
  return (
    <Made title="الذكريات المختارة">
      <div className="dt-seek">
        <SearchField
          aria-label="ابحث بالذكريات"
          placeholder="ابحث بالذكريات"
          maxLength={100}
          value={query}
          onChange={setQuery}
        />
        <Aside
          icon={<ArrowDownWideNarrow aria-hidden="true" />}
          aria-pressed={isNewestFirst}
          onClick={() => setNewestFirst(!isNewestFirst)}
        >
          الأحدث أولاً
        </Aside>
      </div>
      {found.length === 0 && <Reading>ما في ذكرى مطابقة.</Reading>}
      {found.map(({ id, name, note }) => (
        <div key={id} ref={id === latest ? latestNote : undefined}>
          <Group title={<bdi {...noI18n(true)}>{name}</bdi>}>
            <p className="dt-memory" dir="auto" {...noI18n(true)}>
              {note}
            </p>
            <Aside icon={<Trash2 aria-hidden="true" />} onClick={() => onRemove(id)}>
              <span>
                أزل <bdi {...noI18n(true)}>{name}</bdi> من المنظم
              </span>
            </Aside>
          </Group>
        </div>
      ))}
    </Made>
  );
}
