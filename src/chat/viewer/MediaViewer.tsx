import type { LoadedFile } from "../../media/files/attachmentFile";
import type { FileMessage } from "../../media/files/facts";
import { Layer } from "../../ui/layers";
import { lazyScreen } from "../../ui/lazy";

export interface MediaViewerProps {
  /** in the order in which one moves through them */
  items: readonly FileMessage[];
  /** the first one shown */
  start?: number;
  /** what the caller has loaded already, which stays its own */
  preloaded?: LoadedFile & { id: string };
  onClose(): void;
}

export const ViewerScreen = lazyScreen(async () => (await import("./ViewerScreen")).ViewerScreen);

/** Photos and films of messages over the whole screen. */
export function MediaViewer(props: MediaViewerProps) {
  if (props.items.length === 0) return null;
  return (
    <Layer level="dialog" scope="media viewer" modal onBack={props.onClose}>
      <ViewerScreen {...props} />
    </Layer>
  );
}
