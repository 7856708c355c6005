/*
 * Renders the controls for the tool that the session has chosen and turns each change into a call
 * on that session. Crop and adjust have panels of their own, which go through adjust, while
 * sticker, colour and size go through choose. The values shown are read from the store, so a
 * change made elsewhere, such as an undo, can show here too.
 */
import { CaretsToAxisDashedVertical, RotateCcw, RotateCw } from "lucide-react";
import { type ReactNode, useState } from "react";
import { useStore } from "../../core/store";
import { noI18n } from "../../ui/noI18n";
import { Note } from "../../ui/rows";
import { Slider } from "../../ui/Slider";
import {
  CROP_ASPECTS,
  FRAME_DEFAULTS,
  isSameFrame,
  mirroredFrame,
  PHOTO_FILTER_EFFECTS,
  PHOTO_FILTERS,
  type PhotoFilter,
  turnedFrame,
} from "./edit";
import { isHidingLayer } from "./layers";
import type { PhotoSession } from "./session";
import { PHOTO_COLOURS, PHOTO_STICKERS, PHOTO_TOOLS } from "./tools";

interface PanelProps {
  session: PhotoSession;
}

/** What the chosen tool offers. */
export function ToolPanel({ session }: PanelProps) {
  const { tool, color, size, sticker } = useStore(session, ({ tool, color, size, sticker }) => ({
    tool,
    color,
    size,
    sticker,
  }));
  // The tool table decides whether colours, a size slider and a hint appear. A tool that is not in
  // it yields the empty object, and then none of the three is shown.
  const { hasColour, sizeLabel, hint } = PHOTO_TOOLS.find(({ id }) => id === tool) ?? {};
  return (
    <>
      {tool === "crop" && <CropPanel session={session} />}
      {tool === "adjust" && <AdjustPanel session={session} />}
      {tool === "sticker" && (
        <Picks
          label="الملصقات"
          className="pe-stickers"
          value={sticker}
          options={PHOTO_STICKERS.map((id) => ({ id, face: <span {...noI18n(true)}>{id}</span> }))}
          onPick={(id) => session.choose({ sticker: id })}
        />
      )}
      {hasColour && (
        <Picks
          label="اللون"
          className="pe-colours"
          value={color}
          options={PHOTO_COLOURS.map((id) => ({ id, name: id, face: <i style={{ background: id }} /> }))}
          onPick={(id) => session.choose({ color: id })}
        />
      )}
      {sizeLabel && (
        <div className="pe-slides">
          <Slider
            label={sizeLabel}
            min={0.6}
            max={5}
            step={0.2}
            value={size}
            text={size.toFixed(1)}
            onChange={(value) => session.choose({ size: value })}
          />
        </div>
      )}
      {hint && <Note>{hint}</Note>}
    </>
  );
}

