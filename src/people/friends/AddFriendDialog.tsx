/*
 * Builds the dialog in which a user finds somebody by username, link, account id or QR code, and
 * sends or answers friend requests. Its parts share state through stores: addFriend holds what is
 * typed, found or open, fresh the social graph, account the user, and actions whether something is
 * being done. Buttons call friendActions or patch addFriend, and the parts that read the changed
 * values are drawn again. A person named by a link or a code comes in through the named flag,
 * which useNamed turns into the same lookup that the search form starts.
 */
import { MessageCircle, Phone, Search } from "lucide-react";
import { type SubmitEvent, useEffect } from "react";
import { startVoiceCall } from "../../core/media";
import { canScanCodes } from "../../core/people/scan";
import { canCall, canMessage, relationOf } from "../../core/people/social";
import type { Person } from "../../core/records";
import { useStore } from "../../core/store";
import { account, actions, fresh, notify } from "../../state/app";
import { useOwnError } from "../../state/useOwnError";
import { IconButton, Pill } from "../../ui/buttons";
import { Dialog } from "../../ui/Dialog";
import { bringIntoView } from "../../ui/nearScreen";
import { Note, SubHeading } from "../../ui/rows";
import { addFriend, closeAddFriend, findFriend, patchAddFriend } from "./addFriend";
import { FriendCodeButtons, FriendCodeScanner, MyFriendCode } from "./FriendCodes";
import { FriendSuggestions } from "./FriendSuggestions";
import { answerFriend, lookUp, messageFriend, ownLink, requestFriend, scanFriend, shareOwnLink } from "./friendActions";
import { PersonLine } from "./PersonLine";
import { NO_SCANNING } from "./readCode";
import "./AddFriendDialog.css";

/**
 * Selects the one value, so that other changes in the actions store don't matter to the components
 * that use it.
 */
const useBusy = () => useStore(actions, ({ busy }) => busy);

/**
 * The error stands right below the search and is scrolled into view when it appears, since the
 * dialog can be long and the button that failed may be far down. The person found comes before the
 * codes and requests for the same reason: it answers what was just typed.
 */
export function AddFriendDialog() {
  const busy = useBusy();
  const error = useOwnError();
  const found = useStore(addFriend, ({ found }) => found);
  useNamed();
  return (
    <Dialog title="إضافة صديق" onClose={closeAddFriend}>
      <SearchForm />
      {error && (
        <div ref={bringIntoView}>
          <Note tone="error">{error}</Note>
        </div>
      )}
      {found && <FoundPerson person={found} />}
      <Codes />
      <Requests />
      <FriendSuggestions busy={busy} notify={notify} onAdd={requestFriend} />
    </Dialog>
  );
}

/** Looks up whom a link or a code has named, as soon as nothing else is being done. */
function useNamed(): void {
  // The flag waits while another action runs. When busy turns false the effect runs again, as busy
  // is among its dependencies, and the lookup starts then.
  const isNamed = useStore(addFriend, ({ named }) => named);
  const busy = useBusy();
  useEffect(() => {
    if (!isNamed || busy) return;
    // Cleared before the lookup starts. If it stayed set, the next time busy went from true to
    // false the same person would be looked up again.
    patchAddFriend({ named: false });
    // The field is read at this moment and not subscribed to, so typing doesn't run the effect.
    void lookUp(addFriend.get().field);
  }, [isNamed, busy]);
}

/**
 * One value, code, says what is open: "" for nothing, "mine" for the own code, "scan" for the
 * camera. So the two can't be open together: pressing the own code while scanning sets "mine",
 * which unmounts the scanner. Pressing it a second time sets "" and closes it. The own code also
 * needs a username, because that is printed below it.
 */
function Codes() {
  const code = useStore(addFriend, ({ code }) => code);
  const { id, username } = useStore(account, ({ user }) => user);
  return (
    <>
      {/* An open code leaves room for the request that answers it. */}
      {!code && (
        <>
          <button type="button" className="zv-link" onClick={shareOwnLink}>
            مشاركة رابط حسابي
          </button>
          <Note>ابحث باسم المستخدم (@handle)، أو الصق رابط حساب صديقك، أو معرّف حسابه.</Note>
        </>
      )}
      <FriendCodeButtons
        showing={code === "mine"}
        scanning={code === "scan"}
        onShow={() => patchAddFriend({ code: code === "mine" ? "" : "mine" })}
        onScan={scanFriend}
      />
      {!code && !canScanCodes() && <Note>{NO_SCANNING}</Note>}
      {code === "mine" && username && <MyFriendCode link={ownLink()} username={username} id={id} notify={notify} />}
      {code === "scan" && <FriendCodeScanner onClose={() => patchAddFriend({ code: "" })} onResult={findFriend} />}
    </>
  );
}

