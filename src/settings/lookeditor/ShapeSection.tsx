/*
 * Draws the controls for the bubble shape, the opacity of the bubbles and the font size of
 * messages, plus the text size of the whole app when the scope is "app". It holds no state: the
 * values come from the draft in the props, and each control hands its new value back through
 * `change` or `pickTextSize`.
 */
import { Group, Section } from "../../ui/rows";
import { Slider } from "../../ui/Slider";
import { BUBBLE_RADII, BUBBLE_SHAPES } from "../chatlook/shapes";
import type { LookDraft } from "./useLookDraft";

/**
 * The size the slider shows when the look names none. Picking 15 patches `font` with undefined,
 * while 16 is stored as 16.
 */
const USUAL_FONT = 15;

export function ShapeSection({ scope, look, textSize, change, pickTextSize }: LookDraft) {
  // The defaults fill in for undefined only. The shape "tail" goes back to undefined when picked,
  // but an opacity of 100 is stored as a number.
  const { shape = "tail", opacity = 100, font = USUAL_FONT } = look;
  return (
    <>
      <Section title="شكل الفقاعات">
        <div className="v2-shapes" role="radiogroup" aria-label="شكل الفقاعات">
          {BUBBLE_SHAPES.map(({ id, label }) => (
            // biome-ignore lint/a11y/useSemanticElements: drawn as a sample bubble
            <button
              key={id}
              type="button"
              role="radio"
              aria-checked={id === shape}
              onClick={() => change({ shape: id === "tail" ? undefined : id })}
            >
              <i style={{ borderRadius: BUBBLE_RADII[id].inc }} />
              {label}
            </button>
          ))}
        </div>
      </Section>
      <Group title="الفقاعات والخط">
        <Slider
          label="شفافية الفقاعات"
          unit="%"
          min={45}
          max={100}
          step={5}
          value={opacity}
          onChange={(percent) => change({ opacity: percent })}
        />
        <Slider
          label="حجم خط الرسائل"
          unit="px"
          min={13}
          max={22}
          value={font}
          onChange={(size) => change({ font: size === USUAL_FONT ? undefined : size })}
        />
        {scope === "app" && (
          <Slider
            label="حجم خط التطبيق كله"
            unit="%"
            min={85}
            max={130}
            step={5}
            value={textSize}
            onChange={pickTextSize}
          />
        )}
      </Group>
    </>
  );
}
