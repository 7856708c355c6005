/*
 * Serves the security settings of an account: two-step codes, signed-in devices, the log of events
 * and two privacy switches. The two-step state lives in its own record per account, while devices,
 * log and switches are fields of the account itself. Each two-step action after setup first passes
 * checkCode, which either returns or refuses, so what follows it runs only with a valid code.
 */
import { type Call, type Endpoints, refuse, type Sentence } from "../call";
import { type Account, records } from "../state";

/** Each recovery code works once in place of the authenticator app. */
const twoStep = records<Account, { enabled: boolean; recoveryCodes: string[] }>(() => ({
  enabled: false,
  recoveryCodes: [],
}));

/** What the authenticator app always shows here. */
const APP_CODE = "123456";
/**
 * Ten minutes.
 */
const CONFIRMED_MS = 600_000;
const RECOVERY_CODES = ["k7m2-q9xd", "p4tr-8wzn", "h3vb-6ycs", "n5gj-2fle", "r8dk-4umq", "w2xa-7hpt"];

/**
 * Codes compare without regard to case or dashes: "AB-12" and "ab12" are the same.
 */
const plain = (code: string) => code.toLowerCase().replaceAll("-", "");

function checkCode(call: Call): void {
  const { me, text } = call;
  // A code from the app is accepted first and uses up no recovery code.
  if (text("code") === APP_CODE) return;
  const code = plain(text("code"));
  const secrets = twoStep(me);
  if (!secrets.recoveryCodes.some((one) => plain(one) === code)) {
    // The log entry has to come before refuse, which throws.
    log(call, "2fa-failed");
    refuse(403, "رمز التحقق غير صحيح.", "bad-code");
  }
  // The filter builds a new array. Accounts share the RECOVERY_CODES array, so removing the code
  // in place would take it from all of them. After the first use, five of six are left.
  secrets.recoveryCodes = secrets.recoveryCodes.filter((one) => plain(one) !== code);
  log(call, "recovery-code-used");
}

function renewRecoveryCodes({ me }: Call): { recoveryCodes: string[] } {
  twoStep(me).recoveryCodes = RECOVERY_CODES;
  return { recoveryCodes: RECOVERY_CODES };
}

/**
 * Newest first, so the events go out in that order without sorting.
 */
const log = ({ desk, me }: Call, kind: string) => me.securityLog.unshift({ kind, at: desk.now() });
const isOwnDevice = ({ headers }: Call, id: string) => headers["x-zorva-device"] === id;

export const endpoints: Endpoints = {
  "GET /account-security": (call) => ({
    twoStep: { enabled: twoStep(call.me).enabled, recoveryLeft: twoStep(call.me).recoveryCodes.length },
    requiredForAdmins: true,
    sessions: call.me.devices.map(({ id, label, seenAt, revokedAt }) => {
      // A revokedAt of 0 means the device was never revoked.
      return { id, label, seenAt, revoked: revokedAt > 0, current: isOwnDevice(call, id) };
    }),
    events: call.me.securityLog,
  }),

  "POST /account-security 2fa-setup": ({ me }) => ({
    secret: "JBFHX9CSUMMI2IFV",
    uri: `otpauth://totp/ZORVA:${encodeURIComponent(me.email)}?secret=JBSWY3DPEHPK3PXP&issuer=ZORVA`,
  }),
  "POST /account-security 2fa-enable": (call) => {
    checkCode(call);
    twoStep(call.me).enabled = true;
    log(call, "2fa-enabled");
    return renewRecoveryCodes(call);
  },
  "POST /account-security 2fa-disable": (call) => {
    checkCode(call);
    // The codes go as well, so recoveryLeft falls to 0 and none of them works any more.
    Object.assign(twoStep(call.me), { enabled: false, recoveryCodes: [] });
    log(call, "2fa-disabled");
  },
  "POST /account-security recovery-regenerate": (call) => {
    checkCode(call);
    log(call, "recovery-regenerated");
    return renewRecoveryCodes(call);
  },
  "POST /account-security 2fa-verify": (call) => {
    checkCode(call);
    // Counts from now, so each new check starts the ten minutes again.
    call.me.verifiedUntil = call.desk.now() + CONFIRMED_MS;
    log(call, "step-up");
  },
  "POST /account-security revoke-session": (call) => {
    // A revoked device stays in the list with its time; only "forget" takes it out.
    for (const device of call.me.devices) if (device.id === call.text("id")) device.revokedAt = call.desk.now();
    log(call, "session-revoked");
  },
  "POST /account-security revoke-others": (call) => {
    // The device that asks is known by its request header and is spared.
    for (const device of call.me.devices) if (!isOwnDevice(call, device.id)) device.revokedAt = call.desk.now();
    log(call, "sessions-revoked-others");
  },

  "GET /security": (call) => ({
    hidePresence: call.me.hidePresence,
    hideReadReceipts: call.me.hideReadReceipts,
    devices: call.me.devices.map(({ id, label, seenAt }) => ({ id, label, seenAt, current: isOwnDevice(call, id) })),
  }),
  "POST /security hide-presence": ({ me, field }) => {
    // Only an explicit true hides; anything else shows the presence again.
    me.hidePresence = field("hide") === true;
  },
  "POST /security hide-read": ({ me, field }) => {
    me.hideReadReceipts = field("hide") === true;
  },
  "POST /security forget": ({ me, text }) => {
    me.devices = me.devices.filter(({ id }) => id !== text("id"));
  },
};

export const sentences: Sentence[] = [["رمز التحقق غير صحيح.", "Wrong code.", "Kod yanlış."]];
