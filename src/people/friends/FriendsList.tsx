/*
 * Shows the people a user has added, with a search, the open requests and the actions for each
 * person. The social graph comes in as a prop; entries for the current search, the total and each
 * person's permissions are derived from it and not stored. A row writes or calls directly, while
 * its options button puts the entry into chosen, which opens FriendOptions over the list. Changes
 * are made there, and onChanged brings a new graph from outside, from which all of this is derived
 * again.
 */
import { EllipsisVertical, Hourglass, MessageCircle, Phone, UserRoundPlus, UsersRound, Video } from "lucide-react";
import { memo, useDeferredValue, useMemo, useState } from "react";
import { startVoiceCall } from "../../core/media";
import { type FriendEntry, friendCount, friendEntries, friendStatusLine } from "../../core/people/entries";
import { canCall, canMessage } from "../../core/people/social";
import type { AccountFeatures, Person, SocialGraph } from "../../core/records";
import { Avatar } from "../../ui/Avatar";
import { IconButton, Pill } from "../../ui/buttons";
import { LongList } from "../../ui/LongList";
import { noI18n } from "../../ui/noI18n";
import { Row } from "../../ui/rows";
import { SearchField } from "../../ui/SearchField";
import { EmptyState } from "../../ui/states";
import { useOnline } from "../../ui/useOnline";
import { UserBadges } from "../badges/UserBadges";
import { FriendOptions } from "./FriendOptions";
import "./FriendsList.css";
import type { Notify } from "../../state/actions";

interface FriendsListProps {
  social: SocialGraph;
  features: AccountFeatures;
  onMessage(person: Person): void;
  onAdd(): void;
  onRequests(): void;
  /** reads the people again after a change */
  onChanged(): Promise<unknown>;
  notify: Notify;
}

/** Everyone whom the user added: to write to, to ring, to remove or to block. */
export function FriendsList({ social, features, onMessage, onAdd, onRequests, onChanged, notify }: FriendsListProps) {
  const [query, setQuery] = useState("");
  // The entry itself is kept, not its place in the list. The dialog therefore stays open while a
  // reload takes the person out of the list, until it closes itself.
  const [chosen, setChosen] = useState<FriendEntry>();
  // The field shows each letter at once, while the list may follow a little later, so filtering
  // many friends doesn't hold up typing.
  const searched = useDeferredValue(query);
  const entries = useMemo(() => friendEntries(social, searched), [social, searched]);
  // Counts without the search, which tells two empty lists apart: with 12 friends and no match,
  // count is 12 and "no results" is shown, while a count of 0 brings the invitation to add
  // somebody.
  const count = useMemo(() => friendCount(social), [social]);
  const isConnected = useOnline();

  // Both kinds of call need the person's consent and the account's feature. If canCall is true
  // with audio on and video off, ring is true and film false. The result is spread into separate
  // booleans, so a new object at each render doesn't make a memoized row render again.
  const mayOf = (person: Person) => {
    const rings = canCall(social, person);
    return { write: canMessage(social, person.id), ring: rings && features.audio, film: rings && features.video };
  };
  // Serves the options dialog, which offers to write in every case. The rows get onMessage itself
  // and do this check on their own, because this function is new at each render and would defeat
  // their memo.
  const write = (person: Person) =>
    canMessage(social, person.id) ? onMessage(person) : notify("تبدأ المراسلة عندما يقبل إضافتك.", "bad");

  return (
    <>
      <SearchField
        enterKeyHint="search"
        aria-label="بحث في أصدقائي"
        placeholder="ابحث في أصدقائك"
        value={query}
        onChange={setQuery}
      />
      {social.requests.length > 0 && (
        <Row
          className="is-hot"
          icon={<UserRoundPlus />}
          title="طلبات الصداقة"
          hint="أشخاص أضافوك وينتظرون ردك"
          badge={social.requests.length}
          onClick={onRequests}
        />
      )}
      {count > 0 && <p className="zv-friends-count" data-tpl="">{`عدد أصدقائك: ${count}`}</p>}
      {entries.length > 0 && (
        // biome-ignore lint/a11y/useSemanticElements: its items stand in stretches, which a list element forbids
        <div className="zv-list zv-friends" role="list" aria-label="أصدقائي">
          <LongList items={entries} search={searched}>
            {({ person, relation }) => (
              <Friend
                key={person.id}
                person={person}
                relation={relation}
                {...mayOf(person)}
                isConnected={isConnected}
                onMessage={onMessage}
                notify={notify}
                onOptions={setChosen}
              />
            )}
          </LongList>
        </div>
      )}
      {count === 0 ? (
        <EmptyState
          icon={<UsersRound />}
          title="لا أحد في أصدقائك بعد"
          hint="ابحث باسم المستخدم وأضف من تعرفه، فيظهر هنا وتراسله وتتصل به متى شئت."
          action={
            <Pill kind="main" onClick={onAdd}>
              إضافة صديق
            </Pill>
          }
        />
      ) : (
        entries.length === 0 && <p className="zv-empty">لا نتائج.</p>
      )}
      {chosen && (
        <FriendOptions
          key={chosen.person.id}
          {...chosen}
          {...mayOf(chosen.person)}
          social={social}
          onMessage={() => write(chosen.person)}
          onChanged={onChanged}
          onClose={() => setChosen(undefined)}
          notify={notify}
        />
      )}
    </>
  );
}

