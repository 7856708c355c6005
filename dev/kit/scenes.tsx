/*
 * Shows one gift or entrance as it looks at a chosen second. The page's clock and its animation
 * frames are replaced by held ones, shared by all showings. `Scenes` keeps the scene and the
 * moment; `Showing` notes the held time at which it begins and then lets the clock run up to that
 * moment.
 */
import { useEffect, useState } from "react";
import { EntranceStage } from "../../src/calls/effects/EntranceStage";
import { SCENES } from "../../src/calls/effects/entrance/scenes";
import { GiftStage } from "../../src/calls/effects/GiftStage";
import { GIFT_GLYPHS } from "../../src/calls/effects/gifts";
import { EffectsRoom, type RoomOfEffects } from "../../src/calls/effects/room";

const GIFTS = Object.keys(GIFT_GLYPHS);
const LONGEST_S = 5.15;
const PICTURE_MS = 40;

/** What is drawn goes by the page's clock, which here goes only as far as it is asked to. */
function holdTime() {
  // Taken before the replacement below: `go` has to run on the browser's real frames, or it would
  // wait in its own queue.
  const nextPicture = window.requestAnimationFrame.bind(window);
  let now = performance.now();
  let end = now;
  let waiting = new Map<number, FrameRequestCallback>();
  let count = 0;
  performance.now = () => now;
  window.requestAnimationFrame = (run) => {
    waiting.set(++count, run);
    return count;
  };
  window.cancelAnimationFrame = (id) => void waiting.delete(id);
  // Each real frame moves the held clock by one picture at most, and only while a callback waits.
  // To reach 2.5 s from the start takes 63 pictures: 62 steps of 40 ms make 2480, and the last is
  // cut short at 2500.
  const go = () => {
    nextPicture(go);
    if (now >= end || waiting.size === 0) return;
    now = Math.min(end, now + PICTURE_MS);
    // The queue is changed before the callbacks run, so one that asks for its next frame gets it
    // in the next picture. In the same map the loop would reach it at once and might never end.
    const due = waiting;
    waiting = new Map();
    for (const run of due.values()) run(now);
  };
  go();
  return {
    /** Gives the time at which something begins now, and how to go on from there. */
    begin() {
      const start = now;
      // Drops whatever the showing before had still to run; the clock then stands until the
      // returned function sets a new end.
      end = now;
      return (seconds: number) => {
        end = start + seconds * 1000;
      };
    },
  };
}

let time: ReturnType<typeof holdTime> | undefined;

const room = (name: string): RoomOfEffects => {
  const sara = { id: "sara", name: "سارة", seat: 1 };
  // A name that isn't a gift counts as an entrance, so just one of the two lists is filled.
  const isGift = GIFTS.includes(name);
  return {
    view: {
      members: [],
      me: null,
      catalog: [],
      counts: [1],
      coins: null,
      error: "",
      gifts: isGift ? [{ id: 1, from: sara, to: { name: "ليان" }, gift: name, count: 1 }] : [],
      entries: isGift ? [] : [{ id: 1, user: sara, entrance: name }],
      speaking: [],
    },
    ctl: { loadGifts: async () => {}, sendGift: async () => true, giftShown() {}, entryShown() {} },
  };
};

/** Every gift and entrance at any moment: `?board=scenes&scene=palace&at=3.2`. */
export function Scenes() {
  const wanted = new URLSearchParams(location.search);
  const [scene, setScene] = useState(wanted.get("scene") ?? "palace");
  const [at, setAt] = useState(Number(wanted.get("at") ?? 2.5));
  // Time can't be turned back: an earlier moment is a new showing.
  const [showing, setShowing] = useState(0);
  // From 2.5 to 3.2 the same showing runs on for 700 ms. From 3.2 back to 2.5 the new key mounts
  // another, which begins at 0.
  const move = (next: number) => {
    if (next < at) setShowing(showing + 1);
    setAt(next);
  };
  return (
    <>
      <div className="kit-scenes" dir="ltr">
        <select
          aria-label="Scene"
          value={scene}
          onChange={({ target }) => {
            setScene(target.value);
            setShowing(showing + 1);
          }}
        >
          {[...Object.keys(SCENES), ...GIFTS].map((name) => (
            <option key={name}>{name}</option>
          ))}
        </select>
        <input
          type="range"
          aria-label="Seconds"
          min={0}
          max={LONGEST_S}
          step={0.05}
          value={at}
          onChange={({ target }) => move(target.valueAsNumber)}
        />
        <output>{at.toFixed(2)}</output>
      </div>
      <Showing key={showing} scene={scene} at={at} />
    </>
  );
}

function Showing({ scene, at }: { scene: string; at: number }) {
  // Made at the first showing and then kept, because a second call would wrap the clock that is
  // already held.
  time ??= holdTime();
  // React calls `begin` itself at mount and keeps the function it returns, so later renders count
  // from the same start.
  const [goOn] = useState(time.begin);
  useEffect(() => goOn(at), [goOn, at]);
  return (
    <EffectsRoom value={room(scene)}>
      <GiftStage />
      <EntranceStage />
    </EffectsRoom>
  );
}
