/*
 * Turns the thread's state and its rows into the view that the screens draw. Rows are first cut to
 * the span around the reader, then presented with names and marks. Each step remembers its last
 * result, so a change elsewhere in the state doesn't rebuild the rows.
 */
import type { Receipt } from "../../core/records";
import { keepLast } from "../../core/store";
import { createRowPresenter } from "./rows";
import type { ThreadState } from "./state";
import type { Twins } from "./twins";
import type { RowMessage, ThreadChat, ThreadView } from "./types";
import { idsOf, spanOf } from "./window";

/** Makes what the screens see. Every part of it stays the same object until something in it changes. */
export function createPresenter({ me, scope }: ThreadChat) {
  // Takes `anchor` and `end` as plain strings rather than the whole reader, whose other fields
  // change without moving the span.
  const drawn = keepLast((rows: RowMessage[], anchor?: string, end?: string) => {
    const { start, stop } = spanOf(idsOf(rows), { anchor, end });
    return rows.slice(start, stop);
  });
  // Gathers all that rows depend on besides themselves. `zone` is among it so that a changed time
  // zone makes new marks.
  const marking = keepLast(
    (
      receipts: Receipt[],
      recipientCount: number,
      selected: string[],
      stars: string[],
      translations: ReadonlyMap<string, string>,
      isSaving: boolean,
      zone: number,
    ) => ({ me: me.id, scope, receipts, recipientCount, selected, stars, translations, isSaving, zone }),
  );
  const shown = keepLast(createRowPresenter());
  /** what own messages were called before the server had them, so that they stay the same rows */
  const names = keepLast((confirmed: Twins, twins: Twins) => new Map([...confirmed, ...twins]));
  // Follows the order of selection and looks through all rows, not just the drawn ones; an id
  // without a row drops out.
  const selectedRows = keepLast((rows: RowMessage[], selected: string[]) =>
    selected.flatMap((id) => rows.find((row) => row.id === id) ?? []),
  );

  // `loaded` matters only while there are no rows. `pin` may run past the end: 5 with three pins
  // gives 2, and without pins it is 0, as a remainder by zero would be NaN.
  return (state: ThreadState, rows: RowMessage[]): ThreadView => {
    const { history, reader, composer, rights, stars, selected } = state;
    const isSaving = composer.purpose.kind === "edit" && composer.purpose.saving;
    const { receipts, recipientCount } = history;
    const zone = new Date().getTimezoneOffset();
    const marks = marking(receipts, recipientCount, selected, stars, state.translations, isSaving, zone);
    return {
      list:
        rows.length > 0 ? "rows" : ({ "not yet": "loading", failed: "failed", yes: "empty" } as const)[state.loaded],
      older: state.isLoadingOlder ? "loading" : history.hasMore ? "more" : "none",
      rows: shown(drawn(rows, reader.anchor, reader.end), names(state.sightings.confirmed, state.twins), marks),
      offline: history.offline,
      atBottom: reader.atBottom,
      newBelow: reader.newBelow,
      scroll: state.scroll,
      selected: selectedRows(rows, selected),
      stars,
      composer,
      search: state.search,
      pins: history.pinned,
      pin: history.pinned.length > 0 ? state.pin % history.pinned.length : 0,
      disappear: history.disappear,
      dialog: state.dialog,
      error: state.error,
      notice: state.notice,
      noticed: state.noticed,
      ...rights,
    };
  };
}
