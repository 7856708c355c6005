/*
 * Shows what was shared in one chat, under tabs for each sort of file and for links. A single
 * store pages back through the messages, and the shown list, its count and the viewer's items are
 * all derived from that store on render. An effect keeps asking for older pages until the chosen
 * tab holds enough, after which a button takes over. Pictures and videos open in the viewer laid
 * over the sheet, while other files go through the file actions, whose outcome stands below
 * whichever tab is open.
 */
import { Images } from "lucide-react";
import { useCallback, useEffect, useMemo, useState } from "react";
import { api } from "../../../core/app";
import { chatRef } from "../../../core/chatRef";
import { listen } from "../../../core/events";
import type { GroupChat, Person } from "../../../core/records";
import { useStore } from "../../../core/store";
import { FILE_KIND_LOOKS, type FileKind } from "../../../media/files/kinds";
import { formatDate } from "../../../settings/language/format";
import { TabBar } from "../../../ui/bars";
import { Pill } from "../../../ui/buttons";
import { ChatAvatar } from "../../../ui/ChatAvatar";
import { LoadFailed } from "../../../ui/LoadFailed";
import { LongList } from "../../../ui/LongList";
import { InfoSheet } from "../../../ui/profile";
import { EmptyState, LoadingIndicator } from "../../../ui/states";
import { useLoading } from "../../../ui/useLoading";
import { MediaViewer } from "../../viewer/MediaViewer";
import type { InfoScope } from "../facts";
import { createSharedMedia } from "./createSharedMedia";
import { FileOutcome, useFileActions } from "./fileActions";
import { AudioList, FileList, LinkList } from "./lists";
import {
  documentKinds,
  filesOf,
  isVisual,
  MEDIA_AUTO_PAGES,
  MEDIA_MIN_ITEMS,
  MEDIA_TABS,
  type MediaTab,
  monthsOf,
  type SharedFile,
} from "./rules";
import { Tile } from "./Tiles";
import "./media.css";

interface SharedMediaProps {
  scope: InfoScope;
  scopeId: string;
  person: Person | GroupChat;
  currentUserId: string;
  onClose(): void;
}

/** What was ever shared in a chat, by kind and by month. */
export function SharedMedia({ scope, scopeId, person, currentUserId, onClose }: SharedMediaProps) {
  // The initialiser runs once, so the store and its loaded pages live as long as this component
  // and stay bound to the scope and id of the first render.
  const [media] = useState(() => createSharedMedia(api, scope, scopeId));
  const { files, links, hasMore, pages, loading, error } = useStore(media);
  const [tab, setTab] = useState<MediaTab>("all");
  const [only, setOnly] = useState<FileKind | "all">("all");
  const [viewed, setViewed] = useState<SharedFile>();
  const actions = useFileActions();

  const kinds = useMemo(() => documentKinds(files), [files]);
  // `only` narrows nothing but the "file" tab, so the chosen kind can stay set while another tab
  // is open.
  const shown = useMemo(() => filesOf(files, tab, only), [files, tab, only]);
  // Taken from all files, not from the shown ones, so the viewer can move between pictures and
  // videos whichever tab it was opened from.
  const visual = useMemo(() => files.filter(isVisual), [files]);
  // `filesOf` gives nothing for the "link" tab, so links have to be counted from their own list.
  const count = tab === "link" ? links.length : shown.length;

  // Failure before any page has come takes the place of the content; a later one is only reported
  // by `FileOutcome`, and what was loaded stays in view.
  const hasNothing = error !== "" && pages === 0;

  // The first page has to be asked for here: the effect below waits for `hasMore`, which is false
  // until a page has answered.
  useLoading(media.load, error !== "");
  // Runs again after each page, since `pages` changes. With 5 pictures after page one, 5 < 18 and
  // 1 < 8, so the next page is loaded; it ends at 18 items or 8 pages. `pages` counts for the
  // whole store, not for each tab.
  useEffect(() => {
    const hasEnough = count >= MEDIA_MIN_ITEMS || pages >= MEDIA_AUTO_PAGES;
    // Without the `error` check a failed request would be repeated at once, because `loading`
    // turns false again when it fails.
    if (hasMore && !loading && !error && !hasEnough) void media.load();
  }, [media, count, pages, hasMore, loading, error]);
  // The event carries the reference of the cleared chat, so clearing another one leaves this list
  // alone.
  useEffect(
    () => listen("chat-cleared", (cleared) => cleared === chatRef(scope, scopeId) && media.clear()),
    [media, scope, scopeId],
  );

  const choose = (next: MediaTab) => {
    // `FileOutcome` is shared by all tabs, so the last file's outcome is settled before another
    // tab comes up.
    actions.settle();
    setTab(next);
  };
  // `actions` is a new object on each render but its `open` is stable. Depending on the latter
  // keeps the callback below the same, so the memoised tiles needn't render again.
  const { open: openDocument } = actions;
  const open = useCallback(
    (file: SharedFile) => (isVisual(file) ? setViewed(file) : openDocument(file.message)),
    [openDocument],
  );

  return (
    <InfoSheet
      className="is-media"
      title="الوسائط المشتركة"
      subtitle={person.name}
      raw
      label={`الوسائط المشتركة مع ${person.name}`}
      onBack={onClose}
      end={<ChatAvatar person={person} group={scope === "group"} />}
    >
      <TabBar label="نوع الوسائط" tabs={MEDIA_TABS} value={tab} onChange={choose} />
      {tab === "file" && kinds.length > 1 && (
        <div className="zv-media-kinds">
          <TabBar
            label="نوع الملف"
            tabs={[["all", "الكل"], ...kinds.map((kind) => [kind, FILE_KIND_LOOKS[kind].label] as const)]}
            value={only}
            onChange={setOnly}
          />
        </div>
      )}
      {tab === "link" ? (
        <LinkList links={links} />
      ) : tab === "audio" ? (
        <AudioList files={shown} currentUserId={currentUserId} />
      ) : tab === "file" ? (
        <FileList files={shown} actions={actions} />
      ) : (
        monthsOf(shown).map(({ at, rows }) => (
          <section key={at} className="zv-month">
            <h2 className="zv-group-h">{formatDate(at, { month: "long", year: "numeric" })}</h2>
            <LongList items={rows}>
              {(row) => (
                <div key={row[0]?.message.id} className="zv-tiles">
                  {row.map((file) => (
                    <Tile key={file.message.id} file={file} busy={actions.busy === file.message.id} onOpen={open} />
                  ))}
                </div>
              )}
            </LongList>
          </section>
        ))
      )}
      {loading && <LoadingIndicator label="جارٍ التحميل…" />}
      {count === 0 && !hasMore && !loading && !error && pages > 0 && (
        <EmptyState icon={<Images />} title="لا يوجد شيء هنا بعد." />
      )}
      {hasNothing && <LoadFailed error={error} load={media.load} />}
      {hasMore && !loading && <Pill onClick={() => void media.load()}>تحميل الأقدم</Pill>}
      <FileOutcome actions={actions} error={hasNothing ? "" : error} />
      {viewed && (
        <MediaViewer
          items={visual.map(({ message }) => message)}
          start={visual.indexOf(viewed)}
          onClose={() => setViewed(undefined)}
        />
      )}
    </InfoSheet>
  );
}
