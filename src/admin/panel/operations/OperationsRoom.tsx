/*
 * Draws the operations panel from one `/admin-ops` snapshot that is asked for anew every 15
 * seconds: messages by minute, watched accounts and the latest events. The emergency switch posts
 * to the same path through `perform`, which first puts a question to the manager. When the post
 * succeeds, the snapshot at hand is patched at once, and `load` is there to fetch a fresh one.
 * Staff who aren't managers see that the emergency is on, but get no button for it.
 */
import { Siren } from "lucide-react";
import { api } from "../../../core/app";
import type { Notify } from "../../../state/actions";
import { Avatar } from "../../../ui/Avatar";
import { Pill } from "../../../ui/buttons";
import { Group, Note, PanelSection, Row } from "../../../ui/rows";
import { Skeleton } from "../../../ui/states";
import { useQuestion } from "../../../ui/useQuestion";
import { Alert } from "../../kit/blocks";
import { type DeedQuestion, useDeeds } from "../../kit/deeds";
import { Columns } from "../../kit/figures";
import { Facts } from "../../kit/marks";
import { NotLoaded } from "../../kit/NotLoaded";
import { timeOrDash } from "../../kit/texts";
import { useMinute } from "../../kit/useMinute";
import { OPS_EVENT_MARKS } from "./marks";
import "./operations.css";

export interface OperationsSnapshot {
  emergency: { on: boolean };
  /** how many messages, by minute; the latest last */
  perMinute: number[];
  watched: { id: string; name: string; username?: string; seen_at?: number }[];
  events: OperationsEvent[];
}

/**
 * Has no id of its own, so the list makes a row's key of type, time and title together.
 */
export interface OperationsEvent {
  type: string;
  title: string;
  at: number;
  /** of a `signup`: the new account's id */
  ref?: string;
}

const POLL_MS = 15_000;
/** A minute without messages has its column, too. */
const LEAST_PERCENT = 5;

const SWITCH_ON: DeedQuestion = {
  title: "تفعيل وضع الطوارئ؟",
  text: "سيتوقف التسجيل الجديد ورفع الملفات ويظهر تنبيه للجميع.",
  ok: "تفعيل الآن",
  danger: true,
  forAll: true,
};
const SWITCH_OFF: DeedQuestion = {
  title: "إيقاف وضع الطوارئ؟",
  text: "ستعود الإعدادات السابقة.",
  ok: "إيقاف الطوارئ",
  forAll: true,
};

interface OperationsRoomProps {
  manager: boolean;
  notify: Notify;
  onOpenUser(id: string): void;
}

