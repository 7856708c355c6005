/*
 * Edits the wishes for a room (title, topic, privacy, who may speak, number of seats) without
 * keeping any of them. Each input reports a complete new RoomWishes through onChange, and the
 * parent stores it and passes it back as wishes. Checking the title and sending the result are
 * left to the parent, so an empty title passes through here.
 */
import { Hand, Mic, Minus, Plus } from "lucide-react";
import { Field } from "../../ui/fields";
import { type Choice, Choices, Section } from "../../ui/rows";
import type { Room } from "../records";
import { PRIVACIES } from "./privacy";
import { clampSeats, ROOM_SEATS_MAX, ROOM_SEATS_MIN, ROOM_TITLE_MAX, ROOM_TOPIC_MAX, type RoomWishes } from "./wishes";
import "./RoomForm.css";

const MIC_POLICIES: readonly Choice<Room["micPolicy"]>[] = [
  { id: "request", icon: <Hand />, title: "الكلام بطلب", hint: "يرفع المستمع يده ويوافق المشرف" },
  {
    id: "free",
    icon: <Mic />,
    title: "المقاعد حرة",
    hint: "يجلس أي مستمع على مقعد فارغ، وميكروفونه مغلق حتى يشغّله",
  },
];

/**
 * Builds new choices without the hint key and leaves the shared lists as they are, so the same
 * constants serve both the short and the explained form.
 */
const withoutHints = <Id extends string>(choices: readonly Choice<Id>[]) =>
  choices.map(({ id, icon, title }) => ({ id, icon, title }));

interface RoomFormProps {
  wishes: RoomWishes;
  onChange(wishes: RoomWishes): void;
  /** Whoever has a room knows what the choices mean. */
  hints?: boolean;
}

export function RoomForm({ wishes, onChange, hints = false }: RoomFormProps) {
  const { title, topic, privacy, micPolicy, seats } = wishes;
  // Merges one changed field into the wishes of the current render. Two calls in the same handler
  // would both start from the same old wishes and the second would drop the first one's field, so
  // fields that change together belong in one part.
  const change = (part: Partial<RoomWishes>) => onChange({ ...wishes, ...part });
  // With 5 seats, plus sends 6 through clampSeats before it reaches the parent. The two buttons
  // are also disabled at ROOM_SEATS_MIN and ROOM_SEATS_MAX.
  const setSeats = (next: number) => change({ seats: clampSeats(next) });
  return (
    <>
      <Field
        label="اسم الغرفة"
        dir="auto"
        maxLength={ROOM_TITLE_MAX}
        autoComplete="off"
        value={title}
        onChange={(event) => change({ title: event.target.value })}
      />
      <Field
        label="الموضوع (اختياري)"
        dir="auto"
        maxLength={ROOM_TOPIC_MAX}
        autoComplete="off"
        value={topic}
        onChange={(event) => change({ topic: event.target.value })}
      />
      <Section title="من يستطيع الدخول">
        <Choices
          label="من يستطيع الدخول"
          value={privacy}
          options={hints ? PRIVACIES : withoutHints(PRIVACIES)}
          onChange={(next) => change({ privacy: next })}
        />
      </Section>
      <Section title="من يتكلم">
        <Choices
          label="من يتكلم"
          value={micPolicy}
          options={hints ? MIC_POLICIES : withoutHints(MIC_POLICIES)}
          onChange={(next) => change({ micPolicy: next })}
        />
      </Section>
      {/* biome-ignore lint/a11y/useSemanticElements: a fieldset is for form fields */}
      <div className="rm-seats" role="group" aria-label="عدد المقاعد">
        <b>عدد المقاعد</b>
        <button
          type="button"
          className="zv-btn"
          aria-label="أقل"
          disabled={seats <= ROOM_SEATS_MIN}
          onClick={() => setSeats(seats - 1)}
        >
          <Minus />
        </button>
        <output className="zv-lean">{seats}</output>
        <button
          type="button"
          className="zv-btn"
          aria-label="أكثر"
          disabled={seats >= ROOM_SEATS_MAX}
          onClick={() => setSeats(seats + 1)}
        >
          <Plus />
        </button>
      </div>
    </>
  );
}
