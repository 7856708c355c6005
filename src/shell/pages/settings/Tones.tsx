/*
 * Feeds the tones settings from the friends in the `fresh` store, redrawing when that list
 * changes.
 */
import { useStore } from "../../../core/store";
import { TonesSettings } from "../../../settings/tones/TonesSettings";
import { fresh } from "../../../state/app";

export function Tones() {
  return <TonesSettings friends={useStore(fresh, ({ social }) => social.friends)} />;
}
