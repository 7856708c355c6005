/*
 * Draws the staff's page for trying features: who gets each kind of call, the modes of the app's
 * sections, whether a relay is configured, and buttons that call a friend. The parent hands in
 * features and friends, and its `onRefresh` is shared by both parts that save. The rollout part
 * also awaits it before it saves, then reads the features from the `fresh` store, so `onRefresh`
 * must have put them there by the time it resolves.
 */
import { FlaskConical, Phone } from "lucide-react";
import { api } from "../../core/app";
import { startVoiceCall } from "../../core/media";
import type { AccountFeatures, CallMode, Person } from "../../core/records";
import { fresh } from "../../state/app";
import { PageHeader } from "../../ui/bars";
import { Pill } from "../../ui/buttons";
import { Group, Note, PanelSection, Row, Section } from "../../ui/rows";
import { LiveMark, Said } from "../kit/marks";
import { ChoiceRow } from "./ChoiceRow";
import { SectionModesEditor } from "./SectionModesEditor";
import { useSaving } from "./useSaving";
import "../kit/desk.css";

/**
 * `rollout` may be missing from the features, so that case is taken off before its values are
 * looked up by the kind of call.
 */
type Reach = NonNullable<AccountFeatures["rollout"]>[CallMode];

const CALLS: readonly (readonly [mode: CallMode, label: string])[] = [
  ["audio", "المكالمات الصوتية"],
  ["video", "مكالمات الفيديو"],
];
/**
 * The ids are what is sent to the server; the Arabic names are also written in dictionary.ts and
 * have to stay the same in both.
 */
const REACHES: readonly (readonly [reach: Reach, label: string])[] = [
  ["off", "متوقفة"],
  ["admins", "الإدارة فقط — تجربة"],
  ["all", "جميع المستخدمين"],
];

interface AdminLabProps {
  features: AccountFeatures;
  friends: Person[];
  /** loads the features anew */
  onRefresh(): Promise<void>;
}

/** Where two of the staff try what the others don't have yet. */
export function AdminLab({ features, friends, onRefresh }: AdminLabProps) {
  return (
    <div className="zv-page zv-desk">
      <PageHeader
        title="مختبر الإدارة"
        subtitle="اختبر الميزة بحسابين إداريين قبل إتاحتها للمستخدمين."
        end={<FlaskConical className="zv-lab-mark" aria-hidden="true" />}
      />
      <Rollout rollout={features.rollout} onRefresh={onRefresh} />
      <SectionModesEditor onChange={onRefresh} />
      <PanelSection title="جاهزية الاتصال">
        <Said icon={<LiveMark state={features.relayConfigured ? "on" : "off"} />}>
          {features.relayConfigured
            ? "إعداد خادم الترحيل موجود. اختبر هاتفين على شبكتين مختلفتين للتأكد من الاتصال."
            : "خادم الترحيل غير مجهز بعد؛ الاتصال على الشبكات المقيدة غير جاهز."}
        </Said>
        <Note>أبقِ التطبيق مفتوحاً على الجهازين. أثناء الصيانة يجب أن يكون حساب الصديق إدارياً أيضاً.</Note>
      </PanelSection>
      <TestCalls features={features} friends={friends} />
    </div>
  );
}

/**
 * A kind of call without a reach counts as "off". With no rollout at all this gives audio "off"
 * and video "off", so a save names both kinds in any case.
 */
const reachesOf = (rollout: AccountFeatures["rollout"]) => ({
  audio: rollout?.audio ?? "off",
  video: rollout?.video ?? "off",
});

/**
 * The lists show the reaches from the props, not the choice just made. A refused save therefore
 * leaves the old value standing, and a successful one shows once the parent hands down new
 * features.
 */
function Rollout({ rollout, onRefresh }: { rollout: AccountFeatures["rollout"]; onRefresh(): Promise<void> }) {
  const { save, busy, outcome } = useSaving(onRefresh);
  const reaches = reachesOf(rollout);
  const change = (mode: CallMode, reach: Reach) =>
    void save({
      async run() {
        // Both are saved at once: what a colleague has just changed would be undone.
        await onRefresh();
        // The `rollout` prop is still the one from the render in which the choice was made, so the
        // refreshed store is read instead. If the page shows audio "all" and a colleague has since
        // set "admins", choosing video "admins" sends "admins" for both. `[mode]` comes last so
        // that the choice wins over the stored value. When the refresh fails, nothing is sent.
        const now = reachesOf(fresh.get().features.rollout);
        await api("/admin", { action: "rollout", features: { ...now, [mode]: reach } });
      },
      failure: "تعذر حفظ التجربة.",
    });
  // `busy` locks both rows, since each save carries both reaches. The outcome is drawn inside this
  // section, below the lists.
  return (
    <Section
      title="نشر الميزات من الخادم"
      hint="هذه الخيارات تفعّل الميزات الموجودة في نسختك. التغييرات التي تحتاج شيفرة أو صلاحيات جديدة تحتاج تحديث التطبيق أولاً."
    >
      <Group>
        {CALLS.map(([mode, label]) => (
          <ChoiceRow
            key={mode}
            title={label}
            label={`إتاحة ${label}`}
            value={reaches[mode]}
            options={REACHES}
            disabled={busy}
            onChange={(reach) => change(mode, reach)}
          />
        ))}
      </Group>
      {outcome}
    </Section>
  );
}

/**
 * The buttons follow the `audio` and `video` flags of the features, not the reaches chosen above.
 * With both flags off, friends are still listed, but without a button.
 */
function TestCalls({ features, friends }: Pick<AdminLabProps, "features" | "friends">) {
  if (friends.length === 0)
    return (
      <PanelSection title="ابدأ مكالمة تجريبية">
        <Note>أضف حساب التجربة الآخر من «أصدقائي» واقبل الطلب أولاً.</Note>
      </PanelSection>
    );
  return (
    <Group title="ابدأ مكالمة تجريبية" className="zv-test-calls">
      {friends.map((friend) => (
        <Row
          key={friend.id}
          icon={<Phone />}
          title={friend.name}
          titleDir="auto"
          noI18n="title"
          trailing={
            <>
              {features.audio && (
                <Pill mini onClick={() => startVoiceCall(friend, "audio")}>
                  صوت
                </Pill>
              )}
              {features.video && (
                <Pill kind="main" mini onClick={() => startVoiceCall(friend, "video")}>
                  فيديو
                </Pill>
              )}
            </>
          }
        />
      ))}
    </Group>
  );
}
