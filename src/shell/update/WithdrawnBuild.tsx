/*
 * Tells the user of a withdrawn build why it was withdrawn, and remembers per key that it was
 * skipped. The word comes either from a notice for exactly this build or from a release marked as
 * a rollback. Skipping writes the key to the storage and into the state, and either of the two
 * hides the notice.
 */
import { Undo2 } from "lucide-react";
import { useState } from "react";
import { device } from "../../core/app";
import { useStore } from "../../core/store";
import { rollbackKey } from "../../settings/update/marks";
import { account, fresh, place } from "../../state/app";
import { Pill } from "../../ui/buttons";
import { releases } from "../app";
import { Notice } from "./Notice";

/** Tells once who uses a build that was taken back. There is nothing to do but to wait. */
export function WithdrawnBuild() {
  const userId = useStore(account, ({ user }) => user.id);
  const { release, installed } = useStore(releases);
  const config = useStore(fresh, ({ config }) => config);
  const [dismissed, setDismissed] = useState("");

  const speaksOfBuilds = config?.features?.releaseNotices === true;
  // With the feature on, the server's notice alone decides, and one about another build is
  // ignored.
  const notice = speaksOfBuilds && config.releaseNotice?.build === installed.build ? config.releaseNotice : undefined;
  // The older way, for a config without the feature: release 11 marked as a rollback speaks to
  // build 12, but not to build 11, which already is that release.
  const isRolledBack = !speaksOfBuilds && release?.rollback && release.version_code < installed.build;
  // Build 0 means that the number couldn't be read, so nothing can be said about it.
  if (installed.build === 0 || !(notice || isRolledBack)) return null;

  const key = rollbackKey({ userId, installed: installed.build, notice, release });
  // The state is needed beside the storage: where the write fails, it still hides the notice for
  // this run.
  if (key === dismissed || isRemembered(key)) return null;
  const skip = () => {
    remember(key);
    setDismissed(key);
  };
  const reason = notice ? notice.reason : release?.notes;
  return (
    <Notice
      icon={<Undo2 />}
      from="إشعار رسمي من إدارة زورفا · اختياري"
      title={
        notice ? `أوقفت الإدارة الإصدار ${notice.version} المثبت على هاتفك` : `تم استرجاع الإصدار ${release?.version}`
      }
      actions={
        <>
          <Pill mini onClick={() => place.go("support")}>
            فتح الدعم
          </Pill>
          <Pill mini onClick={skip}>
            تخطي · لا تظهر مرة أخرى
          </Pill>
        </>
      }
    >
      <p>
        لا يمكن تثبيت بناء أقدم فوقه مباشرة؛ انتظر نسخة الإصلاح المتوافقة أو تابع استخدام النسخة الحالية إن كانت تعمل.
        لا يلزمك فعل شيء.
      </p>
      {reason && (
        <p>
          <bdi>{reason}</bdi>
        </p>
      )}
    </Notice>
  );
}

function isRemembered(key: string): boolean {
  try {
    return device.storage.getItem(key) === "1";
  } catch {
    // Storage that can't be read counts as not skipped, so the notice rather shows once more.
    return false;
  }
}

function remember(key: string): void {
  try {
    device.storage.setItem(key, "1");
  } catch {
    // It stays away for this run.
  }
}
