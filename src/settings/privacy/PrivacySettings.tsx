/*
 * Gathers what others can see of the person and who can reach them: the country flag, the call
 * policy, permissions, warnings and blocked accounts. The flag belongs to the parent, which saves
 * it through a promise, while the list of blocked accounts is loaded and changed here. The call
 * policy and the warnings load on their own, so a failure in one does not hold back the others.
 */
import { Flag, ShieldAlert } from "lucide-react";
import { type ReactNode, useCallback, useState } from "react";
import { api } from "../../core/app";
import type { KnownDevice, Person } from "../../core/records";
import { Pill } from "../../ui/buttons";
import { Group, Note, Row } from "../../ui/rows";
import { useLoading } from "../../ui/useLoading";
import { CallPolicySetting } from "./CallPolicySetting";
import { StrikesSection } from "./StrikesSection";

/** The answer of GET `/security`. */
export interface SecurityInfo {
  hidePresence: boolean;
  /** neither given nor seen */
  hideReadReceipts: boolean;
  devices: KnownDevice[];
}

type BlockedAccount = Pick<Person, "id" | "name" | "username">;

interface PrivacySettingsProps {
  showCountry: boolean;
  /**
   * Must reject when saving fails; that is the only sign of failure the switch reacts to.
   */
  onShowCountry(show: boolean): Promise<unknown>;
  onPermissions(): void;
  /** more rows about what others see */
  extra?: ReactNode;
  avatar(person: BlockedAccount): ReactNode;
}

export function PrivacySettings({ showCountry, onShowCountry, onPermissions, extra, avatar }: PrivacySettingsProps) {
  // "now" locks the switch while a save runs, "failed" shows the note, and undefined means
  // neither.
  const [saving, setSaving] = useState<"now" | "failed">();
  const [error, setError] = useState("");
  // Undefined until a first load succeeds, which keeps "not loaded" apart from an empty list; the
  // group stays hidden until then.
  const [blocked, setBlocked] = useState<BlockedAccount[]>();

  const loadBlocked = useCallback(async () => {
    try {
      const answer = await api<{ blocked?: BlockedAccount[] }>("/social", { action: "blocked-list" });
      setBlocked(answer.blocked ?? []);
      setError("");
    } catch {
      setError("تعذر تحميل قائمة المحظورين.");
    }
  }, []);
  // Reports a failure only while there is no list at all. If unblocking fails later, the list is
  // still there and the flag stays false.
  useLoading(loadBlocked, blocked === undefined && error !== "");

  const switchCountry = async () => {
    setSaving("now");
    // Both outcomes become a boolean, so a rejection does not escape. Nothing has to be rolled
    // back, because the switch shows the parent's `showCountry`.
    const isSaved = await onShowCountry(!showCountry).then(
      () => true,
      () => false,
    );
    setSaving(isSaved ? undefined : "failed");
  };
  const unblock = async (target: string) => {
    try {
      await api("/social", { action: "unblock", target });
      // Fetches the list again instead of dropping the row here. `loadBlocked` catches its own
      // errors, so a failed reload shows the loading text and not the one about unblocking.
      await loadBlocked();
    } catch {
      setError("تعذر إلغاء الحظر.");
    }
  };

  return (
    <>
      <Group title="الظهور">
        <Row
          icon={<Flag />}
          title="إظهار علم الدولة"
          hint="يظهر بجانب صورتك لدى الآخرين"
          checked={showCountry}
          disabled={saving === "now"}
          onClick={() => void switchCountry()}
        />
        {extra}
      </Group>
      {saving === "failed" && <Note tone="error">تعذر حفظ الخيار.</Note>}
      <CallPolicySetting />
      <Group>
        <Row
          icon={<ShieldAlert />}
          title="الأذونات"
          hint="الميكروفون والكاميرا والموقع والإشعارات"
          onClick={onPermissions}
        />
      </Group>
      <StrikesSection />
      {error && <Note tone="error">{error}</Note>}
      {blocked && (
        <Group
          title="الحسابات المحظورة"
          hint={blocked.length > 0 && "بعد إلغاء الحظر تعود محادثتكما حين تضيفان بعضكما من جديد."}
        >
          {blocked.length === 0 && <Row title="لا يوجد حسابات محظورة." />}
          {blocked.map((person) => (
            <Row
              key={person.id}
              lead={avatar(person)}
              title={person.name}
              noI18n="title"
              hint={person.username && `@${person.username}`}
              hintDir="ltr"
              trailing={
                <Pill mini onClick={() => void unblock(person.id)}>
                  إلغاء الحظر
                </Pill>
              }
            />
          ))}
        </Group>
      )}
    </>
  );
}
