/*
 * Shows the controls that fit the mode of a scene. The scene itself is held by the caller: each
 * control reports only the fields it changes, as a partial scene. The second of a film is the
 * exception, as it is set directly on the video element.
 */
import { Undo2 } from "lucide-react";
import { useState } from "react";
import { toAsciiDigits } from "../../core/digits";
import { Select, TickBox } from "../../ui/choosing";
import { Slider } from "../../ui/Slider";
import { Aside } from "../kit/asides";
import { TimeField } from "../kit/TimeField";
import { ColourPicker } from "./ColourPicker";
import type { Scene, SceneMode, Shape } from "./drawing";

interface ControlsProps {
  mode: SceneMode;
  scene: Scene;
  /** of which a moment is shown */
  film: HTMLVideoElement | undefined;
  onChange(next: Partial<Scene>): void;
}

export function Controls({ mode, scene, film, onChange }: ControlsProps) {
  const { shape, marks, colour, size, brightness, zoom, isShown } = scene;
  const colours = <ColourPicker label="اللون" value={colour} onChange={(colour) => onChange({ colour })} />;
  // Drawing marks needs neither size nor visibility, so this mode ends here. Undoing hands over a
  // copy without the last mark and leaves the old array untouched.
  if (mode === "marks")
    return (
      <div className="dt-kit">
        <Select label="الشكل" value={shape} onChange={({ target }) => onChange({ shape: target.value as Shape })}>
          <option value="arrow">سهم</option>
          <option value="circle">دائرة</option>
        </Select>
        {colours}
        <Aside
          icon={<Undo2 aria-hidden="true" />}
          disabled={marks.length === 0}
          onClick={() => onChange({ marks: marks.slice(0, -1) })}
        >
          تراجع عن الرسم
        </Aside>
      </div>
    );
  // Colour is offered for "cube" only. Whatever isn't "light" gets the size slider.
  return (
    <>
      <div className="dt-change">
        <TickBox checked={isShown} onChange={(isShown) => onChange({ isShown })}>
          أظهر التعديل
        </TickBox>
        {mode === "cube" && colours}
        {film && <SecondField film={film} />}
      </div>
      {mode === "light" ? (
        <>
          <Slider
            label="الإضاءة"
            min={55}
            max={170}
            unit="%"
            value={brightness}
            onChange={(brightness) => onChange({ brightness })}
          />
          <Slider label="التقريب" min={100} max={145} unit="%" value={zoom} onChange={(zoom) => onChange({ zoom })} />
        </>
      ) : (
        <Slider
          label="الحجم"
          min={16}
          max={100}
          text={String(size)}
          value={size}
          onChange={(size) => onChange({ size })}
        />
      )}
    </>
  );
}

/** Leads a film to a second of it. What lies outside leads nowhere. */
function SecondField({ film }: { film: HTMLVideoElement }) {
  // Kept as text, so that unfinished input such as "1." isn't rewritten while one types.
  const [typed, setTyped] = useState("0");
  const go = (text: string) => {
    setTyped(text);
    // "١٫٥" becomes 1.5. Number("") would be 0 and throw the film back to its start when the field
    // is emptied, hence NaN.
    const second = text.trim() ? Number(toAsciiDigits(text).replace("٫", ".")) : Number.NaN;
    // Comparisons with NaN are false, so neither unreadable text nor a film of still unknown
    // duration leads to a jump. In a film of 10 seconds, 9.5 is reached and 10 is not.
    if (second >= 0 && second < film.duration) film.currentTime = second;
  };
  return <TimeField label="الثانية" value={typed} onChange={go} />;
}
