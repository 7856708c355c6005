/*
 * Shows the figures of the whole app, the new accounts by day and the most active people, asked
 * for anew every 30 seconds. `ask` joins two endpoints into one answer, and `AppPulse` draws
 * nothing until both have come. Figures that the answer lacks are shown as 0, while an empty list
 * of days or people takes its part off the screen.
 */
import { api } from "../../../core/app";
import { formatCount, listSeparator } from "../../../settings/language/format";
import { noI18n } from "../../../ui/noI18n";
import { Note, PanelSection } from "../../../ui/rows";
import { useQuestion } from "../../../ui/useQuestion";
import { Columns, Figures } from "../../kit/figures";
import { isolate } from "../../kit/texts";
import "./pulse.css";

/** A server leaves out what it doesn't count. */
export interface PulseAnswer {
  pulse: Partial<
    Record<
      | "online"
      | "active24h"
      | "newToday"
      | "messages1h"
      | "liveMatches"
      | "searching"
      | "calls24h"
      | "openReports"
      | "openTickets"
      | "activeBans"
      | "suspended",
      number
    >
  >;
  /** who was the most active this week */
  top: { name: string; n: number }[];
}

export interface StatsAnswer {
  /** new accounts by day, the oldest first */
  series: { users: { day: string; n: number }[] };
}

const POLL_MS = 30_000;
/** A day without anybody has its column, too. */
const LEAST_PERCENT = 6;

/**
 * Both requests run at the same time, and if either fails the whole answer fails, so figures are
 * never drawn without their days. Of the statistics just `users` is kept, beside `pulse` and
 * `top`.
 */
const ask = async () => {
  const [insights, { series }] = await Promise.all([
    api<PulseAnswer>("/admin-insights"),
    api<StatsAnswer>("/admin-stats"),
  ]);
  return { ...insights, users: series.users };
};

/** How the whole app is doing. When it can't be had, the last figures stay. */
export function AppPulse() {
  const { answer } = useQuestion(ask, { every: POLL_MS });
  // There is no message for an error here: a first load that fails leaves the place empty.
  if (!answer) return null;
  const { pulse, top, users } = answer;
  // Columns and titles are both made from `users` in the same order, so the title at an index
  // belongs to the column there. Days with 0, 2 and 3 accounts give a total of 5.
  const counts = users.map(({ n }) => n);
  return (
    <PanelSection title="نبض التطبيق">
      <Figures
        cells={[
          { label: "متصل الآن", value: pulse.online ?? 0 },
          { label: "نشط 24 س", value: pulse.active24h ?? 0 },
          { label: "جديد اليوم", value: pulse.newToday ?? 0 },
          { label: "رسائل آخر ساعة", value: pulse.messages1h ?? 0 },
          { label: "مباريات جارية", value: pulse.liveMatches ?? 0 },
          { label: "يبحثون عن لعب", value: pulse.searching ?? 0 },
          { label: "مكالمات 24 س", value: pulse.calls24h ?? 0 },
          { label: "بلاغات مفتوحة", value: pulse.openReports ?? 0, due: true },
          { label: "تذاكر مفتوحة", value: pulse.openTickets ?? 0, due: true },
          { label: "حظر ساري", value: pulse.activeBans ?? 0 },
          { label: "حسابات موقوفة", value: pulse.suspended ?? 0 },
        ]}
      />
      {users.length > 0 && (
        <div className="zv-signups">
          <Note>{`تسجيلات جديدة آخر 14 يوماً (المجموع ${formatCount(counts.reduce((sum, n) => sum + n, 0))})`}</Note>
          <Columns counts={counts} titles={users.map(({ day, n }) => `${day}: ${n}`)} least={LEAST_PERCENT} />
        </div>
      )}
      {top.length > 0 && (
        <Note>
          الأكثر نشاطاً هذا الأسبوع:{" "}
          <span {...noI18n(true)}>
            {top.map(({ name, n }) => `${isolate(name)} (${formatCount(n)})`).join(listSeparator())}
          </span>
        </Note>
      )}
    </PanelSection>
  );
}
