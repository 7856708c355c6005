/*
 * Shows a recovery build with its reason and version, and installs it through the native runtime
 * on request. The click gives a deed to the parent's perform; install then returns the text to
 * show on success or throws one for failure. Its checks run in order: native shell, origin of the
 * address, sign-in, and only then the installer.
 */
import { Download, PackageCheck } from "lucide-react";
import type { ReactNode } from "react";
import { device, serverOrigin } from "../../../core/app";
import { ZorvaRuntime } from "../../../core/native/runtime";
import { isNativeShell } from "../../../core/native/shell";
import { Pill } from "../../../ui/buttons";
import { noI18n } from "../../../ui/noI18n";
import { Note, PanelSection } from "../../../ui/rows";
import type { Deed } from "../../kit/deeds";
import type { RecoveryBuild } from "../records";
import "./RecoveryOffer.css";

interface RecoveryOfferProps {
  build: RecoveryBuild;
  busy: boolean;
  perform(deed: Deed<string>): Promise<boolean>;
  children?: ReactNode;
}

/**
 * Serves both as the deed's general failure text and as the error for a foreign address.
 */
const NOT_FETCHED = "تعذر تنزيل الاسترجاع.";

/** A build of the app that mends what the ticket's owner wrote about. */
export function RecoveryOffer({ build, busy, perform, children }: RecoveryOfferProps) {
  return (
    <PanelSection
      title={
        <span className="zv-formal-fix">
          <PackageCheck aria-hidden="true" />
          <span> تحديث رسمي مخصص لحسابك</span>
        </span>
      }
    >
      {build.reason ? (
        <p className="zv-note" dir="auto" {...noI18n(true)}>
          {build.reason}
        </p>
      ) : (
        <Note>إصدار إصلاح متوافق</Note>
      )}
      <b className="zv-formal-version" dir="ltr" {...noI18n(true)}>
        {build.version}
      </b>
      {children}
      <Pill
        kind="main"
        icon={<Download />}
        disabled={busy}
        onClick={() => void perform({ run: () => install(build), success: (told) => told, failure: NOT_FETCHED })}
      >
        تنزيل وتثبيت الإصلاح
      </Pill>
    </PanelSection>
  );
}

/** Gives what the person is to do next. */
async function install({ url, sha256, version_code, size }: RecoveryBuild): Promise<string> {
  if (!isNativeShell()) throw new Error("افتح التذكرة على تطبيق Android.");
  // A relative url such as "/download/8.apk" takes on the server's origin, while a full one keeps
  // its own and is compared below.
  const address = new URL(url, serverOrigin);
  // Who fetches it shows the person's token, which is for the server alone.
  if (address.origin !== new URL(serverOrigin).origin) throw new Error(NOT_FETCHED);
  // Fetched after the origin check, so no token is asked for when the address is refused.
  const idToken = await device.identity.token();
  if (!idToken) throw new Error("سجّل الدخول أولاً.");
  const { status } = await ZorvaRuntime.installUpdate({
    url: address.href,
    sha256,
    versionCode: version_code,
    size,
    idToken,
  });
  // With "permission" nothing is retried here: the install permission is opened and the person has
  // to press the button again.
  if (status !== "permission") return "أكّد التثبيت في نافذة Android.";
  await ZorvaRuntime.openInstallPermission();
  return "فعّل السماح بالتثبيت، ثم أعد المحاولة.";
}
