/*
 * Plays one person's statuses full screen: the showing made by createShowing holds the place and
 * the timing, while the components here draw it and pass events to it. Fingers, keys and covering
 * layers go in as press, letGo, tap, step and hold, and StatusMedia reports when its picture or
 * film is ready or has ended. What comes back through useStore picks the item and drives the bars.
 * Closing, going back, the end of the showing and a deletion all leave by the same path, which
 * also tells the caller to reload.
 */
import { Eye, Trash2, X } from "lucide-react";
import { type CSSProperties, type MouseEvent, useEffect, useState } from "react";
import { MessageText } from "../../chat/bubble/MessageText";
import { device } from "../../core/app";
import { useStore } from "../../core/store";
import { timeAgo } from "../../settings/language/timeAgo";
import { IconButton, Pill } from "../../ui/buttons";
import { Layer } from "../../ui/layers";
import { focusOn } from "../../ui/lostFocus";
import { noI18n } from "../../ui/noI18n";
import { statusFeed } from "../app";
import { StatusDeleteDialog, StatusViewersDialog } from "./StatusDialogs";
import { StatusMedia } from "./StatusMedia";
import { StatusRing } from "./StatusRing";
import { createShowing, type ShowingView } from "./showing";
import { firstPlace, STATUS_TEXT_MS, type StatusGroup, type StatusItem } from "./status";
import "../../ui/dark.css";
import "./grounds.css";
import "./StatusViewer.css";

interface StatusViewerProps {
  person: StatusGroup;
  /** they are one's own */
  mine: boolean;
  /** the place to begin at; else at the first that is new */
  start?: number | undefined;
  onClose(): void;
  onChanged(): void;
}

/** One person's statuses over the whole screen, one after the other. */
export function StatusViewer({ person: { user, items }, mine, start, onClose, onChanged }: StatusViewerProps) {
  // Both callbacks run on each way out, so the list behind is refreshed even if nothing was
  // deleted.
  const leave = () => {
    onChanged();
    onClose();
  };
  // Made once, with the items and callbacks of the first render; later props do not reach it.
  // Since place is also used as an index into the items prop, the caller has to keep the same list
  // while the viewer is open.
  const [showing] = useState(() =>
    createShowing(device, {
      items,
      first: firstPlace(items, start),
      // One's own statuses are not reported as seen.
      onShow: (item) => !mine && statusFeed.see(item),
      onEnd: leave,
    }),
  );
  // What start returns becomes the effect's cleanup, run when the viewer unmounts.
  useEffect(() => showing.start(), [showing]);
  // The rest, from and ms among it, is handed on to Bars.
  const { place, isHeld, ...run } = useStore(showing);
  const item = items[place];
  // With an empty list there is nothing at any place. The hooks stand above this return, so their
  // order holds on each render.
  if (!item) return null;

  // A text status lies on its own ground and mounts no StatusMedia, so nothing here calls ready
  // for it.
  const isText = item.kind === "text";
  return (
    <Layer
      level="sheet"
      scope="status"
      modal
      onBack={leave}
      onCovered={(isCovered) => (isCovered ? showing.hold("layer") : showing.letGo("layer"))}
    >
      <section
        className={isText ? "zv-showing zv-dark is-text" : "zv-showing zv-dark"}
        data-ground={isText ? item.bg : undefined}
        role="dialog"
        aria-modal="true"
        aria-label={`حالة ${user.name}`}
      >
        <Bars items={items} {...{ place, isHeld, ...run }} />
        <header>
          <StatusRing person={user} ring="plain" />
          <span className="zv-txt">
            <b dir="auto" {...noI18n(!mine)}>
              {mine ? "حالتي" : user.name}
            </b>
            <small>{timeAgo(item.created_at)}</small>
          </span>
          <IconButton icon={<X />} label="إغلاق" onClick={leave} />
        </header>
        <button
          // Another button for each: a screen reader says what gets the focus.
          key={item.id}
          ref={focusOn}
          type="button"
          className="zv-showing-body"
          onPointerDown={(event) => showing.press(event.timeStamp)}
          onPointerUp={() => showing.letGo("finger")}
          onPointerCancel={() => showing.letGo("finger")}
          onPointerLeave={() => showing.letGo("finger")}
          // The system's own long press would take the finger away.
          onContextMenu={(event) => event.preventDefault()}
          onClick={(event) => (isByKey(event) ? showing.step(1) : showing.tap(wayOf(event), event.timeStamp))}
        >
          {!isText && (
            <StatusMedia
              item={item}
              paused={isHeld}
              onReady={(ms) => showing.ready(item, ms)}
              onEnded={() => showing.ended(item)}
            />
          )}
          {item.text && (
            <span
              ref={fitWords}
              className={isLong(item) ? "zv-showing-words is-long" : "zv-showing-words"}
              dir="auto"
              {...noI18n(true)}
            >
              <MessageText text={item.text} />
            </span>
          )}
        </button>
        {mine && <OwnFoot key={item.id} item={item} onDeleted={leave} />}
      </section>
    </Layer>
  );
}

