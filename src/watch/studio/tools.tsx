/*
 * Draws the panes of the studio's tools and lists them with their icons in one table. The panes
 * keep no state of their own: they read the studio's store through useStore and write through the
 * studio's methods, and the changed store then brings the new values back to the controls.
 * Settings of the selected clip are read with useEdit and written with studio.edit, while those of
 * the whole project go through studio.set. Range, Percent and Choice are the small building blocks
 * the panes share.
 */
import { Aperture, FastForward, type LucideIcon, Music, Proportions, Scissors, Type } from "lucide-react";
import type { ReactNode } from "react";
import { useStore } from "../../core/store";
import { Pill } from "../../ui/buttons";
import { ChoiceBar } from "../../ui/choosing";
import { FilePicker } from "../../ui/FilePicker";
import { Slider } from "../../ui/Slider";
import { STUDIO_FILTERS } from "./filters";
import { studioFilter } from "./look";
import { type PartProps, Picture } from "./parts";
import { selectedClip } from "./preview";
import { DEFAULT_STUDIO_EDIT, formatClipTime, MIN_CLIP_SECONDS, type StudioEdit } from "./project";
import type { Studio } from "./studio";
import { STUDIO_PROJECT_TEXTS, STUDIO_TEXTS } from "./texts";
import "../../ui/swatch.css";

/**
 * STUDIO_TOOLS is a Record over these names, so a name added here won't compile until it has an
 * icon and a pane.
 */
export type StudioTool = "trim" | "sound" | "text" | "filters" | "frame" | "speed";

/** In the order of their tabs. */
export const STUDIO_TOOLS: Record<StudioTool, { Icon: LucideIcon; Pane(props: PartProps): ReactNode }> = {
  trim: { Icon: Scissors, Pane: TrimPane },
  sound: { Icon: Music, Pane: SoundPane },
  text: { Icon: Type, Pane: TextPane },
  filters: { Icon: Aperture, Pane: FiltersPane },
  frame: { Icon: Proportions, Pane: FramePane },
  speed: { Icon: FastForward, Pane: SpeedPane },
};

/**
 * Given to the textarea as maxLength, which counts UTF-16 units, so many an emoji takes two of the
 * 120. It holds back typing and pasting, not a caption set by code.
 */
const CAPTION_MAX = 120;
/**
 * As const keeps the exact numbers in the type, so the choice bar is typed with these speeds and
 * not with just any number.
 */
const SPEEDS = [0.5, 0.75, 1, 1.25, 1.5, 2] as const;

/**
 * Without a selected clip the panes show the defaults instead of failing, and studio.edit then
 * changes nothing. The fallback is one shared object, so the selector gives the same reference
 * each time.
 */
const useEdit = (studio: Studio) => useStore(studio, (view) => selectedClip(view)?.edit ?? DEFAULT_STUDIO_EDIT);

interface RangeProps {
  label: string;
  value: number;
  min: number;
  max: number;
  step?: number;
  /**
   * Only put behind the shown number; value, min and max are already in that unit.
   */
  unit: "%" | "s" | "";
  onChange(value: number): void;
}

/**
 * Rounds the text to two decimals and leaves the value as it is: 1.23456 shows as 1.23s, and 2.5
 * as 2.5s without a trailing zero.
 */
const Range = ({ unit, ...range }: RangeProps) => (
  <Slider {...range} text={`${Math.round(range.value * 100) / 100}${unit}`} />
);

/**
 * The span is only for the eye. It isn't tied to the control inside, which is why callers give the
 * choice bar the same label again.
 */
function Choice({ label, children }: { label: string; children: ReactNode }) {
  return (
    <div className="zs-choice">
      <span>{label}</span>
      {children}
    </div>
  );
}

