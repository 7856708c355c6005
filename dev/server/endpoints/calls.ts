/*
 * Stores the caller's own `busy` flag; anything but true clears it.
 */
import type { Endpoints } from "../call";

export const endpoints: Endpoints = {
  "POST /calls availability": ({ me, field }) => {
    me.busy = field("busy") === true;
  },
};
