import { hexColorOrEmpty, isStaffRoleId } from "./staff";
import "./marks.css";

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
