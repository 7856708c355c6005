/*
 * Sends one file to the app's server under the account's token and hands back the JSON object of
 * the reply, or throws with the reason.
 */
import { device, ensureServerOrigin, server, serverOrigin, sessionGeneration } from "../../core/app";
import { xhrTransfer } from "../../core/server/transfer";
import { untilSignedOut } from "../../core/uploads";

/** Sends a file as it is, without reading it into memory. `onProgress` hears which part of it has gone, from 0 to 1. */
export function uploadFileWithProgress<Answer extends object>(
  path: string,
  file: File,
  onProgress?: (part: number) => void,
): Promise<Partial<Answer>> {
  const began = sessionGeneration();
  return untilSignedOut(undefined, async (signal) => {
    await ensureServerOrigin();
    const token = await device.identity.token();
    // The session was noted before two waits, during which the account may have changed.
    server.stay(began);
    const headers: Record<string, string> = { "Content-Type": file.type || "application/octet-stream" };
    if (token) headers.Authorization = `Bearer ${token}`;
    const { status, text } = await xhrTransfer(
      {
        url: `${serverOrigin}/api${path}`,
        headers,
        body: file,
        signal,
        // A total of 0 would make the part NaN; 1 of 4 bytes gives 0.25.
        onProgress: (sent, total) => total > 0 && onProgress?.(sent / total),
      },
      device,
    );
    const answer = readAnswer(text);
    if (status >= 300) throw new Error(answer.error || "فشل الرفع.");
    return answer as Partial<Answer>;
  });
}

function readAnswer(text: string): { error?: string } {
  try {
    // A body of `null` parses well, but reading `error` from it would throw; Object makes it {}.
    return Object(JSON.parse(text));
  } catch {
    return {};
  }
}
