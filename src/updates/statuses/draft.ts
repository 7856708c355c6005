import { createOnce } from "../../core/server/once";
import { STATUS_BGS, type StatusItem } from "./status";

/** A status in the making. */
export interface StatusDraft {
  mode: "text" | "media";
  text: string;
  bg: string;
  file?: File;
  caption: string;
  /** sends it, unless it has arrived with an earlier try */
  once: ReturnType<typeof createOnce<Pick<StatusItem, "id">>>;
  /** the ids of the person's own statuses when it was begun */
  before: ReadonlySet<string>;
}

export const newStatusDraft = (mine: StatusItem[]): StatusDraft => ({
  mode: "text",
  text: "",
  bg: STATUS_BGS[0],
  caption: "",
  once: createOnce(),
  before: new Set(mine.map(({ id }) => id)),
});
