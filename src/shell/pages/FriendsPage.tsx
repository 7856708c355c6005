/*
 * Builds the friends page from two tabs, private chats and people, with the place store deciding
 * which one shows. The header, the tab counts and the add-friend dialog stay the same component
 * for both, and several buttons open that dialog through one store. Text typed into the search
 * goes to the chat search store, whose sought text narrows the unread count and hides the filter
 * and the requests row.
 */
import { QrCode, UserRoundPlus } from "lucide-react";
import { Suspense, useEffect, useRef } from "react";
import { ListFilter } from "../../chat/list/FolderChips";
import { finder } from "../../chat/list/found";
import { ListFace } from "../../chat/list/ListFaces";
import { PrivateChats } from "../../chat/list/PrivateChats";
import { chatSearch } from "../../chat/list/state";
import { usePrivateChats } from "../../chat/list/useListed";
import { useStore } from "../../core/store";
import { addFriend, openAddFriend } from "../../people/friends/addFriend";
import { fresh, notify, place } from "../../state/app";
import { TabBar, TabHeader } from "../../ui/bars";
import { IconButton } from "../../ui/buttons";
import { Row } from "../../ui/rows";
import { SearchField } from "../../ui/SearchField";
import { ListBones } from "../../ui/states";
import { AddFriendDialog, FriendsList } from "../screens";
import { Fab } from "./Fab";

/** The private chats, and beside them the people. */
export function FriendsPage() {
  const onPeople = useStore(place, ({ friendsTab }) => friendsTab === "people");
  return (
    <div className={onPeople ? "zv-page has-fab" : "zv-page"}>
      <TabHeader
        title={onPeople ? "أصدقائي" : "الرسائل"}
        subtitle={onPeople ? "كل من أضفتهم، للمراسلة والاتصال" : "محادثاتك في ZORVA"}
        action={<IconButton icon={<UserRoundPlus />} label="إضافة صديق" onClick={openAddFriend} />}
      />
      <Tabs />
      {onPeople ? <PeopleTab /> : <ChatsTab />}
      <AddFriend />
    </div>
  );
}

/**
 * Suspense has no fallback here: while the dialog's code loads, its spot stays empty and the page
 * around it remains as it is.
 */
function AddFriend() {
  const isOpen = useStore(addFriend, ({ open }) => open);
  return <Suspense>{isOpen && <AddFriendDialog />}</Suspense>;
}

function Tabs() {
  const tab = useStore(place, ({ friendsTab }) => friendsTab);
  const requests = useStore(fresh, ({ social }) => social.requests.length);
  // Turns the sought text into a test that is applied to each listed chat below.
  const isFound = finder(useStore(chatSearch, ({ sought }) => sought));
  // Sums the unread messages of the chats that pass the search: with 3, 0 and 2 unread, where the
  // last one doesn't match, the tab shows 3. An entry without a chat or without unread messages
  // adds nothing and isn't even tested against the search.
  const unread = usePrivateChats().reduce(
    (sum, listed) => (listed.chat?.unread && isFound(listed) ? sum + listed.chat.unread : sum),
    0,
  );
  return (
    <TabBar
      label="الرسائل وأصدقائي"
      tabs={[
        ["chats", "الرسائل", unread],
        ["people", "أصدقائي", requests],
      ]}
      value={tab}
      onChange={(next) => (next === "people" ? place.openPeople() : place.openChats())}
    />
  );
}

/**
 * Only text that is more than blanks counts as a search, so a lone space leaves the filter and the
 * requests row in place. The row also needs at least one waiting request.
 */
function ChatsTab() {
  const requests = useStore(fresh, ({ social }) => social.requests.length);
  // What is found stands right under the field.
  const isSearching = useStore(chatSearch, ({ sought }) => sought.trim() !== "");
  return (
    <>
      <ChatSearchField />
      {!isSearching && <ListFilter />}
      {!isSearching && requests > 0 && (
        <Row
          className="is-hot"
          icon={<UserRoundPlus />}
          title="طلبات الصداقة"
          hint="أشخاص يريدون إضافتك"
          badge={requests}
          onClick={openAddFriend}
        />
      )}
      <PrivateChats />
    </>
  );
}

/**
 * The field shows query, while the tabs read sought. They are separate values in the store, so
 * code that wants to know what the list is narrowed by must not read the field's text.
 */
function ChatSearchField() {
  const query = useStore(chatSearch, ({ query }) => query);
  const wanted = useStore(place, ({ focusSearch }) => focusSearch);
  const input = useRef<HTMLInputElement>(null);
  // The focus has to wait for an effect, since the ref is still null during the first render. It
  // runs again when the wish for focus changes while the field is already there.
  useEffect(() => {
    if (!wanted) return;
    input.current?.focus();
    // Reports the wish as met, so that it doesn't pull the focus here once more when the field is
    // mounted again.
    place.searchFocused();
  }, [wanted]);
  return (
    <SearchField
      ref={input}
      enterKeyHint="search"
      aria-label="بحث في المحادثات"
      placeholder="ابحث في المحادثات"
      value={query}
      onChange={chatSearch.type}
    />
  );
}

/**
 * The invitation row and the floating button stand outside ListFace, so they don't depend on
 * whether the people are known yet. The first load and the reload after a change in the list go
 * through the same loadSocial, which keeps the store the one source of what is shown.
 */
function PeopleTab() {
  const { social, features, known } = useStore(fresh, ({ social, features, listed }) => ({
    social,
    features,
    known: listed.social,
  }));
  return (
    <>
      <Row
        icon={<QrCode />}
        title="دعوة الأصدقاء"
        hint="شارك رابطك أو رمز QR"
        onClick={() => place.openFrom("invites", "friends")}
      />
      <ListFace known={known} load={fresh.loadSocial} tall>
        <Suspense fallback={<ListBones tall />}>
          <FriendsList
            social={social}
            features={features}
            onMessage={place.openPrivateChat}
            onAdd={openAddFriend}
            onRequests={openAddFriend}
            onChanged={fresh.loadSocial}
            notify={notify}
          />
        </Suspense>
      </ListFace>
      <Fab label="إضافة صديق" onClick={openAddFriend} />
    </>
  );
}
