/*
 * A labelled range input whose value the parent holds; it reports numbers and shows the value as
 * text.
 */
import type { CSSProperties } from "react";
import "./fields.css";

interface SliderProps {
  label: string;
  value: number;
  min: number;
  max: number;
  step?: number;
  unit?: string;
  /** how the value reads where a number and its unit won't do */
  text?: string;
  onChange(value: number): void;
}

export function Slider({ label, value, min, max, step = 1, unit, text, onChange }: SliderProps) {
  // The value's place along the range, as a custom property for the stylesheet: 30 between 20 and
  // 60 gives 10 / 40, so 25%. `max` has to lie above `min`, or this divides by zero.
  const share = { "--at": `${((value - min) / (max - min)) * 100}%` } as CSSProperties;
  return (
    <label className="zv-slide">
      <span>{label}</span>
      <bdi dir="ltr">{text ?? (unit === "%" ? `${value}%` : `${value} ${unit}`)}</bdi>
      <input
        type="range"
        aria-label={label}
        min={min}
        max={max}
        step={step}
        value={value}
        style={share}
        onChange={(event) => onChange(event.target.valueAsNumber)}
      />
    </label>
  );
}
