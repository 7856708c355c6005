/*
 * Picks the voice tool by feature number: 74 and 7 have their own, and the rest share
 * FixedPhraseReader, which gets the number to choose its texts.
 */
import type { ToolProps } from "../kit/contract";
import { FixedPhraseReader } from "./FixedPhraseReader";
import { PhraseTranslator } from "./PhraseTranslator";
import { SecretaryPreview } from "./SecretaryPreview";

type Props = ToolProps<"final-voice", "draft" | "onFile" | "onAdd">;

export function Batch27Voice({ feature, ...chat }: Props) {
  if (feature === 74) return <SecretaryPreview />;
  if (feature === 7) return <PhraseTranslator {...chat} />;
  return <FixedPhraseReader feature={feature} {...chat} />;
}
