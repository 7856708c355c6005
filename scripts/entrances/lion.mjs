// A roaring lion's head of carved gold.
import { Group, Mesh, MeshStandardMaterial } from "three";
import { mergeGeometries } from "three/addons/utils/BufferGeometryUtils.js";
import { lock, seeded } from "./forms.mjs";
import { carve, ellipsoid, limb, melt, mirrored, sculpt } from "./sculpt.mjs";

/**
 * The forms are given for one half and mirrored, so the boxes for `sculpt` reach equally far to
 * both sides of x = 0. Small forms get a smaller step: 0.02 for the pupils against 0.044 for the
 * face.
 */
export function makeLion() {
  const gold = new MeshStandardMaterial({ color: 0xe9b24a, metalness: 1, roughness: 0.34, vertexColors: true });
  const deepGold = new MeshStandardMaterial({ color: 0xc98a2c, metalness: 1, roughness: 0.36, vertexColors: true });
  const ivory = new MeshStandardMaterial({ color: 0xfff2dc, metalness: 0, roughness: 0.3, vertexColors: true });
  const throat = new MeshStandardMaterial({ color: 0x5a0d12, metalness: 0.1, roughness: 0.5, vertexColors: true });
  const dark = new MeshStandardMaterial({ color: 0x3d1c10, metalness: 0.5, roughness: 0.3, vertexColors: true });
  // The eyes get part of their light from `emissive`, which colours at the corners do not darken;
  // that glow stays although the sockets are shaded.
  const amber = new MeshStandardMaterial({
    color: 0x8a3a00,
    emissive: 0xff7a00,
    emissiveIntensity: 0.55,
    roughness: 0.15,
  });

  // The parts overlap and stay separate meshes, one for each material, all in the same
  // coordinates. A change to the place of the mouth or the eyes has to be made both in `face`,
  // which holds the hollow, and in the part that fills it.
  const lion = new Group();
  lion.add(
    new Mesh(sculpt(face, [-0.95, -1.2, -0.12], [0.95, 1.15, 1.3], 0.044), gold),
    new Mesh(mane(), deepGold),
    new Mesh(sculpt(nose, [-0.25, -0.15, 0.8], [0.25, 0.2, 1.15], 0.03), dark),
    new Mesh(sculpt(mouth, [-0.4, -0.8, 0], [0.4, -0.1, 1.1], 0.07), throat),
    new Mesh(sculpt(teeth, [-0.3, -0.7, 0.5], [0.3, -0.15, 1.2], 0.03), ivory),
    new Mesh(sculpt(mirrored(ellipsoid(EYE, [0.1, 0.08, 0.08])), [-0.45, 0, 0.35], [0.45, 0.4, 0.8], 0.05), amber),
    new Mesh(
      sculpt(mirrored(ellipsoid(PUPIL, [0.024, 0.04, 0.03])), [-0.35, 0.1, 0.55], [0.35, 0.3, 0.75], 0.02),
      dark,
    ),
  );
  return lion;
}

/**
 * Middle of the eye on the side of positive x; the other one comes from `mirrored`. The slit cut
 * into `face` passes in front of it.
 */
const EYE = [0.27, 0.195, 0.585];
/**
 * The pupil has to stand out of the eye to be seen: the eye reaches to z 0.585 + 0.08 = 0.665, the
 * pupil to 0.66 + 0.03 = 0.69.
 */
const PUPIL = [0.268, 0.192, 0.66];

/**
 * Describes the half with positive x; what a form has at negative x is lost in the mirroring. The
 * halves meet at x = 0 without being melted together, so the forms of the middle are centred on or
 * near it. The cuts come after the melting and have a smaller softness, 0.03 against 0.1, which
 * keeps their edges crisper than the joins of the flesh.
 */
const face = mirrored(
  carve(
    0.03,
    melt(
      0.1,
      ellipsoid([0, 0.16, -0.02], [0.64, 0.6, 0.6]),
      ellipsoid([0.15, 0.5, 0.36], [0.24, 0.26, 0.22]),
      ellipsoid([0.38, -0.08, 0.26], [0.28, 0.32, 0.3]),
      // the long, broad nose
      limb([0.03, 0.42, 0.52], 0.12, [0.05, 0.06, 0.9], 0.13),
      // brows drawn together over the eyes, and the cheekbones under them
      limb([0.11, 0.27, 0.7], 0.075, [0.42, 0.42, 0.46], 0.085),
      limb([0.2, 0.06, 0.64], 0.075, [0.46, 0.14, 0.42], 0.085),
      // the pads of the upper lip
      ellipsoid([0.16, -0.13, 0.86], [0.19, 0.15, 0.2]),
      ellipsoid([0.29, -0.22, 0.66], [0.14, 0.16, 0.2]),
      // jaw and chin
      limb([0.3, -0.4, 0.2], 0.14, [0.13, -0.7, 0.66], 0.12),
      ellipsoid([0, -0.74, 0.68], [0.19, 0.13, 0.17]),
      // ears
      limb([0.52, 0.6, 0.02], 0.16, [0.68, 0.86, 0.02], 0.13),
    ),
    ellipsoid([0, -0.42, 0.78], [0.22, 0.19, 0.5]),
    // narrow eyes, slanting up
    limb([0.2, 0.165, 0.72], 0.035, [0.35, 0.235, 0.62], 0.03),
    ellipsoid([0.66, 0.82, 0.16], [0.09, 0.13, 0.1]),
    // the folds beside the nose, over it and in the middle of the lip
    limb([0.17, 0.06, 0.9], 0.012, [0.2, 0.18, 0.74], 0.016),
    limb([0, 0.6, 0.66], 0.02, [0, 0.34, 0.72], 0.012),
    limb([0, -0.06, 1.08], 0.016, [0, -0.3, 1.0], 0.016),
  ),
);

