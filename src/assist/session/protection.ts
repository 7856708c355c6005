import type { AssistPlugin } from "./plugin";
import type { AssistSessionRecord } from "./record";

type Protected = Pick<AssistSessionRecord, "scope" | "appPackage" | "perms">;

export type Protection = ReturnType<typeof createProtection>;

/** What the phone's service does for a session: it hides what the helper must not see, and carries out touches. */
export function createProtection(plugin: AssistPlugin | undefined) {
  /** After a new start of the page the service may still be at work for a session of the old one. */
  let state: "unknown" | "off" | "arming" | "on" = plugin ? "unknown" : "off";
  let attempt = 0;

  function release(): void {
    attempt++;
    if (state === "off" || !plugin) return;
    state = "off";
    forbidAll(plugin);
    plugin.end().catch(ignore);
  }

  const isOff = () => state === "off";

  return {
    isOn: () => state === "on",
    /** Nothing may be seen before it is done. Without the service there is nothing to arm. */
    async arm({ scope = "device", appPackage = "", perms }: Protected): Promise<void> {
      if (!plugin || state === "on") return;
      const mine = ++attempt;
      state = "arming";
      const isWanted = () => mine === attempt;
      try {
        await plugin.begin({ scope, pkg: scope === "app" ? appPackage : "", control: perms?.control === true });
      } catch (error) {
        if (isWanted()) release();
        throw new Error("تعذر تجهيز حماية الجهاز لهذه الجلسة.", { cause: error });
      }
      if (isWanted()) state = "on";
      // It was released before it had begun.
      else if (isOff()) plugin.end().catch(ignore);
    },
    release,
    /** The service has ended it by itself. */
    isReleased(): void {
      attempt++;
      state = "off";
      // What was just being allowed may have reached it after its end.
      forbidAll(plugin);
    },
  };
}

/** The helper may neither touch nor type any more. */
export function forbidAll(plugin: AssistPlugin | undefined): void {
  plugin?.setControl({ on: false }).catch(ignore);
  plugin?.setHelperTypes({ on: false }).catch(ignore);
}

/** What the phone doesn't do now ends with its service at the latest. */
function ignore() {}
