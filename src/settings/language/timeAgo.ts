import { serverNow } from "../../state/app";
import { relativeTime, type Time } from "./format";

/** How long ago something was whose time the server gave. The phone's own clock may be wrong. */
export const timeAgo = (time: Time): string => relativeTime(time, { now: serverNow() });
