import { openDrawing } from "../drawing";
import { clamp } from "../motion";
import { openSound } from "./cues";
import { type BuiltEntrance, ENTRANCE_SECONDS } from "./design";
import { modelLoader } from "./models";
import { SCENES } from "./scenes";

interface EntranceOptions {
  /** for a phone that is short of strength */
  lite?: boolean;
  /** the folder of the models, with the sounds in "sfx/" */
  base?: string;
  sound?: boolean;
  /** called once: true when the entrance was shown to its end, false when it was stopped or given up */
  done(shown: boolean): void;
}

export interface EntrancePlayer {
  stop(): void;
  /** makes its sound quiet while somebody speaks */
  duck(on: boolean): void;
}

/** A phone that draws more than this many of its first pictures late is spared the rest. */
const FIRST_PICTURES = 24;
const LATE_PICTURES_ALLOWED = 16;
const LATE_MS = 50;

/** Shows an entrance on the canvas, which can't be drawn on again afterwards. */
export function playEntrance(
  canvas: HTMLCanvasElement,
  name: string,
  { lite = false, base = "/entrances/", sound = true, done }: EntranceOptions,
): EntrancePlayer {
  let ended = false;
  let release = () => {};
  const end = (shown: boolean) => {
    if (ended) return;
    ended = true;
    release();
    done(shown);
  };
  const stop = () => end(false);

  const design = Object.hasOwn(SCENES, name) ? SCENES[name] : undefined;
  if (!design) {
    queueMicrotask(stop);
    return { stop, duck() {} };
  }

  const drawing = openDrawing(canvas, {
    lite,
    sharpness: 1.75,
    size: [360, 640],
    exposure: 1,
    camera: { fov: 40, near: 0.05, far: 80 },
    lights: {
      sun: { color: 0xfff1dc, intensity: 2.4, position: [3, 5, 4] },
      rim: { color: 0xff3b5c, intensity: 1.6, position: [-4, 2, -3] },
      ambient: 0.3,
    },
  });
  const { scene, camera, renderer, track } = drawing;
  const sounds = sound ? openSound(design.cues, `${base}sfx/`) : undefined;
  let pending = 0;
  release = () => {
    cancelAnimationFrame(pending);
    sounds?.close();
    drawing.close();
  };

  const run = ({ tick }: BuiltEntrance) => {
    const start = performance.now();
    let last = start;
    let pictures = 0;
    let late = 0;
    const frame = (now: number) => {
      const t = (now - start) / 1000;
      const gap = now - last;
      last = now;
      if (pictures < FIRST_PICTURES) {
        pictures++;
        if (gap > LATE_MS) late++;
        if (pictures === FIRST_PICTURES && late > LATE_PICTURES_ALLOWED) return end(false);
      }
      if (t >= ENTRANCE_SECONDS) return end(true);
      tick(t, Math.min(0.05, gap / 1000), camera);
      canvas.style.opacity = String(Math.min(clamp(t / 0.35), clamp((ENTRANCE_SECONDS - t) / 0.5)));
      drawing.render();
      pending = requestAnimationFrame(frame);
    };
    sounds?.start();
    pending = requestAnimationFrame(frame);
  };

  const build = async () => {
    const built = await design.build({ lite, scene, track, model: modelLoader(base, track) });
    if (ended) return;
    scene.add(built.root);
    // Without this the first pictures would wait for the shaders; what fails here is translated then.
    await renderer.compileAsync(scene, camera).catch(() => {});
    if (!ended) run(built);
  };
  build().catch(stop);
  return { stop, duck: (on) => sounds?.duck(on) };
}
