/*
 * Checks the geometry and the colour strings of an edit against worked numbers. The functions need
 * no canvas, so each case takes the defaults, changes a few fields and compares plain values.
 */
import { expect, test } from "vitest";
import {
  adjustmentFilter,
  cropRect,
  draggedFrame,
  editOutputSize,
  mirroredFrame,
  PHOTO_EDIT_DEFAULTS,
  type PhotoEdit,
  PREVIEW_EDGE,
  turnedFrame,
} from "./edit";

const edit = (change: Partial<PhotoEdit>): PhotoEdit => ({ ...PHOTO_EDIT_DEFAULTS, ...change });

// The three lists are the crop as x, y, w, h, then the full output size, then that of the preview.
// Turned by 90, 4000 by 3000 becomes 3000 by 4000; the square takes 3000, zoom 2 halves it to
// 1500, and the centred start is (3000 - 1500) / 2 = 750 and (4000 - 1500) / 2 = 1250.
test.each<[string, [number, number], Partial<PhotoEdit>, number[], number[], number[]]>([
  ["as it came", [6000, 4000], {}, [0, 0, 6000, 4000], [4096, 2731], [1400, 933]],
  ["small", [300, 200], {}, [0, 0, 300, 200], [300, 200], [300, 200]],
  [
    "turned, square, closer",
    [4000, 3000],
    { rot: 90, aspect: "1:1", zoom: 2 },
    [750, 1250, 1500, 1500],
    [1500, 1500],
    [1400, 1400],
  ],
  ["high, against the end", [1600, 900], { aspect: "9:16", panX: 7 }, [1094, 0, 506, 900], [506, 900], [506, 900]],
  ["wide, against the start", [900, 1600], { aspect: "16:9", panY: -1 }, [0, 0, 900, 506], [900, 506], [900, 506]],
  ["closer than allowed", [401, 401], { zoom: 9, panX: 1, panY: 1 }, [301, 301, 100, 100], [100, 100], [100, 100]],
  ["never past the picture", [101, 101], { zoom: 2, panX: 1 }, [50, 25, 51, 51], [51, 51], [51, 51]],
  ["at least a pixel", [1, 3], { zoom: 4 }, [0, 1, 1, 1], [1, 1], [1, 1]],
])("what is kept of a picture: %s", (_, [width, height], change, crop, full, preview) => {
  const { x, y, w, h } = cropRect(width, height, edit(change));
  expect([x, y, w, h]).toEqual(crop);
  expect(Object.values(editOutputSize(width, height, edit(change)))).toEqual(full);
  expect(Object.values(editOutputSize(width, height, edit(change), PREVIEW_EDGE))).toEqual(preview);
});

test("the colours change in one order", () => {
  expect(adjustmentFilter(PHOTO_EDIT_DEFAULTS)).toBe("");
  expect(adjustmentFilter(edit({ saturation: 0, brightness: 110, filter: "warm" }))).toBe(
    "brightness(110%) saturate(0%) sepia(.25) saturate(1.25)",
  );
});

test("the picture follows the finger, and stays where nothing is cut off", () => {
  const drag = (change: Partial<PhotoEdit>) => {
    // At zoom 2 the spare is 1, so 0.2 - 0.25 * 2 / 1 gives -0.3. For the square it is 0.5, so the
    // same move reaches -1, while the uncut height leaves panY alone.
    const { panX, panY } = draggedFrame(400, 300, edit(change), 0.25, -0.1);
    return [panX, panY];
  };
  expect(drag({ zoom: 2, panX: 0.2 })).toEqual([-0.3, 0.2]);
  expect(drag({ aspect: "1:1" })).toEqual([-1, 0]);
  expect(drag({})).toEqual([0, 0]);
});

test("turning centres the picture; mirroring does as one sees it, also lying on its side", () => {
  // 270 + 270 is 540, and 540 % 360 is 180.
  const turned = turnedFrame(edit({ rot: 270, panX: 1 }), 270);
  expect(turned).toMatchObject({ rot: 180, panX: 0 });
  expect(mirroredFrame(edit({ rot: 90, panX: 1 }))).toMatchObject({ rot: 270, flip: true, panX: 1 });
  expect(mirroredFrame(turned)).toMatchObject({ rot: 180, flip: true });
});