function FiltersPane({ studio, lang }: PartProps) {
  const texts = STUDIO_TEXTS[lang];
  // Needed for the little pictures, which show the clip under each filter at strength 100 and
  // brightness 100. The clip's own sliders don't touch them, so the filters can be compared even
  // while the strength is 0.
  const clip = useStore(studio, selectedClip);
  const edit = useEdit(studio);
  return (
    <>
      <div className="zs-filters">
        {STUDIO_FILTERS.map(({ id, names }) => (
          <button key={id} type="button" aria-pressed={id === edit.filter} onClick={() => studio.edit({ filter: id })}>
            <Picture clip={clip} filter={studioFilter({ filter: id, strength: 100, brightness: 100 })} />
            {names[lang]}
          </button>
        ))}
      </div>
      <Percent studio={studio} label={texts.strength} field="strength" />
      <Percent studio={studio} label={texts.brightness} field="brightness" min={40} max={160} />
      <Range
        label={STUDIO_PROJECT_TEXTS[lang].fade}
        value={edit.videoFade}
        min={0}
        max={2}
        step={0.25}
        unit="s"
        onChange={(videoFade) => studio.edit({ videoFade })}
      />
    </>
  );
}

interface PercentProps {
  studio: Studio;
  label: string;
  /**
   * The settings whose value is a plain number counted in percent; a new one must be a number in
   * StudioEdit too.
   */
  field: "strength" | "brightness" | "volume" | "opacity";
  min?: number;
  max?: number;
}

/**
 * Runs from 0 to 100 unless told otherwise; brightness asks for 40 to 160.
 */
function Percent({ studio, label, field, min = 0, max = 100 }: PercentProps) {
  const value = useEdit(studio)[field];
  // The field's name becomes the key: volume moved to 40 sends { volume: 40 }, and studio.edit
  // merges it into the clip's other settings.
  const set = (next: number) => studio.edit({ [field]: next } satisfies Partial<StudioEdit>);
  return <Range label={label} value={value} min={min} max={max} unit="%" onChange={set} />;
}

function TrimPane({ studio, lang }: PartProps) {
  const texts = STUDIO_TEXTS[lang];
  const clip = useStore(studio, selectedClip);
  // Times have no sensible default, so without a clip this pane stays empty. The return has to
  // come after the hooks, which React needs in the same order at each drawing.
  if (!clip) return null;
  const { start, end, duration } = clip;
  // Read with get at the moment of the click and not subscribed to, so the running film doesn't
  // redraw the pane and the cut still lands where the playhead is.
  const { playhead } = studio.preview;
  // Keeps the start at least MIN_CLIP_SECONDS before the end, and the end slider's min keeps the
  // same distance from the other side. The floor of 0 matters when the end itself lies below that
  // length, where the difference would be negative.
  const latestStart = Math.max(0, end - MIN_CLIP_SECONDS);
  return (
    <>
      <div className="zs-times">
        <Range
          label={texts.start}
          value={start}
          min={0}
          max={latestStart}
          step={0.01}
          unit="s"
          onChange={studio.trimStart}
        />
        <Range
          label={texts.end}
          value={end}
          min={start + MIN_CLIP_SECONDS}
          max={duration}
          step={0.01}
          unit="s"
          onChange={studio.trimEnd}
        />
      </div>
      <div className="zs-pair">
        <Pill onClick={() => studio.trimStart(playhead.get())}>{texts.fromHere}</Pill>
        <Pill onClick={() => studio.trimEnd(playhead.get())}>{texts.toHere}</Pill>
      </div>
      <p className="zs-note">
        <bdi dir="ltr">{`${formatClipTime(start)} → ${formatClipTime(end)}`}</bdi>
      </p>
    </>
  );
}

/**
 * Volume and fade belong to the selected clip, but the soundtrack and its mix to the whole
 * project, so the mix goes through studio.set.
 */
