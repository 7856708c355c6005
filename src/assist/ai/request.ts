/*
 * Sends one question to one of three addresses of the server and turns what comes back into an
 * assistant message. A photo decides first, then a wish for a drawing, and what remains goes to
 * the chat. All three go through `post`, which sets the time limit and passes on the caller's
 * abort signal; failures reach the caller.
 */
import { base64ToBytes } from "../../core/base64";
import { type Clock, withinTime } from "../../core/device";
import type { Server } from "../../core/server/server";
import type { LevelId } from "./choices";
import { type AssistantMessage, type AssistantQuestion, sentThread } from "./thread";

const CHAT_MS = 120_000;
const PHOTO_MS = 90_000;
const DRAWING_MS = 120_000;

interface About {
  level: LevelId;
  /** with the question at its end */
  thread: readonly AssistantMessage[];
  language: string;
  unwanted: AbortSignal;
}

/** Takes a question to the service that can answer it. */
export async function askServer(
  { api, clock }: Pick<Server, "api"> & { clock: Clock },
  { text, photo, drawing }: AssistantQuestion,
  { level, thread, language, unwanted }: About,
): Promise<AssistantMessage> {
  // `signal` comes after the spread options, so that no option can replace the one that carries
  // the time limit.
  const post = <Answer>(ms: number, path: string, body?: object, options?: RequestInit) =>
    withinTime(clock, ms, (signal) => api<Answer>(path, body, { ...options, signal }), unwanted);
  if (photo) {
    // The body is the bare JPEG, so the words travel in the address. Without the encoding, an `&`
    // or `#` in the question would cut it short.
    const path = `/ai/vision?lang=${language}&q=${encodeURIComponent(text)}`;
    const body = new Blob([base64ToBytes(photo)], { type: "image/jpeg" });
    const options = { method: "POST", headers: { "Content-Type": "image/jpeg" }, body };
    const { reply } = await post<{ reply: string }>(PHOTO_MS, path, undefined, options);
    return { role: "assistant", content: reply };
  }
  if (drawing) {
    const { image } = await post<{ image: string }>(DRAWING_MS, "/ai/image", { prompt: text, ...drawing });
    // A drawing has no words: `content` stays empty and the picture's address goes in `image`.
    return { role: "assistant", content: "", image };
  }
  // Only the chat gets the level and the earlier messages; a photo or a drawing is sent without
  // them.
  const question = { level, lang: language, messages: sentThread(thread) };
  const { reply } = await post<{ reply: string }>(CHAT_MS, "/ai/chat", question);
  return { role: "assistant", content: reply };
}
