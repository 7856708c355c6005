/*
 * Downloads a release through the native updater and hands it to Android for installing, following
 * its progress meanwhile. The test state is both the progress shown and the lock against a second
 * run; it is cleared however the run ends.
 */
import { useState } from "react";
import { device, serverOrigin } from "../../../core/app";
import { ZorvaRuntime } from "../../../core/native/runtime";
import {
  downloadingFlow,
  IDLE_UPDATE_FLOW,
  reduceUpdateProgress,
  type UpdateFlow,
  updateErrorInfo,
} from "../../../settings/update/flow";
import type { Notify } from "../../../state/actions";
import type { AdminRelease } from "../../../state/fresh/overview";

export const downloadAddress = ({ id }: Pick<AdminRelease, "id">): string => `${serverOrigin}/download/${id}.apk`;

interface TestInstall {
  /** the release that is tried, with how far it is */
  test: { id: string; flow: UpdateFlow } | undefined;
  testInstall(release: AdminRelease): Promise<void>;
}

/** Tries a release on this phone alone, with the phone's own updater. */
export function useTestInstall(notify: Notify): TestInstall {
  const [test, setTest] = useState<TestInstall["test"]>();

  async function testInstall({ id, sha256, version_code: versionCode, size = 0 }: AdminRelease): Promise<void> {
    // Without a checksum or a build number nothing starts, and nothing is said.
    if (test || !sha256 || !versionCode) return;
    setTest({ id, flow: downloadingFlow(IDLE_UPDATE_FLOW) });
    // An event that arrives after the test was cleared leaves it cleared, because the updater
    // passes undefined on.
    const listening = ZorvaRuntime.addListener("updateProgress", (event) =>
      setTest((now) => now && { id, flow: reduceUpdateProgress(now.flow, event) }),
    );
    try {
      // The listener must be in place before the install starts, or the first progress events
      // could be missed.
      await listening;
      const idToken = await device.identity.token();
      const url = downloadAddress({ id });
      const { status } = await ZorvaRuntime.installUpdate({
        url,
        sha256,
        versionCode,
        size,
        ...(idToken && { idToken }),
      });
      // Nothing is retried after the permission screen: the run ends and the admin presses again.
      if (status === "permission") {
        await ZorvaRuntime.openInstallPermission();
        notify("اسمح لزورفا بتثبيت التحديثات ثم اضغط «تجربة على هاتفي» مرة أخرى.");
      } else notify("أكّد التثبيت في نافذة Android.");
    } catch (error) {
      notify(updateErrorInfo(error).message, "bad");
    } finally {
      // The handle comes out of the promise, so removal waits for it; this also runs after a
      // failure.
      void listening.then((listener) => listener.remove());
      setTest(undefined);
    }
  }
  return { test, testInstall };
}
