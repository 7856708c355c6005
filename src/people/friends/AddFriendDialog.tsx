import { MessageCircle, Phone, Search } from "lucide-react";
import type { ReactNode, SubmitEvent } from "react";
import { startVoiceCall } from "../../core/media";
import { canCall, canMessage, socialRelation } from "../../core/people/social";
import type { Person } from "../../core/records";
import { useStore } from "../../core/store";
import { account, actions, fresh } from "../../state/app";
import { useOwnError } from "../../state/useOwnError";
import { Avatar } from "../../ui/Avatar";
import { IconButton, Pill } from "../../ui/buttons";
import { Dialog } from "../../ui/Dialog";
import { noI18n } from "../../ui/noI18n";
import { Note, SubHeading } from "../../ui/rows";
import { UserBadges } from "../badges/UserBadges";
import { addFriend, closeAddFriend, patchAddFriend } from "./addFriend";
import { answerFriend, lookUp, messageFriend, requestFriend, shareOwnLink } from "./friendActions";
import "./FriendsList.css";
import "./AddFriendDialog.css";

const useBusy = () => useStore(actions, ({ busy }) => busy);

export function AddFriendDialog() {
  const error = useOwnError();
  const found = useStore(addFriend, ({ found }) => found);
  return (
    <Dialog title="إضافة صديق" onClose={closeAddFriend}>
      <SearchForm />
      {error && <Note tone="error">{error}</Note>}
      {found && <FoundPerson person={found} />}
      <Note>ابحث باسم المستخدم (@handle)، أو الصق رابط حساب صديقك، أو معرّف حسابه.</Note>
      <button type="button" className="zv-link" onClick={shareOwnLink}>
        مشاركة رابط حسابي
      </button>
      <Requests />
    </Dialog>
  );
}

function SearchForm() {
  const busy = useBusy();
  const { field, found } = useStore(addFriend);
  const submit = (event: SubmitEvent) => {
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

/** A person as the dialog shows them, with what one can do. */
function PersonLine({ person, children }: { person: Person; children: ReactNode }) {
  return (
    <div className="zv-person">
      <Avatar person={person} />
      <span className="zv-person-text" {...noI18n(true)}>
        <span className="zv-friend-name">
          <b dir="auto">{person.name}</b>
          <UserBadges still person={person} />
        </span>
        <small dir="ltr">{`@${person.username ?? ""}`}</small>
      </span>
      {children}
    </div>
  );
}

function FoundPerson({ person }: { person: Person }) {
  const busy = useBusy();
  const social = useStore(fresh, ({ social }) => social);
  const audio = useStore(fresh, ({ features }) => features.audio);
  const isSelf = useStore(account, ({ user }) => user.id === person.id);
  const relation = isSelf ? "none" : socialRelation(social, person.id);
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
