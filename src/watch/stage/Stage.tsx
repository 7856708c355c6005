import { Expand, Maximize2, Minimize2, X } from "lucide-react";
import { type ReactNode, useLayoutEffect, useRef } from "react";
import { takesEdge } from "../../ui/edges";
import { addLayer, LEVELS } from "../../ui/layerStack";
import { useMiniDock } from "./useMiniDock";
import "./Stage.css";

/** so far it stands from the end of what is read, at most, and a little more */
const takesFoot = takesEdge("--film", 44);

interface StageProps {
  /** it stands in a corner, over pages and chats */
  isDocked: boolean;
  /** what plays is another service's page, which would keep every touch to itself */
  isForeign: boolean;
  /** as on a phone that is held upright */
  isTall: boolean;
  onOpen(): void;
  onClose(): void;
  children: ReactNode;
}

/**
 * Where the film plays. Its place in the page never changes, since a frame that is moved loads again: the styles alone
 * lay it at the head of the player's page or into a corner.
 */
export function Stage({ isDocked, isForeign, isTall, onOpen, onClose, children }: StageProps) {
  const box = useRef<HTMLElement>(null);
  const { spot, size, drag, style, barShown, toggleSize } = useMiniDock(isDocked, box);
  // From a chat, which keeps the focus, keys alone reach it too.
  useLayoutEffect(() => {
    if (isDocked && box.current) return addLayer({ height: LEVELS.dock, box: box.current });
  }, [isDocked]);
  const coversEnd = isDocked && spot.coversEnd;
  useLayoutEffect(() => {
    if (coversEnd) return takesFoot(box.current);
  }, [coversEnd]);
  const looks = isDocked
    ? ["wp-dock", `is-${spot.corner}`, size === "l" && "is-large", spot.scale < 1 && "is-less", !barShown && "is-quiet"]
    : ["wp-stage", isTall && "is-tall"];
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it only moves; what one presses are the buttons in it
    <section
      ref={box}
      className={["zv-dark", ...looks].filter(Boolean).join(" ")}
      style={isDocked ? { ...style, zIndex: LEVELS.dock } : undefined}
      {...(isDocked && drag)}
      // Whoever writes in a chat goes on writing.
      onMouseDown={isDocked ? (event) => event.preventDefault() : undefined}
    >
      {children}
      {isDocked && isForeign && <div className="wp-dock-pane" />}
      {isDocked && (
        <div className="wp-dock-bar">
          <button type="button" aria-label="العودة إلى المشغل" onClick={onOpen}>
            <Expand />
            فتح
          </button>
          <button type="button" aria-label={size === "l" ? "تصغير المشغل" : "تكبير المشغل"} onClick={toggleSize}>
            {size === "l" ? <Minimize2 /> : <Maximize2 />}
          </button>
          <button type="button" data-dock-close="" aria-label="إغلاق المشغل" onClick={onClose}>
            <X />
          </button>
        </div>
      )}
    </section>
  );
}
