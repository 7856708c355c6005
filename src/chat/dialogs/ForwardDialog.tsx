/*
 * Shows the user's friends and groups, filtered by a search field, and forwards the given messages
 * to the one that is pressed. Loading the lists and forwarding go through the same `useTask`, so
 * they share one busy state and one error line. `onDone` is called only after every message has
 * gone through; `onClose` is left to the dialog.
 */
import { SendHorizontal } from "lucide-react";
import { useState } from "react";
import { api, device } from "../../core/app";
import { privateChatId } from "../../core/chatRef";
import type { AppUser, GroupChat, Message, Person } from "../../core/records";
import { namedLike } from "../../core/searchText";
import { ChatAvatar } from "../../ui/ChatAvatar";
import { Dialog } from "../../ui/Dialog";
import { FlatGroup, Note, Row } from "../../ui/rows";
import { SearchField } from "../../ui/SearchField";
import { LoadingIndicator } from "../../ui/states";
import { useLoading } from "../../ui/useLoading";
import { useTask } from "../../ui/useTask";
import "./ForwardDialog.css";

interface Props {
  /**
   * Must keep its order and length while the dialog is open: the client ids are made once, at the
   * first render, and matched by index.
   */
  messages: Message[];
  profile: Pick<AppUser, "id">;
  onClose(): void;
  onDone(): void;
}

interface Choices {
  friends: Person[];
  groups: GroupChat[];
}

type Target = { scope: "dm" | "group"; scopeId: string };

/**
 * Both lists are asked for at once, and if either request fails the whole load fails. A list
 * missing from an answer becomes an empty one.
 */
async function readChoices(): Promise<Choices> {
  const [{ friends = [] }, { groups = [] }] = await Promise.all([
    api<Partial<Choices>>("/social"),
    api<Partial<Choices>>("/groups"),
  ]);
  return { friends, groups };
}

/** Sends copies of messages to a friend or a group. */
export function ForwardDialog({ messages, profile, onClose, onDone }: Props) {
  const [choices, setChoices] = useState<Choices>();
  const [query, setQuery] = useState("");
  // The same at every try: a chat that already has a copy gets no second one.
  const [clientIds] = useState(() => messages.map(() => device.uuid()));
  const { busy, error, run } = useTask();

  const load = () => run(async () => setChoices(await readChoices()), "تعذر تحميل المحادثات.");
  // Without choices, an error can only come from loading. Once the lists are there, a failed
  // forward shows its message but doesn't count as a failed load.
  useLoading(load, !choices && error !== "");

  const forward = async (target: Target) => {
    // The messages go one after another, so the copies are asked for in the order of the
    // selection. A failure at the second of three leaves the third unsent; pressing again starts
    // from the first, with the same client ids.
    const isDone = await run(async () => {
      for (const [index, { id }] of messages.entries())
        await api("/messages", { action: "forward", sourceId: id, ...target, clientId: clientIds[index] });
    }, "تعذر إعادة التوجيه.");
    // After a failure the dialog stays open with its error, and the rows can be pressed again.
    if (isDone) onDone();
  };

  // Before the lists have arrived there is nothing to filter, and the empty array keeps the
  // drawing below free of checks.
  const friends = choices?.friends.filter(namedLike(query)) ?? [];
  const groups = choices?.groups.filter(namedLike(query)) ?? [];
  // Shared by friends and groups. Disabling every row while a task runs keeps a second press from
  // starting another forward.
  const row = { disabled: busy, chevron: false, trailing: <SendHorizontal className="zv-forward-go" /> };
  return (
    <Dialog title="إعادة توجيه الرسالة" className="zv-forward" onClose={onClose}>
      <SearchField
        enterKeyHint="search"
        dir="auto"
        aria-label="بحث"
        placeholder="اسم صديق أو مجموعة"
        autoFocus
        value={query}
        onChange={setQuery}
      />
      {error && <Note tone="error">{error}</Note>}
      {!choices && !error && <LoadingIndicator label="جارٍ التحميل…" />}
      {choices && friends.length + groups.length === 0 && <Note>لا نتائج.</Note>}
      <FlatGroup>
        {friends.map((person) => (
          <Row
            key={person.id}
            {...row}
            lead={<ChatAvatar person={person} />}
            title={person.name}
            hint={person.username && `@${person.username}`}
            hintDir="ltr"
            noI18n="text"
            onClick={() => forward({ scope: "dm", scopeId: privateChatId(profile.id, person.id) })}
          />
        ))}
        {groups.map((group) => (
          <Row
            key={group.id}
            {...row}
            lead={<ChatAvatar person={group} group />}
            title={group.name}
            hint="مجموعة"
            noI18n="title"
            onClick={() => forward({ scope: "group", scopeId: group.id })}
          />
        ))}
      </FlatGroup>
    </Dialog>
  );
}
