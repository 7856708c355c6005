/*
 * Downloads an app for a signed-in person in one of two ways. In the native shell it hands the
 * full address and the token to `ZorvaRuntime.installStoreApp`; elsewhere it fetches the file
 * itself and saves it as an APK. Failures are thrown with a text to show, and the returned text is
 * the next step for the person, empty after a plain download.
 */
import { device, server, serverFetch, serverOrigin, sessionGeneration } from "../../core/app";
import { ZorvaRuntime } from "../../core/native/runtime";
import { isNativeShell } from "../../core/native/shell";
import { download } from "../../media/files/exportAttachment";
import { banNotice, type MarketApp, type MarketBan } from "./market";

const FAILED = "تعذر تنزيل التطبيق.";

/** Brings an app onto the phone. Gives what its person has to do next, where there is anything. */
export async function downloadMarketApp(
  { id, name, sha256 }: Pick<MarketApp, "id" | "name" | "sha256">,
  ban: MarketBan | null,
): Promise<string> {
  // Either scope of ban stops a download, and it does so before a token is asked for.
  if (ban) throw new Error(banNotice(ban));
  // Noted before the first `await`, so it belongs to the session that asked. `server.stay` gets it
  // once the whole file has arrived, before anything is saved.
  const began = sessionGeneration();
  const path = `/api/apps-download/${id}`;
  const idToken = await device.identity.token();
  if (!idToken) throw new Error(FAILED);
  if (isNativeShell()) {
    // `sha256` is put in only when the app has one; otherwise the key is left out altogether, not
    // sent as `undefined`.
    const app = { url: serverOrigin + path, idToken, ...(sha256 && { sha256 }) };
    const { status } = await ZorvaRuntime.installStoreApp(app);
    return status === "permission"
      ? "اسمح بتثبيت التطبيقات من زورفا ثم اضغط تنزيل مجدداً."
      : "أكمل التثبيت على شاشة Android.";
  }
  const answer = await serverFetch(path, { headers: { Authorization: `Bearer ${idToken}` } });
  if (!answer.ok) {
    // A reply that isn't JSON becomes an empty object, so `error` is undefined and the general
    // text is thrown in its place.
    const { error } = await answer.json().catch(() => ({}));
    throw new Error(error || FAILED);
  }
  const file = await answer.blob();
  server.stay(began);
  download(file, `${name}.apk`);
  return "";
}