function SoundPane({ studio, lang }: PartProps) {
  const texts = STUDIO_TEXTS[lang];
  const edit = useEdit(studio);
  const mix = useStore(studio, ({ mix }) => mix);
  // Only whether there is one matters here: the mix slider and the remove button make no sense
  // without it.
  const hasSoundtrack = useStore(studio, ({ soundtrack }) => soundtrack !== undefined);
  return (
    <>
      <Percent studio={studio} label={texts.volume} field="volume" />
      <Range
        label={texts.fade}
        value={edit.fade}
        min={0}
        max={3}
        step={0.25}
        unit="s"
        onChange={(fade) => studio.edit({ fade })}
      />
      <div className="zs-pair is-one">
        <FilePicker accept="audio/*" label={texts.addAudio} onFiles={([file]) => studio.addSoundtrack(file)}>
          {(open) => (
            <Pill icon={<Music />} onClick={open}>
              {texts.addAudio}
            </Pill>
          )}
        </FilePicker>
      </div>
      {hasSoundtrack && (
        <>
          <Range label={texts.mix} value={mix} min={0} max={100} unit="%" onChange={(mix) => studio.set({ mix })} />
          <div className="zs-pair is-one">
            <Pill kind="danger" onClick={studio.removeSoundtrack}>
              {texts.removeAudio}
            </Pill>
          </div>
        </>
      )}
    </>
  );
}

function TextPane({ studio, lang }: PartProps) {
  const texts = STUDIO_TEXTS[lang];
  // The caption also decides the text direction of its field. Once there is text, auto takes the
  // direction from its letters; while it is empty the attribute is left out, so the placeholder
  // follows the page.
  const { caption, position, fontSize, color } = useEdit(studio);
  return (
    <>
      <textarea
        className="zv-field"
        dir={caption ? "auto" : undefined}
        rows={2}
        maxLength={CAPTION_MAX}
        aria-label={texts.caption}
        placeholder={texts.caption}
        value={caption}
        onChange={({ target }) => studio.edit({ caption: target.value })}
      />
      <Choice label={texts.position}>
        <ChoiceBar
          label={texts.position}
          value={position}
          options={[
            ["top", texts.top],
            ["center", texts.center],
            ["bottom", texts.bottom],
          ]}
          onChange={(position) => studio.edit({ position })}
        />
      </Choice>
      <Percent studio={studio} label={texts.opacity} field="opacity" />
      <Range
        label={texts.size}
        value={fontSize}
        min={3}
        max={13}
        unit=""
        onChange={(fontSize) => studio.edit({ fontSize })}
      />
      <label className="zs-colour">
        {texts.color}
        <input type="color" value={color} onChange={({ target }) => studio.edit({ color: target.value })} />
      </label>
    </>
  );
}

function FramePane({ studio, lang }: PartProps) {
  const texts = STUDIO_TEXTS[lang];
  // Fit is a setting of the selected clip, while ratio and light hold for the whole film.
  const { fit } = useEdit(studio);
  // The store keeps light as a boolean and the bar wants a name, so true is shown as light, and
  // choosing full sends light as false.
  const { ratio, light } = useStore(studio, ({ ratio, light }) => ({ ratio, light }));
  return (
    <>
      <Choice label={texts.ratio}>
        <ChoiceBar
          label={texts.ratio}
          value={ratio}
          raw
          options={[
            ["9:16", "9:16"],
            ["16:9", "16:9"],
            ["1:1", "1:1"],
          ]}
          onChange={(ratio) => studio.set({ ratio })}
        />
      </Choice>
      <Choice label={texts.frame}>
        <ChoiceBar
          label={texts.frame}
          value={fit}
          options={[
            ["contain", texts.fit],
            ["cover", texts.cover],
          ]}
          onChange={(fit) => studio.edit({ fit })}
        />
      </Choice>
      <Choice label={texts.quality}>
        <ChoiceBar
          label={texts.quality}
          value={light ? "light" : "full"}
          options={[
            ["light", texts.light],
            ["full", texts.full],
          ]}
          onChange={(quality) => studio.set({ light: quality === "light" })}
        />
      </Choice>
    </>
  );
}

/**
 * A new speed also pauses the preview, which studio.edit does for this setting alone.
 */
function SpeedPane({ studio, lang }: PartProps) {
  const { speed } = useEdit(studio);
  return (
    <ChoiceBar
      label={STUDIO_TEXTS[lang].speed}
      value={speed}
      raw
      options={SPEEDS.map((one) => [one, `${one}×`] as const)}
      onChange={(speed) => studio.edit({ speed })}
    />
  );
}
