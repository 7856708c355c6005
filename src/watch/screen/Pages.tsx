/*
 * Chooses the page to draw from the state of watching and connects the library and settings pages
 * to the shared stores. Those pages get their loaders and handlers as props: entries are opened
 * through watching, and one to be added to a list is put into wishes as addTarget. Moving on is a
 * "go" change to watching, after which Pages looks up the next component.
 */
import type { ReactNode } from "react";
import { useStore } from "../../core/store";
import { resetWatchSettings, saveWatchSettings } from "../../media/player/settings";
import { notify } from "../../state/app";
import { PlaylistPage } from "../library/PlaylistPage";
import { PlaylistsPage } from "../library/PlaylistsPage";
import { WatchListPage } from "../library/WatchListPage";
import { SupportedSourcesPage } from "../pages/SupportedSourcesPage";
import { WatchSettingsPage } from "../pages/WatchSettingsPage";
import { InRoom } from "../rooms/InRoom";
import { HomePage } from "./HomePage";
import { PlayerPage } from "./PlayerPage";
import { useScreen } from "./screen";
import type { WatchPage } from "./state";

/**
 * The Record type asks for an entry for each WatchPage, so a new page does not compile until it is
 * added here. The functions further down can be named already because function declarations are
 * hoisted.
 */
const PAGES: Record<WatchPage, () => ReactNode> = {
  home: HomePage,
  player: PlayerPage,
  history: HistoryPage,
  favorites: FavoritesPage,
  lists: ListsPage,
  list: ListPage,
  settings: SettingsPage,
  sources: SupportedSourcesPage,
};

export function Pages() {
  const { watching } = useScreen();
  // The capital letter matters: JSX takes a lower-case name for an HTML tag. Another page is
  // another component type, so React unmounts the old one and drops its local state.
  const Page = PAGES[useStore(watching, ({ page }) => page)];
  return <Page />;
}

function HistoryPage() {
  const { watching, together, library, wishes, wish } = useScreen();
  // Both must agree: the setting is on and private watching is off. Otherwise a note says that
  // nothing is being saved, but the list still loads and can still be cleared.
  const isKept = useStore(wishes, ({ settings, isPrivate }) => settings.saveHistory && !isPrivate);
  return (
    <WatchListPage
      title="سجل المشاهدة"
      subtitle="ما شاهدته، وتابع من آخر نقطة"
      load={library.history}
      onOpen={(entry, shown) => void watching.openEntry(entry, shown)}
      onRemove={({ url }) => library.removeHistory(url)}
      onClear={library.clearHistory}
      confirmClear="مسح سجل المشاهدة بالكامل؟"
      empty="لا شيء هنا بعد. ما تشاهده سيظهر هنا ويمكنك المتابعة من آخر نقطة."
      privateNote={isKept ? undefined : "حفظ السجل متوقف الآن."}
      onAddToList={(entry) => wish({ addTarget: entry })}
    >
      <InRoom together={together} />
    </WatchListPage>
  );
}

/**
 * Entries go one by one here; unlike the history, this page passes no handler that clears
 * everything.
 */
function FavoritesPage() {
  const { watching, together, library, wish } = useScreen();
  return (
    <WatchListPage
      title="المفضلة"
      subtitle="ما حفظته للمشاهدة لاحقاً"
      load={library.favorites}
      onOpen={(entry, shown) => void watching.openEntry(entry, shown)}
      onRemove={({ url }) => library.removeFavorite(url)}
      empty="لا مفضلة بعد. اضغط «المفضلة» أثناء المشاهدة لتحفظ العنصر هنا."
      onAddToList={(entry) => wish({ addTarget: entry })}
    >
      <InRoom together={together} />
    </WatchListPage>
  );
}

function ListsPage() {
  const { watching, library } = useScreen();
  // The id travels in the same change as the page, because ListPage reads it from the state of
  // watching as soon as it is drawn.
  const open = (listId: string) => watching.change({ type: "go", page: "list", listId });
  return <PlaylistsPage library={library} onOpenList={open} notify={notify} />;
}

function ListPage() {
  const { watching, together, library } = useScreen();
  // Identifies the list to PlaylistPage. The way back is fixed to the page of all lists, wherever
  // one came from.
  const listId = useStore(watching, ({ listId }) => listId);
  return (
    <PlaylistPage
      library={library}
      id={listId}
      onPlay={(entries, index, mode) => void watching.playList(entries, index, mode)}
      onBack={() => watching.change({ type: "go", page: "lists" })}
      notify={notify}
    >
      <InRoom together={together} />
    </PlaylistPage>
  );
}

function SettingsPage() {
  const { shelf, wishes, wish } = useScreen();
  // FilmStage reads the same settings, so a change made here reaches the film that is on. The
  // store takes what saveWatchSettings or resetWatchSettings returns, not the value the form sent.
  // Private watching goes into the store by wish alone, without passing through the saving of
  // settings.
  const { settings, isPrivate } = useStore(wishes);
  return (
    <WatchSettingsPage
      settings={settings}
      onChange={(next) => wish({ settings: saveWatchSettings(next) })}
      onReset={() => wish({ settings: resetWatchSettings() })}
      onClearHistory={() => void shelf.clearHistory()}
      privateMode={isPrivate}
      onPrivate={(isPrivate) => wish({ isPrivate })}
    />
  );
}
