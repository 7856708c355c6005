import type { ComponentType } from "react";
import type { ToolProps } from "../kit/contract";
import { FixedPhraseReader } from "./FixedPhraseReader";
import { PhraseTranslator } from "./PhraseTranslator";
import { SecretaryPreview } from "./SecretaryPreview";

type Props = ToolProps<"final-voice", "draft" | "onFile" | "onAdd">;

const FACES: { [Feature in Props["feature"]]: ComponentType<Props & { feature: Feature }> } = {
  1: FixedPhraseReader,
  7: PhraseTranslator,
  13: FixedPhraseReader,
  19: FixedPhraseReader,
  74: SecretaryPreview,
};

export function Batch27Voice(props: Props) {
  const Face = FACES[props.feature] as ComponentType<Props>;
  return <Face {...props} />;
}
