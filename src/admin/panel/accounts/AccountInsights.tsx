/*
 * Asks the server for the details of one account and lays them out as figures, notes and the last
 * network address. It shows a loading note or the error until there is an answer; the parts on
 * shared devices, bans and devices appear only when their lists have entries. The staff's notes
 * are a component of their own, which gets just the account's id.
 */
import { api } from "../../../core/app";
import type { AccountRole } from "../../../core/records";
import { formatDate, listSeparator } from "../../../settings/language/format";
import type { Notify } from "../../../state/actions";
import { noI18n } from "../../../ui/noI18n";
import { Note } from "../../../ui/rows";
import { useQuestion } from "../../../ui/useQuestion";
import { Figures } from "../../kit/figures";
import { Facts } from "../../kit/marks";
import { NotLoaded } from "../../kit/NotLoaded";
import { countryName, NOTHING, nameAndHandle, timeOrDash } from "../../kit/texts";
import { StaffNotes } from "../operations/StaffNotes";

/**
 * The lists and the stats are read without a check, so the server has to send them even when they
 * are empty or zero. Only the fields with a question mark may be left out.
 */
export interface InsightsAnswer {
  user: { role?: AccountRole; created_at: number; seen_at?: number; country?: string };
  coins?: number;
  stats: {
    messages: number;
    messages7d: number;
    matches: number;
    friends: number;
    reportsAgainst: number;
    reportsBy: number;
  };
  /** other accounts that were seen on this one's devices */
  sameDevice: { name: string; username?: string }[];
  /**
   * `kind` is shown in place of a reason that is missing or empty.
   */
  bans: { reason?: string; kind: string }[];
  /** the latest first */
  devices: { ip_plain?: string; ip?: string }[];
}

/**
 * For the day of joining, where the hour doesn't matter; the last visit is written by `timeOrDash`
 * instead.
 */
const DAY: Intl.DateTimeFormatOptions = { day: "numeric", month: "long", year: "numeric" };

interface AccountInsightsProps {
  userId: string;
  /**
   * A role without a label here is shown by its bare key.
   */
  roleLabels: Record<AccountRole, string>;
  notify: Notify;
}

/** What the server knows of one account. */
export function AccountInsights({ userId, roleLabels, notify }: AccountInsightsProps) {
  // The id is encoded so that a character such as & can't end the parameter early: "a&b" goes out
  // as "a%26b".
  const { answer, error, load } = useQuestion(
    () => api<InsightsAnswer>(`/admin-insights?user=${encodeURIComponent(userId)}`),
    { about: userId, failure: "تعذر تحميل التفاصيل." },
  );
  // An answer comes before an error: once there is one, it stays on show even if `error` is set as
  // well.
  if (!answer) return error ? <NotLoaded error={error} load={load} /> : <Note>جارٍ التحميل…</Note>;

  const { user, coins, stats, sameDevice, bans, devices } = answer;
  // Relies on the order of the list, in which the latest device comes first. An empty list gives
  // undefined, and the note on devices is left out.
  const [latest] = devices;
  return (
    <>
      <Figures
        cells={[
          { label: "الرتبة", value: user.role && (roleLabels[user.role] ?? user.role) },
          { label: "الرصيد", value: coins },
          { label: "رسائل", value: stats.messages },
          { label: "رسائل 7 أيام", value: stats.messages7d },
          { label: "مباريات", value: stats.matches },
          { label: "أصدقاء", value: stats.friends },
          { label: "بلاغات ضده", value: stats.reportsAgainst, bad: true },
          { label: "بلاغات منه", value: stats.reportsBy },
        ]}
      />
      <Note>
        <Facts
          of={[
            `انضم ${formatDate(user.created_at, DAY)}`,
            `آخر ظهور ${timeOrDash(user.seen_at)}`,
            user.country && <bdi {...noI18n(true)}>{countryName(user.country)}</bdi>,
          ]}
        />
      </Note>
      {sameDevice.length > 0 && (
        <Note tone="error">{`حسابات على نفس الجهاز: ${sameDevice.map(nameAndHandle).join(listSeparator())}`}</Note>
      )}
      {bans.length > 0 && <Note>{`سجل الحظر: ${bans.map(({ reason, kind }) => reason || kind).join(" | ")}`}</Note>}
      <StaffNotes userId={userId} notify={notify} />
      {latest && (
        <Note>
          <Facts of={[`الأجهزة: ${devices.length}`, <LastAddress key="address" of={latest.ip_plain || latest.ip} />]} />
        </Note>
      )}
    </>
  );
}

/** A network's address has figures and letters, which no language writes its own way. */
const LastAddress = ({ of = NOTHING }: { of: string | undefined }) => (
  <>
    آخر عنوان{" "}
    <bdi dir="ltr" {...noI18n(true)}>
      {of}
    </bdi>
  </>
);
