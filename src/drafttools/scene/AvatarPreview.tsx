/*
 * Draws an avatar on a canvas and lets one turn it, colour it and take off its antenna. The
 * controls only set state; an effect then redraws the whole picture from that state. Nothing is
 * drawn while rendering, as the canvas can be reached only through its ref.
 */
import { useEffect, useRef, useState } from "react";
import { TickBox } from "../../ui/choosing";
import { Slider } from "../../ui/Slider";
import { Hint, Step } from "../kit/face";
import { NamedTool } from "../kit/NamedTool";
import { drawAvatar } from "./avatar";
import { ColourPicker } from "./ColourPicker";
import { SCENE_HEIGHT, SCENE_WIDTH } from "./drawing";

export function AvatarPreview() {
  const canvas = useRef<HTMLCanvasElement>(null);
  // In degrees; the slider keeps it from -180 to 180.
  const [rotation, setRotation] = useState(0);
  const [colour, setColour] = useState("#dd3655");
  const [hasAntenna, setAntenna] = useState(true);
  // Runs after mounting too, when the ref is already set, which gives the first picture.
  useEffect(() => {
    const surface = canvas.current?.getContext("2d");
    // Without a 2D context the canvas just stays empty.
    if (surface) drawAvatar(surface, SCENE_WIDTH, SCENE_HEIGHT, rotation, colour, hasAntenna);
  }, [rotation, colour, hasAntenna]);
  return (
    <NamedTool name="أفاتار ثلاثي الأبعاد">
      <Step>
        <Hint>مجسم محلي قابل للتدوير؛ ما بيتتبع الوجه وما بيظهر في المكالمة.</Hint>
        <div className="dt-canvas">
          <canvas ref={canvas} width={SCENE_WIDTH} height={SCENE_HEIGHT} role="img" aria-label="نموذج الأفاتار" />
        </div>

        <Slider
          label="تدوير المجسم"
          min={-180}
          max={180}
          text={`${rotation}°`}
          value={rotation}
          onChange={setRotation}
        />

        <div className="dt-change">
          <TickBox checked={hasAntenna} onChange={setAntenna}>
            الهوائي
          </TickBox>
          <ColourPicker label="لون الأفاتار" value={colour} onChange={setColour} />
        </div>
      </Step>
    </NamedTool>
  );
}
