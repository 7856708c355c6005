import {
  createContext,
  type ReactNode,
  type RefObject,
  Suspense,
  useContext,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
} from "react";
import { createPortal } from "react-dom";
import type { Undo } from "../core/events";
import { ErrorBoundary } from "./ErrorBoundary";
import { addLayer, groundInSight, heightFor, type Level, returnFocus, takeFocus, watchCover } from "./layerStack";
import "./layers.css";

interface LayerProps {
  level: Level;
  /** names it in error reports */
  scope: string;
  /** Takes the step back and Escape. Without it both go on to what lies below. */
  onBack?: (() => void) | undefined;
  /** takes Escape alone */
  onEscape?: (() => void) | undefined;
  /** covers all below it and keeps the focus; else touches go through beside it */
  modal?: boolean;
  /** Nothing of the page can be seen beside it, as with every modal chat and sheet. */
  fills?: boolean;
  /** Hears when something covers the layer, and when it lies open again: what runs by a clock stands still meanwhile. */
  onCovered?: ((isCovered: boolean) => void) | undefined;
  /** was asked for by something that can't be seen, and so opens above whatever is open */
  fromAfar?: boolean;
  /** lies over a film that fills the screen, too, as all that is seen or told does */
  inSight?: boolean;
  /** while it is loading */
  fallback?: ReactNode;
  className?: string;
  children: ReactNode;
}

/** the height of the layer that one is in */
const Height = createContext(0);

/** Whatever covers something: with a height, a step back and a safety net of its own, and apart from what it covers. */
export function Layer(props: LayerProps) {
  const { level, scope, onBack, modal = false, fromAfar, fallback = null, className = "", children } = props;
  const { inSight = /seen|notices/.test(level), fills = modal && (level === "chat" || level === "sheet") } = props;
  const parent = useContext(Height);
  const [height] = useState(() => heightFor(level, parent, fromAfar));
  const [origin] = useState(() => document.activeElement);
  const box = useRef<HTMLDivElement>(null);
  useOpen({ ...props, height, box, modal, fills });
  return createPortal(
    <Height value={height}>
      <div
        ref={box}
        className={`zv-layer ${className}`.trim()}
        style={{ zIndex: height }}
        tabIndex={modal ? -1 : undefined}
      >
        <ErrorBoundary scope={scope} variant="layer" onHome={onBack}>
          <Suspense fallback={fallback}>
            {children}
            {modal && <FocusKeeper box={box} origin={origin} />}
          </Suspense>
        </ErrorBoundary>
      </div>
    </Height>,
    inSight ? groundInSight() : document.body,
  );
}

interface Opening extends Pick<LayerProps, "onBack" | "onEscape" | "onCovered"> {
  height: number;
  box: RefObject<HTMLElement | null>;
  modal: boolean;
  fills: boolean;
}

function useOpen({ height, box, modal, fills, onBack, onEscape, onCovered }: Opening): void {
  const backLatest = useEffectEvent(() => onBack?.());
  const escapeLatest = useEffectEvent(() => onEscape?.());
  const coveredLatest = useEffectEvent((isCovered: boolean) => onCovered?.(isCovered));
  const [takesBack, takesEscape, hearsCover] = [Boolean(onBack), Boolean(onEscape), Boolean(onCovered)];
  useLayoutEffect(
    () =>
      addLayer({
        height,
        back: takesBack ? () => backLatest() : undefined,
        escape: takesEscape ? () => escapeLatest() : undefined,
        box: box.current ?? undefined,
        modal,
        fills,
      }),
    [height, takesBack, takesEscape, box, modal, fills],
  );
  useLayoutEffect(() => {
    // It would open behind what fills the screen.
    if (modal && document.fullscreenElement) void document.exitFullscreen();
  }, [modal]);
  useEffect(() => {
    if (hearsCover) return watchCover(height, (isCovered) => coveredLatest(isCovered));
  }, [height, hearsCover]);
}

/** Comes with the layer's content, which may have been waited for. */
function FocusKeeper({ box, origin }: { box: RefObject<HTMLElement | null>; origin: Element | null }) {
  useFocus(box, origin);
  return null;
}

/** Takes the focus into a box, and gives it back when the box is gone. */
export function useFocus(box: RefObject<HTMLElement | null>, from?: Element | null): void {
  const [origin] = useState(() => (from === undefined ? document.activeElement : from));
  useEffect(() => {
    const own = box.current;
    if (!own) return;
    takeFocus(own);
    return () => returnFocus(own, origin);
  }, [box, origin]);
}

/** For a controller that rests while something covers the layer that one is in. */
export function useCover(): (tell: (isCovered: boolean) => void) => Undo {
  const height = useContext(Height);
  return (tell) => watchCover(height, tell);
}

/** For what covers nothing but takes a step back while it is open: a selection, a panel, a tab. */
export function useStepBack(isOpen: boolean, close: () => void): void {
  const parent = useContext(Height);
  const closeLatest = useEffectEvent(close);
  useLayoutEffect(() => {
    // Above its own layer, below whatever that one opens.
    if (isOpen) return addLayer({ height: parent + 0.5, back: () => closeLatest() });
  }, [isOpen, parent]);
}
