/*
 * Lays out what is recorded of an account, and flags how the country, governorate and city compare
 * with what was claimed. The comparison itself comes ready in `result.match`; here each outcome is
 * just turned into a tone and a text. What the caller passes as `children` stands below the facts.
 */
import { CalendarDays, Clock, Globe, Link, Mail, Map as MapIcon, MapPin, UserRound } from "lucide-react";
import type { ReactNode } from "react";
import type { AccountRole } from "../../../core/records";
import { formatDate } from "../../../settings/language/format";
import { noI18n } from "../../../ui/noI18n";
import { FlatGroup, Note, PanelSection, Row, type RowProps } from "../../../ui/rows";
import { Facts, Flag, type FlagTone } from "../../kit/marks";
import { countryName, NOTHING, timeOrDash } from "../../kit/texts";
import type { RecoveryResult } from "./records";

const DAY: Intl.DateTimeFormatOptions = { day: "numeric", month: "long", year: "numeric" };

/**
 * The keys are the outcomes as `String` writes them, since null, true and false can't be keys
 * themselves.
 */
const MATCHES: Record<string, readonly [FlagTone, string]> = {
  null: ["na", "لم يُدخل"],
  true: ["good", "✓ يطابق"],
  false: ["bad", "✗ لا يطابق"],
};

interface RecoveryCardProps {
  result: RecoveryResult;
  roleLabels: Record<AccountRole, string>;
  children: ReactNode;
}

/** What is known of an account, beside what its owner says of it. */
export function RecoveryCard({ result, roleLabels, children }: RecoveryCardProps) {
  // The default covers a `role` that is undefined. A role without a label is shown by its raw name
  // further down.
  const { name, username, email, linkedEmail, role = "member", active, residence, match, createdAt, seenAt } = result;
  // False becomes "false" and gets the bad tone; null becomes "null" and says that nothing was
  // entered. Undefined finds no entry, and the empty array in its place leaves `tone` undefined,
  // so there is no flag.
  const flagOf = (isMatch: boolean | null | undefined) => {
    const [tone, text] = MATCHES[String(isMatch)] ?? [];
    return match && tone && <Flag tone={tone}>{text}</Flag>;
  };
  // An empty email, governorate or city shows `NOTHING`, but the linked email has no row at all
  // unless there is one. The red note depends on the governorate alone: a country or city without
  // it still brings the note up.
  return (
    <PanelSection
      title={
        <bdi dir="auto" {...noI18n(true)}>
          {name}
        </bdi>
      }
      hint={
        <bdi dir="ltr" {...noI18n(true)}>
          {`@${username}`}
        </bdi>
      }
    >
      <FlatGroup>
        <Known icon={<Mail />} title={email || NOTHING} titleDir="ltr" noI18n="title" hint="الإيميل الحالي" />
        {linkedEmail && (
          <Known icon={<Link />} title={linkedEmail} titleDir="ltr" noI18n="title" hint="مربوط بجيميل جديد" />
        )}
        <Known
          icon={<UserRound />}
          title={<Facts of={[roleLabels[role] ?? role, !active && "موقوف\u200f"]} />}
          hint="الرتبة"
        />
        <Known
          icon={<Globe />}
          title={countryName(residence.country)}
          hint="الدولة (سكن)"
          value={flagOf(match?.country)}
        />
        <Known
          icon={<MapIcon />}
          title={residence.governorate || NOTHING}
          titleDir="auto"
          noI18n="title"
          hint="المحافظة"
          value={flagOf(match?.governorate)}
        />
        <Known
          icon={<MapPin />}
          title={residence.city || NOTHING}
          titleDir="auto"
          noI18n="title"
          hint="المدينة"
          value={flagOf(match?.city)}
        />
        <Known icon={<CalendarDays />} title={formatDate(createdAt, DAY)} hint={"انضم\u200f"} />
        <Known icon={<Clock />} title={timeOrDash(seenAt)} hint="آخر ظهور" />
      </FlatGroup>
      {!residence.governorate && <Note tone="error">لم يسجّل هذا الحساب بيانات سكن، فلا يمكن المطابقة عليها.</Note>}
      {children}
    </PanelSection>
  );
}

/** What it is stands above what is known. */
const Known = (row: RowProps) => <Row className="zv-known" {...row} />;
