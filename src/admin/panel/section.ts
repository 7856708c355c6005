import type { Notify } from "../../state/actions";

/** What every section of the panel is given. */
export interface AdminSectionContract {
  notify: Notify;
  /** Loads the overview anew. It comes back once that is in place, and rejects when it couldn't be had. */
  onChanged(): Promise<void>;
}
