/*
 * Shows the apps of one store as cards, with a search field and chips for kind and category above
 * them. The filter belongs to the caller: each control reports only the part it changes through
 * `onFilter`, and the narrowed list is worked out again on every render. A card hands back just
 * its app's id.
 */
import { AppWindow, Gamepad2, LayoutGrid, Lock, Package, SearchX } from "lucide-react";
import { memo, type ReactNode } from "react";
import { formatBytes } from "../../settings/language/format";
import { LongList } from "../../ui/LongList";
import { noI18n } from "../../ui/noI18n";
import { SearchField } from "../../ui/SearchField";
import { EmptyState, LoadingIndicator } from "../../ui/states";
import { Loads, MarketAppIcon, Words } from "./appParts";
import {
  categoriesOf,
  filterMarketApps,
  isFixedCategory,
  KIND_LABELS,
  type MarketApp,
  type MarketFilter,
} from "./market";
import "./Store.css";

const KINDS: readonly (readonly [MarketFilter["kind"], string, ReactNode])[] = [
  ["all", "الكل", <LayoutGrid key="all" />],
  ["app", "تطبيقات", <AppWindow key="app" />],
  ["game", "ألعاب", <Gamepad2 key="game" />],
];

/**
 * Typed by store, so another store can't be added to `MarketApp` without a text for it here.
 */
const EMPTY: Record<MarketApp["store"], string> = {
  official: "لا توجد تطبيقات في المتجر الرسمي بعد.",
  community: "لا توجد تطبيقات في متجر المستخدمين بعد.",
};

interface StoreProps {
  store: MarketApp["store"];
  /** nothing before the first answer */
  apps: MarketApp[] | undefined;
  /**
   * Told apart from missing `apps` because a failed first request also leaves those undefined.
   * Then neither the bones nor an empty-store text may show, as the caller puts up its own alert.
   */
  isLoading: boolean;
  filter: MarketFilter;
  onFilter(part: Partial<MarketFilter>): void;
  onOpen(id: string): void;
}

/** One of the two stores, with what narrows it down. */
export function Store({ store, apps, isLoading, filter, onFilter, onOpen }: StoreProps) {
  const { kind, query } = filter;
  // Taken from all the store's apps, not from the narrowed ones, so searching or choosing a kind
  // doesn't make category chips disappear.
  const categories = categoriesOf(apps ?? []);
  // Its last app may have gone.
  const category = categories.includes(filter.category) ? filter.category : "";
  // Uses the checked `category` and not `filter.category`. With a category that has gone, the list
  // would be empty while no chip showed why.
  const shown = filterMarketApps(apps ?? [], { kind, category, query });
  const name = "ابحث عن تطبيق أو لعبة";
  // An empty result has two meanings. Five apps of which none match say that the search found
  // nothing; no apps at all give the store's own text from `EMPTY`. Before an answer neither is
  // said, because `apps` is undefined.
  return (
    <>
      <SearchField
        value={query}
        placeholder={name}
        aria-label={name}
        dir="auto"
        onChange={(query) => onFilter({ query })}
      />
      <div className="zv-chips zv-app-sorts">
        <Sorts label="النوع">
          {KINDS.map(([id, title, icon]) => (
            <Sort key={id} isOn={id === kind} onClick={() => onFilter({ kind: id })}>
              {icon}
              {title}
            </Sort>
          ))}
        </Sorts>
        {categories.length > 0 && (
          <Sorts label="الصنف">
            <Sort isOn={category === ""} onClick={() => onFilter({ category: "" })}>
              كل الأصناف
            </Sort>
            {categories.map((id) => (
              <Sort key={id} isOn={id === category} onClick={() => onFilter({ category: id })}>
                <bdi {...noI18n(!isFixedCategory(id))}>{id}</bdi>
              </Sort>
            ))}
          </Sorts>
        )}
      </div>
      {isLoading && <LoadingIndicator label="جارٍ فتح المتجر…" />}
      {apps && shown.length === 0 && (
        <EmptyState
          icon={apps.length > 0 ? <SearchX /> : <Package />}
          title={apps.length > 0 ? "لا توجد نتائج لهذا البحث." : EMPTY[store]}
        />
      )}
      <div className="zv-apps">
        {isLoading && <CardBones />}
        <LongList items={shown} search={`${kind} ${category} ${query}`}>
          {(app) => <AppCard key={app.id} app={app} onOpen={onOpen} />}
        </LongList>
      </div>
    </>
  );
}

/**
 * Placeholder cards, hidden from screen readers because the loading indicator above already speaks
 * for them.
 */
const CardBones = () => (
  <div className="zv-stretch" aria-hidden="true">
    {["one", "two", "three", "four"].map((card) => (
      <div key={card} className="zv-app is-bones">
        <i className="is-face" />
        <span>
          <i />
          <i />
          <i />
        </span>
      </div>
    ))}
  </div>
);

interface AppCardProps {
  app: MarketApp;
  onOpen(id: string): void;
}

/**
 * Typing in the search field renders the store again with every letter. `memo` skips the cards
 * whose app object is the same, which works only as long as `onOpen` keeps its identity; the state
 * setter passed by `MarketScreen` does.
 */
const AppCard = memo(function AppCard({ app, onOpen }: AppCardProps) {
  // The name is somebody's own words and is marked with `noI18n(true)`. The category is marked so
  // only when it isn't one of the fixed ones, hence `isOurs`.
  return (
    <button type="button" className="zv-app" onClick={() => onOpen(app.id)}>
      <MarketAppIcon app={app} />
      {app.access === "restricted" && (
        <span className="zv-app-lock" role="img" aria-label="خاص بأشخاص محددين">
          <Lock />
        </span>
      )}
      <b dir="auto" {...noI18n(true)}>
        {app.name}
      </b>
      <small>
        <span>{KIND_LABELS[app.kind]}</span>
        <Words isOurs={isFixedCategory(app.category)}>{app.category}</Words>
      </small>
      <small>
        {formatBytes(app.size)}
        {" · "}
        <Loads of={app} />
      </small>
    </button>
  );
});

/**
 * The label is heard, not seen: it tells screen readers which question a row of chips answers.
 */
const Sorts = ({ label, children }: { label: string; children: ReactNode }) => (
  // biome-ignore lint/a11y/useSemanticElements: a fieldset is for form fields
  <div role="group" aria-label={label}>
    {children}
  </div>
);

interface SortProps {
  isOn: boolean;
  onClick(): void;
  children: ReactNode;
}

/**
 * Holds no state: whether it is on follows from the filter. `aria-pressed` says to screen readers
 * what the class shows to the eye.
 */
const Sort = ({ isOn, onClick, children }: SortProps) => (
  <button type="button" className={isOn ? "zv-chip is-on zv-lean" : "zv-chip"} aria-pressed={isOn} onClick={onClick}>
    {children}
  </button>
);
