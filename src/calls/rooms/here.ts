import type { Device } from "../../core/device";

/** On the way into a room whose id isn't known yet. */
export const ANY_ROOM = "*";

/**
 * Where this phone is, over a new start of the page: it goes back into its own room alone, and neither into one that was
 * left while the server couldn't be told, nor into one that the person is in on another phone.
 */
export function createRoomMemory({ storage }: Pick<Device, "storage">) {
  function remember(key: string) {
    let held = "";
    try {
      held = storage.getItem(key) ?? "";
    } catch {
      // It begins with nothing.
    }
    return {
      get: () => held,
      set(id: string): void {
        if (id === held) return;
        held = id;
        try {
          storage.setItem(key, id);
        } catch {
          // It is known as long as the page lives.
        }
      },
      /** What is stored belongs to another page now. */
      giveUp(): void {
        held = "";
      },
    };
  }
  return {
    here: remember("zorva2.room.here"),
    /** the room that was left, until the server knows */
    left: remember("zorva2.room.left"),
  };
}
