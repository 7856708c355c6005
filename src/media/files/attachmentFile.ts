import { privateFile } from "../../core/app";
import { errorText } from "../../core/errors/text";
import { isNativeShell } from "../../core/native/shell";
import type { Message } from "../../core/records";
import { ConnectionError } from "../../core/server/answer";
import { createStore, type Readable } from "../../core/store";
import { cachedAttachmentBlob } from "./blobCache";
import { type ExportAction, exportAttachment } from "./exportAttachment";
import { attachmentFacts, type FileMessage } from "./facts";
import { holdUrl } from "./objectUrl";

export interface LoadedFile {
  blob: Blob;
  url: string;
}

export interface AttachmentView {
  file?: LoadedFile;
  loading: boolean;
  /** it is being saved or shared */
  exporting: boolean;
  error: string;
  /** what was done with it, the latest last */
  done: readonly Deed[];
  /** The file is there now. What was asked for needs another tap to go on. */
  goOn?: (() => void) | undefined;
}

export type Deed = "saved" | "shared" | "copied";

export interface AttachmentFile extends Readable<AttachmentView> {
  /** it needs no download */
  isAtHand(): boolean;
  /** Nothing when it failed, which the view tells. */
  load(): Promise<LoadedFile | undefined>;
  exportFile(action: ExportAction): Promise<void>;
  /** puts a PNG picture on the clipboard */
  copy(): Promise<void>;
  /** Shows a document where this device can, else saves it. */
  open(): Promise<void>;
  /** forgets what was done with it */
  settle(): void;
  close(): void;
}

/** What shows a PDF reads it while it opens. */
const TAB_OPENS_MS = 60_000;

/** The file of one message, from its download to its end on screen. What the caller has `loaded` stays its own. */
export function createAttachmentFile(message: FileMessage, loaded?: LoadedFile): AttachmentFile {
  const view = createStore<AttachmentView>({
    ...(loaded && { file: loaded }),
    loading: false,
    exporting: false,
    error: "",
    done: [],
  });
  const change = (part: Partial<AttachmentView>) => view.set((now) => ({ ...now, ...part }));
  let loading: Promise<LoadedFile | undefined> | undefined = loaded && Promise.resolve(loaded);
  let letGo = () => {};
  let isOpen = true;

  async function download(): Promise<LoadedFile | undefined> {
    change({ loading: true, error: "" });
    try {
      const blob = await fetchAttachment(message);
      if (!isOpen) return undefined;
      const held = holdUrl(blob);
      letGo = held.letGo;
      const file = { blob, url: held.url };
      change({ loading: false, file });
      return file;
    } catch (error) {
      loading = undefined;
      change({ loading: false, error: errorText(error, "تعذر فتح المرفق.") });
      return undefined;
    }
  }

  function load(): Promise<LoadedFile | undefined> {
    loading ??= download();
    return loading;
  }

  const finish = (deed: Deed) => view.set((now) => ({ ...now, done: [...now.done, deed] }));

  /** A browser opens and shares only soon after a touch, and a download may take longer. */
  function isTooLate(goOn: () => void): boolean {
    const isLate = !isNativeShell() && navigator.userActivation?.isActive === false;
    change({ goOn: isLate ? goOn : undefined });
    return isLate;
  }

  async function exportFile(action: ExportAction): Promise<void> {
    change({ exporting: true, error: "" });
    const file = await load();
    if (file && !(action === "share" && isTooLate(() => void exportFile(action))))
      try {
        const { status } = await exportAttachment(message, file.blob, action);
        if (status !== "cancelled") finish(status);
      } catch (error) {
        if ((error as Error)?.name !== "AbortError") change({ error: errorText(error, "تعذرت العملية.") });
      }
    change({ exporting: false });
  }

  async function open(): Promise<void> {
    if (attachmentFacts(message).kind !== "pdf" || isNativeShell()) return exportFile("save");
    const file = await load();
    if (file && !isTooLate(() => void open())) openPdf(file.blob);
  }

  return {
    get: view.get,
    subscribe: view.subscribe,
    isAtHand: () => cachedAttachmentBlob(message.file_id ?? "") !== undefined,
    load,
    exportFile,
    open,
    async copy() {
      const file = await load();
      if (!file) return;
      try {
        await navigator.clipboard.write([new ClipboardItem({ [file.blob.type]: file.blob })]);
        change({ error: "" });
        finish("copied");
      } catch {
        change({ error: "هذا الجهاز لا يسمح بنسخ الصور." });
      }
    },
    settle: () => change({ error: "", done: [], goOn: undefined }),
    close() {
      isOpen = false;
      letGo();
    },
  };
}

/** The bytes of a message's file, typed as the message says where the server doesn't know. */
export async function fetchAttachment({ file_id, file_mime }: Pick<Message, "file_id" | "file_mime">): Promise<Blob> {
  const blob = cachedAttachmentBlob(file_id ?? "") ?? (await privateFile(`/api/file/${file_id}`));
  // Until one has signed in to it, a public network answers everything with a page of its own.
  if (isPage(blob.type) && file_mime && !isPage(file_mime))
    throw new ConnectionError("تعذر الاتصال بالخادم. تحقق من الشبكة وأعد المحاولة.");
  const isTyped = blob.type !== "" && blob.type !== "application/octet-stream";
  return isTyped ? blob : new Blob([blob], { type: file_mime || "application/octet-stream" });
}

const isPage = (type: string) => type.startsWith("text/html");

/**
 * The type is the sender's word, and a page made of a blob belongs to the app's own origin: as HTML the file could run
 * its script with everything that is stored here. As a PDF it can only be a PDF.
 */
function openPdf(blob: Blob): void {
  const url = URL.createObjectURL(new Blob([blob], { type: "application/pdf" }));
  window.open(url, "_blank", "noopener");
  setTimeout(() => URL.revokeObjectURL(url), TAB_OPENS_MS);
}

/** For who never shows the file itself: what the phone's own side saves and shares, it also downloads. */
export const createDocumentFile = (message: FileMessage): AttachmentFile =>
  createAttachmentFile(message, isNativeShell() ? { blob: new Blob(), url: "" } : undefined);
