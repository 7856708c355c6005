/*
 * Shows the photo editor as a modal layer around one session, which holds the state that the parts
 * here read through useStore and change through its methods. Taps on a tool, drags on the canvas
 * and the buttons go to the session, and its new state comes back as a render. Until the phase is
 * "open", the panel and the tools are inert, and undo, redo and finishing are disabled. One leaves
 * either by finishing, which can yield a new file, or by closing, which abandons the session.
 */
import { Check, Redo2, Undo2, X } from "lucide-react";
import { type PointerEvent, useEffect, useLayoutEffect, useRef, useState } from "react";
import { useStore } from "../../core/store";
import { IconButton, Pill } from "../../ui/buttons";
import { Layer } from "../../ui/layers";
import { Note } from "../../ui/rows";
import { isHidingLayer, type Point } from "./layers";
import { type PhotoSession, photoSessionOf } from "./session";
import { TextField } from "./TextField";
import { ToolPanel } from "./ToolPanel";
import { PHOTO_TOOLS } from "./tools";
import "../../ui/dark.css";
import "./photo.css";

interface PhotoEditorProps {
  /** a JPEG, PNG or WebP picture; it stays as it is */
  file: File;
  /** receives the edited picture as a new file, and then takes the editor away */
  onDone(file: File): void;
  onClose(): void;
}

export function PhotoEditor({ file, onDone, onClose }: PhotoEditorProps) {
  const [session, setSession] = useState(() => photoSessionOf(file));
  // Another file replaces the session during rendering, so React renders again at once, before the
  // children see the session of the former file. This relies on the new session holding the very
  // file it was given, or it would repeat without end.
  if (session.file !== file) setSession(photoSessionOf(file));
  // Whatever open returns serves as the cleanup of this effect, which runs when the session is
  // replaced and when the editor unmounts.
  useEffect(() => session.open(), [session]);
  const isWriting = useStore(session, ({ writing }) => writing !== undefined);
  const isResting = useStore(session, ({ phase }) => phase !== "open");

  const close = () => {
    session.abandon();
    onClose();
  };
  const finish = async () => {
    // Without a file in return, onDone is not called and the editor stays as it is.
    const edited = await session.finish();
    if (edited) onDone(edited);
  };
  return (
    <Layer level="dialog" scope="photo editor" modal fills onBack={close}>
      <section
        className={isWriting ? "pe zv-dark is-writing" : "pe zv-dark"}
        role="dialog"
        aria-modal="true"
        aria-label="تعديل الصورة"
      >
        <header className="pe-bar">
          <IconButton label="إلغاء التعديل" icon={<X />} onClick={close} />
          <h2>تعديل الصورة</h2>
          <Steps session={session} isResting={isResting} />
          <DoneButton session={session} onClick={() => void finish()} />
        </header>
        <Stage session={session} />
        <div className="pe-panel" inert={isResting}>
          <ToolPanel session={session} />
        </div>
        <Tools session={session} isResting={isResting} />
      </section>
    </Layer>
  );
}

interface PartProps {
  session: PhotoSession;
  /** there is nothing to change yet, or no more */
  isResting: boolean;
}

function Steps({ session, isResting }: PartProps) {
  const { canUndo, canRedo } = useStore(session, ({ canUndo, canRedo }) => ({ canUndo, canRedo }));
  return (
    <>
      <IconButton label="تراجع" icon={<Undo2 />} disabled={!canUndo || isResting} onClick={session.undo} />
      <IconButton label="إعادة" icon={<Redo2 />} disabled={!canRedo || isResting} onClick={session.redo} />
    </>
  );
}

function DoneButton({ session, onClick }: { session: PhotoSession; onClick(): void }) {
  const canFinish = useStore(session, ({ phase, drawing, writing }) => phase === "open" && !drawing && !writing);
  return (
    <Pill kind="main" mini icon={<Check />} aria-label="تم، اعتماد التعديل" disabled={!canFinish} onClick={onClick}>
      تم
    </Pill>
  );
}

/**
 * The picture stays mounted from "open" into "saving", so its canvas is kept while the file is
 * made. The ref lives here because the tap comes from Picture and the input belongs to TextField.
 * It is null while no text is being written, and a tap then focuses nothing.
 */
function Stage({ session }: { session: PhotoSession }) {
  const { phase, error } = useStore(session, ({ phase, error }) => ({ phase, error }));
  const field = useRef<HTMLInputElement>(null);
  return (
    <div className="pe-stage">
      {phase === "opening" && <Note>جارٍ فتح الصورة…</Note>}
      {(phase === "open" || phase === "saving") && (
        // The end of a tap takes the focus from the field, and only now does the phone show its keyboard.
        <Picture session={session} onTap={() => field.current?.focus()} />
      )}
      {error && <Note tone="error">{error}</Note>}
      <TextField session={session} field={field} />
    </div>
  );
}

function Picture({ session, onTap }: { session: PhotoSession; onTap(): void }) {
  const canvas = useRef<HTMLCanvasElement>(null);
  const tool = useStore(session, ({ tool }) => tool);
  const isFixed = useStore(session, ({ layers }) => layers.some(isHidingLayer));
  // A layout effect hands the canvas over before the browser paints, and what showOn returns is
  // run as cleanup before another session gets the canvas.
  useLayoutEffect(() => (canvas.current ? session.showOn(canvas.current) : undefined), [session]);

  /** One finger draws, whatever others do. */
  const byFirstFinger =
    (run: (event: PointerEvent<HTMLCanvasElement>) => void) => (event: PointerEvent<HTMLCanvasElement>) => {
      if (event.isPrimary) run(event);
    };
  return (
    <div className="pe-picture">
      <canvas
        ref={canvas}
        className={`pe-canvas is-${tool}`}
        onClick={onTap}
        onPointerDown={byFirstFinger((event) => {
          // With the capture, moves and the release keep arriving here after the finger has left
          // the canvas, so places can fall below 0 or above 1.
          event.currentTarget.setPointerCapture(event.pointerId);
          session.press(placeOf(event.nativeEvent, event.currentTarget));
        })}
        onPointerMove={byFirstFinger(({ nativeEvent, currentTarget }) => {
          // A finger is felt more often than the screen is drawn.
          const felt = nativeEvent.getCoalescedEvents();
          // The list of coalesced events can be empty, and then the event itself takes its place.
          for (const one of felt.length > 0 ? felt : [nativeEvent]) session.move(placeOf(one, currentTarget));
        })}
        onPointerUp={byFirstFinger(session.release)}
        onPointerCancel={byFirstFinger(session.cancel)}
      />
      {tool === "crop" && !isFixed && <i className="pe-thirds" />}
    </div>
  );
}

function placeOf({ clientX, clientY }: MouseEvent, canvas: HTMLCanvasElement): Point {
  // Measured anew for each event, since the layout can shift in between. On a canvas 400 wide that
  // starts at 100, a clientX of 200 gives 0.25.
  const { left, top, width, height } = canvas.getBoundingClientRect();
  return [(clientX - left) / width, (clientY - top) / height];
}

function Tools({ session, isResting }: PartProps) {
  const tool = useStore(session, ({ tool }) => tool);
  return (
    <nav className="pe-tools" aria-label="أدوات التعديل" inert={isResting}>
      {PHOTO_TOOLS.map(({ id, label, Icon }) => (
        <button key={id} type="button" aria-pressed={id === tool} onClick={() => session.choose({ tool: id })}>
          <span>
            <Icon />
          </span>
          {label}
        </button>
      ))}
    </nav>
  );
}
