/*
 * Lists people the user may know and lets the user choose whether to be suggested to others. The
 * suggestions are fetched into local state and compared with the social graph at each render,
 * while adding somebody is left to onAdd. The switch below them saves by itself and doesn't depend
 * on the list having loaded.
 */
import { useState } from "react";
import { api } from "../../core/app";
import { errorText } from "../../core/errors/text";
import { mutualFriendsText } from "../../core/people/entries";
import { relationOf } from "../../core/people/social";
import type { Person } from "../../core/records";
import { useStore } from "../../core/store";
import type { Notify } from "../../state/actions";
import { fresh } from "../../state/app";
import { Pill } from "../../ui/buttons";
import { Note, Row, SubHeading } from "../../ui/rows";
import { useLoading } from "../../ui/useLoading";
import { PersonLine } from "./PersonLine";

interface FriendSuggestion extends Person {
  /** friends in common */
  mutual: number;
}

interface FriendSuggestionsProps {
  onAdd(person: Person): void;
  busy: boolean;
  notify: Notify;
}

/** Friends of friends, and whether one is suggested to them oneself. */
export function FriendSuggestions({ onAdd, busy, notify }: FriendSuggestionsProps) {
  const people = useSuggestions();
  return (
    <section className="zv-people">
      <SubHeading>أشخاص قد تعرفهم</SubHeading>
      {people?.map((person) => (
        <PersonLine key={person.id} person={person} hint={mutualFriendsText(person.mutual)}>
          <Pill mini kind="main" className="is-soft" disabled={busy} onClick={() => onAdd(person)}>
            إضافة
          </Pill>
        </PersonLine>
      ))}
      {!people && <Note>جارٍ التحميل…</Note>}
      {people?.length === 0 && <Note>لا اقتراحات الآن. تظهر هنا أصدقاء أصدقائك.</Note>}
      <SuggestMe notify={notify} />
    </section>
  );
}

/** Nothing until they are known. Whom one has added meanwhile is no suggestion any more. */
function useSuggestions(): FriendSuggestion[] | undefined {
  // Without people the list is still loading. An empty array means that there is nobody to show,
  // which is also what a failure sets, so the loading note doesn't stay for good.
  const [{ people, failed }, setState] = useState<{ people?: FriendSuggestion[]; failed?: true }>({});
  const social = useStore(fresh, ({ social }) => social);
  const load = async () => {
    try {
      const answer = await api<{ suggestions?: FriendSuggestion[] }>("/social", { action: "suggestions" });
      // An answer without the field counts as no suggestions; undefined would look like loading.
      setState({ people: answer.suggestions ?? [] });
    } catch {
      setState({ people: [], failed: true }); // there is always the search
    }
  };
  useLoading(load, failed === true);
  // Filtering here and not at loading lets a person vanish as soon as the graph knows them: of
  // three suggested, adding one leaves two without asking the server again. When the last one
  // goes, the note for an empty list appears.
  return people?.filter(({ id }) => relationOf(social, id) === "none");
}

function SuggestMe({ notify }: Pick<FriendSuggestionsProps, "notify">) {
  const known = useStore(fresh, ({ social }) => social.suggestMe);
  const [chosen, setChosen] = useState<boolean>();
  // The user's own choice wins over the stored value once there is one. With true stored, a click
  // saves false, and ?? keeps that false where || would fall back to true.
  const on = chosen ?? known;
  // Until the setting is known, no row is shown, since it would have to guess its state.
  if (on === undefined) return null;
  const change = async () => {
    try {
      await api("/social", { action: "suggest-me", on: !on });
      // Set after the server has agreed, so a failed save leaves the switch as it was and needs no
      // undoing.
      setChosen(!on);
      // Has its own catch: the choice is saved already, and a failed reload would otherwise end in
      // the catch below and be reported as a failed save.
      await fresh.loadSocial().catch(() => {}); // the next turn reads it again
    } catch (error) {
      notify(errorText(error, "تعذر الحفظ."), "bad");
    }
  };
  return <Row title="اقترحني على أصدقاء أصدقائي" multi selected={on} onClick={() => void change()} />;
}
