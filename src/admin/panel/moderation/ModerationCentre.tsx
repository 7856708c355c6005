/*
 * Loads reports, appeals and tickets separately, merges them into one queue and lets staff filter
 * and settle it. Appeals are decided straight from their card, a report's action goes through a
 * dialog first, and tickets only lead on to the support page. Decisions run through `perform`,
 * with `load` as the refresh after a change. A settled row is also taken out of the local answer,
 * so it leaves even if that refresh fails.
 */
import { Check, RotateCw } from "lucide-react";
import { useMemo, useState } from "react";
import { api } from "../../../core/app";
import type { Ticket } from "../../../core/records";
import type { Notify } from "../../../state/actions";
import { TabBar } from "../../../ui/bars";
import { Pill } from "../../../ui/buttons";
import { LoadFailed } from "../../../ui/LoadFailed";
import { LongList } from "../../../ui/LongList";
import { Note, PanelSection, Section } from "../../../ui/rows";
import { EmptyState, Skeleton } from "../../../ui/states";
import { useQuestion } from "../../../ui/useQuestion";
import { Second } from "../../kit/blocks";
import { useDeeds } from "../../kit/deeds";
import { Facts } from "../../kit/marks";
import { useMinute } from "../../kit/useMinute";
import { AppealCard, ReportCard, TicketCard, UNKNOWN } from "./cards";
import { type AppealRow, type QueueItem, type QueueKind, queueOf, type ReportRow } from "./queue";
import { ReportActionDialog } from "./ReportActionDialog";
import type { ReportAction } from "./tables";

const FILTERS: readonly (readonly [QueueKind | "all", string])[] = [
  ["all", "الكل"],
  ["report", "بلاغات"],
  ["appeal", "اعتراضات"],
  ["ticket", "تذاكر"],
];

interface ModerationCentreProps {
  /**
   * Decides here only whether report cards offer a ban.
   */
  manager: boolean;
  notify: Notify;
  onOpenTickets(): void;
}

