/*
 * Puts together the settings that protect the app and the account: lock, screenshots, visibility
 * and known devices. One call of `useSecurityInfo` fetches `/security` and feeds both the
 * visibility switches and the device list, so the two share one answer and one failure flag.
 * Changes to these go to the server first and reach the screen after it has accepted them.
 */
import { CameraOff, CheckCheck, EyeOff, Smartphone } from "lucide-react";
import { useCallback, useState } from "react";
import { api } from "../../core/app";
import { Pill } from "../../ui/buttons";
import { Group, Row } from "../../ui/rows";
import { useLoading } from "../../ui/useLoading";
import { timeAgo } from "../language/timeAgo";
import { screenshotBlockOn, setScreenshotBlock } from "../lock/secureScreen";
import { AccountSecurityPanel } from "../security/AccountSecurityPanel";
import { LockSettings } from "./LockSettings";
import type { SecurityInfo } from "./PrivacySettings";

export function SecuritySettings() {
  const [blocksScreenshots, setBlocksScreenshots] = useState(screenshotBlockOn);
  const security = useSecurityInfo();
  const switchScreenshots = () => {
    // Stored and shown values are set together, since `screenshotBlockOn` is read only when the
    // component mounts.
    setScreenshotBlock(!blocksScreenshots);
    setBlocksScreenshots(!blocksScreenshots);
  };
  return (
    <>
      <LockSettings />
      <Group title="حماية الشاشة">
        <Row
          icon={<CameraOff />}
          title="منع لقطات الشاشة"
          hint="يمنع تصوير الشاشة ويخفي معاينة زورفا في قائمة التطبيقات الأخيرة"
          checked={blocksScreenshots}
          onClick={switchScreenshots}
        />
      </Group>
      <Visibility {...security} />
      <AccountSecurityPanel />
      <Devices {...security} />
    </>
  );
}

/**
 * Derived from the hook, so the two sections below follow whatever it returns.
 */
type Security = ReturnType<typeof useSecurityInfo>;

function useSecurityInfo() {
  const [info, setInfo] = useState<SecurityInfo>();
  const [hasFailed, setHasFailed] = useState(false);
  // Turns a rejected task into `hasFailed`, so callers can start it with `void` and need no catch
  // of their own.
  const attempt = useCallback(async (task: () => Promise<unknown>) => {
    try {
      await task();
      setHasFailed(false);
    } catch {
      setHasFailed(true);
    }
  }, []);
  // `setInfo` runs only after the answer has arrived, so a failed reload keeps the earlier info.
  const load = useCallback(() => attempt(async () => setInfo(await api<SecurityInfo>("/security"))), [attempt]);
  useLoading(load, hasFailed);

  return {
    info,
    hasFailed,
    load,
    // `action` names the change for the server and `field` the same setting in `info`. The types
    // do not tie them together, so callers must pass a matching pair.
    hide(action: "hide-presence" | "hide-read", field: "hidePresence" | "hideReadReceipts") {
      // Sends the wanted state, not a toggle: with `hidePresence` true, `hide` is false.
      const hide = !info?.[field];
      void attempt(async () => {
        await api("/security", { action, hide });
        // Builds on the latest info, so a change to the other switch made during the request is
        // not lost.
        setInfo((now) => now && { ...now, [field]: hide });
      });
    },
    forget(id: string) {
      void attempt(async () => {
        await api("/security", { action: "forget", id });
        // Not reached when the request fails, so the device stays in the list.
        await load();
      });
    },
  };
}

/**
 * Until the info arrives both switches are off and disabled, because `hide` would otherwise work
 * from an unknown state.
 */
function Visibility({ info, hide }: Security) {
  return (
    <Group title="الظهور">
      <Row
        icon={<EyeOff />}
        title="إخفاء حالة الاتصال"
        hint="لن يرى أصدقاؤك أنك متصل الآن"
        checked={info?.hidePresence ?? false}
        disabled={!info}
        onClick={() => hide("hide-presence", "hidePresence")}
      />
      <Row
        icon={<CheckCheck />}
        title="إيقاف مؤشرات القراءة"
        hint="لن يعرف الآخرون أنك قرأت رسالتهم، ولن ترى أنت قراءتهم لرسائلك"
        checked={info?.hideReadReceipts ?? false}
        disabled={!info}
        onClick={() => hide("hide-read", "hideReadReceipts")}
      />
    </Group>
  );
}

function Devices({ info, hasFailed, load, forget }: Security) {
  // Still loading: show nothing. After a failure without info the group appears with a retry row,
  // and once there is info it lists the devices. The current device gets no remove button.
  if (!info && !hasFailed) return null;
  return (
    <Group title="أجهزتي" hint="إن رأيت جهازاً لا تعرفه، أزله وغيّر كلمة مرور حسابك في Google.">
      {!info && (
        <Row
          title="تعذر تحميل الأجهزة."
          trailing={
            <Pill mini onClick={() => void load()}>
              إعادة المحاولة
            </Pill>
          }
        />
      )}
      {info?.devices.map(({ id, label, current, seenAt }) => (
        <Row
          key={id}
          icon={<Smartphone />}
          title={label}
          noI18n="title"
          hint={current ? "هذا الجهاز" : `آخر استخدام ${timeAgo(seenAt)}`}
          trailing={
            !current && (
              <Pill mini onClick={() => forget(id)}>
                إزالة
              </Pill>
            )
          }
        />
      ))}
    </Group>
  );
}
