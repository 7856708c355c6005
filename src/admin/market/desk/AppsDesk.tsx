/*
 * The desk for all apps of both stores: it opens one for editing, adds official ones and switches
 * publishing by users on or off. Edits and the switch go through `runMarketAction`. A new upload
 * has its own form and, once done, gives notice and asks for fresh data through `onChanged`.
 */
import { Globe, Lock, Package, Plus } from "lucide-react";
import { useState } from "react";
import type { Notify } from "../../../state/actions";
import { Pill } from "../../../ui/buttons";
import { LongList } from "../../../ui/LongList";
import { Row } from "../../../ui/rows";
import { EmptyState } from "../../../ui/states";
import { Loads, MarketAppIcon } from "../appParts";
import { MarketAppEditor } from "./MarketAppEditor";
import { OfficialAppUploadForm } from "./OfficialAppUploadForm";
import { type DeskApp, type DeskProps, deskStatus, type People, personLabel } from "./overview";

interface AppsDeskProps extends DeskProps {
  notify: Notify;
  onChanged(): Promise<unknown>;
}

/**
 * `notify` and `onChanged` are taken out by name; the rest is what the desk's parts share.
 */
export function AppsDesk({ notify, onChanged, ...desk }: AppsDeskProps) {
  const { overview, busy, runMarketAction } = desk;
  const { apps, people, communityOpen } = overview;
  // Only the id is kept, and the app is looked up in the current overview. The editor thus gets
  // the new record after a reload and closes if the app has gone. Its key is that id, so another
  // app starts with a fresh editor and not with what was typed for the last one.
  const [openedId, setOpenedId] = useState("");
  const [isAdding, setAdding] = useState(false);
  const opened = apps.find(({ id }) => id === openedId);
  // The switch shows the overview's value and sends its opposite: shown as on, a click sends
  // `communityOpen: false`. Nothing is flipped locally, so it moves when a new overview comes in.
  return (
    <>
      <Pill kind="main" icon={<Plus />} onClick={() => setAdding(true)}>
        أضف تطبيقاً للمتجر الرسمي
      </Pill>
      <Row
        title="السماح للمستخدمين بالنشر"
        checked={communityOpen}
        disabled={busy}
        onClick={() => runMarketAction({ action: "settings", communityOpen: !communityOpen })}
      />
      {apps.length === 0 ? (
        <EmptyState icon={<Package />} title="لا توجد تطبيقات بعد." />
      ) : (
        <div className="zv-group zv-app-rows">
          <LongList items={apps}>
            {(app) => <DeskRow key={app.id} app={app} people={people} onOpen={setOpenedId} />}
          </LongList>
        </div>
      )}
      {opened && (
        <MarketAppEditor
          key={opened.id}
          app={opened}
          busy={busy}
          runMarketAction={runMarketAction}
          notify={notify}
          onChanged={onChanged}
          // One that has just been deleted closes itself, not the next one.
          onClose={() => setOpenedId((now) => (now === opened.id ? "" : now))}
        />
      )}
      {isAdding && (
        <OfficialAppUploadForm
          onClose={() => setAdding(false)}
          onDone={() => {
            // The upload has already succeeded here, so closing doesn't wait for the reload. The
            // new row appears when `onChanged` has brought a new overview.
            setAdding(false);
            notify("أُضيف التطبيق. راجع بياناته ثم انشره.", "good");
            void onChanged();
          }}
        />
      )}
    </>
  );
}

function DeskRow({ app, people, onOpen }: { app: DeskApp; people: People; onOpen(id: string): void }) {
  // Decides both the icon and the text beside it. A restricted app whose `allowed` is missing
  // reads as (0), not as open to everybody.
  const isRestricted = app.access === "restricted";
  // Only apps outside the official store name their publisher. The no-break space keeps the dot on
  // the line of the words before it, so a line can break after the dot but not in front of it.
  return (
    <Row
      className={`is-${app.review}`}
      lead={<MarketAppIcon app={app} size={44} />}
      title={app.name}
      titleDir="auto"
      noI18n="title"
      hint={
        <>
          <span data-tpl="">{app.store === "official" ? "رسمي" : `ناشر: ${personLabel(people, app.ownerId)}`}</span>
          {"\u00a0· "}
          <span className="zv-app-state">{deskStatus(app)}</span>
          <span className="zv-app-access">
            {isRestricted ? <Lock /> : <Globe />}
            <span data-tpl="">{isRestricted ? `لأشخاص محددين (${app.allowed ?? 0})` : "للجميع"}</span>
          </span>
        </>
      }
      value={<Loads of={app} />}
      chevron={false}
      onClick={() => onOpen(app.id)}
    />
  );
}