/** All that waits for a decision. What can't be had hides only its own kind, and says so. */
export function ModerationCentre({ manager, notify, onOpenTickets }: ModerationCentreProps) {
  const reports = useQuestion(() => api<{ rows: ReportRow[] }>("/admin-resources?section=reports&offset=0"));
  const appeals = useQuestion(() => api<{ appeals: AppealRow[] }>("/appeals"));
  const tickets = useQuestion(() => api<{ tickets: Ticket[] }>("/tickets"));
  // Asks for all three kinds again, also those that had loaded. It serves the retry buttons and
  // the refresh after a decision.
  const load = () => Promise.all([reports.load(), appeals.load(), tickets.load()]);
  const { perform, busy } = useDeeds({ notify, onChanged: load });
  const [filter, setFilter] = useState<QueueKind | "all">("all");
  // Each opening stores a new object, and `confirm` relies on that identity to tell one opening
  // from the next.
  const [open, setOpen] = useState<{ report: ReportRow; action: ReportAction }>();
  // A kind without an answer goes in as undefined, so the others can still be queued.
  const queue = useMemo(
    () =>
      queueOf({
        reports: reports.answer?.rows,
        appeals: appeals.answer?.appeals,
        tickets: tickets.answer?.tickets,
      }),
    [reports.answer, appeals.answer, tickets.answer],
  );
  useMinute();

  const decideAppeal = ({ id }: AppealRow, status: "accepted" | "rejected") =>
    void perform({
      run: () => api("/appeals", { action: "decide", id, status }),
      success: "تم القرار وأُبلغ صاحب الاعتراض.",
      failure: "تعذر التنفيذ.",
      // Only this appeal goes, by its own id; reports are removed by message instead.
      done: () => appeals.change((now) => ({ appeals: now.appeals.filter((one) => one.id !== id) })),
    });

  // Puts each kind's load state beside its name and failure text, so that waiting, failing and
  // filtering are worked out in one way for all three.
  const sources = [
    { kind: "report", text: "تعذر تحميل البلاغات.", ...reports },
    { kind: "appeal", text: "تعذر تحميل الاعتراضات.", ...appeals },
    { kind: "ticket", text: "تعذر تحميل التذاكر.", ...tickets },
  ] as const;
  // Waits until each kind has either an answer or an error. Without this, a slow kind would look
  // like an empty one.
  if (sources.some(({ answer, error }) => !answer && !error))
    return (
      <PanelSection>
        <Skeleton rows={4} block />
      </PanelSection>
    );

  // Nothing is still waiting at this point, so no answer at all means that all three failed. The
  // reports' error is shown for them all.
  if (sources.every(({ answer }) => !answer))
    return (
      <Section title="مركز الإشراف">
        <LoadFailed error={reports.error} load={load} />
      </Section>
    );

  // Used for sources and rows alike, so the failures shown always match the chosen tab.
  const isShown = ({ kind }: { kind: QueueKind }) => filter === "all" || filter === kind;
  // Goes by the error alone: a kind that has both an error and an answer shows its failure note
  // above its rows.
  const lost = sources.filter((source) => source.error && isShown(source));
  const items = queue.filter(isShown);
  // Keeps the report and action that were open when it was confirmed, since the state may change
  // while the request runs. The dialog is closed by `late` or `done`; an ordinary failure leaves
  // it open, with the note still in it. Hours count only for a ban, and other actions send 0
  // whatever the dialog passes.
  const confirm = (note: string, hours: number) => {
    if (!open) return;
    const { report, action } = open;
    // Another one may have been opened meanwhile.
    const close = () => setOpen((now) => (now === open ? undefined : now));
    void perform({
      run: () =>
        api("/admin-resources", {
          action: "report-action",
          id: report.id,
          do: action,
          note,
          hours: action === "ban" ? hours : 0,
        }),
      success: "تم تنفيذ الإجراء.",
      failure: "تعذر التنفيذ.",
      late: close,
      // Removes by `message_id`, not by id, because one action closes every open report on that
      // message. With "a" and "b" both on "message-a", settling "a" takes out both.
      done: () => {
        close();
        reports.change((now) => ({ rows: now.rows.filter(({ message_id }) => message_id !== report.message_id) }));
      },
    });
  };
  const draw = (item: QueueItem) => {
    // The kind is part of the key because a report and a ticket might have the same id.
    const key = `${item.kind} ${item.row.id}`;
    if (item.kind === "report")
      return (
        <ReportCard
          key={key}
          report={item.row}
          manager={manager}
          onAct={(report, action) => setOpen({ report, action })}
        />
      );
    // Appeals are decided on the card itself, so they need `busy`. Report cards only open the
    // dialog, which blocks its own confirm button.
    if (item.kind === "appeal") return <AppealCard key={key} appeal={item.row} busy={busy} onDecide={decideAppeal} />;
    return <TicketCard key={key} ticket={item.row} onOpen={onOpenTickets} />;
  };

  // The tab counts come from the whole queue, not from the filtered rows. The empty state needs
  // both no rows and no failure under the chosen tab; with a failure, the note and the retry
  // button stand there instead.
  return (
    <Section title="مركز الإشراف">
      <Second>
        <TabBar
          label="تصفية الطابور"
          tabs={FILTERS.map(([id, label]) => [
            id,
            label,
            queue.filter(({ kind }) => id === "all" || id === kind).length,
          ])}
          value={filter}
          onChange={setFilter}
        />
      </Second>
      {lost.map(({ kind, text, error }) => (
        <Note key={kind} tone="error">
          <Facts of={[text, error]} />
        </Note>
      ))}
      {lost.length > 0 && (
        <Pill icon={<RotateCw />} onClick={() => void load()}>
          إعادة المحاولة
        </Pill>
      )}
      {items.length === 0 && lost.length === 0 && (
        <EmptyState icon={<Check />} title="الطابور فارغ" hint="لا بلاغات ولا اعتراضات ولا تذاكر تنتظر قراراً." />
      )}
      <div className="zv-queue">
        <LongList items={items} search={filter}>
          {draw}
        </LongList>
      </div>
      {open && (
        <ReportActionDialog
          action={open.action}
          name={open.report.target_name || UNKNOWN}
          busy={busy}
          onConfirm={confirm}
          onClose={() => setOpen(undefined)}
        />
      )}
    </Section>
  );
}
