import { device } from "../../core/app";
import { everyVisible } from "../../core/everyVisible";
import { ZorvaRuntime } from "../../core/native/runtime";
import { isNativeShell } from "../../core/native/shell";
import { readPrefs, setPerfLevel, subscribePrefs } from "../prefs/prefs";
import type { PerfLevel } from "../prefs/rules";
import { FrameGapSampler, type FrameStats } from "./frames";
import {
  AUTO_PERF_WINDOW,
  frameVerdict,
  GOVERNOR_START,
  type GovernorState,
  type PowerState,
  powerFloor,
  stepPerfLevel,
} from "./level";
import { followUse } from "./use";

// While the person leaves the choice to the app, it eases its effects off on a phone that can't keep up.

const POWER_MS = 30_000;

let autoPerfState: GovernorState = GOVERNOR_START;
let lastPowerState: PowerState = { thermal: 0, saver: false };
const autoPerfSampler = new FrameGapSampler();

const isAuto = () => readPrefs().perf === "auto";

export const getAutoPerf = (): { level: PerfLevel; power: PowerState } => ({
  level: autoPerfState.level,
  power: lastPowerState,
});

export function setAutoPerfState(next: GovernorState): void {
  autoPerfState = next;
  setPerfLevel(next.level);
}

export function feedAutoPerf(stats: FrameStats): void {
  if (isAuto()) setAutoPerfState(stepPerfLevel(autoPerfState, frameVerdict(stats), lastPowerState));
}

/** A phone that gets hot is eased at once. One that cools down shows first that it is smooth again. */
export function applyPowerState(power: PowerState): void {
  lastPowerState = power;
  const floor = powerFloor(power);
  if (isAuto() && floor > autoPerfState.level) setAutoPerfState({ ...autoPerfState, level: floor });
}

/** Runs for the whole life of the page. */
export function startAutoPerformanceGovernor(): void {
  followUse({
    wanted: () => isAuto() && device.page.visible(),
    burst: () => autoPerfSampler.burst(),
    frame(time) {
      autoPerfSampler.tick(time);
      const stats = autoPerfSampler.take(AUTO_PERF_WINDOW);
      if (stats) feedAutoPerf(stats);
    },
  });

  let wasAuto = isAuto();
  subscribePrefs(() => {
    const auto = isAuto();
    if (wasAuto && !auto) {
      autoPerfSampler.reset();
      setAutoPerfState(GOVERNOR_START);
    }
    wasAuto = auto;
  });

  if (isNativeShell()) followPower();
}

function followPower(): void {
  const read = async () => {
    if (!isAuto() || !device.page.visible()) return;
    try {
      const { thermal, saver } = await ZorvaRuntime.powerState();
      applyPowerState({ thermal: Number(thermal) || 0, saver: Boolean(saver) });
    } catch {
      // The next reading may come.
    }
  };
  void read();
  everyVisible(device, read, POWER_MS);
}
