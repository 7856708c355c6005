/*
 * Shows the groups with a filter, two buttons that open the same new-group dialog, and a question
 * that appears once an invitation has arrived. Whether the new-group dialog is open is local to
 * the page, while the invitation lives in the arrivals store and is answered there.
 */
import { Plus } from "lucide-react";
import { Suspense, useState } from "react";
import { ListFilter } from "../../chat/list/FolderChips";
import { GroupList } from "../../chat/list/GroupList";
import { useStore } from "../../core/store";
import { TabHeader } from "../../ui/bars";
import { IconButton, Pill } from "../../ui/buttons";
import { Dialog } from "../../ui/Dialog";
import { Actions } from "../../ui/fields";
import { useTask } from "../../ui/useTask";
import { arrivals } from "../app";
import { GroupDialog } from "../screens";
import { Fab } from "./Fab";

export function GroupsPage() {
  const [isAdding, setAdding] = useState(false);
  const add = () => setAdding(true);
  return (
    <div className="zv-page has-fab">
      <TabHeader
        title="المجموعات"
        subtitle="مجموعاتك في ZORVA"
        action={<IconButton icon={<Plus />} label="مجموعة جديدة" onClick={add} />}
      />
      <ListFilter />
      <GroupList />
      <Fab label="مجموعة جديدة" onClick={add} />
      <Suspense>{isAdding && <GroupDialog onClose={() => setAdding(false)} />}</Suspense>
      <Invitation />
    </div>
  );
}

/** Who is in a group is seen by its owner: nobody gets there by a link alone. */
function Invitation() {
  // Boolean reduces the invitation to yes or no, as the dialog shows nothing of its contents.
  const isAsked = useStore(arrivals.invitation, Boolean);
  // While the joining runs, busy disables both buttons, so that neither can send a second answer.
  const { busy, run } = useTask();
  // This has to come after the hooks: React needs the same hooks in the same order on each render,
  // also when nobody is asked.
  if (!isAsked) return null;
  return (
    <Dialog title="الانضمام إلى المجموعة؟" onClose={() => arrivals.answerInvitation(false)}>
      <Actions>
        <Pill
          kind="main"
          icon={busy && <span className="id-loader" aria-hidden="true" />}
          disabled={busy}
          onClick={() => run(() => arrivals.answerInvitation(true), "")}
        >
          انضمام
        </Pill>
        <Pill disabled={busy} onClick={() => arrivals.answerInvitation(false)}>
          إلغاء
        </Pill>
      </Actions>
    </Dialog>
  );
}
