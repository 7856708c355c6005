/*
 * Shows the market's events in the order the overview gives them, each with its person, what
 * happened, the app's name and the time. Events carry only ids, so names are looked up in the
 * overview's `people` and `apps`. Alarms get a class of their own.
 */
import { ScrollText } from "lucide-react";
import { useMemo } from "react";
import { LongList } from "../../../ui/LongList";
import { noI18n } from "../../../ui/noI18n";
import { EmptyState } from "../../../ui/states";
import { Words } from "../appParts";
import { marketDate } from "../market";
import { isMarketAlarm, type MarketOverview, marketEventLabel, personLabel } from "./overview";

/** What happened in the market. */
export function MarketLog({ overview: { events, apps, people } }: { overview: MarketOverview }) {
  // Built once for each `apps` array, so that a row needn't search the list. An event without an
  // app, or whose app is no longer listed, finds `undefined` here.
  const names = useMemo(() => new Map(apps.map(({ id, name }) => [id, name])), [apps]);
  // Stands after `useMemo`, because a hook may not be skipped on some renders.
  if (events.length === 0) return <EmptyState icon={<ScrollText />} title="السجل فارغ." />;
  return (
    <div className="zv-group zv-app-log">
      <LongList items={events}>
        {({ id, at, userId, kind, appId = "" }) => (
          <p key={id} className={isMarketAlarm(kind) ? "zv-app-event is-alarm" : "zv-app-event"}>
            <span>
              <b {...noI18n(true)}>
                <bdi>{personLabel(people, userId)}</bdi>
              </b>
              {" · "}
              <span>{marketEventLabel(kind)}</span>
              <Words>{names.get(appId)}</Words>
            </span>
            <time>{marketDate(at)}</time>
          </p>
        )}
      </LongList>
    </div>
  );
}
