/*
 * Shows what ordinary members of a group may do, one switch per permission, and lets admins turn
 * them. A switch reads its position from the loaded group and a press goes to `details.toggle`, so
 * no state is kept here.
 */
import { MessageCircle, Pencil, UserRoundPlus } from "lucide-react";
import type { ReactNode } from "react";
import { InfoSheet } from "../../../ui/profile";
import { Group, Note, Row } from "../../../ui/rows";
import { Outcome } from "../Outcome";
import type { GroupPartProps } from "./pages";
import { type GroupPermission, isForAll } from "./rules";

/**
 * The order here is the order on the screen. `permission` is taken out as key and argument, and
 * whatever else an entry holds is spread into its `Row`.
 */
const SWITCHES: { permission: GroupPermission; icon: ReactNode; title: string; hint?: string }[] = [
  { permission: "edit", icon: <Pencil />, title: "تعديل إعدادات المجموعة", hint: "يتضمن الاسم والوصف والصورة." },
  { permission: "send", icon: <MessageCircle />, title: "إرسال رسائل جديدة" },
  { permission: "add", icon: <UserRoundPlus />, title: "إضافة أعضاء آخرين", hint: "من قائمة أصدقائهم." },
];

/**
 * Other members may look too: their switches are disabled and a note says who can change them. The
 * switches also lock after a failed read.
 */
export function GroupPermissionsPage({ details, view, rights, onBack }: GroupPartProps & { onBack(): void }) {
  return (
    <InfoSheet title="أذونات المجموعة" onBack={onBack}>
      <Group title="يستطيع الأعضاء:">
        {SWITCHES.map(({ permission, ...row }) => (
          <Row
            key={permission}
            {...row}
            checked={isForAll(view.group, permission)}
            // A switch that doesn't know yet where it stands can't be turned.
            disabled={!rights.isAdmin || view.busy || view.details !== "known"}
            onClick={() => void details.toggle(permission)}
          />
        ))}
      </Group>
      {!rights.isAdmin && <Note>يغيّر هذه الأذونات مالك المجموعة والمشرفون فقط.</Note>}
      <Outcome {...view} />
    </InfoSheet>
  );
}
