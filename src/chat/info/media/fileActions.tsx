import { useCallback, useEffect, useState } from "react";
import type { Message } from "../../../core/records";
import { createStore, useStore } from "../../../core/store";
import { type AttachmentFile, type AttachmentView, createDocumentFile } from "../../../media/files/attachmentFile";
import type { ExportAction } from "../../../media/files/exportAttachment";
import { DEED_NOTES, GoOn } from "../../viewer/GoOn";
import { Outcome } from "../Outcome";

export interface FileActions {
  /** the message whose file was pressed last and is still on its way */
  busy: string | undefined;
  /** what came of the file that was pressed last */
  view: AttachmentView;
  open(message: Message): void;
  exportSharedFile(message: Message, action: ExportAction): void;
  /** What came of it has been read. */
  settle(): void;
}

const NOTHING = createStore<AttachmentView>({ loading: false, exporting: false, error: "", done: [] });

const isBusy = ({ loading, exporting }: AttachmentView) => loading || exporting;

/** Opens, saves and shares the files of a list. One that is on its way arrives, also when another is pressed. */
export function useFileActions(): FileActions {
  const [files] = useState(() => new Map<string, AttachmentFile>());
  const [pressed, setPressed] = useState<{ id: string; file: AttachmentFile }>();
  const view = useStore(pressed?.file ?? NOTHING);
  useEffect(
    () => () => {
      for (const file of files.values()) file.close();
    },
    [files],
  );
  const press = useCallback(
    (message: Message, run: (file: AttachmentFile) => Promise<void>) => {
      const { id } = message;
      const file = files.get(id) ?? createDocumentFile(message);
      files.set(id, file);
      setPressed({ id, file });
      // Pressed again, it would be saved twice.
      if (isBusy(file.get())) return;
      file.settle();
      void run(file);
    },
    [files],
  );
  return {
    busy: isBusy(view) ? pressed?.id : undefined,
    view,
    settle: () => pressed?.file.settle(),
    open: useCallback((message) => press(message, (file) => file.open()), [press]),
    exportSharedFile: useCallback((message, action) => press(message, (file) => file.exportFile(action)), [press]),
  };
}

/** `error`: of the list itself */
export function FileOutcome({ actions: { view }, error }: { actions: FileActions; error: string }) {
  const deed = view.done.at(-1);
  return (
    <>
      <GoOn view={view} />
      <Outcome error={error || view.error} done={deed && DEED_NOTES[deed]} />
    </>
  );
}
