import { useCallback, useEffect, useState } from "react";
import { isNativeShell } from "../../../core/native/shell";
import type { Message } from "../../../core/records";
import { createStore, useStore } from "../../../core/store";
import { type AttachmentFile, type AttachmentView, createAttachmentFile } from "../../files/attachmentFile";
import type { ExportAction } from "../../files/exportAttachment";
import { GoOn } from "../../viewer/GoOn";
import { Outcome } from "../Outcome";

export interface FileActions {
  /** the message whose file was pressed last, and what came of it */
  pressed: string | undefined;
  view: AttachmentView;
  open(message: Message): void;
  exportSharedFile(message: Message, action: ExportAction): void;
  /** What came of it has been read. */
  settle(): void;
}

/** The phone's own side downloads what it saves and shares. */
const NOT_NEEDED = { blob: new Blob(), url: "" };
const NOTHING = createStore<AttachmentView>({ loading: false, exporting: false, error: "", done: [] });

/** Opens, saves and shares the files of a list, one after the other. */
export function useFileActions(): FileActions {
  const [pressed, setPressed] = useState<{ id: string; file: AttachmentFile }>();
  const view = useStore(pressed?.file ?? NOTHING);
  useEffect(() => pressed?.file.close, [pressed]);
  const take = useCallback((message: Message) => {
    const file = createAttachmentFile(message, isNativeShell() ? NOT_NEEDED : undefined);
    setPressed({ id: message.id, file });
    return file;
  }, []);
  return {
    pressed: pressed?.id,
    view,
    settle: () => pressed?.file.settle(),
    open: useCallback((message) => void take(message).open(), [take]),
    exportSharedFile: useCallback((message, action) => void take(message).exportFile(action), [take]),
  };
}

const DONE = { saved: "تم الحفظ على جهازك.", shared: "فُتحت المشاركة.", copied: "" };

/** `error`: of the list itself */
export function FileOutcome({ actions: { view }, error }: { actions: FileActions; error: string }) {
  const deed = view.done.at(-1);
  return (
    <>
      <GoOn view={view} />
      <Outcome error={error || view.error} done={deed && DONE[deed]} />
    </>
  );
}
