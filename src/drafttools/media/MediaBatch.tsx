/*
 * Chooses the component for a media feature from a table and hands it onFile.
 */
import type { ComponentType } from "react";
import type { ToolProps } from "../kit/contract";
import { AudioCleanup } from "./AudioCleanup";
import { PhotoRestore } from "./PhotoRestore";
import { ReceiptCheck } from "./ReceiptCheck";
import { VisualHearing } from "./VisualHearing";

type Props = ToolProps<"media", "onFile">;

/**
 * A full Record, so a feature added to the type without an entry here fails the type check.
 */
const FACES: Record<Props["feature"], ComponentType<Pick<Props, "onFile">>> = {
  "restore-photo": PhotoRestore,
  "audio-cleanup": AudioCleanup,
  "visual-hearing": VisualHearing,
  provenance: ReceiptCheck,
};

export function MediaBatch({ feature, onFile }: Props) {
  const Face = FACES[feature];
  return <Face onFile={onFile} />;
}
