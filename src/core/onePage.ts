import type { Device } from "./device";
import type { Undo } from "./events";

/**
 * Lets one page of a browser at a time do what the others could do as well, like being in a room: the one in which the
 * person has pressed last. The pages settle it among themselves, whatever the server knows of them.
 */
export function createOnePage({ page }: Pick<Device, "page">, name: string, onLost: () => void) {
  let turn = {};
  let letGo: Undo | undefined;

  async function claim(isPressed: boolean): Promise<boolean> {
    if (letGo) return true;
    const mine = {};
    turn = mine;
    const release = await page.claim(name, isPressed, () => {
      if (turn !== mine) return;
      letGo = undefined;
      onLost();
    });
    if (turn === mine) letGo = release;
    else release?.();
    return turn === mine && release !== undefined;
  }

  return {
    isOurs: () => letGo !== undefined,
    /** The person presses in this page: another one that does it stops. */
    take: () => claim(true),
    /** This page would go on by itself, as after a reload. False when another one does it: then it may not. */
    resume: () => claim(false),
    leave(): void {
      turn = {};
      letGo?.();
      letGo = undefined;
    },
  };
}
