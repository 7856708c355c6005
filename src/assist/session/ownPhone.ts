/*
 * Asks the phone's plugin for its state and its apps, opens settings pages, and passes the
 * plugin's events on to whoever shares the phone. Results reach the screen through `show`. The
 * plugin may be undefined, and then there are fallback values and nothing to listen to.
 */
import { type Undo, undoAll } from "../../core/events";
import { undoListener } from "../../core/native/undoListener";
import { keepIfSame } from "../../core/store";
import type { Owner } from "./owner";
import type { AssistPlugin } from "./plugin";
import type { AssistActions, AssistDevice, AssistView } from "./view";

interface OwnPhoneOptions {
  plugin: AssistPlugin | undefined;
  view(): AssistView;
  show(part: Partial<AssistView>): void;
  /** who shares this phone now */
  owner(): Owner | undefined;
}

type Settings = Pick<AssistActions, "refreshDevice" | "loadApps" | "openAccessibility" | "openAppInfo">;

/** What this phone can do for its owner, and what its service says. In a browser there is none. */
export function createOwnPhone({ plugin, view, show, owner }: OwnPhoneOptions): Settings & { listen(): Undo } {
  async function refreshDevice(): Promise<AssistDevice> {
    const status = await Promise.resolve(plugin?.status()).catch(ignore);
    // An `sdk` of 0 marks that the phone gave no answer. The owner's `serviceChanged` ends a
    // session for lack of accessibility only when `sdk` is above 0, so a failed query doesn't end
    // it.
    const found = status ?? { sharing: view().sharing, accessibility: false, sdk: 0 };
    const { sharing, accessibility, sdk } = found;
    const device = keepIfSame(view().device, { sharing, accessibility, sdk });
    if (device !== view().device) show({ device });
    return device;
  }

  async function open(settings: Promise<unknown> | undefined, problem: string): Promise<void> {
    await settings?.catch(() => show({ busy: false, error: problem }));
  }

  return {
    refreshDevice,
    async loadApps() {
      const found = await Promise.resolve(plugin?.apps()).catch(ignore);
      // A failed query shows as an empty list. The copy keeps the sorting away from the plugin's
      // own array.
      show({ apps: [...(found?.apps ?? [])].sort((one, other) => one.label.localeCompare(other.label)) });
    },
    openAccessibility: () => open(plugin?.openAccessibility(), "تعذر فتح إعدادات إمكانية الوصول."),
    openAppInfo: () => open(plugin?.openAppInfo(), "تعذر فتح صفحة معلومات التطبيق."),

    listen() {
      if (!plugin) return () => {};
      // `owner()` is asked at each event, so an owner that comes later is reached without
      // listening anew. On "service" the phone is queried here only when there is no owner, as
      // `serviceChanged` does it itself.
      const listeners = [
        plugin.addListener("control", ({ on }) => owner()?.controlChanged(on)),
        plugin.addListener("ended", ({ reason }) => owner()?.serviceEnded(reason)),
        plugin.addListener("gate", ({ paused }) => owner()?.gateChanged(paused)),
        plugin.addListener("service", () => void (owner()?.serviceChanged() ?? refreshDevice())),
      ];
      return undoAll(listeners.map(undoListener));
    },
  };
}

/** The phone doesn't say. */
function ignore(): undefined {}
