/*
 * Closes the app for its users and opens it again, with a message for them. The state shown comes
 * from the server's maintenance record, the message from what was typed over it, and each button
 * sends both the state and the message through actions.
 */
import { Play, Power, Wrench } from "lucide-react";
import { useState } from "react";
import { Pill } from "../../../ui/buttons";
import { Actions, TextArea } from "../../../ui/fields";
import { PanelSection } from "../../../ui/rows";
import { LiveMark, Said } from "../../kit/marks";
import type { ReleaseActions } from "./useReleaseActions";

export interface Maintenance {
  enabled: boolean;
  /**
   * Any value other than "pause" is shown as maintenance.
   */
  kind?: string;
  message?: string;
}

interface MaintenanceSwitchProps {
  maintenance: Maintenance | null;
  actions: ReleaseActions;
}

export function MaintenanceSwitch({ maintenance, actions }: MaintenanceSwitchProps) {
  // Undefined until something is typed. A message that was erased is "" and stays so, because ??
  // falls back on undefined and null alone.
  const [typed, setTyped] = useState<string>();
  // Without a record the app counts as running.
  const { enabled = false, kind = "maintenance" } = maintenance ?? {};
  const message = typed ?? maintenance?.message ?? "";
  const state = !enabled ? "التطبيق يعمل" : kind === "pause" ? "التطبيق متوقف مؤقتاً" : "وضع الصيانة مفعّل";
  // The message goes along with each change, also when the app is opened again.
  const set = (on: boolean, how: string) => void actions.setMaintenance(on, how, message);
  // Both closing buttons stay usable while the app is closed, so one can go from maintenance to a
  // pause, or send a new message, without opening it in between. Opening again passes on the kind
  // that was in force.
  return (
    <PanelSection title="الصيانة والإيقاف المؤقت" className="zv-zone">
      <Said icon={<LiveMark state={!enabled ? "on" : kind === "pause" ? "off" : "warn"} />}>
        {`الحالة: ${state}. يبقى الفريق قادراً على الدخول في الحالتين.`}
      </Said>
      <TextArea
        aria-label="الرسالة التي يراها المستخدمون"
        placeholder="الرسالة التي يراها المستخدمون"
        dir="auto"
        rows={2}
        maxLength={300}
        value={message}
        onChange={({ target }) => setTyped(target.value)}
      />
      {enabled && (
        <Pill kind="main" icon={<Play />} disabled={actions.busy} onClick={() => set(false, kind)}>
          إعادة التشغيل
        </Pill>
      )}
      <Actions>
        <Pill
          kind={enabled ? "quiet" : "main"}
          icon={<Wrench />}
          disabled={actions.busy}
          onClick={() => set(true, "maintenance")}
        >
          وضع الصيانة
        </Pill>
        <Pill kind="danger" icon={<Power />} disabled={actions.busy} onClick={() => set(true, "pause")}>
          إيقاف مؤقت
        </Pill>
      </Actions>
    </PanelSection>
  );
}
