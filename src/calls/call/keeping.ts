import type { Device } from "../../core/device";
import type { Peer, Sender } from "../../core/device/media";
import type { Undo } from "../../core/events";
import type { Life } from "../../core/life";
import { applySenderEncodings, type LinkGrade, watchLinkGrade } from "../../media/link/link";
import { createNetworkLevel, typeChanged } from "../../settings/media/network";
import type { CallMedia } from "./state";

const MAX_ICE_RESTARTS = 3;
const RESTART_AFTER_MS = 3_000;
const CUT_LASTS_MS = 15_000;
const FAILURE_LASTS_MS = 8_000;
const MOVES_APART_MS = 2_000;
/** so many grades in a row make the link poor, or good again */
const GRADES_COUNT = 2;

interface KeepingOptions {
  device: Pick<Device, "clock" | "network">;
  peer: Peer;
  life: Life;
  /** Leaves the search for a lost way to the other side. */
  isPolite: boolean;
  /** Without a way that was there once, the other side can't be told of a new search. */
  isReady(): boolean;
  screenSender(): Sender | undefined;
  patch(part: Partial<CallMedia>): void;
  onConnected(): void;
  onBroken(why: string): void;
}

/** Keeps a connection through cuts and changes of the network, for as long as there is hope. */
export function keepConnection(options: KeepingOptions) {
  const { device, peer, life, isPolite, isReady, screenSender, patch, onConnected, onBroken } = options;
  const { clock, network } = device;
  const level = createNetworkLevel();
  let restarts = 0;
  let isLastTry = false;
  let isWatched = false;
  let grades = { poor: 0, better: 0 };
  let networkType = network.type();
  let lastMove: "settled" | "fresh" | "overtaken" = "settled";
  let stopWaiting: Undo = () => {};

  /** One end at a time: whatever is awaited later replaces it. */
  function giveUpIn(ms: number, why: string): void {
    stopWaiting();
    if (peer.connectionState === "connected") return;
    stopWaiting = clock.after(ms, () => onBroken(why));
  }

  function restart(): boolean {
    if (isPolite || !isReady() || restarts >= MAX_ICE_RESTARTS) return false;
    restarts++;
    isLastTry = true;
    peer.restartIce();
    return true;
  }

  function connected(): void {
    stopWaiting();
    patch({ isCut: false });
    onConnected();
    void applySenderEncodings(peer, screenSender(), level.current());
    if (!isWatched) life.own(watchLinkGrade(clock, peer, grade));
    isWatched = true;
  }

  function disconnected(): void {
    patch({ isCut: true });
    giveUpIn(CUT_LASTS_MS, "انقطع الاتصال. أعد الاتصال عندما تتحسن الشبكة.");
    life.own(clock.after(RESTART_AFTER_MS, () => peer.connectionState === "disconnected" && restart()));
  }

  function failed(): void {
    const why = "تعذر إنشاء مسار بين الشبكتين. جرّب شبكة أخرى.";
    patch({ isCut: true });
    if (restart()) return;
    if (isLastTry) onBroken(why);
    else giveUpIn(FAILURE_LASTS_MS, why);
    isLastTry = true;
  }

  function grade(next: LinkGrade): void {
    if (peer.connectionState !== "connected") return;
    const isPoor = next === "poor";
    grades = isPoor ? { poor: grades.poor + 1, better: 0 } : { poor: 0, better: grades.better + 1 };
    patch({
      grade: next,
      ...(grades.poor >= GRADES_COUNT && { isPoor: true }),
      ...(grades.better >= GRADES_COUNT && { isPoor: false }),
    });
    const changed = level.next(next);
    if (changed) void applySenderEncodings(peer, screenSender(), changed);
  }

  peer.onconnectionstatechange = () => {
    const { connectionState } = peer;
    if (connectionState === "connected") connected();
    else suffer(connectionState);
  };

  function suffer(connectionState: RTCPeerConnectionState): void {
    grades = { poor: 0, better: 0 };
    patch({ isPoor: false });
    if (connectionState === "disconnected") disconnected();
    if (connectionState === "failed") failed();
  }

  life.own(() => stopWaiting());
  life.own(network.onOnline(() => peer.connectionState !== "connected" && restart()));
  // Whoever moves to another network knows it first, while the old way still carries a word.
  life.own(
    network.onType(() => {
      const before = networkType;
      networkType = network.type() || before;
      if (!typeChanged(before, networkType) || !isReady()) return;
      if (lastMove === "settled") move();
      else lastMove = "overtaken";
    }),
  );

  function move(): void {
    lastMove = "fresh";
    peer.restartIce();
    const settle = () => {
      const isOvertaken = lastMove === "overtaken";
      lastMove = "settled";
      if (isOvertaken) move();
    };
    life.own(clock.after(MOVES_APART_MS, settle));
  }
  return { giveUpIn, level: level.current };
}