/**
 * Sits on the tip of the nose in `face`, a little further out, so that the dark shows over the
 * gold. The cut at the end is a nostril, doubled by the mirroring.
 */
const nose = mirrored(
  carve(
    0.02,
    melt(
      0.05,
      limb([0, 0.07, 0.99], 0.07, [0.11, 0.085, 0.95], 0.05),
      limb([0, 0.05, 1.0], 0.075, [0, -0.05, 1.02], 0.035),
    ),
    limb([0.07, 0.03, 1.08], 0.022, [0.13, 0.06, 1.02], 0.02),
  ),
);

/**
 * Lines the hollow that `face` has for the mouth. At z = 0.5 it is 0.24 wide to each side where
 * the hollow has about 0.18, so its edge is buried in the gold; towards the front it narrows and
 * leaves the mouth open.
 */
const mouth = mirrored(
  melt(0.05, ellipsoid([0, -0.42, 0.5], [0.24, 0.2, 0.4]), ellipsoid([0, -0.56, 0.62], [0.13, 0.06, 0.3])),
);

/**
 * Upper and lower fangs end at the same height, -0.46, but the upper ones are 0.13 further
 * forward, so they pass each other. The softness is small to keep neighbouring teeth apart.
 */
const teeth = mirrored(
  melt(
    0.01,
    limb([0.14, -0.24, 0.92], 0.045, [0.13, -0.46, 0.95], 0.008),
    limb([0.11, -0.62, 0.78], 0.04, [0.12, -0.46, 0.82], 0.008),
    limb([0.03, -0.24, 0.98], 0.025, [0.03, -0.3, 0.98], 0.015),
    limb([0.035, -0.63, 0.82], 0.022, [0.035, -0.57, 0.83], 0.014),
  ),
);

/** Locks in rings around the face, each ring longer and further back, all swept down and outwards. */
function mane() {
  // Shared by all rings, two numbers for each lock, length before curl; a change in `count` alters
  // the locks of the rings that follow.
  const random = seeded(7);
  const locks = [];
  const RINGS = [
    { count: 17, from: 0.62, length: 0.42, z: 0.26, width: 0.12 },
    { count: 19, from: 0.74, length: 0.56, z: 0.06, width: 0.14 },
    { count: 21, from: 0.8, length: 0.74, z: -0.18, width: 0.15 },
    { count: 17, from: 0.7, length: 0.8, z: -0.42, width: 0.17 },
  ];
  // Odd rings are turned by half a gap, so their locks fall between those of the ring before. The
  // first lock of ring 0 is 0.25 / 17 of a turn, about 5 degrees, past the bottom.
  for (const [r, { count, from, length, z, width }] of RINGS.entries())
    for (let i = 0; i < count; i++) {
      // from the chin round over the crown back to the chin
      const angle = -Math.PI / 2 + ((i + 0.5 * (r % 2) + 0.25) / count) * 2 * Math.PI;
      const [x, y] = [Math.cos(angle), Math.sin(angle)];
      // Between 0.85 and 1.15 of the ring's length, and a quarter more below the face, where the
      // mane hangs longest.
      const long = length * (0.85 + 0.3 * random()) * (y < -0.3 ? 1.25 : 1);
      // The sign makes both sides bend downwards: on the right the angle shrinks, on the left it
      // grows. The bend is full at the sides and half as strong at the very top and bottom.
      const curl = (x >= 0 ? -1 : 1) * (0.25 + 0.3 * random()) * (1 - 0.5 * Math.abs(y));
      // A point of the lock: `along` counts in lengths from the ring, `turn` in parts of the curl,
      // `back` is how far it lies behind the ring. A negative `along` is nearer the middle: for
      // the first ring -0.25 gives about 0.62 - 0.1 = 0.52, inside the head, so the root is
      // hidden.
      const at = (along, turn, back) => {
        const far = from + long * along;
        const a = angle + turn * curl;
        return [far * Math.cos(a) * 0.94, far * Math.sin(a) * 1.02 + 0.05, z - back];
      };
      // The lock first comes forward, by up to 0.1, and then falls back to 0.2 behind the ring,
      // while most of the curl comes in its outer half.
      locks.push(
        lock([at(-0.25, 0, -0.06), at(0.25, 0.1, -0.1), at(0.65, 0.45, 0.02), at(1, 1, 0.2)], {
          width,
          depth: width * 0.62,
          up: [x * 0.4, y * 0.4, 1],
          rings: 8,
        }),
      );
    }
  // Overlapping locks are laid together as they are, without being melted.
  return mergeGeometries(locks);
}