interface FriendProps extends FriendEntry {
  write: boolean;
  ring: boolean;
  film: boolean;
  isConnected: boolean;
  onMessage(person: Person): void;
  notify: Notify;
  onOptions(entry: FriendEntry): void;
}

/**
 * Memoized since the list renders at every letter typed and most rows stay the same. This holds as
 * long as the props stay identical: person comes from the memoized entries and setChosen is
 * stable, but onMessage and notify must be kept stable by whoever renders the list.
 */
const Friend = memo(function Friend(props: FriendProps) {
  const { person, relation, write, ring, film, isConnected, onMessage, notify, onOptions } = props;
  // The name and the message button both lead here. Somebody who can't be written to yet still has
  // a working button, which explains why instead of doing nothing.
  const open = () => (write ? onMessage(person) : notify("تبدأ المراسلة عندما يقبل إضافتك.", "bad"));
  // Somebody who hasn't accepted gets the hourglass and no online dot, whatever the data says
  // about their presence.
  const isWaiting = relation === "added";
  // Nobody is known to be there while we aren't.
  const seen = isConnected ? person : { ...person, online: false, busy: false };
  const status = friendStatusLine({ person: seen, relation });
  // A username is written left to right and is no text to translate, unlike the other status
  // lines, which follow the direction of the page.
  const isHandle = status.startsWith("@");
  return (
    // biome-ignore lint/a11y/useSemanticElements: see the list
    <div className={isWaiting ? "zv-friend is-waiting" : "zv-friend"} role="listitem">
      <button type="button" className="zv-friend-who" onClick={open}>
        <span className={!isWaiting && seen.online && !seen.busy ? "zv-friend-face is-online" : "zv-friend-face"}>
          <Avatar person={person} />
        </span>
        <span className="zv-friend-text">
          <span className="zv-friend-name">
            <b dir="auto" {...noI18n(true)}>
              {person.name}
            </b>
            <UserBadges still person={person} />
          </span>
          <small>
            {isWaiting && <Hourglass />}
            <span dir={isHandle ? "ltr" : undefined} {...noI18n(isHandle)}>
              {status}
            </span>
          </small>
        </span>
      </button>
      <span className="zv-friend-acts">
        <IconButton icon={<MessageCircle />} label="مراسلة" onClick={open} />
        {ring && <IconButton icon={<Phone />} label="اتصال صوتي" onClick={() => startVoiceCall(person)} />}
        {film && <IconButton icon={<Video />} label="مكالمة فيديو" onClick={() => startVoiceCall(person, "video")} />}
        <IconButton icon={<EllipsisVertical />} label="خيارات" onClick={() => onOptions({ person, relation })} />
      </span>
    </div>
  );
});
