/*
 * Picks the tool that belongs to a feature number and renders it. Four of the features share
 * SceneEditor and differ only in its mode; these also get onFile.
 */
import type { ReactNode } from "react";
import type { ToolProps } from "../kit/contract";
import { AvatarPreview } from "./AvatarPreview";
import { HullTool } from "./HullTool";
import { SceneEditor } from "./SceneEditor";
import { SlideshowTool } from "./SlideshowTool";
import { ViewOnceTool } from "./ViewOnceTool";

type Props = ToolProps<"next-visual", "onFile">;

/**
 * The Record type demands an entry for each feature. Entries are functions, so only the chosen
 * tool's element is created.
 */
const FACES: Record<Props["feature"], (host: Pick<Props, "onFile">) => ReactNode> = {
  11: () => <ViewOnceTool />,
  12: (host) => <SceneEditor mode="marks" {...host} />,
  26: (host) => <SceneEditor mode="blur" {...host} />,
  40: () => <AvatarPreview />,
  44: (host) => <SceneEditor mode="cube" {...host} />,
  50: () => <SlideshowTool />,
  51: (host) => <SceneEditor mode="light" {...host} />,
  98: () => <HullTool />,
};

export const Batch46Visual = ({ feature, onFile }: Props) => FACES[feature]({ onFile });
