import type { Device } from "../../core/device";

/** On the way into a room whose id isn't known yet. */
export const ANY_ROOM = "*";

/** Which room the person is in with this browser, in whichever page, over a new start, too. */
export const rememberHere = (device: Pick<Device, "storage">) => remember(device, "zorva2.room.here");

/** The room that was left, until the server knows. */
export const rememberLeft = (device: Pick<Device, "storage">) => remember(device, "zorva2.room.left");

/** A room that all pages of the browser know of. */
function remember({ storage }: Pick<Device, "storage">, key: string) {
  let held = "";
  return {
    get(): string {
      try {
        held = storage.getItem(key) ?? "";
      } catch {
        // This page goes by what it knows itself.
      }
      return held;
    },
    set(room: string): void {
      held = room;
      try {
        storage.setItem(key, room);
      } catch {
        // It is known as long as the page lives.
      }
    },
    /** Another room stays. */
    forget(room: string): void {
      if (this.get() === room) this.set("");
    },
  };
}
