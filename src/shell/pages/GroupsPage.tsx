import { Plus } from "lucide-react";
import { useState } from "react";
import { TabHeader } from "../../ui/bars";
import { IconButton } from "../../ui/buttons";
import { ListFilter } from "../chatlist/FolderChips";
import { GroupDialog } from "../chatlist/GroupDialog";
import { GroupList } from "../chatlist/GroupList";
import { Fab } from "../friends/Fab";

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
      {isAdding && <GroupDialog onClose={() => setAdding(false)} />}
    </div>
  );
}