/**
 * The lower bound for --letters in fitWords, where 1 is the full size.
 */
const LEAST_LETTERS = 0.4;

/** No finger can scroll what a touch leads on from: the letters shrink until all is there. */
function fitWords(words: HTMLElement | null) {
  const room = words?.parentElement;
  if (!words || !room) return;
  // Starts again from full size each time, so the letters grow back when the room does. It tries
  // 1.00, 0.95, 0.90 and so on, and stops at the first that fits; if none does, the smallest one
  // tried stays.
  const fit = () => {
    for (let letters = 1; letters >= LEAST_LETTERS; letters -= 0.05) {
      words.style.setProperty("--letters", letters.toFixed(2));
      // Lines end between two pixels.
      if (words.scrollHeight <= words.clientHeight + 1) return;
    }
  };
  // A ResizeObserver also reports the size it first finds, so the first fit needs no call of its
  // own.
  const observer = new ResizeObserver(fit);
  observer.observe(room);
  // React runs this when the span goes. The ref is the same function on each render, so it is not
  // attached anew; the button's key gives each status a new span and with it a new fit.
  return () => observer.disconnect();
}

const LONG_TEXT = 120;
/**
 * Counts UTF-16 units: 120 is still short, 121 is long.
 */
const isLong = ({ text }: StatusItem) => text.length > LONG_TEXT;

/**
 * A click made with Enter or Space has a detail of 0, one made with a pointer at least 1. It has
 * no side of the screen to go by, so it leads on.
 */
const isByKey = ({ detail }: MouseEvent) => detail === 0;

/** A tap where reading ends leads on, one where it begins leads back. */
function wayOf({ clientX, currentTarget }: MouseEvent): 1 | -1 {
  // With left 0 and width 400, a tap at 100 is on the left: 1 in a right-to-left page, -1 in a
  // left-to-right one. The exact middle, 200, counts as right.
  const { left, width } = currentTarget.getBoundingClientRect();
  const isLeft = clientX < left + width / 2;
  const readsLeft = getComputedStyle(currentTarget).direction === "rtl";
  return isLeft === readsLeft ? 1 : -1;
}

/**
 * Bars before the place are done, those after it are empty, and the one at it runs as a CSS
 * animation.
 */
function Bars({ items, place, from, ms, isHeld }: ShowingView & { items: StatusItem[] }) {
  // Until ms is known the run stands still, and STATUS_TEXT_MS merely fills in a valid duration. A
  // picture or film that is still loading therefore uses up none of its bar.
  const run = {
    "--from": from,
    animationDuration: `${ms ?? STATUS_TEXT_MS}ms`,
    animationPlayState: isHeld || ms === undefined ? "paused" : undefined,
  } as CSSProperties;
  return (
    <div className="zv-bars" aria-hidden="true">
      {items.map(({ id }, index) =>
        index === place ? (
          // Another key begins the run anew.
          <i key={`${id} from ${from}`} className="is-now" style={run} />
        ) : (
          <i key={id} className={index < place ? "is-done" : undefined} />
        ),
      )}
    </div>
  );
}

/**
 * Keyed by the item in the viewer, so an open dialog does not carry over to another status. The
 * viewers dialog gets no counted flag, as the button here already shows the number.
 */
function OwnFoot({ item, onDeleted }: { item: StatusItem; onDeleted(): void }) {
  const [dialog, setDialog] = useState<"viewers" | "delete">();
  const close = () => setDialog(undefined);
  return (
    <footer className="zv-showing-foot">
      <Pill icon={<Eye />} data-tpl="" onClick={() => setDialog("viewers")}>{`المشاهدات: ${item.views ?? 0}`}</Pill>
      <Pill kind="danger" icon={<Trash2 />} onClick={() => setDialog("delete")}>
        حذف
      </Pill>
      {dialog === "viewers" && <StatusViewersDialog item={item} onClose={close} />}
      {dialog === "delete" && <StatusDeleteDialog item={item} onClose={close} onDone={onDeleted} />}
    </footer>
  );
}
