/*
 * Picks one of three video tools by its feature number and hands it the file callback; the record
 * type demands a component for every feature.
 */
import type { ComponentType } from "react";
import type { ToolProps } from "../kit/contract";
import { StudioPreview } from "./StudioPreview";
import { TrimTool } from "./TrimTool";
import { TwoVideoPreview } from "./TwoVideoPreview";

type Props = ToolProps<"final-video", "onFile">;

const FACES: Record<Props["feature"], ComponentType<Pick<Props, "onFile">>> = {
  34: TwoVideoPreview,
  36: StudioPreview,
  72: TrimTool,
};

export function Batch27Video({ feature, onFile }: Props) {
  const Face = FACES[feature];
  return <Face onFile={onFile} />;
}