/** What happens in the app right now, and the switch for when it is under attack. */
export function OperationsRoom({ manager, notify, onOpenUser }: OperationsRoomProps) {
  // The hooks stand above the early return because React needs the same hooks in the same order at
  // each drawing, with or without an answer.
  const { answer, error, load, change } = useQuestion(() => api<OperationsSnapshot>("/admin-ops"), { every: POLL_MS });
  const { perform, busy, dialog } = useDeeds({ notify, onChanged: load });
  useMinute();
  // An error counts just while there is no snapshot at all. Once one has come, a failed poll
  // leaves the last figures on the screen instead of replacing the room by `NotLoaded`.
  if (!answer)
    return error ? <NotLoaded title="غرفة العمليات" error="تعذر تحميل غرفة العمليات." load={load} /> : <Loading />;

  const { emergency, perMinute, watched, events } = answer;
  // Serves both directions. `on` is the state that is wanted, not a toggle, so what is sent
  // doesn't depend on how old the snapshot is.
  const switchEmergency = (on: boolean) =>
    void perform({
      question: on ? SWITCH_ON : SWITCH_OFF,
      run: () => api("/admin-ops", { action: "emergency", on }),
      success: on ? "تم تفعيل وضع الطوارئ." : "عاد كل شيء كما كان.",
      failure: "تعذر التنفيذ.",
      // Changes `emergency` alone; the minutes, the watched and the events stay until the next
      // answer. Without this the alert would have to wait for a reload, and wouldn't appear if
      // that failed.
      done: () => change((now) => ({ ...now, emergency: { on } })),
    });

  // The two switches exclude each other: "off" sits in the alert while the emergency is on, "on"
  // in the last section while it is off. The peak is at least 1, so thirty zeros read as 1, while
  // 0, 4, 2 read as 4. A watched account without a name goes by its username, and an empty list
  // gets a note in place of a group.
  return (
    <>
      {dialog}
      {emergency.on && (
        <Alert icon={<Siren />} title="وضع الطوارئ مفعّل" text="التسجيل الجديد ورفع الملفات متوقفان.">
          {manager && (
            <Pill mini disabled={busy} onClick={() => switchEmergency(false)}>
              إيقاف الطوارئ
            </Pill>
          )}
        </Alert>
      )}
      <PanelSection title="الرسائل كل دقيقة">
        <Columns counts={perMinute} label="الرسائل في كل دقيقة خلال آخر 30 دقيقة" tall least={LEAST_PERCENT} />
        <Note>
          <Facts of={["آخر 30 دقيقة", `الأعلى ${Math.max(1, ...perMinute)} في الدقيقة`]} />
        </Note>
      </PanelSection>
      {watched.length === 0 ? (
        <PanelSection title="قائمة المراقبة">
          <Note>لا أحد تحت المراقبة. افتح بطاقة أي حساب واضغط «مراقبة».</Note>
        </PanelSection>
      ) : (
        <Group title="قائمة المراقبة">
          {watched.map(({ id, name, username = "", seen_at }) => (
            <Row
              key={id}
              lead={<Avatar person={{ name: name || username }} />}
              title={name || username}
              titleDir="auto"
              noI18n="title"
              hint={timeOrDash(seen_at)}
              onClick={() => onOpenUser(id)}
            />
          ))}
        </Group>
      )}
      {events.length === 0 ? (
        <PanelSection title="آخر الأحداث">
          <Note>لا أحداث بعد.</Note>
        </PanelSection>
      ) : (
        <Group title="آخر الأحداث">
          {events.map((event) => (
            <EventRow key={`${event.type} ${event.at} ${event.title}`} event={event} onOpenUser={onOpenUser} />
          ))}
        </Group>
      )}
      {manager && !emergency.on && (
        <PanelSection title="زر الطوارئ" className="zv-zone">
          <Note>
            عند هجوم أو إساءة جماعية: يوقف التسجيل الجديد ورفع الملفات فوراً ويعرض تنبيهاً للجميع. عند إيقافه يعود كل شيء
            كما كان.
          </Note>
          <Pill kind="danger" icon={<Siren />} disabled={busy} onClick={() => switchEmergency(true)}>
            تفعيل وضع الطوارئ
          </Pill>
        </PanelSection>
      )}
    </>
  );
}

function Loading() {
  return (
    <PanelSection>
      <Skeleton rows={4} block />
    </PanelSection>
  );
}

interface EventRowProps {
  event: OperationsEvent;
  onOpenUser(id: string): void;
}

/**
 * A type without a mark of its own borrows that of `audit`. The button needs both the type
 * `signup` and a `ref`: an event of type "party" with the ref "user-nour" gets the `audit` icon
 * and no button.
 */
function EventRow({ event: { type, title, at, ref }, onOpenUser }: EventRowProps) {
  const { Icon, tone } = OPS_EVENT_MARKS[type] ?? OPS_EVENT_MARKS.audit;
  return (
    <Row
      className="zv-ops-event"
      icon={<Icon />}
      tone={tone}
      title={title}
      titleDir="auto"
      noI18n="title"
      hint={timeOrDash(at)}
      trailing={
        type === "signup" &&
        ref && (
          <Pill mini onClick={() => onOpenUser(ref)}>
            فتح
          </Pill>
        )
      }
    />
  );
}
