/*
 * Decides whether the seasonal look is on, from the phase of the dates and a switch kept in
 * storage. The store is filled when the module loads; followSeason then keeps it current, reading
 * both sources anew on each "syria" event and each tick of the clock.
 */
import { device } from "../../core/app";
import { emit, listen, type Undo } from "../../core/events";
import { everyVisible } from "../../core/everyVisible";
import { createStore, keepIfSame, type Readable, useStore } from "../../core/store";
import type { Theme } from "../themes/theme";
import { type LiberationPhase, liberationPhase } from "./dates";

export const LIBERATION_THEME: Theme = {
  id: "syria-liberation",
  name: "احتفال التحرير",
  accent: "#1ea65a",
  accent2: "#6ee7a0",
  bg: "#030a06",
  panel: "#0a1a11",
  edge: "#1f7a45",
  glow: "#22c55e",
};

interface LiberationSeason {
  phase: LiberationPhase;
  /** the user did not switch the look off */
  wanted: boolean;
  /**
   * True in every phase but "off", provided the look is wanted.
   */
  active: boolean;
}

const OFF_KEY = "zorva.syria.off";
const LOOK_MS = 30_000;

export function liberationLookWanted(): boolean {
  try {
    return device.storage.getItem(OFF_KEY) !== "1";
  } catch {
    // Storage that can't be read counts as not switched off.
    return true;
  }
}

export function setLiberationLook(on: boolean): void {
  try {
    if (on) device.storage.removeItem(OFF_KEY);
    else device.storage.setItem(OFF_KEY, "1");
  } catch {
    // Without storage the look stays as it is.
  }
  // Sent after a failed write too: listeners read the storage again and don't rely on the value
  // asked for.
  emit("syria");
}

function readSeason(): LiberationSeason {
  const phase = liberationPhase(device.clock.now());
  const wanted = liberationLookWanted();
  return { phase, wanted, active: phase !== "off" && wanted };
}

const season = createStore(readSeason());
export const liberationSeason: Readable<LiberationSeason> = season;
export const useLiberationSeason = (): LiberationSeason => useStore(season);

/** Follows the dates and the switch. Once the season is over nothing runs. */
export function followSeason(): Undo {
  // Gives keepIfSame the old state along with the new one, as most ticks change nothing.
  const look = () => season.set((now) => keepIfSame(now, readSeason()));
  look();
  const stopSwitch = listen("syria", look);
  // Relies on the look() above: the phase stored at module load may be out of date by now. When it
  // is already "off" no clock is started, but the switch is still heard.
  const stopClock = season.get().phase === "off" ? undefined : everyVisible(device, look, LOOK_MS);
  return () => {
    stopSwitch();
    stopClock?.();
  };
}
