/*
 * Stores the maintenance switch with its kind and message, and logs the kind, or "off" when it
 * ends.
 */
import type { Endpoints } from "../../call";
import { behind, log } from "../../staff";

export const endpoints: Endpoints = behind("control", {
  "POST /admin maintenance": (call) => {
    const enabled = call.field("enabled") === true;
    const kind = call.text("kind") || "maintenance";
    call.desk.state.settings.maintenance = { enabled, kind, message: call.text("message") };
    log(call, "maintenance", enabled ? kind : "off");
  },
});
