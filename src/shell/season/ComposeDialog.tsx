/*
 * Lists the user's friends in a searchable dialog and opens a private chat with the one picked.
 * The friends come from the `fresh` store and only the query is local, so a change in the friends
 * list shows up while the dialog is open. Whether the dialog is open is kept outside, as the
 * "compose" sheet, and every way out goes through `close`.
 */
import { useEffect, useState } from "react";
import { ChatRow } from "../../chat/list/ChatRow";
import { friendEntries } from "../../core/people/entries";
import type { Person } from "../../core/records";
import { useStore } from "../../core/store";
import { fresh, place } from "../../state/app";
import { closeSheet } from "../../state/place/sheets";
import { Avatar } from "../../ui/Avatar";
import { Dialog } from "../../ui/Dialog";
import { FlatGroup } from "../../ui/rows";
import { SearchField } from "../../ui/SearchField";

/**
 * Limits the rows drawn, not the search. With 55 friends and no query the first 40 appear, and
 * typing a name still looks through all 55.
 */
const SHOWN_MAX = 40;
/**
 * Defined outside the component because it needs nothing from a render. It also serves as the
 * unmount cleanup below, so it can run again after a pick has already closed the sheet.
 */
const close = () => closeSheet("compose");

/** Picks the friend whom a new message is for. */
export function ComposeDialog() {
  const social = useStore(fresh, ({ social }) => social);
  const [query, setQuery] = useState("");
  // Entries can carry other relations than "friend"; those are dropped before the limit is
  // applied, so they take up none of the 40 places.
  const found = friendEntries(social, query).filter(({ relation }) => relation === "friend");
  // The season may end while the dialog is open.
  useEffect(() => close, []);

  // The sheet is closed before moving on, so it isn't left open over the chat.
  const write = (person: Person) => {
    close();
    place.openPrivateChat(person);
  };
  const openFriends = () => {
    close();
    place.openPeople();
  };
  // With no rows, the note depends on `social.friends` rather than `found`: a list with friends
  // means the search missed, an empty one means there are none yet. A person with no username gets
  // no subtitle, instead of a lone "@".
  return (
    <Dialog title="رسالة جديدة" onClose={close}>
      <SearchField
        aria-label="ابحث بالاسم أو اسم المستخدم"
        placeholder="ابحث عن صديق"
        value={query}
        onChange={setQuery}
      />
      {found.length > 0 ? (
        <FlatGroup>
          {found.slice(0, SHOWN_MAX).map(({ person }) => (
            <ChatRow
              key={person.id}
              avatar={<Avatar person={person} />}
              title={person.name}
              subtitle={person.username && `@${person.username}`}
              onClick={() => write(person)}
            />
          ))}
        </FlatGroup>
      ) : (
        <p className="zv-note">{social.friends.length > 0 ? "ما لقينا صديق بهالاسم." : "ما عندك أصدقاء بعد."}</p>
      )}
      <button type="button" className="zv-link" onClick={openFriends}>
        فتح أصدقائي
      </button>
    </Dialog>
  );
}
