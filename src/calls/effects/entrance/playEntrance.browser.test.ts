import { PerspectiveCamera, Scene } from "three";
import { expect, onTestFinished, test, vi } from "vitest";
import { playEntrance } from "./playEntrance";

/**
 * The replacement of the module is lifted above the imports, so what it uses has to be lifted too.
 */
const drawing = vi.hoisted(() => ({ render: vi.fn(), close: vi.fn() }));
vi.mock("../drawing", () => ({
  openDrawing: () => ({
    ...drawing,
    scene: new Scene(),
    camera: new PerspectiveCamera(),
    track: (part: unknown) => part,
    renderer: { compileAsync: async () => {} },
  }),
}));

/** Lets pictures be drawn when the test says so. */
function holdFrames() {
  // Holds one request at a time, as the player asks for its next picture only after drawing the
  // last.
  let frame: FrameRequestCallback | undefined;
  vi.spyOn(window, "requestAnimationFrame").mockImplementation((next) => {
    frame = next;
    return 1;
  });
  vi.spyOn(window, "cancelAnimationFrame").mockImplementation(() => {
    frame = undefined;
  });
  onTestFinished(() => {
    vi.restoreAllMocks();
    // The render and close functions are shared by all tests, so their counts must be emptied
    // between them.
    vi.clearAllMocks();
  });
  return {
    isAsked: () => frame !== undefined,
    draw(at: number) {
      const due = frame;
      // Emptied before the call, because the callback may ask for the next picture and that
      // request must survive.
      frame = undefined;
      due?.(at);
    },
  };
}

const play = (name: string, done: (shown: boolean) => void, place = document.createElement("canvas")) =>
  playEntrance(place, name, { lite: true, sound: false, done });

test("an entrance runs to its end and leaves nothing running", async () => {
  const frames = holdFrames();
  const place = document.createElement("canvas");
  const done = vi.fn();
  play("wings", done, place);
  await expect.poll(frames.isAsked).toBe(true);
  const start = performance.now();
  frames.draw(start + 2000);
  expect(place.style.opacity).toBe("1");
  expect(drawing.render).toHaveBeenCalledTimes(1);
  expect(done).not.toHaveBeenCalled();
  frames.draw(start + 5201);
  expect(done.mock.calls).toEqual([[true]]);
  expect(frames.isAsked()).toBe(false);
  expect(drawing.close).toHaveBeenCalledTimes(1);
});

test("a phone that draws too slowly is spared the rest", async () => {
  const frames = holdFrames();
  const done = vi.fn();
  play("wings", done);
  await expect.poll(frames.isAsked).toBe(true);
  const start = performance.now();
  // Each gap is 60 ms, over the limit of 50, so all of them count as late. The verdict falls with
  // the 24th picture, when 24 late ones exceed the 16 allowed.
  for (let picture = 1; picture <= 23; picture++) frames.draw(start + 60 * picture);
  expect(done).not.toHaveBeenCalled();
  frames.draw(start + 60 * 24);
  expect(done.mock.calls).toEqual([[false]]);
});

test("what is stopped while its model loads is never drawn", async () => {
  const frames = holdFrames();
  const done = vi.fn();
  let arrive = (_: Response) => {};
  vi.spyOn(window, "fetch").mockReturnValue(new Promise((resolve) => (arrive = resolve)));
  const { stop } = play("ship", done);
  await expect.poll(() => vi.mocked(window.fetch).mock.calls.length).toBe(1);
  stop();
  // The second call must not report again, nor may the failed load that follows.
  stop();
  expect(done.mock.calls).toEqual([[false]]);
  arrive(new Response("no model"));
  // A timer runs after the waiting promise callbacks, so the failure has had its turn by then.
  await new Promise((settled) => setTimeout(settled));
  expect(frames.isAsked()).toBe(false);
  expect(done).toHaveBeenCalledTimes(1);
});

test("a name that nobody designed is given up once, and not before the call returned", async () => {
  const [left, stopped] = [vi.fn(), vi.fn()];
  // Every plain object inherits this name, so a simple lookup in the scenes would find something.
  play("constructor", left);
  play("carpet", stopped).stop();
  expect(left).not.toHaveBeenCalled();
  await Promise.resolve();
  expect([left.mock.calls, stopped.mock.calls]).toEqual([[[false]], [[false]]]);
});
