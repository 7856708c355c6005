/*
 * Draws the admin's list of releases and, beneath it, the means to write to people on older
 * builds. historyDeed picks at most one button for a row; a small table turns its answer into a
 * label and a handler. Presses go to the shared actions object, except going back, which is handed
 * to the parent through onGoBack. While actions.busy is set, the buttons here are disabled, so a
 * second deed can't be started from this section.
 */
import { Package } from "lucide-react";
import { useState } from "react";
import type { AccountRole } from "../../../core/records";
import { formatDate } from "../../../settings/language/format";
import type { AdminRelease, AdminReleaseNotice } from "../../../state/fresh/overview";
import { Pill } from "../../../ui/buttons";
import { TextArea } from "../../../ui/fields";
import { noI18n } from "../../../ui/noI18n";
import { FlatGroup, Note, PanelSection, Row } from "../../../ui/rows";
import { Facts } from "../../kit/marks";
import { policyLabel } from "./policy";
import { type HistoryDeed, historyDeed, RELEASE_STATE_LABELS } from "./release";
import type { ReleaseActions } from "./useReleaseActions";

/** How many builds can be written to at a time. */
const WRITTEN_TO = 3;

interface ReleaseHistoryProps {
  history: readonly AdminRelease[];
  notices: readonly AdminReleaseNotice[];
  /**
   * An undefined role counts as not being the owner in historyDeed, so going back is not offered
   * then.
   */
  userRole: AccountRole | undefined;
  actions: ReleaseActions;
  /** Stops the present release in favour of this one. */
  onGoBack(target: AdminRelease): void;
}

export function ReleaseHistory({ history, notices, userRole, actions, onGoBack }: ReleaseHistoryProps) {
  // Goes by state, so stopped and archived releases both count. The first three in the order of
  // history get a form, which makes the caller's order matter: with 7 published, then 6 stopped
  // and 5, 4 and 3 archived, the forms are for 6, 5 and 4.
  const withdrawn = history.filter(({ state }) => state !== "published").slice(0, WRITTEN_TO);
  // Keyed by HistoryDeed, so a new deed won't compile until it has a label and a handler here. The
  // handlers return different things, hence unknown; the click drops the result.
  const deeds: Record<HistoryDeed, { label: string; danger?: boolean; run(release: AdminRelease): unknown }> = {
    verify: { label: "تحقق من الملف", run: actions.verifyRelease },
    goBack: { label: "إيقاف الحالي والرجوع إليه", danger: true, run: onGoBack },
    restore: { label: "اعتماد هذا الإصدار", run: actions.restoreRelease },
  };
  // Needs the whole history, because what a release may do depends on the builds around it.
  // Undefined leaves the row without a button.
  const deedOf = (release: AdminRelease) => {
    const name = historyDeed(release, history, userRole);
    if (!name) return undefined;
    const { label, danger, run } = deeds[name];
    return (
      <Pill mini kind={danger ? "danger" : "quiet"} disabled={actions.busy} onClick={() => void run(release)}>
        {label}
      </Pill>
    );
  };
  return (
    <PanelSection title="سجل الإصدارات">
      {history.length === 0 ? (
        <Note>لا توجد إصدارات سابقة.</Note>
      ) : (
        <FlatGroup>
          {history.map((release) => (
            <Row
              key={release.id}
              className="zv-build"
              icon={<Package />}
              title={release.version}
              titleDir="ltr"
              hint={<HistoryFacts release={release} />}
              trailing={deedOf(release)}
            />
          ))}
        </FlatGroup>
      )}
      {withdrawn.map((release) => (
        <NoticeForm key={release.id} release={release} actions={actions} />
      ))}
      {notices
        .filter(({ active }) => active)
        .map((notice) => (
          <div key={notice.id} className="zv-beside">
            <Note>
              <NoticeFacts notice={notice} />
            </Note>
            <Pill mini disabled={actions.busy} onClick={() => void actions.endNotice(notice)}>
              إنهاء
            </Pill>
          </div>
        ))}
      <Note>
        الاسترجاع الآمن يحتاج بناء الكود المستقر برقم أعلى وتوقيع رسمي واختبار توافق البيانات. لا تحذف التطبيق بغرض
        الرجوع قبل حفظ بياناتك.
      </Note>
    </PanelSection>
  );
}

const DAY: Intl.DateTimeFormatOptions = { day: "numeric", month: "long", year: "numeric" };

/**
 * Text typed by a person may run in either direction; bdi keeps it from reordering the Arabic
 * around it. Missing text is passed on as it is, without an empty element around it.
 */
const ownWords = (text: string | undefined) => text && <bdi {...noI18n(true)}>{text}</bdi>;

function HistoryFacts({ release }: { release: AdminRelease }) {
  // The active flag wins over the state label, and a state without a label reads as an earlier
  // release. Only the number 1 counts as verified. Rollback and policy are told for the active
  // release alone. A missing or zero published_at yields false instead of a date in 1970.
  const { active, state, verified, stop_reason, rollback, published_at } = release;
  return (
    <Facts
      of={[
        active ? "المنشور الآن" : (RELEASE_STATE_LABELS[state] ?? "سابق"),
        verified === 1 ? "موثّق" : "غير موثّق",
        ownWords(stop_reason),
        active && rollback && "استرجاع",
        active && policyLabel(release),
        Boolean(published_at) && formatDate(published_at ?? 0, DAY),
      ]}
    />
  );
}

/**
 * A missing reach counts as 0, which leaves out the line about phones instead of showing a zero.
 */
function NoticeFacts({ notice: { version = "", builds, reason, reached = 0 } }: { notice: AdminReleaseNotice }) {
  return (
    <Facts
      of={[
        "إشعار نشط",
        `الإصدار ${version}`,
        `البناء ${builds.join("، ")}`,
        ownWords(reason),
        reached > 0 && `${reached} هاتفاً بلغ المثبّت لهذا الإصدار`,
      ]}
    />
  );
}

function NoticeForm({ release, actions }: { release: AdminRelease; actions: ReleaseActions }) {
  // Each form holds its own text, and the parent keys forms by release id, so words meant for one
  // build don't slip to another when the list changes. Clearing is left to the callback given to
  // sendReleaseNotice; a reason refused as too short therefore stays in the field.
  const [reason, setReason] = useState("");
  return (
    <>
      <TextArea
        label={<span data-tpl="">{`إشعار لمن على البناء ${release.version_code} فقط`}</span>}
        dir="auto"
        rows={2}
        maxLength={500}
        placeholder="سبب الاسترجاع وما الذي يفعله المستخدم"
        value={reason}
        onChange={({ target }) => setReason(target.value)}
      />
      <Pill
        disabled={actions.busy}
        onClick={() => void actions.sendReleaseNotice(release, reason, () => setReason(""))}
      >
        إرسال للمتأثرين فقط
      </Pill>
    </>
  );
}
