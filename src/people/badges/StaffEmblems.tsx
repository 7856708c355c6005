import { lazyScreen } from "../../ui/lazy";
import { noI18n } from "../../ui/noI18n";
import { CardButton } from "./CardButton";
import { StaffRoleIcon } from "./StaffRoleIcon";
import { parseStaffIdentity } from "./staff";
import "./marks.css";

const StaffCard = lazyScreen(async () => (await import("./StaffCard")).StaffCard);

interface StaffEmblemsProps {
  /** as the server sends it: one that can't be shows nothing */
  identity: unknown;
  /** only the emblems, which leave every press to what holds them */
  still?: boolean;
  avatarUrl?: string | undefined;
}

/** What somebody does on the staff, beside their name. */
export function StaffEmblems({ identity: sent, still = false, avatarUrl }: StaffEmblemsProps) {
  const identity = parseStaffIdentity(sent);
  if (!identity) return null;
  const emblems = identity.roles.map(({ id, icon = id, color }) => (
    <StaffRoleIcon key={id} id={icon} size={22} color={color} />
  ));
  // Inside a message only what carries `data-ui` is translated.
  if (still)
    return (
      // biome-ignore lint/a11y/useSemanticElements: a fieldset is for form fields
      <span className="zv-emblems" role="group" aria-label="رتب الإدارة" data-ui="">
        {emblems}
      </span>
    );
  return (
    <CardButton
      className="zv-staff"
      aria-label="الهوية الإدارية"
      data-ui=""
      Card={StaffCard}
      cardProps={{ ...identity, avatarUrl }}
      title="هوية زورفا الإدارية"
    >
      {emblems}
      <bdi dir="ltr" {...noI18n(true)}>
        {identity.staffCode}
      </bdi>
    </CardButton>
  );
}
