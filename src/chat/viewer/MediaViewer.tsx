/*
 * Puts the full-screen viewer into a modal layer whose step back calls onClose, draws nothing for
 * an empty list, and imports the screen's code separately.
 */
import { Layer } from "../../ui/layers";
import { lazyScreen } from "../../ui/lazy";
import type { MediaViewerProps } from "./ViewerScreen";

export const ViewerScreen = lazyScreen(async () => (await import("./ViewerScreen")).ViewerScreen);

/** Photos and films of messages over the whole screen. */
export function MediaViewer(props: MediaViewerProps) {
  if (props.items.length === 0) return null;
  return (
    <Layer level="dialog" scope="media viewer" modal fills onBack={props.onClose}>
      <ViewerScreen {...props} />
    </Layer>
  );
}
