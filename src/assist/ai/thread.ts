import type { ImageSize, ImageStyle, LevelId } from "./choices";

/** One entry of the talk, as it is also kept on the device. */
export interface AssistantMessage {
  role: "user" | "assistant";
  content: string;
  /** the address of a drawn picture */
  image?: string;
  /** what was asked, until it is answered: it can be sent again */
  question?: AssistantQuestion;
}

export interface AssistantQuestion {
  text: string;
  /** a JPEG in base64 */
  photo?: string;
  /** the text describes a picture to be drawn */
  drawing?: { style: ImageStyle; size: ImageSize };
}

const KEPT_ENTRIES = 60;
const KEPT_PICTURES = 4;
const SENT_ENTRIES = 12;

/** What is asked of a photo that comes without a word. */
export const PHOTO_QUESTION = "📷 ما المشكلة في هذه الصورة؟";
/** What is left of an old picture. */
export const DRAWN = "🎨 صورة";

export function entryOf(question: AssistantQuestion): AssistantMessage {
  const { text, photo, drawing } = question;
  const sign = photo ? "📷 " : drawing ? "🎨 " : "";
  return { role: "user", content: text ? sign + text : PHOTO_QUESTION, question };
}

/** As much of a talk as the device keeps: pictures are heavy. */
export function keptThread(thread: readonly AssistantMessage[]): AssistantMessage[] {
  let pictures = 0;
  return thread
    .slice(-KEPT_ENTRIES)
    .reverse()
    .map((message) => {
      if (!message.image || ++pictures <= KEPT_PICTURES) return message;
      const { image, ...rest } = message;
      return { ...rest, content: rest.content || DRAWN };
    })
    .reverse();
}

/** What a question is understood by. */
export const sentThread = (thread: readonly AssistantMessage[]) =>
  thread
    .filter(({ image }) => !image)
    .slice(-SENT_ENTRIES)
    .map(({ role, content }) => ({ role, content }));

export function readThread(kept: unknown): AssistantMessage[] {
  return Array.isArray(kept) ? kept.filter((one) => typeof one?.content === "string" && one.role) : [];
}

/** A question about a photo travels in the address of its request, which takes no more in any script. */
const PHOTO_LIMIT = 1_600;

/** Says of a question that it is too long to be asked; empty when it isn't. */
export function lengthError(text: string, level: LevelId, photo = ""): string {
  const limit = photo ? PHOTO_LIMIT : level === "code" ? 6_000 : 2_000;
  return text.length > limit ? `النص أطول من المسموح هنا: ${text.length} من ${limit} حرف.` : "";
}

/** A text joins what was written, which stays whole. */
export function appendText(draft: string, text: string): string {
  return [draft.trimEnd(), text.trim()].filter(Boolean).join(" ");
}

/** Puts the beginning of a question before what was written, in place of another beginning. */
export function beginWith(draft: string, beginning: string, others: readonly string[]): string {
  const last = others.find((other) => draft.startsWith(other)) ?? "";
  const written = draft.slice(last.length).trim();
  if (!written) return beginning;
  return beginning.endsWith("\n") ? beginning + written : `${beginning}\n${written}`;
}

interface ReplyPart {
  kind: "text" | "code";
  text: string;
  /** of code; empty when it wasn't named */
  language?: string;
}

/** A reply's paragraphs and blocks of code. */
export function replyParts(reply: string): ReplyPart[] {
  return reply.split("```").flatMap((piece, index): ReplyPart[] => {
    if (index % 2 === 0) return piece.trim() ? [{ kind: "text", text: piece.trim() }] : [];
    const [line = "", language = ""] = /^([\w+#-]*)\n/.exec(piece) ?? [];
    return [{ kind: "code", language, text: piece.slice(line.length).replace(/\n$/, "") }];
  });
}
