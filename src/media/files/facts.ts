import type { Message } from "../../core/records";
import { type FileKind, fileKindOf, isPreviewableImage, isVoiceFileName, plainFileName } from "./kinds";

export type FileMessage = Pick<Message, "id" | "file_id" | "file_name" | "file_mime" | "file_size"> &
  Partial<Pick<Message, "name" | "created_at">>;

/** How a message's file shows. */
export interface AttachmentFacts {
  name: string;
  /** the name is the sender's own, not the word that stands in for one */
  isNamed: boolean;
  size: number;
  kind: FileKind;
  shownAs: "photo" | "video" | "audio" | "document";
  isVoice: boolean;
  /** by which preference it downloads without being asked for */
  downloadKind: "image" | "video" | "audio" | "doc";
}

const RECORDED = /^audio\/(webm|ogg|opus)/;
const DOWNLOAD_KINDS = { photo: "image", video: "video", audio: "audio", document: "doc" } as const;

export function attachmentFacts(message: FileMessage): AttachmentFacts {
  const given = plainFileName(message.file_name);
  const name = given || "ملف";
  const type = message.file_mime ?? "";
  const kind = fileKindOf(name, type);
  const shownAs = isPreviewableImage(name, type) ? "photo" : kind === "video" || kind === "audio" ? kind : "document";
  return {
    name,
    isNamed: given !== "",
    size: message.file_size ?? 0,
    kind,
    shownAs,
    isVoice: kind === "audio" && (isVoiceFileName(name) || RECORDED.test(type)),
    downloadKind: DOWNLOAD_KINDS[shownAs],
  };
}
