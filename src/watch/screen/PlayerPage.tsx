/*
 * Draws the player page around the film: a header, tabs, a queue bar and the chosen tab, or a way
 * into a room when nothing is on. PlayerPage joins two stores, watching for the item, the tab and
 * its error, and together for the room's film and playback. From these lightOf derives the class
 * that sets the page's look. QueueBar and NoFilm read the stores for themselves.
 */
import { ClipboardPaste, X } from "lucide-react";
import { useStore } from "../../core/store";
import { formatPlaybackTime } from "../../media/player/time";
import { PageHeader, TabBar } from "../../ui/bars";
import { IconButton, Pill } from "../../ui/buttons";
import { noI18n } from "../../ui/noI18n";
import { Note, Panel } from "../../ui/rows";
import { itemTitle, type WatchMediaItem } from "../items/item";
import { WATCH_KIND_NAMES } from "../links/providers";
import { DetailsTab } from "./DetailsTab";
import { MyRooms, RoomTab, RoomView } from "./RoomTab";
import { useScreen } from "./screen";
import { albumOf, nextPlace, playsInStage, previousPlace, stepCount } from "./state";
import "./PlayerPage.css";

/**
 * Each pair is the value kept as playerTab and its label. Without "as const" the values would
 * widen to plain strings.
 */
const TABS = [
  ["details", "التفاصيل"],
  ["room", "المشاهدة الجماعية"],
] as const;

/** What moves under the film: what it is, what can be done with it, and whom one watches it with. */
export function PlayerPage() {
  const { watching, together } = useScreen();
  const current = useStore(watching, ({ current }) => current);
  const tab = useStore(watching, ({ playerTab }) => playerTab);
  const error = useStore(watching, ({ error }) => error);
  const roomError = useStore(together, ({ error }) => error);
  // An empty filmId means that the room has no film; it must not match an item whose id is empty
  // as well.
  const isFilm = useStore(together, ({ filmId }) => filmId !== "" && filmId === current?.id);
  // Calls for catching up only if this player is away, the room plays on and somebody else is
  // there. One member gives false and two give true; no room counts as 0.
  const isLeftBehind = useStore(
    together,
    ({ isAway, playback, room }) => isAway && playback.state === "playing" && (room?.memberCount ?? 0) > 1,
  );
  // There is one place for errors, and the player's own goes first. The room's shows once that is
  // empty.
  const wrong = error || roomError;
  return (
    <div className={`zv-page wp-page ${lightOf(current, isFilm)} ${tab === "room" ? "is-room" : ""}`}>
      {current ? (
        <>
          <FilmHeader item={current} onClose={watching.close} />
          {isFilm && isLeftBehind && <Note>الفيلم مستمر عند الآخرين. شغّله لتلحق بهم.</Note>}
          <TabBar
            tabs={TABS}
            value={tab}
            label="أقسام المشغل"
            onChange={(tab) => watching.change({ type: "tab", tab })}
          />
          <QueueBar />
          {tab === "details" ? <DetailsTab item={current} /> : <RoomTab item={current} />}
        </>
      ) : (
        <NoFilm />
      )}
      {wrong && <Note tone="error">{wrong}</Note>}
    </div>
  );
}

/** The film throws the light: one plane alone, two that touch in a room, two apart where each plays on their own. */
function lightOf(item: WatchMediaItem | undefined, isFilm: boolean): string {
  // This test comes first, so even the room's film rests if it does not play in the stage.
  if (!playsInStage(item)) return "is-resting";
  if (!isFilm) return "";
  // Reached only by the room's film: full sync counts as together, any other value as apart.
  return item?.sync === "full" ? "is-together" : "is-apart";
}

function FilmHeader({ item, onClose }: { item: WatchMediaItem; onClose(): void }) {
  // An author or duration that is missing takes its separator with it. The duration is compared
  // with 0 because React would print a bare 0 as text. The bdi elements keep a Latin name or a
  // time from reordering the Arabic line around it.
  const { title, local, providerName, kind, author, duration } = item;
  return (
    <PageHeader
      raw={Boolean(title || local)}
      title={itemTitle(item)}
      subtitle={
        <>
          <span>{providerName}</span> · <span>{WATCH_KIND_NAMES[kind]}</span>
          {author && (
            <>
              {" · "}
              <bdi {...noI18n(true)}>{author}</bdi>
            </>
          )}
          {duration > 0 && (
            <>
              {" · "}
              <bdi>{formatPlaybackTime(duration)}</bdi>
            </>
          )}
        </>
      }
      end={<IconButton label="إغلاق المشغل" icon={<X />} onClick={onClose} />}
    />
  );
}

function QueueBar() {
  const { watching } = useScreen();
  // The third of five steps has index 2 and reads "3 / 5". An album gets the count 0, which hides
  // the bar, since its pictures are turned in the player. Whether there is a step before or after
  // is left to previousPlace and nextPlace, as in FilmStage, so the buttons in both places agree.
  const { place, count, hasPrevious, hasNext } = useStore(watching, (state) => ({
    place: state.index + 1,
    count: albumOf(state) ? 0 : stepCount(state),
    hasPrevious: previousPlace(state) >= 0,
    hasNext: nextPlace(state) >= 0,
  }));
  // A single step has nowhere to go, so it gets no bar either.
  if (count <= 1) return null;
  return (
    <div className="wp-queue">
      <Pill mini disabled={!hasPrevious} onClick={() => void watching.previous()}>
        السابق
      </Pill>
      <span className="zv-lean">
        <bdi>{`${place} / ${count}`}</bdi>
      </span>
      <Pill mini disabled={!hasNext} onClick={() => void watching.next()}>
        التالي
      </Pill>
    </div>
  );
}

function NoFilm() {
  const { together, startOver } = useScreen();
  // The empty roomId stands for no room. One can be in a room with nothing on here, and then sees
  // the room itself instead of the invitation to paste a link; MyRooms follows in both cases.
  const isInRoom = useStore(together, ({ roomId }) => roomId !== "");
  return (
    <>
      <PageHeader title="مشاهدة جماعية" subtitle="شاهد مع أصدقائك في وقت واحد" />
      {isInRoom ? (
        <RoomView />
      ) : (
        <Panel>
          <Note>افتح رابطاً أو ملفاً أولاً، ثم أنشئ غرفة من هنا. أو ادخل إحدى غرفك:</Note>
          <Pill kind="main" icon={<ClipboardPaste />} onClick={startOver}>
            الصق رابطاً
          </Pill>
        </Panel>
      )}
      <MyRooms />
    </>
  );
}
