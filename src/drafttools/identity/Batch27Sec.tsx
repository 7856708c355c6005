import { memo } from "react";
import type { ToolProps } from "../kit/contract";
import { AliasRoom } from "./AliasRoom";
import { CallProofCheck } from "./CallProofCheck";
import { ImpersonationSigns } from "./ImpersonationSigns";
import { SensitivePreviewLock } from "./SensitivePreviewLock";

type Props = ToolProps<"final-sec", "draft" | "accountId" | "scopeKey" | "onAdd">;

/** These don't read the draft, so that a letter in it doesn't redraw them. */
const APART = { 20: memo(ImpersonationSigns), 33: memo(AliasRoom), 59: memo(CallProofCheck) };

/** Protection and identity. What a tool holds belongs to one account and one chat. */
export function Batch27Sec({ feature, draft, accountId, scopeKey }: Props) {
  const owner = JSON.stringify([accountId, scopeKey, feature]);
  if (feature === 3) return <SensitivePreviewLock key={owner} draft={draft} />;
  const Tool = APART[feature];
  return <Tool key={owner} />;
}
