/*
 * Lists the people who may get one restricted app, and lets staff add one by username or remove
 * one. The list comes from the "who" action through `useQuestion`. Changes go through the parent's
 * `runMarketAction`, and then `load` asks for the list again, so a row appears or goes only when
 * the server's answer says so. `busy` comes from the parent and holds back adding and removing
 * alike.
 */
import { type SubmitEvent, useState } from "react";
import { api } from "../../../core/app";
import { Pill } from "../../../ui/buttons";
import { FlatGroup, Note } from "../../../ui/rows";
import { useQuestion } from "../../../ui/useQuestion";
import { PersonRow } from "../../kit/rows";
import type { RunMarketAction } from "./overview";

interface GrantedPerson {
  userId: string;
  name?: string;
  username?: string;
}

interface GrantedProps {
  /** the app */
  id: string;
  busy: boolean;
  runMarketAction: RunMarketAction;
}

/** Those who may see and download one app. */
export function Granted({ id, busy, runMarketAction }: GrantedProps) {
  const { answer, error, load } = useQuestion(
    () => api<{ people: GrantedPerson[] }>("/market-admin", { action: "who", id }),
    { about: id },
  );
  const [user, setUser] = useState("");

  async function grant(event: SubmitEvent) {
    event.preventDefault();
    if (busy || !user.trim()) return;
    const done = () => setUser((now) => (now === user ? "" : now));
    // The list is asked for again only when the action gives true; after a refused name it stays
    // as it was, and so does the typed text.
    if (await runMarketAction({ action: "grant", id, user }, "", done)) await load();
  }
  // `user` carries the person's id here, while `grant` puts the typed username in the same field.
  // The list is loaded again whatever boolean comes back.
  async function revoke(userId: string) {
    await runMarketAction({ action: "revoke", id, user: userId });
    await load();
  }

  // Empty both before the first answer and when nobody was added, which is why the "nobody yet"
  // note below also tests `answer`.
  const people = answer?.people ?? [];
  return (
    <>
      <Note>لا يرى هذا التطبيق ولا ينزّله إلا من تضيفهم هنا.</Note>
      <form className="zv-find" onSubmit={grant}>
        <input
          className="zv-field"
          dir="ltr"
          placeholder="@username"
          aria-label="اسم المستخدم"
          autoCapitalize="off"
          value={user}
          onChange={({ target }) => setUser(target.value)}
        />
        <Pill type="submit" disabled={busy || !user.trim()}>
          أضف
        </Pill>
      </form>
      {error && <Note tone="error">{error}</Note>}
      {!answer && !error && <Note>جارٍ التحميل…</Note>}
      {answer && people.length === 0 && <Note>لم يُفتح لأحد بعد.</Note>}
      {people.length > 0 && (
        <FlatGroup>
          {people.map(({ userId, name, username }) => (
            <PersonRow
              key={userId}
              name={name || userId.slice(0, 8)}
              username={username}
              trailing={
                <Pill mini disabled={busy} onClick={() => revoke(userId)}>
                  إزالة
                </Pill>
              }
            />
          ))}
        </FlatGroup>
      )}
    </>
  );
}
