import { Plus } from "lucide-react";
import { Suspense, useState } from "react";
import { ListFilter } from "../../chat/list/FolderChips";
import { GroupList } from "../../chat/list/GroupList";
import { TabHeader } from "../../ui/bars";
import { IconButton } from "../../ui/buttons";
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
    </div>
  );
}
