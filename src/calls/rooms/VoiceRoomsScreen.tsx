/*
 * Shows the voice rooms page in one of two forms: the stage of the room that the person is in, or
 * else the list of rooms to enter. The list lives off the shared roomSession: it has the session
 * watch the rooms while it is mounted, hands it the typed text after a pause, and sorts the rooms
 * that come back onto shelves by itself. Joining goes through the session too, and once that holds
 * both room and me, the list gives way to the stage.
 */
import { MicVocal, Plus } from "lucide-react";
import { useEffect, useState } from "react";
import type { Person } from "../../core/records";
import { useStore } from "../../core/store";
import { PageHeader, TabBar } from "../../ui/bars";
import { Pill } from "../../ui/buttons";
import { Note } from "../../ui/rows";
import { SearchField } from "../../ui/SearchField";
import { EmptyState, ListBones } from "../../ui/states";
import { roomSession } from "../app";
import { CreateRoomDialog } from "./CreateRoomDialog";
import { ROOM_SHELVES, type RoomShelf, roomOnShelf } from "./shelves";
import { VoiceRoomRow } from "./VoiceRoomRow";
import { VoiceRoomStage } from "./VoiceRoomStage";
import { roomGoneText } from "./view";
import "./VoiceRoomsScreen.css";

const SEARCH_AFTER_MS = 300;

interface VoiceRoomsScreenProps {
  friends: Person[];
  onBack(): void;
}

export function VoiceRoomsScreen({ friends, onBack }: VoiceRoomsScreenProps) {
  // A room without me still counts as outside, so the list stays until both are there.
  const isInside = useStore(roomSession, ({ room, me }) => Boolean(room && me));
  return isInside ? <VoiceRoomStage friends={friends} onBack={onBack} /> : <RoomList onBack={onBack} />;
}

function RoomList({ onBack }: Pick<VoiceRoomsScreenProps, "onBack">) {
  const { rooms, listLoaded, mine, busy, error, gone } = useStore(roomSession);
  const [isCreating, setIsCreating] = useState(false);
  const [shelf, setShelf] = useState<RoomShelf>("active");
  const [text, setText] = useState("");

  // The cleanup ends the watching both when the page is left and when the stage takes the list's
  // place.
  useEffect(() => {
    roomSession.watchList(true);
    return () => roomSession.watchList(false);
  }, []);
  // Each change of the text drops the timer before it, so two changes within 300 ms lead to one
  // search, for the later text. The first run, on mount, sends the empty text.
  useEffect(() => {
    const timer = setTimeout(() => roomSession.search(text), SEARCH_AFTER_MS);
    return () => clearTimeout(timer);
  }, [text]);

  const shown = rooms.filter((room) => roomOnShelf(room, shelf));
  // Counted over all rooms held, not over shown, so each tab keeps its number whichever shelf is
  // open.
  const tabs = ROOM_SHELVES.map(
    ([id, label]) => [id, label, rooms.filter((room) => roomOnShelf(room, id)).length] as const,
  );
  return (
    <div className="zv-page rm-page">
      <PageHeader
        title="الغرف الصوتية"
        subtitle="تحدّث بالصوت مع أصدقائك في غرفة صغيرة"
        end={
          <Pill mini onClick={() => onBack()}>
            رجوع
          </Pill>
        }
      />
      {gone && (
        <div className="rm-strap" role="status">
          <span>{roomGoneText(gone.reason)}</span>
          <Pill mini onClick={roomSession.dismissGone}>
            حسناً
          </Pill>
        </div>
      )}
      <Pill kind="main" icon={<Plus />} disabled={busy || mine !== null} onClick={() => setIsCreating(true)}>
        غرفة جديدة
      </Pill>
      {error && !isCreating && <Note tone="error">{error}</Note>}
      <SearchField
        enterKeyHint="search"
        dir="auto"
        aria-label="بحث في الغرف"
        placeholder="ابحث عن غرفة أو صاحبها"
        value={text}
        onChange={setText}
        clears
      />
      <TabBar label="الغرف" tabs={tabs} value={shelf} onChange={setShelf} />
      {!listLoaded && !error && <ListBones rows={4} tall />}
      {listLoaded && shown.length === 0 && (
        <EmptyState icon={<MicVocal />} title={emptyText(text, shelf)} hint="افتح غرفة وادعُ أصدقاءك للانضمام." />
      )}
      {shown.length > 0 && (
        <div className="zv-list">
          {shown.map((room) => (
            <VoiceRoomRow
              key={room.id}
              room={room}
              busy={busy}
              blocked={mine !== null && mine !== room.id}
              onJoin={() => void roomSession.join(room.id)}
            />
          ))}
        </div>
      )}
      <Note>الصوت يسير مباشرة بين الأجهزة، لذلك الغرفة صغيرة. ميكروفونك مغلق دائماً حتى تشغّله أنت.</Note>
      {isCreating && <CreateRoomDialog onClose={() => setIsCreating(false)} />}
    </div>
  );
}

/**
 * The query is the raw text of the field, so these words change at once, before the delayed search
 * has gone out.
 */
function emptyText(query: string, shelf: RoomShelf): string {
  if (query) return "لا توجد غرفة بهذا الاسم";
  return shelf === "private" ? "لا توجد غرف خاصة متاحة لك" : "لا توجد غرف مفتوحة الآن";
}