/**
 * Any edit also drops the person found, who belonged to the old text. With nobody found the search
 * button is the main one again; once somebody is, it turns quiet and leaves the emphasis to the
 * button beside that person.
 */
function SearchForm() {
  const busy = useBusy();
  const { field, found } = useStore(addFriend);
  const submit = (event: SubmitEvent) => {
    // Without this the browser would submit the form itself and load the page anew.
    event.preventDefault();
    void lookUp(field);
  };
  return (
    <form className="zv-find" onSubmit={submit}>
      <input
        className="zv-field"
        dir="ltr"
        inputMode="email"
        enterKeyHint="search"
        autoCapitalize="none"
        autoComplete="off"
        spellCheck={false}
        aria-label="اسم مستخدم صديقك"
        placeholder="@username"
        value={field}
        onChange={(event) => patchAddFriend({ field: event.target.value, found: undefined })}
      />
      <Pill kind={found ? "quiet" : "main"} type="submit" icon={<Search />} disabled={busy}>
        بحث
      </Pill>
    </form>
  );
}

/**
 * The buttons follow the relation: "none" offers to add, "request" to accept, "friend" and "added"
 * to write if that is allowed. For somebody added who can't be written to yet, no button is left
 * but perhaps the call, and the note says that the request is waiting.
 */
function FoundPerson({ person }: { person: Person }) {
  const busy = useBusy();
  const social = useStore(fresh, ({ social }) => social);
  const audio = useStore(fresh, ({ features }) => features.audio);
  const isSelf = useStore(account, ({ user }) => user.id === person.id);
  // One's own account counts as "none", so it shows the add button, which isSelf then disables.
  // The call button is left out for it altogether.
  const relation = isSelf ? "none" : relationOf(social, person.id);
  // Asked apart from the relation, because "added" alone doesn't decide it: the same relation
  // shows one of two notes, depending on this.
  const writes = canMessage(social, person.id);
  return (
    <>
      <PersonLine person={person}>
        {audio && !isSelf && canCall(social, person) && (
          <IconButton icon={<Phone />} label="اتصال صوتي" disabled={busy} onClick={() => startVoiceCall(person)} />
        )}
        {relation === "none" && (
          <Pill mini kind="main" disabled={busy || isSelf} onClick={() => requestFriend(person)}>
            إضافة
          </Pill>
        )}
        {relation === "request" && (
          <Pill mini kind="main" disabled={busy} onClick={() => answerFriend(person, "accept")}>
            قبول
          </Pill>
        )}
        {(relation === "friend" || relation === "added") && writes && (
          <Pill mini icon={<MessageCircle />} onClick={() => messageFriend(person)}>
            مراسلة
          </Pill>
        )}
      </PersonLine>
      {relation === "added" && (
        <div role="status">
          <Note>
            {writes
              ? "هو الآن في أصدقائي. تصله رسائلك مباشرة، وتُفتح المكالمات عندما يقبل."
              : "طلبك قيد الانتظار. تبدأ المراسلة عندما يقبل."}
          </Note>
        </div>
      )}
    </>
  );
}

function Requests() {
  const busy = useBusy();
  const requests = useStore(fresh, ({ social }) => social.requests);
  // Leaves out the whole section, as the heading would otherwise announce 0 requests.
  if (requests.length === 0) return null;
  return (
    <section className="zv-people">
      <SubHeading>{`طلبات الصداقة ${requests.length}`}</SubHeading>
      {requests.map((person) => (
        <PersonLine key={person.id} person={person}>
          <Pill mini disabled={busy} onClick={() => answerFriend(person, "accept")}>
            قبول
          </Pill>
          <button type="button" className="zv-link" disabled={busy} onClick={() => answerFriend(person, "reject")}>
            رفض
          </button>
        </PersonLine>
      ))}
    </section>
  );
}
