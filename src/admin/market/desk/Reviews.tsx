/*
 * Shows the apps that wait for review, each with a note to its publisher and the buttons to
 * approve or reject it. The decision goes through `runMarketAction`; a row leaves when a new
 * overview no longer has its app as "pending". Notes live in two places: the row's state, which
 * draws the field, and the caller's `notes` map, which keeps them when the row is unmounted.
 */
import { Check, PackageCheck, X } from "lucide-react";
import { useState } from "react";
import { formatBytes } from "../../../settings/language/format";
import { Pill } from "../../../ui/buttons";
import { Field } from "../../../ui/fields";
import { LongList } from "../../../ui/LongList";
import { noI18n } from "../../../ui/noI18n";
import { EmptyState } from "../../../ui/states";
import { Decide } from "../../kit/Decide";
import { isolate, NOTHING } from "../../kit/texts";
import { MarketAppIcon, Words } from "../appParts";
import { isFixedCategory, KIND_LABELS } from "../market";
import { type DeskApp, type DeskProps, personLabel } from "./overview";

/** What was typed to the publishers, by app: it stays while one looks elsewhere. */
type Notes = Map<string, string>;

/**
 * `notes` is taken out of the props, and the rest is handed on to each row as it came.
 */
export function Reviews({ notes, ...desk }: DeskProps & { notes: Notes }) {
  // Taken from the apps themselves, not from `overview.pending`, which is the number on the tab.
  // Rows are keyed by app id, so a half-typed note stays with its app when one above it leaves.
  const waiting = desk.overview.apps.filter(({ review }) => review === "pending");
  if (waiting.length === 0) return <EmptyState icon={<PackageCheck />} title="لا توجد تطبيقات تنتظر المراجعة." />;
  return (
    <div className="zv-app-cases is-reviews">
      <LongList items={waiting}>{(app) => <MarketReviewRow key={app.id} app={app} notes={notes} {...desk} />}</LongList>
    </div>
  );
}

function MarketReviewRow({ app, notes, overview, busy, runMarketAction }: DeskProps & { app: DeskApp; notes: Notes }) {
  const { id, name, kind, description, size, version } = app;
  // The map is read only when the row is mounted. Coming back from another tab mounts it anew, and
  // the text is found again by the app's id.
  const [note, setNote] = useState(notes.get(id) ?? "");
  // Makes the handler for one decision. The note is sent with an approval too, not only with a
  // rejection. `was` tells the server which review state the decision was based on, here
  // "pending", since only such apps are listed.
  const review = (decision: "approve" | "reject", success: string) => () =>
    runMarketAction({ action: "review", id, decision, note, was: app.review }, success);
  return (
    <section className="zv-app-case">
      <div className="zv-app-who">
        <MarketAppIcon app={app} size={44} />
        <div>
          <b dir="auto" {...noI18n(true)}>
            {name}
          </b>
          <p>
            <span data-tpl="">{`ناشر: ${personLabel(overview.people, app.ownerId)}`}</span>
            {" · "}
            <span>{KIND_LABELS[kind]}</span>
            <Words isOurs={isFixedCategory(app.category)}>{app.category}</Words>
          </p>
          <p>
            <bdi dir="ltr" {...noI18n(true)}>
              {[app.package || NOTHING, isolate(formatBytes(size)), version && `v${version}`]
                .filter(Boolean)
                .join(" · ")}
            </bdi>
          </p>
        </div>
      </div>
      {description && (
        <p className="zv-app-about" dir="auto" {...noI18n(true)}>
          {description}
        </p>
      )}
      <Field
        aria-label="ملاحظة للناشر"
        placeholder="ملاحظة للناشر (تظهر له عند الرفض)"
        dir="auto"
        maxLength={300}
        value={note}
        onChange={({ target }) => {
          // Both writes are needed: changing a map renders nothing, so without `setNote` the field
          // would not show the typing, and without the map the text would be lost with the row.
          notes.set(id, target.value);
          setNote(target.value);
        }}
      />
      <Decide>
        <Pill kind="main" icon={<Check />} disabled={busy} onClick={review("approve", "نُشر التطبيق.")}>
          اقبل وانشر
        </Pill>
        <Pill kind="danger" icon={<X />} disabled={busy} onClick={review("reject", "رُفض التطبيق.")}>
          ارفض
        </Pill>
      </Decide>
    </section>
  );
}
