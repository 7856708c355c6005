/*
 * Draws the one item that the viewer stands on, with a note over it, a panel of facts and a footer
 * of deeds. Everything follows the item's attachment store: the component starts the load, the
 * buttons call the store, and its view decides between waiting, picture, player and error. Whether
 * the facts are open is kept by the caller, and the buttons to the neighbours come in as children.
 */
import { Check, Copy, Download, Info, Share2, X } from "lucide-react";
import { type ReactNode, Suspense, useLayoutEffect, useState } from "react";
import { useStore } from "../../core/store";
import type { AttachmentFile, AttachmentView } from "../../media/files/attachmentFile";
import { FileTile } from "../../media/files/FileTile";
import { attachmentFacts, type FileMessage } from "../../media/files/facts";
import { FILE_KIND_LOOKS } from "../../media/files/kinds";
import { loadWatchSettings } from "../../media/player/settings";
import { formatBytes, formatDate } from "../../settings/language/format";
import { IconButton, Pill } from "../../ui/buttons";
import { lazyScreen } from "../../ui/lazy";
import { noI18n } from "../../ui/noI18n";
import { useLoading } from "../../ui/useLoading";
import { DEED_NOTES, GoOn } from "./GoOn";
import { ZoomableImage } from "./ZoomableImage";
import "../../ui/states.css";

/**
 * The player's code is fetched with the first film; an album of photos does without it. The
 * Suspense in Medium shows the loader meanwhile.
 */
const NativePlayer = lazyScreen(async () => (await import("../../media/player/NativePlayer")).NativePlayer);

interface ShownFileProps {
  item: FileMessage;
  file: AttachmentFile;
  /**
   * 1 is the next one and -1 the one before; undefined when there is nothing to move to.
   */
  onSwipe: ((step: 1 | -1) => void) | undefined;
  isInfoOpen: boolean;
  onInfo(isOpen: boolean): void;
  /** the ways to the others */
  children: ReactNode;
}

/** One photo or film, and what can be done with it. */
export function ShownFile({ item, file, onSwipe, isInfoOpen, onInfo, children }: ShownFileProps) {
  const view = useStore(file);
  const { done, error, exporting } = view;
  // The viewer keeps its stores while it is open, so a photo that one returns to brings the same
  // store along. This runs before the first paint.
  useLayoutEffect(() => file.settle(), [file]);
  // An error counts as a failed load only while there is no file. With a file it comes from a
  // later deed such as saving, and loading again would not help.
  useLoading(file.load, Boolean(error) && !view.file);
  const last = done.at(-1);
  // An error of a deed goes before the last success. A failed load isn't told here, because Medium
  // shows it in place of the picture with a way to retry.
  const note = (view.file && error) || (last && DEED_NOTES[last]);
  return (
    <>
      <div className="zv-viewer-stage">
        <Medium item={item} file={file} view={view} onSwipe={onSwipe} />
        {children}
        <div className="zv-viewer-note" role="status">
          {note && <p>{note}</p>}
          <GoOn view={view} />
        </div>
        {isInfoOpen && <Facts item={item} onClose={() => onInfo(false)} />}
      </div>
      <footer>
        <button type="button" disabled={exporting} onClick={() => void file.exportFile("share")}>
          <Share2 />
          مشاركة
        </button>
        <button type="button" disabled={exporting} onClick={() => void file.exportFile("save")}>
          {done.includes("saved") ? <Check /> : <Download />}
          تنزيل
        </button>
        {view.file?.blob.type === "image/png" && canCopyPictures() && (
          <button type="button" onClick={() => void file.copy()}>
            <Copy />
            نسخ
          </button>
        )}
        <button type="button" aria-expanded={isInfoOpen} onClick={() => onInfo(!isInfoOpen)}>
          <Info />
          معلومات
        </button>
      </footer>
    </>
  );
}

/**
 * PNG is the picture type that clipboards can be relied on to take, hence the check of the blob's
 * type above. Outside a secure context navigator.clipboard is missing, which the ?. allows for.
 */
const canCopyPictures = () => "ClipboardItem" in window && typeof navigator.clipboard?.write === "function";

function Medium({
  item,
  file,
  view,
  onSwipe,
}: Pick<ShownFileProps, "item" | "file" | "onSwipe"> & { view: AttachmentView }) {
  // Read once for each item shown. autoplay comes after the spread, so it wins over the stored
  // setting.
  const [settings] = useState(() => ({ ...loadWatchSettings(), autoplay: true }));
  // Turns false when the browser can't decode the picture. The file's tile and name then take its
  // place, and the footer can still save or share it.
  const [isDrawable, setDrawable] = useState(true);
  const { name, kind, isNamed } = attachmentFacts(item);
  const waiting = <span className="id-loader" role="status" aria-label="جارٍ التحميل" />;
  if (view.file && kind === "video")
    return (
      <Suspense fallback={waiting}>
        <NativePlayer src={view.file.url} kind="video" title={name} settings={settings} fill />
      </Suspense>
    );
  if (view.file && isDrawable)
    return <ZoomableImage src={view.file.url} alt={name} onSwipe={onSwipe} onError={() => setDrawable(false)} />;
  if (view.file)
    return (
      <div className="zv-viewer-lost">
        <FileTile kind={kind} name={name} />
        <p dir="auto" {...noI18n(isNamed)}>
          {name}
        </p>
      </div>
    );
  // Before the load has begun there is neither a file nor an error, and that also counts as
  // waiting. During a retry the loader hides the old error.
  if (view.loading || !view.error) return waiting;
  return (
    <div className="zv-viewer-lost">
      <p role="alert">{view.error}</p>
      <Pill onClick={() => void file.load()}>إعادة المحاولة</Pill>
    </div>
  );
}

function Facts({ item, onClose }: { item: FileMessage; onClose(): void }) {
  const { name, isNamed, kind, size } = attachmentFacts(item);
  // Without a date this stays empty and its row is left out, as are a size of 0 and a missing
  // sender.
  const sent = item.created_at && formatDate(item.created_at, { dateStyle: "long", timeStyle: "short" });
  return (
    // It reads like the interface, whichever way the pictures go.
    <section className="zv-viewer-facts" dir={document.documentElement.dir} aria-label="معلومات الملف">
      <header>
        <h2>معلومات الملف</h2>
        <IconButton label="إغلاق المعلومات" icon={<X />} onClick={onClose} />
      </header>
      <dl>
        <Fact label="الاسم" raw={isNamed}>
          {name}
        </Fact>
        <Fact label="النوع">{FILE_KIND_LOOKS[kind].label}</Fact>
        {size > 0 && <Fact label="الحجم">{formatBytes(size)}</Fact>}
        {item.name && (
          <Fact label="المرسل" raw>
            {item.name}
          </Fact>
        )}
        {sent && <Fact label="التاريخ">{sent}</Fact>}
      </dl>
    </section>
  );
}

/** `raw`: a person's own words */
function Fact({ label, raw, children }: { label: string; raw?: boolean; children: string }) {
  // The bdi keeps a Latin file name or a number from upsetting the order of the Arabic text around
  // it.
  return (
    <div>
      <dt>{label}</dt>
      <dd {...noI18n(raw)}>
        <bdi>{children}</bdi>
      </dd>
    </div>
  );
}
