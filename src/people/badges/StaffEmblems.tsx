import { lazyScreen } from "../../ui/lazy";
import { noI18n } from "../../ui/noI18n";
import { CardButton } from "./CardButton";
import { hexColorOrEmpty, isStaffRoleId, parseStaffIdentity } from "./staff";
import "./marks.css";

const StaffCard = lazyScreen(async () => (await import("./StaffCard")).StaffCard);

interface StaffRoleIconProps {
  id: string;
  size?: number;
  color?: string | undefined;
}

/** A role's emblem, with a faint rim in the colour that the role was given. */
export function StaffRoleIcon({ id, size = 26, color }: StaffRoleIconProps) {
  const tint = hexColorOrEmpty(color);
  if (!isStaffRoleId(id))
    return (
      <span aria-hidden="true" style={tint ? { color: tint } : undefined}>
        ◆
      </span>
    );
  return (
    <svg
      className="zv-emblem"
      width={size}
      height={size}
      viewBox="0 0 40 40"
      aria-hidden="true"
      style={tint ? { filter: `drop-shadow(0 0 2px ${tint}73)` } : undefined}
    >
      <use href={`/brand/staff-badges.svg#${id}`} />
    </svg>
  );
}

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
      card={(close) => <StaffCard identity={identity} avatarUrl={avatarUrl} onClose={close} />}
    >
      {emblems}
      <bdi dir="ltr" {...noI18n(true)}>
        {identity.staffCode}
      </bdi>
    </CardButton>
  );
}
