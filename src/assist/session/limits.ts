/** the most characters of one frame between the two phones */
export const ASSIST_FRAME_MAX = 1200;
export const ASSIST_HEARTBEAT_MS = 2_000;
/** so long the other side may be silent before its link is looked after */
export const ASSIST_STALE_MS = 8_000;
/** so long a link that was lost may come back by itself */
export const ASSIST_DISCONNECT_GRACE_MS = 2_500;
export const ASSIST_RECOVERY_MS = 45_000;
export const ASSIST_IDLE_MS = 600_000;
/** from the warning to the end of a session that nobody uses */
export const ASSIST_IDLE_WARNING_MS = 60_000;
export const ASSIST_MARK_POINTS = 64;
export const ASSIST_TEXT_MAX = 200;
