/*
 * Loads the staff's overview of the market and shows one of five sections of it under a tab bar.
 * The sections share one set of props: the loaded overview, one `busy` flag and one
 * `runMarketAction`, which posts to "/market-admin" through `useDeeds`. `loadAll`, given to
 * `useDeeds` as `onChanged`, refreshes both this overview and the caller's own data. What must
 * outlive a change of tab, the ban form and the review notes, is held here, because a section is
 * unmounted when another tab is chosen.
 */
import { Ban, Download, Upload } from "lucide-react";
import { useRef, useState } from "react";
import { api } from "../../../core/app";
import { ApiError } from "../../../core/server/answer";
import type { Notify } from "../../../state/actions";
import { TabBar } from "../../../ui/bars";
import { LoadFailed } from "../../../ui/LoadFailed";
import { Note } from "../../../ui/rows";
import { useQuestion } from "../../../ui/useQuestion";
import { Second } from "../../kit/blocks";
import { useDeeds } from "../../kit/deeds";
import { Figures } from "../../kit/figures";
import { Alerts } from "./Alerts";
import { AppsDesk } from "./AppsDesk";
import { Bans, NO_BAN } from "./Bans";
import { MarketLog } from "./MarketLog";
import type { DeskProps, MarketOverview, RunMarketAction } from "./overview";
import { Reviews } from "./Reviews";
import "./desk.css";

type Tab = "alerts" | "review" | "apps" | "people" | "log";

interface MarketAdminPanelProps {
  notify: Notify;
  onChanged(): Promise<unknown>;
}

/** Who has lost the right to it keeps nothing of what it showed. */
const loadOverview = () =>
  api<MarketOverview>("/market-admin", { action: "overview" }).catch((reason) => {
    // A 403 becomes an answer instead of an error, so it takes the place of an overview loaded
    // earlier. As an error it would only add a note above the old figures and lists.
    if (reason instanceof ApiError && reason.status === 403) return { refused: reason.message };
    // Other failures, such as a 500 or a lost connection, stay rejections and come out as `error`.
    throw reason;
  });

/** The staff's side of the market. */
export function MarketAdminPanel({ notify, onChanged }: MarketAdminPanelProps) {
  const { answer, error, load } = useQuestion<MarketOverview | { refused: string }>(loadOverview, {
    failure: "تعذر فتح لوحة الإدارة.",
  });
  const [tab, setTab] = useState<Tab>("alerts");
  const [ban, setBan] = useState(NO_BAN);
  // A ref, so that typing a note changes the map without rendering the whole panel; the row that
  // is typed in keeps its own state for display.
  const notes = useRef(new Map<string, string>());
  // Both requests start together, and the promise settles as failed if either of them fails.
  const loadAll = () => Promise.all([load(), onChanged()]);
  const { busy, perform } = useDeeds({ notify, onChanged: loadAll });

  // The hooks all stand above this line, since React needs them in the same order on each render.
  // With no answer there is nothing to draw; an error that comes while an answer is held is shown
  // above the desk instead.
  if (!answer) return error ? <LoadFailed error={error} load={load} /> : <Note>جارٍ فتح لوحة الإدارة…</Note>;
  // Also narrows the type: below this line `answer` can only be a `MarketOverview`.
  if ("refused" in answer) return <Note tone="error">{answer.refused}</Note>;

  // A section may leave out `success` and `done`; they become an empty text and a function that
  // does nothing. The failure text is the same for all the actions sent this way.
  const runMarketAction: RunMarketAction = (body, success = "", done = () => {}) =>
    perform({ run: () => api("/market-admin", body), success, failure: "تعذر تنفيذ الطلب.", done });
  const desk: DeskProps = { overview: answer, busy, runMarketAction };
  const { stats, flags, pending } = answer;
  return (
    <>
      {error && <Note tone="error">{error}</Note>}
      {/* biome-ignore lint/a11y/useSemanticElements: a fieldset is for form fields */}
      <div role="group" aria-label="آخر 24 ساعة">
        <Figures
          cells={[
            // the mark \u200f, which nobody sees, tells what was done from the buttons of the same words
            { icon: <Download />, value: stats.downloads, label: "تنزيل\u200f" },
            { icon: <Ban />, value: stats.denied, label: "رفض\u200f", bad: true },
            { icon: <Upload />, value: stats.uploads, label: "رفع" },
          ]}
        />
      </div>
      <Second>
        <TabBar
          label="أقسام لوحة الإدارة"
          tabs={[
            ["alerts", "الرصد", flags.length],
            ["review", "المراجعة", pending],
            ["apps", "التطبيقات"],
            ["people", "الحظر"],
            ["log", "السجل"],
          ]}
          value={tab}
          onChange={setTab}
        />
      </Second>
      {tab === "alerts" && <Alerts {...desk} />}
      {tab === "review" && <Reviews {...desk} notes={notes.current} />}
      {tab === "apps" && <AppsDesk {...desk} notify={notify} onChanged={loadAll} />}
      {tab === "people" && <Bans {...desk} form={ban} onForm={setBan} />}
      {tab === "log" && <MarketLog overview={answer} />}
    </>
  );
}
