/*
 * Draws the room tab of the watch screen. While the store of `together` holds a room id it shows
 * that room with its controls, and otherwise a form for a new room above the list of one's own
 * rooms. The components keep almost no state themselves: they read `together`, `watching` and
 * `account` through selectors and send presses back to them, so a change of `roomId` is what swaps
 * the two views. Most work that can fail goes through `watching.run` with a text for that case.
 */
import { UserRoundPlus } from "lucide-react";
import { useEffect, useState } from "react";
import { useStore } from "../../core/store";
import { shareInvite } from "../../people/codes/invite";
import { inOwnLanguage } from "../../settings/language/builtIn";
import { account, notify } from "../../state/app";
import { Pill } from "../../ui/buttons";
import { Actions, Field } from "../../ui/fields";
import { takeLostFocus } from "../../ui/lostFocus";
import { noI18n } from "../../ui/noI18n";
import { Group, Note, Panel, Row, SubHeading } from "../../ui/rows";
import type { WatchMediaItem } from "../items/item";
import { SyncMark } from "../links/SyncMark";
import { syncText } from "../links/status";
import { FilmsOnTheirWay } from "../rooms/FilmsOnTheirWay";
import { useScreen } from "./screen";

/**
 * Limits typing only. The browser doesn't apply `maxLength` to a value set by code, such as the
 * suggested name.
 */
const MAX_NAME = 60;

/**
 * The selector yields a boolean, so going straight from one room to another keeps the same
 * `RoomView` mounted.
 */
export function RoomTab({ item }: { item: WatchMediaItem }) {
  const { together } = useScreen();
  const isInRoom = useStore(together, ({ roomId }) => roomId !== "");
  return isInRoom ? (
    <RoomView item={item} />
  ) : (
    <>
      <NewRoom />
      <MyRooms />
    </>
  );
}

/** The room that one is in: who is there, whom to ask in, and the way out. */
export function RoomView({ item }: { item?: WatchMediaItem }) {
  const { watching, together, ask } = useScreen();
  const { roomId, room, inviteUrl, canControl, filmId, arriving, leaving } = useStore(together);
  const me = useStore(account, ({ user }) => user.id);
  // Without an item this is false, even while `filmId` is empty too.
  const isFilm = item !== undefined && item.id === filmId;
  // A file of the phone that already is the room's film counts as not own, which hides the upload
  // button for it.
  const own = isFilm ? undefined : item?.local;

  const invite = () =>
    watching.run(async () => notify(await shareInvite(await together.invite())), "تعذر إنشاء الدعوة.");

  async function close() {
    // A refusal ends here, with the room and the player left as they are.
    const isSure = await ask({ title: "إغلاق الغرفة للجميع؟", ok: "إغلاق الغرفة", danger: true });
    // The player closes only after the room has closed with success; a failed attempt leaves the
    // film on.
    if (isSure && (await watching.run(together.close, "تعذر إغلاق الغرفة."))) watching.close();
  }

  return (
    <>
      <Panel className="wp-room">
        <div className="wp-room-name">
          <SyncMark sync={item ? item.sync : "full"} />
          <h2 dir="auto" {...noI18n(Boolean(room))}>
            {room?.name ?? "غرفة المشاهدة"}
          </h2>
        </div>
        <dl className="wp-room-facts">
          <div>
            <dt>المشاركون</dt>
            <dd>
              <b className="zv-badge is-quiet zv-lean">{room?.memberCount || 1}</b>
            </dd>
          </div>
          <div>
            <dt>التحكم</dt>
            <dd>{canControl ? "يمكنك التحكم" : "التحكم لصاحب الغرفة"}</dd>
          </div>
        </dl>
        {item && <Note>{syncText(item)}</Note>}
        {own && item?.kind === "video" && (
          <Pill disabled={leaving !== undefined} onClick={() => void watching.shareOwn(item, own)}>
            رفع ومشاركة
          </Pill>
        )}
        <FilmsOnTheirWay together={together} />
        {room?.media && !isFilm && arriving === undefined && (
          <Pill onClick={() => together.pick(roomId)}>عرض فيلم الغرفة</Pill>
        )}
        <Actions>
          <Pill kind="main" icon={<UserRoundPlus />} onClick={() => void invite()}>
            دعوة صديق
          </Pill>
          <Pill onClick={together.leave}>مغادرة الغرفة</Pill>
        </Actions>
        {inviteUrl && (
          <Field
            ref={takeLostFocus}
            label="رابط الدعوة"
            readOnly
            dir="ltr"
            value={inviteUrl}
            onFocus={({ currentTarget }) => currentTarget.select()}
          />
        )}
      </Panel>
      {room?.owner === me && (
        <Pill kind="danger" onClick={() => void close()}>
          إغلاق الغرفة للجميع
        </Pill>
      )}
      <Note>
        الدردشة النصية والصوتية داخل الغرفة قيد التطوير؛ استخدم المحادثات الحالية للحديث مع أصدقائك أثناء المشاهدة.
      </Note>
    </>
  );
}

/**
 * A room's name is held here until the form is sent. On success nothing is done here: the new
 * `roomId` in the store replaces this form.
 */
function NewRoom() {
  const { watching, together } = useScreen();
  const busy = useStore(watching, ({ busy }) => busy);
  const [name, setName] = useState("");
  // The suggestion arrives later than the first render, so it is put in through an updater that
  // looks at the current text: "A" typed meanwhile stays "A", and an empty field gets the
  // suggestion.
  useEffect(() => void inOwnLanguage("سهرة زورفا").then((usual) => setName((now) => now || usual)), []);
  return (
    <form
      className="zv-panel wp-room"
      onSubmit={(event) => {
        // Without this the browser would submit the form itself and load the page anew.
        event.preventDefault();
        void watching.run(() => together.create(name), "تعذر إنشاء الغرفة.");
      }}
    >
      <SubHeading>مشاهدة جماعية</SubHeading>
      <Note>أنشئ غرفة وادعُ أصدقاءك برابط. الغرفة تستمر حتى يغلقها مالكها، ومغادرة أي صديق لا توقف المشاهدة.</Note>
      <Field label="اسم الغرفة" maxLength={MAX_NAME} value={name} onChange={({ target }) => setName(target.value)} />
      <Pill kind="main" type="submit" disabled={busy}>
        إنشاء غرفة ورابط دعوة
      </Pill>
    </form>
  );
}

/**
 * Picking a row hands its id to `together.pick`, the same call that brings up the room's film in
 * `RoomView`.
 */
export function MyRooms() {
  const { together } = useScreen();
  const rooms = useStore(together, ({ myRooms }) => myRooms);
  // No heading stands over an empty list. The hooks come before this return, so their order holds
  // when rooms arrive.
  if (rooms.length === 0) return null;
  return (
    <Group title="غرفك">
      {rooms.map(({ id, name, memberCount }) => (
        <Row
          key={id}
          title={name}
          titleDir="auto"
          noI18n="title"
          value={`المشاركون: ${memberCount}`}
          onClick={() => together.pick(id)}
        />
      ))}
    </Group>
  );
}
