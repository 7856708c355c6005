/*
 * Chooses the sound tool for a feature number and passes all props on. Tools that serve several
 * numbers tell them apart by the same prop.
 */
import type { ComponentType } from "react";
import type { ToolProps } from "../kit/contract";
import { ExcerptTool } from "./ExcerptTool";
import { IrregularityScan } from "./IrregularityScan";
import { TimedSteps } from "./TimedSteps";
import { TwoTrackMix } from "./TwoTrackMix";
import { WavTransformTool } from "./WavTransformTool";

type Props = ToolProps<"next-audio", "onFile">;

const FACES: { [Feature in Props["feature"]]: ComponentType<Props & { feature: Feature }> } = {
  16: WavTransformTool,
  22: TimedSteps,
  39: IrregularityScan,
  41: WavTransformTool,
  45: WavTransformTool,
  64: TwoTrackMix,
  76: TwoTrackMix,
  81: ExcerptTool,
};

export function Batch46Audio(props: Props) {
  // The lookup gives a union of components that TypeScript can't match with the props; the type of
  // FACES has checked each pair already.
  const Face = FACES[props.feature] as ComponentType<Props>;
  return <Face {...props} />;
}
