import type { ComponentProps } from "react";
import { ForDraft } from "../kit/draft";
import { Made } from "../kit/face";

/** A text for the draft, under what it is. */
export const DraftResultBox = ({ area, ...text }: ComponentProps<typeof ForDraft> & { area: string }) => (
  <Made title={area}>
    <ForDraft {...text} />
  </Made>
);
