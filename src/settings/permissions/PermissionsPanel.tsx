/*
 * Lists the device permissions with their state and a button to ask for each that isn't granted,
 * and below them the switch for the app's own alerts. Every request goes through `attempt`, which
 * turns a failure into the error note, and the states are then read again from the platform. In a
 * browser, only notifications are asked for from here; the other kinds show a help note, since the
 * browser asks when the feature is used.
 */
import { BellRing, ListChecks, Settings } from "lucide-react";
import { useCallback, useEffect, useState } from "react";
import { errorText } from "../../core/errors/text";
import { ZorvaRuntime } from "../../core/native/runtime";
import { isNativeShell } from "../../core/native/shell";
import { Pill } from "../../ui/buttons";
import { Group, Note, Row } from "../../ui/rows";
import { ensurePermission } from "./permissions";
import { platformState } from "./platform";
import { PERMISSION_ICONS, PERMISSION_STATE_LABELS, type PermissionKind } from "./texts";

/**
 * Sets the order of the rows and also which states are read.
 */
const KINDS: readonly { kind: PermissionKind; title: string }[] = [
  { kind: "microphone", title: "الميكروفون" },
  { kind: "camera", title: "الكاميرا" },
  { kind: "notifications", title: "إشعارات الجهاز" },
  { kind: "location", title: "الموقع" },
];

interface PermissionsPanelProps {
  /** the in-app alerts, which are the app's own and no permission */
  enabled: boolean;
  /**
   * Gets the wanted new value. The panel keeps no copy, so the switch moves when the parent passes
   * the changed `enabled`.
   */
  onChange(on: boolean): void;
  onDetails(): void;
}

export function PermissionsPanel({ enabled, onChange, onDetails }: PermissionsPanelProps) {
  const { states, read } = usePermissionStates();
  const [error, setError] = useState("");
  const [showsBrowserHelp, setShowsBrowserHelp] = useState(false);
  const [isBusy, setIsBusy] = useState(false);
  const inApp = isNativeShell();

  // Catches whatever the action throws, so callers can go on with their cleanup after it. An
  // earlier error is cleared first.
  const attempt = async (action: () => Promise<unknown>, failure: string) => {
    setError("");
    try {
      await action();
    } catch (problem) {
      setError(errorText(problem, failure));
    }
  };

  const allow = async (kind: PermissionKind) => {
    // True for the camera in a browser, for example: the help note opens and nothing is asked. For
    // notifications, or inside the app, the note is closed and the permission is asked for.
    const browserAsks = !inApp && kind !== "notifications";
    setShowsBrowserHelp(browserAsks);
    await attempt(async () => {
      if (!browserAsks) await ensurePermission(kind);
    }, "تعذر طلب الإذن.");
    // Read after a failure too, because a refusal may have changed the state.
    await read();
  };

  const switchAlerts = async () => {
    setIsBusy(true);
    await attempt(async () => {
      // Only switching on needs the device permission. If asking throws, `onChange` is skipped and
      // the alerts stay off.
      if (!enabled) await ensurePermission("notifications");
      onChange(!enabled);
      await read();
    }, "تعذر تغيير التنبيهات.");
    // Reached after a failure as well, since `attempt` doesn't throw; otherwise the switch and the
    // buttons would stay disabled.
    setIsBusy(false);
  };

  return (
    <>
      <Group
        title="الأذونات"
        hint={
          inApp
            ? "المايك للمكالمات والرسائل الصوتية، والكاميرا لما تشغّلها بنفسك، والموقع لما تختار مشاركته. فيك تغيّر الأذونات من إعدادات أندرويد."
            : "ما منفتح المايك أو الكاميرا أو الموقع من صفحة الأذونات. المتصفح يطلب الإذن لما تستخدم الميزة فعلاً."
        }
      >
        {KINDS.map(({ kind, title }) => {
          const Icon = PERMISSION_ICONS[kind];
          // Before the first reading has come there is no state, and the row shows the label for
          // unknown.
          const state = states[kind] ?? "unknown";
          return (
            <Row
              key={kind}
              icon={<Icon />}
              title={title}
              hint={PERMISSION_STATE_LABELS[state] ?? PERMISSION_STATE_LABELS.unknown}
              trailing={
                state !== "granted" && (
                  <Pill mini disabled={isBusy} onClick={() => allow(kind)}>
                    {inApp || kind === "notifications" ? "السماح" : "طريقة السماح"}
                  </Pill>
                )
              }
            />
          );
        })}
      </Group>
      {showsBrowserHelp && (
        <Note>
          جرّب الميزة أولاً. إذا كنت رافض الإذن من قبل، افتح إعدادات الموقع بجانب العنوان في المتصفح وغيّره من هناك.
        </Note>
      )}
      <Group
        title="التنبيهات"
        hint="التنبيهات الحالية تعمل أثناء تشغيل التطبيق. إعداد إذن الجهاز مستقل عن هذا المفتاح."
      >
        <Row
          icon={<BellRing />}
          title="تنبيهات زورفا"
          checked={enabled}
          disabled={isBusy}
          onClick={() => void switchAlerts()}
        />
      </Group>
      <Group>
        {inApp && (
          <Row
            icon={<Settings />}
            title="إعدادات أندرويد"
            onClick={() => void attempt(() => ZorvaRuntime.openSettings(), "تعذر فتح الإعدادات.")}
          />
        )}
        <Row icon={<ListChecks />} title="تفاصيل الصلاحيات" onClick={onDetails} />
      </Group>
      {error && <Note tone="error">{error}</Note>}
    </>
  );
}

/** Read anew whenever the person comes back, perhaps from the phone's settings. */
function usePermissionStates() {
  const [states, setStates] = useState<Partial<Record<PermissionKind, string>>>({});
  // Kept the same between renders, so the effect below reads once and adds its listener once
  // instead of after every render.
  const read = useCallback(async () => {
    // The kinds are asked side by side and set in one go, so the rows change together.
    const read = await Promise.all(KINDS.map(async ({ kind }) => [kind, await platformState(kind)] as const));
    setStates(Object.fromEntries(read));
  }, []);
  useEffect(() => {
    void read();
    window.addEventListener("focus", read);
    return () => window.removeEventListener("focus", read);
  }, [read]);
  return { states, read };
}
