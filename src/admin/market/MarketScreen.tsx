/*
 * Asks `/market` for one catalog and spreads it over tabs: the official store, the community
 * store, the user's own apps and, for those who may manage, an admin panel. The filter, the opened
 * app's id and the publishing flag are held here, while the children get slices of the catalog and
 * callbacks. Changes made in the own-apps tab, the admin panel or the publish form come back
 * through `load`, which asks again, and lists, counts and the opened app are then worked out anew
 * from that answer.
 */
import { Ban, CloudOff } from "lucide-react";
import { Suspense, useState } from "react";
import { api } from "../../core/app";
import type { Notify } from "../../state/actions";
import { useBackAction } from "../../ui/back";
import { PageHeader, TabBar } from "../../ui/bars";
import { Pill } from "../../ui/buttons";
import { lazyScreen } from "../../ui/lazy";
import { Note } from "../../ui/rows";
import { ListBones } from "../../ui/states";
import { useQuestion } from "../../ui/useQuestion";
import { useDeeds } from "../kit/deeds";
import { AppDetails } from "./AppDetails";
import { Words } from "./appParts";
import { downloadMarketApp } from "./download";
import { MyApps } from "./MyApps";
import { banNotice, type MarketBan, type MarketCatalog, type MarketFilter, marketCategories } from "./market";
import { PublishAppForm } from "./PublishAppForm";
import { Store } from "./Store";
import "./MarketScreen.css";

/**
 * The dynamic import keeps the panel's code in a chunk of its own. The Suspense further down shows
 * a note while that chunk is on its way.
 */
const MarketAdminPanel = lazyScreen(async () => (await import("./desk/MarketAdminPanel")).MarketAdminPanel);

type Tab = "official" | "community" | "mine" | "admin";

interface MarketScreenProps {
  onBack(): void;
  notify: Notify;
  owner?: boolean;
}

export function MarketScreen({ onBack, notify, owner = false }: MarketScreenProps) {
  useBackAction(onBack);
  const { answer: catalog, error, load } = useQuestion(() => api<MarketCatalog>("/market"));
  const [chosenTab, setTab] = useState<Tab>("official");
  // Held here and not in `Store`, because `Store` is keyed by tab and so starts afresh on every
  // switch. The search words and the kind would be lost with it.
  const [filter, setFilter] = useState<MarketFilter>({ kind: "all", category: "", query: "" });
  // An id and not the app itself, so that after a reload the details show the new record, and go
  // away if the app is in neither store any more.
  const [openedId, setOpenedId] = useState("");
  const [isPublishing, setPublishing] = useState(false);
  // Downloads are kept apart from deeds on one's own apps: only the latter get `load` as
  // `onChanged`, since withdrawing or deleting alters the catalog.
  const downloads = useDeeds({ notify, apart: true });
  const own = useDeeds({ notify, onChanged: load, apart: true });

  // Undefined until the catalog is there. Own apps in review states pending, approved and pending
  // give 2, which goes into the tab's third place.
  const waiting = catalog?.mine.filter(({ review }) => review === "pending").length;
  const tabs: [Tab, string, number?][] = [
    ["official", "المتجر الرسمي"],
    ["community", "متجر المستخدمين"],
    ["mine", "تطبيقاتي", waiting],
  ];
  // An owner has this tab even before the first answer or after a failed one. Anybody else has to
  // wait for a catalog with `manage` set.
  if (owner || catalog?.manage) tabs.push(["admin", "لوحة الإدارة"]);
  // The chosen tab can drop out of the list, for instance when a reload answers without `manage`
  // while "admin" is chosen. The official store is shown then, and `chosenTab` itself stays as it
  // was.
  const tab = tabs.some(([id]) => id === chosenTab) ? chosenTab : "official";
  // Looks in the two stores only, not in `mine`. With no catalog both lists are empty and nothing
  // opens.
  const opened = [...(catalog?.official ?? []), ...(catalog?.community ?? [])].find(({ id }) => id === openedId);

  return (
    <div className="zv-page zv-desk">
      <PageHeader title="متجر التطبيقات" subtitle="تطبيقات وألعاب موثوقة، تحت رقابة زورفا" />
      {error && (
        <div className="zv-app-alert" role="alert">
          <CloudOff />
          <span>تعذر فتح المتجر. تحقق من الاتصال ثم حاول مجدداً.</span>
          <Pill mini onClick={() => void load()}>
            حاول مجدداً
          </Pill>
        </div>
      )}
      {catalog?.ban && <BanAlert ban={catalog.ban} />}
      <TabBar
        label="أقسام المتجر"
        tabs={tabs}
        value={tab}
        onChange={(next) => {
          setTab(next);
          // Categories come from the apps of one store, so a choice made in the other may mean
          // nothing here. Kind and query stay: game, "Puzzle", "chess" becomes game, "", "chess".
          setFilter((now) => ({ ...now, category: "" }));
        }}
      />
      {(tab === "official" || tab === "community") && (
        <Store
          key={tab}
          store={tab}
          apps={catalog?.[tab]}
          isLoading={!catalog && !error}
          filter={filter}
          onFilter={(part) => setFilter((now) => ({ ...now, ...part }))}
          onOpen={setOpenedId}
        />
      )}
      {tab === "mine" && !catalog && !error && <ListBones rows={3} tall />}
      {tab === "mine" && catalog && <MyApps catalog={catalog} deeds={own} onPublish={() => setPublishing(true)} />}
      {tab === "admin" && (
        <Suspense fallback={<Note>جارٍ فتح لوحة الإدارة…</Note>}>
          <MarketAdminPanel notify={notify} onChanged={load} />
        </Suspense>
      )}
      {opened && (
        <AppDetails
          app={opened}
          isBarred={Boolean(catalog?.ban)}
          isLoading={downloads.isBusy(opened.id)}
          onDownload={() =>
            downloads.perform({
              mark: opened.id,
              run: () => downloadMarketApp(opened, catalog?.ban ?? null),
              success: (next) => next,
              failure: "تعذر تنزيل التطبيق.",
            })
          }
          onClose={() => setOpenedId("")}
        />
      )}
      {isPublishing && catalog && (
        <PublishAppForm
          categories={marketCategories(catalog.categories)}
          onClose={() => setPublishing(false)}
          onDone={(iconError) => {
            // The app is up by now, even if its icon isn't, so the form closes and the tone is
            // "good" either way. An empty `iconError` picks the plain message. The reload brings
            // the new app into `mine`.
            setPublishing(false);
            notify(
              iconError
                ? `رُفع التطبيق وهو الآن بانتظار المراجعة، لكن بلا أيقونته: ${iconError}`
                : "رُفع التطبيق وهو الآن بانتظار المراجعة.",
              "good",
            );
            void load();
          }}
        />
      )}
    </div>
  );
}

/**
 * Scope "all" gets the text of `banNotice`; the other scope gets a fixed one saying that browsing
 * is still possible. A reason "spam" is added as "(spam)", while an empty one leaves no brackets
 * behind.
 */
function BanAlert({ ban }: { ban: MarketBan }) {
  return (
    <p className="zv-app-alert" role="alert">
      <Ban />
      <span>
        <span>{ban.scope === "all" ? banNotice(ban) : "تم حظرك من التنزيل من المتجر. يمكنك التصفح فقط."}</span>
        <Words after=" ">{ban.reason && `(${ban.reason})`}</Words>
      </span>
    </p>
  );
}
