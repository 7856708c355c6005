/*
 * Turns the three kinds of queue rows into a QueueCard, each with its own facts and buttons. The
 * cards keep no state and send nothing: a click hands the row and the choice to the parent. Text
 * written by users is marked through `raw` or `noI18n`, apart from the app's own wording.
 */
import { Ban, Check, Eraser, LifeBuoy, TriangleAlert, X } from "lucide-react";
import type { Ticket } from "../../../core/records";
import { Pill } from "../../../ui/buttons";
import { noI18n } from "../../../ui/noI18n";
import { Facts } from "../../kit/marks";
import { isolate, timeOrDash } from "../../kit/texts";
import { QueueCard } from "./QueueCard";
import { type AppealRow, isAboutPerson, type ReportRow } from "./queue";
import { REPORT_REASON_LABELS, type ReportAction } from "./tables";

/**
 * Stands in for a missing name, here and in the ban dialog's heading.
 */
export const UNKNOWN = "؟";
/**
 * Counted in code points by `begin`, so an emoji outside the basic range counts as one, not two as
 * with `length`.
 */
const LONGEST_TITLE = 140;
const LONGEST_APPEAL = 160;

/** Whole characters: half a sign would be a question mark. */
const begin = (text: string, length: number) => [...text].slice(0, length).join("");

interface ReportCardProps {
  report: ReportRow;
  manager: boolean;
  onAct(report: ReportRow, action: ReportAction): void;
}

/**
 * The title is the reported text if there is any, and only then is it marked as raw. Otherwise it
 * is the app's own wording, for a reported person or for an attachment.
 */
export function ReportCard({ report, manager, onAct }: ReportCardProps) {
  const { snapshot, reason, target_name, target_reports, reporter_name, created_at } = report;
  // A report about a person has no message behind it, so the button for deleting one is left out.
  const isPerson = isAboutPerson(report);
  // Returns a handler rather than acting at once, so each button can be given its action while
  // drawing.
  const act = (action: ReportAction) => () => onAct(report, action);
  return (
    <QueueCard
      title={snapshot ? begin(snapshot, LONGEST_TITLE) : isPerson ? "بلاغ عن ملف شخصي" : "مرفق"}
      raw={snapshot ? "title" : undefined}
      meta={
        <Facts
          of={[
            REPORT_REASON_LABELS[reason] ?? reason,
            `ضد ${isolate(target_name || UNKNOWN)} (×${target_reports})`,
            `المُبلِّغ: ${isolate(reporter_name || UNKNOWN)}`,
            timeOrDash(created_at),
          ]}
        />
      }
    >
      {!isPerson && (
        <Pill icon={<Eraser />} onClick={act("delete-message")}>
          حذف الرسالة
        </Pill>
      )}
      <Pill icon={<TriangleAlert />} onClick={act("warn")}>
        تحذير
      </Pill>
      {manager && (
        <Pill kind="danger" icon={<Ban />} onClick={act("ban")}>
          حظر الحساب
        </Pill>
      )}
      <Pill icon={<Check />} onClick={act("dismiss")}>
        تجاهل
      </Pill>
    </QueueCard>
  );
}

interface AppealCardProps {
  appeal: AppealRow;
  /**
   * Disables both buttons, as either one sends the decision at once without asking again.
   */
  busy: boolean;
  onDecide(appeal: AppealRow, status: "accepted" | "rejected"): void;
}

/**
 * The facts line joins the reason and the person's own words, so it is marked raw as a whole. The
 * title is the app's wording around a name, which is isolated so that its direction doesn't
 * disturb the sentence.
 */
export const AppealCard = ({ appeal, busy, onDecide }: AppealCardProps) => (
  <QueueCard
    title={`اعتراض: ${isolate(appeal.name || UNKNOWN)}`}
    raw="meta"
    meta={`${appeal.reason} — «${begin(appeal.appeal_text, LONGEST_APPEAL)}»`}
  >
    <Pill kind="main" icon={<Check />} disabled={busy} onClick={() => onDecide(appeal, "accepted")}>
      قبول
    </Pill>
    <Pill kind="danger" icon={<X />} disabled={busy} onClick={() => onDecide(appeal, "rejected")}>
      رفض
    </Pill>
  </QueueCard>
);

interface TicketCardProps {
  ticket: Ticket;
  /**
   * Takes no ticket: it leads to support in general, not to this entry.
   */
  onOpen(): void;
}

/**
 * Number and owner are marked one by one, because the time and the urgency label beside them are
 * not user text. "urgent" and "high" share that one label; other priorities add none.
 */
export function TicketCard({ ticket, onOpen }: TicketCardProps) {
  const { subject, number, owner_name, created_at, priority } = ticket;
  return (
    <QueueCard
      title={subject}
      raw="title"
      meta={
        <Facts
          of={[
            <bdi key="number" dir="ltr" {...noI18n(true)}>
              {number}
            </bdi>,
            <bdi key="owner" {...noI18n(true)}>
              {owner_name || UNKNOWN}
            </bdi>,
            timeOrDash(created_at),
            (priority === "urgent" || priority === "high") && "عاجلة",
          ]}
        />
      }
    >
      <Pill icon={<LifeBuoy />} onClick={onOpen}>
        فتح الدعم
      </Pill>
    </QueueCard>
  );
}
