/*
 * Changes the settings that the whole server state shares: the app's configuration, the
 * maintenance switch and the moment of the last restart. Each handler writes its setting first and
 * logs it afterwards.
 */
import type { RemoteAppConfig } from "../../../../src/core/records";
import { type Endpoints, refuse, type Sentence } from "../../call";
import { behind, log } from "../../staff";

/**
 * `typeof` gives "object" for null and arrays too, so both are ruled out separately.
 */
const isRecord = (value: unknown): value is Partial<RemoteAppConfig> =>
  typeof value === "object" && value !== null && !Array.isArray(value);

export const endpoints: Endpoints = behind("control", {
  "POST /admin appconfig": (call) => {
    const config = call.field("config");
    // The configuration is replaced whole, not merged: a key missing from the request is gone
    // afterwards. A refusal leaves the old one in place.
    call.desk.state.settings.app = isRecord(config) ? config : refuse(400, "هذه الإعدادات غير صالحة.", "bad-config");
    log(call, "appconfig");
  },
  "POST /admin maintenance": (call) => {
    const enabled = call.field("enabled") === true;
    const kind = call.text("kind") || "maintenance";
    call.desk.state.settings.maintenance = { enabled, kind, message: call.text("message") };
    log(call, "maintenance", enabled ? kind : "off");
  },
  "POST /admin restart": (call) => {
    // Stores the moment, not a flag, so each restart leaves a new value.
    call.desk.state.settings.restart = call.desk.now();
    log(call, "appconfig", "restart");
  },
});

export const sentences: Sentence[] = [
  ["هذه الإعدادات غير صالحة.", "These settings aren't valid.", "Bu ayarlar geçerli değil."],
];
