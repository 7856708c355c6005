import { ArrowRight, ChevronLeft, ChevronRight } from "lucide-react";
import { type KeyboardEvent, type SyntheticEvent, useEffect, useId, useRef, useState } from "react";
import { clampNumber } from "../../core/clampNumber";
import { type AttachmentFile, createAttachmentFile, type LoadedFile } from "../../media/files/attachmentFile";
import { attachmentFacts, type FileMessage } from "../../media/files/facts";
import { languageBase } from "../../settings/language/language";
import { IconButton } from "../../ui/buttons";
import { noI18n } from "../../ui/noI18n";
import { ShownFile } from "./ShownFile";
import "../../ui/dark.css";
import "./viewer.css";

export interface MediaViewerProps {
  /** in the order in which one moves through them */
  items: readonly FileMessage[];
  /** the first one shown */
  start?: number;
  /** what the caller has loaded already, which stays its own */
  preloaded?: LoadedFile & { id: string };
  onClose(): void;
}

/** Laid out from right to left in every language: the next one comes from the left. */
export function ViewerScreen({ items, start = 0, preloaded, onClose }: MediaViewerProps) {
  const box = useRef<HTMLElement>(null);
  const titleId = useId();
  const [{ place, isInfoOpen }, setShown] = useState({ place: start, isInfoOpen: false });
  const fileOf = useFiles(preloaded);
  const last = items.length - 1;
  const index = clampNumber(place, 0, last);
  const item = items[index];

  const step = (by: 1 | -1) => setShown({ place: clampNumber(index + by, 0, last), isInfoOpen: false });
  const onKeyDown = ({ key, target }: KeyboardEvent) => {
    // There the arrows move a slider.
    if (target instanceof HTMLInputElement) return;
    if (key === "ArrowLeft") step(1);
    if (key === "ArrowRight") step(-1);
  };
  // A button that had the focus may be gone.
  useEffect(() => {
    if (document.activeElement === document.body) box.current?.focus({ preventScroll: true });
  });
  useEffect(() => {
    for (const near of [items[index + 1], items[index - 1]])
      if (near && attachmentFacts(near).kind === "image") void fileOf(near).load();
  }, [items, index, fileOf]);
  if (!item) return null;

  const { name, isNamed } = attachmentFacts(item);
  // Presses in here are none on the message that it was opened from.
  const keep = (event: SyntheticEvent) => event.stopPropagation();
  return (
    <section
      ref={box}
      className="zv-viewer zv-dark"
      dir="rtl"
      role="dialog"
      aria-modal="true"
      aria-labelledby={titleId}
      tabIndex={-1}
      onKeyDown={onKeyDown}
      onClick={keep}
      onPointerDown={keep}
      onContextMenu={keep}
    >
      <header>
        <IconButton label="رجوع" icon={<ArrowRight />} onClick={onClose} />
        <h1 id={titleId} dir="auto" {...noI18n(last === 0 && isNamed)}>
          {last > 0 ? placeText(index + 1, items.length) : name}
        </h1>
      </header>
      <ShownFile
        key={item.id}
        item={item}
        file={fileOf(item)}
        onSwipe={last > 0 ? step : undefined}
        isInfoOpen={isInfoOpen}
        onInfo={(isOpen) => setShown({ place: index, isInfoOpen: isOpen })}
      >
        {index > 0 && (
          <button type="button" className="zv-viewer-step is-before" aria-label="السابق" onClick={() => step(-1)}>
            <ChevronRight />
          </button>
        )}
        {index < last && (
          <button type="button" className="zv-viewer-step is-after" aria-label="التالي" onClick={() => step(1)}>
            <ChevronLeft />
          </button>
        )}
      </ShownFile>
    </section>
  );
}

const placeText = (place: number, count: number) =>
  // not translated: only the Arabic interface counts in words
  languageBase() === "ar" ? `${place} من ${count}` : `${place} / ${count}`;

/** Every file that was shown stays at hand while the viewer is open. */
function useFiles(preloaded: MediaViewerProps["preloaded"]): (item: FileMessage) => AttachmentFile {
  const [files] = useState(() => new Map<string, AttachmentFile>());
  const [fileOf] = useState(() => (item: FileMessage) => {
    const id = item.file_id ?? "";
    const file = files.get(id) ?? createAttachmentFile(item, preloaded?.id === id ? preloaded : undefined);
    files.set(id, file);
    return file;
  });
  useEffect(
    () => () => {
      for (const file of files.values()) file.close();
    },
    [files],
  );
  return fileOf;
}
