import { Ban, Bug, Flag, type LucideIcon, ScrollText, UserPlus } from "lucide-react";

interface EventMark {
  Icon: LucideIcon;
  tone?: "danger";
}

/** By the type of an event; any other looks like an `audit`. */
export const OPS_EVENT_MARKS: Record<string, EventMark> & { audit: EventMark } = {
  signup: { Icon: UserPlus },
  report: { Icon: Flag },
  audit: { Icon: ScrollText },
  ban: { Icon: Ban, tone: "danger" },
  error: { Icon: Bug, tone: "danger" },
};