function CropPanel({ session }: PanelProps) {
  const edit = useStore(session, ({ edit }) => edit);
  // One hiding layer is enough to replace the controls by a note, since a new crop or turn would
  // shift the picture under it. The controls return once the last such layer is gone.
  const isFixed = useStore(session, ({ layers }) => layers.some(isHidingLayer));
  if (isFixed)
    return (
      <Note>
        لحماية موضع الإخفاء، لا يمكن تغيير القص أو التدوير ما دامت على الصورة تغطية أو بكسلات. تراجع عنها لتغييرهما.
      </Note>
    );
  // A new ratio starts centred: of 4000 by 3000 pixels, "1:1" keeps 3000 by 3000 from x 500. A
  // turn to the left is 270 degrees clockwise, so a picture at 90 comes to 360 % 360, which is 0.
  // The last button sends only the fields of the frame, so the colours are no part of that reset,
  // and it is hidden while the frame equals its defaults.
  return (
    <>
      <Picks
        label="نسبة القص"
        className="zv-tabs"
        value={edit.aspect}
        options={CROP_ASPECTS.map(({ id, label }) => ({ id, face: <bdi>{label}</bdi> }))}
        onPick={(aspect) => session.adjust({ aspect, panX: 0, panY: 0 })}
      />
      <div className="pe-turns">
        <button type="button" aria-label="تدوير لليسار" onClick={() => session.adjust(turnedFrame(edit, 270))}>
          <RotateCcw />
          يسار
        </button>
        <button type="button" aria-label="تدوير لليمين" onClick={() => session.adjust(turnedFrame(edit, 90))}>
          <RotateCw />
          يمين
        </button>
        <button
          type="button"
          aria-label="قلب أفقي"
          aria-pressed={edit.flip}
          onClick={() => session.adjust(mirroredFrame(edit))}
        >
          <CaretsToAxisDashedVertical />
          قلب
        </button>
      </div>
      <div className="pe-slides">
        <Slider
          label="تقريب"
          min={1}
          max={4}
          step={0.1}
          value={edit.zoom}
          text={`${edit.zoom.toFixed(1)}x`}
          onChange={(zoom) => session.adjust({ zoom })}
        />
      </div>
      <div className="pe-last">
        <Note>اسحب الصورة لتحريك الجزء المقصوص.</Note>
        {!isSameFrame(edit, FRAME_DEFAULTS) && (
          <button type="button" className="zv-link" onClick={() => session.adjust(FRAME_DEFAULTS)}>
            إعادة القص والتدوير
          </button>
        )}
      </div>
    </>
  );
}

/**
 * For all three, 100 percent means unchanged, and adjustmentFilter then leaves the effect out. The
 * const assertion keeps the keys as literals, so edit[key] is known to be a number.
 */
const ADJUSTMENTS = [
  { key: "brightness", label: "السطوع", min: 50, max: 150, step: 5 },
  { key: "contrast", label: "التباين", min: 50, max: 150, step: 5 },
  { key: "saturation", label: "التشبع", min: 0, max: 200, step: 10 },
] as const;

function AdjustPanel({ session }: PanelProps) {
  const edit = useStore(session, ({ edit }) => edit);
  // Taken once as the panel mounts, so moving a slider does not ask for another one.
  const [thumbnail] = useState(session.thumbnail);
  // The plain filter has an empty effect, which becomes the CSS keyword none. The others preview
  // with the same strings that adjustmentFilter puts into the edited picture.
  const faceOf = (id: PhotoFilter, label: string) => (
    <>
      <img src={thumbnail} alt="" style={{ filter: PHOTO_FILTER_EFFECTS[id] || "none" }} />
      {label}
    </>
  );
  return (
    <>
      <Picks
        label="الفلاتر"
        className="pe-filters"
        value={edit.filter}
        options={PHOTO_FILTERS.map(({ id, label }) => ({ id, face: faceOf(id, label) }))}
        onPick={(filter) => session.adjust({ filter })}
      />
      <div className="pe-slides">
        {ADJUSTMENTS.map(({ key, ...range }) => (
          <Slider
            key={key}
            {...range}
            unit="%"
            value={edit[key]}
            onChange={(value) => session.adjust({ [key]: value })}
          />
        ))}
      </div>
    </>
  );
}

/**
 * Id ties the options to the callback, so onPick receives one of the ids on offer. The value is a
 * plain string, and one that matches no option leaves the buttons unchecked.
 */
interface PicksProps<Id extends string> {
  label: string;
  className: string;
  value: string;
  /** `name`: a code for screen readers, where the face has no words */
  options: readonly { id: Id; name?: string; face: ReactNode }[];
  onPick(id: Id): void;
}

/** One choice of several, each a button with a face. */
function Picks<Id extends string>({ label, className, value, options, onPick }: PicksProps<Id>) {
  return (
    <div className={className} role="radiogroup" aria-label={label}>
      {options.map(({ id, name, face }) => (
        // biome-ignore lint/a11y/useSemanticElements: an input has no face
        <button
          key={id}
          type="button"
          role="radio"
          aria-checked={id === value}
          aria-label={name}
          className={id === value ? "is-on zv-lean" : undefined}
          {...noI18n(name !== undefined)}
          onClick={() => onPick(id)}
        >
          {face}
        </button>
      ))}
    </div>
  );
}
