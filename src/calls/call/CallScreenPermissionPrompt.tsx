import { Smartphone } from "lucide-react";
import { useEffect, useState } from "react";
import { device } from "../../core/app";
import { ZorvaRuntime } from "../../core/native/runtime";
import { isNativeShell } from "../../core/native/shell";
import { useStore } from "../../core/store";
import { asksResidence } from "../../people/profile/residence";
import { platformState, requestNotificationPermission } from "../../settings/permissions/platform";
import { sheets } from "../../state/place/sheets";
import { Pill } from "../../ui/buttons";
import { Dialog } from "../../ui/Dialog";
import { Actions } from "../../ui/fields";
import { Note } from "../../ui/rows";
import { calls } from "../app";
import "./CallScreenPermissionPrompt.css";

const ASKED_KEY = "zorva2.callscreen.asked";
const DAY_MS = 86_400_000;
const REST_MS = 3 * DAY_MS;

/** Invites the person, now and then, to let a call fill the locked screen. */
export function CallScreenPermissionPrompt() {
  const [isShown, show] = useState(false);
  const isCalled = useStore(calls, ({ state }) => state.step !== "idle");
  // One question after the other.
  const explainsPermissions = useStore(sheets, ({ permissions }) => permissions);
  const isAsked = useStore(asksResidence) || explainsPermissions;

  useEffect(() => {
    if (!isNativeShell() || isAsked) return;
    let isHere = true;
    const check = async () => {
      await askForNotifications();
      const { fullScreen } = await ZorvaRuntime.callScreenStatus();
      if (isHere && (fullScreen || hasRested())) show(!fullScreen);
    };
    const checkQuietly = () =>
      void check().catch(() => {
        // Nothing changes until the phone can tell.
      });
    checkQuietly();
    const stop = device.page.onVisibility((isVisible) => isVisible && checkQuietly());
    return () => {
      isHere = false;
      stop();
    };
  }, [isAsked]);

  function close(): void {
    try {
      device.storage.setItem(ASKED_KEY, String(device.clock.now()));
    } catch {
      // It asks again a little earlier.
    }
    show(false);
  }

  if (!isShown || isCalled || isAsked) return null;
  return (
    <Dialog title="ظهور المكالمة على الشاشة" onClose={close} className="cl2-prompt" fromAfar>
      <span className="id-mark" aria-hidden="true">
        <Smartphone />
      </span>
      <Note>
        لكي ترى المكالمة الواردة كاملة على الشاشة، حتى وزورفا مغلق والهاتف مقفل، فعّل «الإشعارات بملء الشاشة» لزورفا في
        الصفحة التي ستُفتح.
      </Note>
      <Actions>
        <Pill
          kind="main"
          onClick={() => {
            close();
            ZorvaRuntime.openCallScreenSettings().catch(() => {
              // The person finds the page in the phone's settings.
            });
          }}
        >
          السماح الآن
        </Pill>
        <Pill onClick={close}>لاحقاً</Pill>
      </Actions>
    </Dialog>
  );
}

/** The phone's own question, while it still has one. */
async function askForNotifications(): Promise<void> {
  const state = await platformState("notifications");
  if (!state.startsWith("prompt")) return;
  await requestNotificationPermission().catch(() => {
    // Who says no has said it.
  });
}

function hasRested(): boolean {
  let asked = 0;
  try {
    asked = Number(device.storage.getItem(ASKED_KEY));
  } catch {
    // It was never asked, as far as one can tell.
  }
  return device.clock.now() - asked > REST_MS;
}
