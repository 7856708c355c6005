import { Package } from "lucide-react";
import { useState } from "react";
import type { AccountRole } from "../../../core/records";
import type { AdminRelease, AdminReleaseNotice } from "../../../state/fresh/overview";
import { Pill } from "../../../ui/buttons";
import { TextArea } from "../../../ui/fields";
import { FlatGroup, Note, PanelSection, Row } from "../../../ui/rows";
import { type HistoryDeed, historyDeed, historyFacts } from "./release";
import type { ReleaseActions } from "./useReleaseActions";

/** How many builds can be written to at a time. */
const WRITTEN_TO = 3;

interface ReleaseHistoryProps {
  history: readonly AdminRelease[];
  notices: readonly AdminReleaseNotice[];
  userRole: AccountRole | undefined;
  actions: ReleaseActions;
  /** Stops the present release in favour of this one. */
  onGoBack(target: AdminRelease): void;
}

export function ReleaseHistory({ history, notices, userRole, actions, onGoBack }: ReleaseHistoryProps) {
  const withdrawn = history.filter(({ state }) => state !== "published").slice(0, WRITTEN_TO);
  const deeds: Record<HistoryDeed, { label: string; danger?: boolean; run(release: AdminRelease): unknown }> = {
    verify: { label: "تحقق من الملف", run: actions.verifyRelease },
    goBack: { label: "إيقاف الحالي والرجوع إليه", danger: true, run: onGoBack },
    restore: { label: "اعتماد هذا الإصدار", run: actions.restoreRelease },
  };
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
              hint={historyFacts(release)}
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
            <Note>{noticeText(notice)}</Note>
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

function noticeText({ version = "", builds, reason, reached = 0 }: AdminReleaseNotice): string {
  const facts = ["إشعار نشط", `الإصدار ${version}`, `البناء ${builds.join("، ")}`, reason];
  if (reached > 0) facts.push(`${reached} هاتفاً بلغ المثبّت لهذا الإصدار`);
  return facts.join(" · ");
}

function NoticeForm({ release, actions }: { release: AdminRelease; actions: ReleaseActions }) {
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
