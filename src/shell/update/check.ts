/*
 * Answers a person who asks for updates by hand. It loads the config anew, compares its release
 * with the installed build, and then opens the dialog or an address, or gives back a sentence for
 * `notify`. Settings can follow the running check through `isCheckingUpdate`.
 */
import { device } from "../../core/app";
import { createStore, type Readable } from "../../core/store";
import { fresh, notify } from "../../state/app";
import { releases } from "../app";
import { appUpdate, openAddress } from "./phoneUpdate";

const running = createStore(false);
export const isCheckingUpdate: Readable<boolean> = running;

/** Asks the server at the person's wish, and always has an answer. */
export async function checkForUpdateNow(): Promise<void> {
  // A second tap during a check does nothing, so one answer comes for both.
  if (running.get()) return;
  running.set(true);
  notify(await check());
  running.set(false);
}

/** What to tell; nothing where something opens instead. */
async function check(): Promise<string> {
  const config = await fresh.reloadConfig();
  if (!config) return "تعذّر التحقق من التحديثات. تحقق من اتصالك ثم أعد المحاولة.";
  const { release } = config;
  const { known, build, version } = releases.get().installed;
  // A browser has no package to compare with, so the published address opens whatever its version
  // code is.
  if (!device.native.shell) {
    if (!release?.url) return "لا يوجد إصدار منشور الآن.";
    openAddress(release.url);
    return "";
  }
  if (!known || build === 0) return "تعذّرت قراءة رقم الإصدار المثبت على هذا الهاتف.";
  if (!release) return "لا يوجد إصدار منشور الآن.";
  if (release.version_code > build) {
    appUpdate.open(release.version_code);
    return "";
  }
  if (release.version_code === build) return `أنت تستخدم أحدث إصدار: ${release.version}.`;
  // Reached when the phone is ahead, as with build 14 against a published 12. Without a version
  // name the build number stands in for it.
  const installed = numbered(version || build, build);
  const published = numbered(release.version, release.version_code);
  return `المثبت على هاتفك (${installed}) أحدث من المنشور (${published}): هذه نسخة تجريبية، ولا يستطيع Android تثبيت المنشور فوقها. ثبّته بعد حذف هذه النسخة، أو انتظر إصداراً أحدث.`;
}

const numbered = (version: string | number, build: number) => `${version}، رقم البناء ${build}`;
