import { type Call, type Endpoints, refuse } from "../call";

const CODE = "123456";
const CONFIRMED_MS = 600_000;
const RECOVERY_CODES = ["k7m2-q9xd", "p4tr-8wzn", "h3vb-6ycs", "n5gj-2fle", "r8dk-4umq", "w2xa-7hpt"];

/** The authenticator app and every recovery code agree on one code here. */
function checkCode({ desk, me, text }: Call): void {
  if (text("code") === CODE) return;
  me.securityLog.unshift({ kind: "2fa-failed", at: desk.now() });
  refuse(403, "رمز التحقق غير صحيح.", "bad-code");
}

const log = ({ desk, me }: Call, kind: string) => me.securityLog.unshift({ kind, at: desk.now() });
const isOwnDevice = ({ headers }: Call, id: string) => headers["x-zorva-device"] === id;

export const endpoints: Endpoints = {
  "GET /account-security": (call) => ({
    twoStep: { enabled: call.me.twoStep, recoveryLeft: call.me.twoStep ? RECOVERY_CODES.length : 0 },
    requiredForAdmins: true,
    sessions: call.me.devices.map(({ id, label, seenAt, revokedAt }) => {
      return { id, label, seenAt, revoked: revokedAt > 0, current: isOwnDevice(call, id) };
    }),
    events: call.me.securityLog,
  }),

  "POST /account-security 2fa-setup": ({ me }) => ({
    secret: "JBSWY3DPEHPK3PXP",
    uri: `otpauth://totp/ZORVA:${encodeURIComponent(me.email)}?secret=JBSWY3DPEHPK3PXP&issuer=ZORVA`,
  }),
  "POST /account-security 2fa-enable": (call) => {
    checkCode(call);
    call.me.twoStep = true;
    log(call, "2fa-enabled");
    return { recoveryCodes: RECOVERY_CODES };
  },
  "POST /account-security 2fa-disable": (call) => {
    checkCode(call);
    call.me.twoStep = false;
    log(call, "2fa-disabled");
  },
  "POST /account-security recovery-regenerate": (call) => {
    checkCode(call);
    log(call, "recovery-regenerated");
    return { recoveryCodes: RECOVERY_CODES };
  },
  "POST /account-security 2fa-verify": (call) => {
    checkCode(call);
    call.me.verifiedUntil = call.desk.now() + CONFIRMED_MS;
    log(call, "step-up");
  },
  "POST /account-security revoke-session": (call) => {
    for (const device of call.me.devices) if (device.id === call.text("id")) device.revokedAt = call.desk.now();
    log(call, "session-revoked");
  },
  "POST /account-security revoke-others": (call) => {
    for (const device of call.me.devices) if (!isOwnDevice(call, device.id)) device.revokedAt = call.desk.now();
    log(call, "sessions-revoked-others");
  },

  "GET /security": (call) => ({
    hidePresence: call.me.hidePresence,
    hideReadReceipts: call.me.hideReadReceipts,
    devices: call.me.devices.map(({ id, label, seenAt }) => ({ id, label, seenAt, current: isOwnDevice(call, id) })),
  }),
  "POST /security hide-presence": ({ me, field }) => {
    me.hidePresence = field("hide") === true;
  },
  "POST /security hide-read": ({ me, field }) => {
    me.hideReadReceipts = field("hide") === true;
  },
  "POST /security forget": ({ me, text }) => {
    me.devices = me.devices.filter(({ id }) => id !== text("id"));
  },
};
