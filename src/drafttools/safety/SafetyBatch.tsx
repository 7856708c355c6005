import type { ReactNode } from "react";
import type { ToolProps } from "../kit/contract";
import { CoercionReview } from "./CoercionReview";
import { LinkReview } from "./LinkReview";
import { MediaSearch } from "./MediaSearch";

type Props = ToolProps<"safety", "draft">;

const TOOLS: Record<Props["feature"], (host: Pick<Props, "draft">) => ReactNode> = {
  "link-review": (host) => <LinkReview {...host} />,
  "coercion-review": (host) => <CoercionReview {...host} />,
  "media-search": () => <MediaSearch />,
};

/** Looks at links and messages before one trusts them, and finds media that one has chosen. */
export const SafetyBatch = ({ feature, draft }: Props) => TOOLS[feature]({ draft });
