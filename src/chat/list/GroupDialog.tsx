/*
 * Holds two forms, one that creates a group and one that joins a group by its invitation link.
 * Both get their submit handler from `change`, so they share the same course: send, load the
 * groups again, close. Their progress and errors run through the app's shared action state and not
 * through state of the dialog. Creation also has a way to look for the new group in the server's
 * list.
 */
import { type SubmitEvent, useState } from "react";
import { api } from "../../core/app";
import { PUBLIC_SITE_ORIGIN } from "../../core/people/links";
import type { GroupChat } from "../../core/records";
import { createOnce } from "../../core/server/once";
import { useStore } from "../../core/store";
import { actions, fresh, perform } from "../../state/app";
import { showDone } from "../../state/fresh/fresh";
import { appHosts, parseAppLink } from "../../state/place/links";
import { useOwnError } from "../../state/useOwnError";
import { Pill } from "../../ui/buttons";
import { Dialog } from "../../ui/Dialog";
import { Field } from "../../ui/fields";
import { Note, SubHeading } from "../../ui/rows";
import "./GroupDialog.css";

const NAME_MAX = 60;

/** Creates a group, or joins one by its link. */
export function GroupDialog({ onClose }: { onClose(): void }) {
  // Taken from the shared action state, so both forms are locked together, also while other work
  // has set it.
  const busy = useStore(actions, ({ busy }) => busy);
  const error = useOwnError();
  const [name, setName] = useState("");
  const [link, setLink] = useState("");

  const createGroup = useCreateGroup();

  // Makes a submit handler from a request and its success message. The steps run in order, so when
  // `send` rejects, nothing is loaded and the dialog stays open with what was typed.
  const change = (send: () => Promise<unknown>, success: string) => async (event: SubmitEvent) => {
    event.preventDefault();
    const task = async () => {
      await send();
      await showDone(fresh.loadGroups);
      onClose();
    };
    await perform(task, success);
  };
  // The name is trimmed before it is sent, and the lookup in `useCreateGroup` compares with this
  // same trimmed name.
  const create = change(() => createGroup(name.trim()), "أُنشئت المجموعة. افتحها لمشاركة رابط الدعوة.");
  const join = change(async () => {
    const target = parseAppLink(link.trim(), appHosts());
    // A link that can't be read and a link to something other than a group are both refused here,
    // before any request. The thrown message takes the same way as an error from the server.
    if (target?.kind !== "group") throw new Error("ألصق رابط مجموعة زورفا صالحاً.");
    await api("/groups", { action: "join", token: target.value });
  }, "انضممت إلى المجموعة.");

  return (
    <Dialog title="المجموعات" onClose={onClose}>
      <form className="zv-group-form" onSubmit={create}>
        <SubHeading>مجموعة جديدة</SubHeading>
        <Field
          aria-label="اسم المجموعة"
          placeholder="اسم مجموعتكم"
          maxLength={NAME_MAX}
          value={name}
          onChange={(event) => setName(event.target.value)}
        />
        <Pill kind="main" type="submit" disabled={busy || !name.trim()}>
          إنشاء
        </Pill>
      </form>
      <form className="zv-group-form" onSubmit={join}>
        <SubHeading>عندك رابط دعوة؟</SubHeading>
        <Field
          aria-label="رابط دعوة المجموعة"
          placeholder={`${new URL(PUBLIC_SITE_ORIGIN).host}/?group=…`}
          dir="ltr"
          inputMode="url"
          value={link}
          onChange={(event) => setLink(event.target.value)}
        />
        <Pill type="submit" disabled={busy || !link.trim()}>
          انضمام
        </Pill>
      </form>
      {error && <Note tone="error">{error}</Note>}
    </Dialog>
  );
}

function useCreateGroup() {
  // Made lazily and kept in state, so that all attempts in one open dialog go through the same
  // `once`.
  const [once] = useState(() => createOnce<Pick<GroupChat, "id">>());
  // The ids of the groups known when the dialog opened. They tell a new group from an older one
  // with the same name.
  const [before] = useState(() => new Set(fresh.get().groups.map(({ id }) => id)));
  // Gives `once` the request and a lookup for its result. If the groups were {a} before and the
  // server now lists a and b, both named "Home", only b is taken; with no such group the lookup
  // gives undefined.
  return (name: string) =>
    once(
      () => api("/groups", { action: "create", name }),
      async () => {
        const { groups } = await api<{ groups: GroupChat[] }>("/groups");
        return groups.find((group) => !before.has(group.id) && group.name === name);
      },
    );
}
