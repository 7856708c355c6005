/*
 * Builds the 3D model for each known look of a gift, from flat outlines made thick, turned
 * profiles, simple bodies and clouds of points. buildGift picks the builder, which gets the
 * drawing's track and a shared gold material and returns an object with an optional tick, spin and
 * way of flying. The player owns the timing: it scales and moves a group around the object, turns
 * the object, and calls tick before it draws each picture. Geometries and materials that are made
 * here go through track, so a new builder must do the same.
 */
import {
  BackSide,
  BoxGeometry,
  type BufferGeometry,
  Color,
  ConeGeometry,
  ExtrudeGeometry,
  Group,
  LatheGeometry,
  type Material,
  Mesh,
  MeshBasicMaterial,
  MeshPhysicalMaterial,
  type MeshPhysicalMaterialParameters,
  type Object3D,
  OctahedronGeometry,
  Shape,
  SphereGeometry,
  TorusGeometry,
  Vector2,
} from "three";
import { toCreasedNormals } from "three/addons/utils/BufferGeometryUtils.js";
import type { Track } from "../drawing";
import { type GiftLook, isGiftLook } from "../gifts";
import { PointCloud } from "../points";

interface GiftBuildContext {
  /** fewer segments and points */
  lite: boolean;
  /**
   * The caller has tracked it already, so builders use it as it is.
   */
  gold: MeshPhysicalMaterial;
  track: Track;
}

/**
 * The player sets the object's rotation.y and goes on adding to it, so a tilt belongs in
 * rotation.x or z. The object's own scale is free for tick, because growing and shrinking act on
 * the group around it.
 */
interface GiftDesign {
  object: Object3D;
  tick?(t: number, dt: number): void;
  /** comes in from the lower left and leaves to the upper right, where the others grow and shrink */
  flies?: boolean;
  /** radians in a second about its own axis */
  spin?: number;
}

type Build = (context: GiftBuildContext) => GiftDesign;

const { PI, sin, cos, random } = Math;

const heart: Build = ({ lite, track }) => {
  const outline = new Shape()
    .moveTo(0, -1.05)
    .bezierCurveTo(-0.35, -0.7, -1.2, -0.25, -1.2, 0.35)
    .bezierCurveTo(-1.2, 0.85, -0.8, 1.15, -0.45, 1.15)
    .bezierCurveTo(-0.15, 1.15, 0, 0.95, 0, 0.75)
    .bezierCurveTo(0, 0.95, 0.15, 1.15, 0.45, 1.15)
    .bezierCurveTo(0.8, 1.15, 1.2, 0.85, 1.2, 0.35)
    .bezierCurveTo(1.2, -0.25, 0.35, -0.7, 0, -1.05);
  const material = new MeshPhysicalMaterial({
    color: 0xe0123f,
    metalness: 0.15,
    roughness: 0.22,
    clearcoat: 1,
    clearcoatRoughness: 0.08,
    sheen: 0.4,
    sheenColor: new Color(0xff7a9a),
  });
  const object = new Mesh(track(thick(outline, 0.55, lite)), track(material));
  // The beat swings the size by 3.5 percent and dies down evenly: half of it is left at 1.5
  // seconds. Without the lower limit of 0 the factor would turn negative after 3 seconds and the
  // beat would grow again.
  return { object, tick: (t) => object.scale.setScalar(1 + 0.035 * sin(9 * t) * Math.max(0, 1 - t / 3)) };
};

const star: Build = ({ lite, gold, track }) => {
  // Tips and notches alternate in steps of 36 degrees. Corner 0 lies at 90 degrees with radius
  // 1.15, so one tip points straight up; corner 1 lies at 126 degrees with radius 0.5.
  const corners = Array.from({ length: 10 }, (_, corner) => {
    const angle = PI / 2 + (corner * PI) / 5;
    const radius = corner % 2 === 0 ? 1.15 : 0.5;
    return new Vector2(radius * cos(angle), radius * sin(angle));
  });
  return { object: new Mesh(track(thick(new Shape(corners), 0.38, lite)), gold) };
};

const crown: Build = ({ lite, gold, track }) => {
  const object = new Group();
  object.rotation.x = 0.28;
  const segments = lite ? 32 : 72;
  // The last point repeats the first, which closes the section: the turned band gets an inner wall
  // and a rim instead of being a sheet without thickness.
  const profile = [
    [0.86, -0.31],
    [0.95, -0.31],
    [1.05, 0.31],
    [0.97, 0.31],
    [0.86, -0.31],
  ] as const;
  const band = new Mesh(track(turned(profile, segments)), gold);
  band.position.y = -0.35;
  const ring = new Mesh(track(new TorusGeometry(1.02, 0.07, 12, lite ? 40 : 96)), gold);
  ring.rotation.x = PI / 2;
  ring.position.y = -0.66;
  object.add(band, ring);

  const spike = track(new ConeGeometry(0.17, 0.75, 20));
  const ball = track(new SphereGeometry(0.1, 20, 14));
  const gem = track(new OctahedronGeometry(0.15));
  const pearl = physical(track, {
    color: 0xfff6e8,
    roughness: 0.25,
    sheen: 1,
    sheenColor: new Color(0xffffff),
    clearcoat: 0.6,
  });
  const ruby = physical(track, {
    color: 0xd10f3c,
    metalness: 0,
    roughness: 0.04,
    transmission: 0.6,
    thickness: 0.4,
    ior: 1.77,
    clearcoat: 1,
  });
  const around = (geometry: BufferGeometry, material: Material, angle: number, radius: number, y: number) => {
    const part = new Mesh(geometry, material);
    part.position.set(cos(angle) * radius, y, sin(angle) * radius);
    // Turns the part's own z axis away from the middle of the crown, whatever the angle.
    part.rotation.y = PI / 2 - angle;
    object.add(part);
  };
  // Eight spikes stand 45 degrees apart, and the gems sit halfway between them. A spike's tip is
  // at 0.3 + 0.375 = 0.675, which is inside the ball around 0.72.
  for (let k = 0; k < 8; k++) {
    const angle = (2 * PI * k) / 8;
    around(spike, gold, angle, 0.98, 0.3);
    around(ball, pearl, angle, 0.98, 0.72);
    around(gem, ruby, angle + PI / 8, 1.04, -0.35);
  }
  return { object };
};

const diamond: Build = ({ lite, track }) => {
  // Pairs of radius and height, from the lower tip to the flat top. Turned in only 8 segments and
  // shaded flat, they give facets; smooth normals would blur the edges.
  const cut = [
    [0, -1.15],
    [1.05, 0.05],
    [1.1, 0.16],
    [0.62, 0.58],
    [0, 0.58],
  ] as const;
  const material = physical(track, {
    color: 0xe9f4ff,
    metalness: 0,
    roughness: 0,
    transmission: 1,
    thickness: 1.2,
    ior: 2.42,
    dispersion: lite ? 0 : 5,
    iridescence: 0.35,
    clearcoat: 1,
    flatShading: true,
    specularIntensity: 1,
    envMapIntensity: 2.2,
  });
  const object = new Group();
  const stone = track(turned(cut, 8));
  // Glass on an empty canvas refracts nothing and looks milky: the far facets mirror the light through it.
  const mirror = physical(track, {
    color: 0xbfdcff,
    metalness: 1,
    roughness: 0.06,
    flatShading: true,
    side: BackSide,
    envMapIntensity: 1.6,
  });
  const facets = new Mesh(stone, mirror);
  // A little smaller than the glass that shares its geometry, so that the two surfaces don't
  // coincide and flicker.
  facets.scale.setScalar(0.97);
  object.add(facets, new Mesh(stone, material));
  return { object };
};

const trophy: Build = ({ lite, gold, track }) => {
  const object = new Group();
  const profile = [
    [0, -1.2],
    [0.62, -1.2],
    [0.62, -1.05],
    [0.24, -0.95],
    [0.14, -0.55],
    [0.2, -0.32],
    [0.62, -0.12],
    [0.86, 0.35],
    [0.92, 0.95],
    [0.86, 0.98],
  ] as const;
  object.add(new Mesh(track(turned(profile, lite ? 36 : 80)), gold));
  const handle = track(new TorusGeometry(0.34, 0.07, 14, 40, 1.25 * PI));
  for (const side of [1, -1]) {
    const part = new Mesh(handle, gold);
    part.position.set(0.92 * side, 0.45, 0);
    // The arc covers 225 degrees, so its middle is at 0.625 PI. Turned by -0.62 PI it points to
    // the right, and by 0.38 PI to the left: both handles bulge outwards and have their gap at the
    // cup.
    part.rotation.z = side > 0 ? -0.62 * PI : 0.38 * PI;
    object.add(part);
  }
  const stone = physical(track, { color: 0x1a1a22, roughness: 0.35, clearcoat: 1 });
  const base = new Mesh(track(new BoxGeometry(1, 0.32, 0.9)), stone);
  // Half of the height of 0.32 below -1.2, so that the top of the base meets the foot of the cup.
  base.position.y = -1.36;
  object.add(base);
  return { object };
};

const rocket: Build = ({ lite, track }) => {
  const object = new Group();
  // It turns about its own axis, which points where it flies.
  object.rotation.set(0, 0, -0.5, "ZYX");
  // Tracks the geometry only; the material has to be tracked by whoever passes it.
  const add = (geometry: BufferGeometry, material: Material, y: number) => {
    const part = new Mesh(track(geometry), material);
    part.position.y = y;
    object.add(part);
    return part;
  };
  const profile = [
    [0, 1.45],
    [0.22, 1.2],
    [0.4, 0.7],
    [0.46, 0.1],
    [0.44, -0.8],
    [0.3, -1],
    [0, -1],
  ] as const;
  const white = physical(track, { color: 0xf4f6fa, metalness: 0.35, roughness: 0.25, clearcoat: 1 });
  const red = physical(track, { color: 0xd81e3c, metalness: 0.3, roughness: 0.3, clearcoat: 1 });
  const glass = { color: 0x6ad1ff, roughness: 0.05, transmission: 0.5, thickness: 0.3, clearcoat: 1 };
  add(turned(profile, lite ? 32 : 64), white, 0);
  add(new ConeGeometry(0.235, 0.32, 40), red, 1.3);
  const porthole = add(new SphereGeometry(0.16, 28, 18), physical(track, glass), 0.45);
  porthole.position.z = 0.4;
  porthole.scale.z = 0.5;

  const outline = [
    [0, 0],
    [0.55, -0.55],
    [0.55, -0.95],
    [0, -0.55],
  ] as const;
  const fin = new ExtrudeGeometry(new Shape(outline.map(([x, y]) => new Vector2(x, y))), {
    depth: 0.06,
    bevelEnabled: false,
  });
  for (let k = 0; k < 3; k++) {
    const part = add(fin, red, -0.3);
    part.rotation.y = (2 * PI * k) / 3;
    // Moves along the fin's own x axis, so the turn must be set first. In the other order all
    // three would be shifted to the same side.
    part.translateX(0.38);
  }

  const exhaust = new PointCloud(track, {
    count: lite ? 160 : 420,
    size: lite ? 0.12 : 0.09,
    color: 0xffa23a,
    opacity: 0.9,
  });
  // Random starts spread the points along the whole flame from the first picture on, instead of
  // letting them leave the nozzle together.
  const phases = Array.from({ length: exhaust.total }, random);
  object.add(exhaust);
  return {
    object,
    flies: true,
    tick: (_, dt) =>
      exhaust.place((i) => {
        // The share of its way that a point has gone; past 1 it starts again at the nozzle. The
        // speeds run from 1.4 to 2.3 rounds a second by index, so the points don't move as one
        // block.
        const phase = ((phases[i] ?? 0) + dt * (1.4 + 0.15 * (i % 7))) % 1;
        phases[i] = phase;
        const width = 0.125 * (1 + 2 * phase);
        // The sines of the index give each point a fixed direction without storing one. It travels
        // from -1, where the hull ends, down to -2.6, while its distance from the axis can triple.
        return [width * sin(12.9898 * i), -1 - 1.6 * phase, width * cos(78.233 * i)];
      }),
  };
};

const galaxy: Build = ({ lite, track }) => {
  const object = new Group();
  object.rotation.x = 0.9;
  const arms = new PointCloud(track, { count: lite ? 6_000 : 16_000, size: lite ? 0.055 : 0.042, opacity: 1 });
  const warm = new Color(0xffd2a6);
  const violet = new Color(0x7a3cff);
  const mixed = new Color();
  // The places and colours are set once, here; later the cloud is only turned as a whole, which
  // spares rewriting thousands of points in each picture.
  arms.place((i) => {
    // The power draws points towards the middle: a random 0.5 becomes about 0.33, which is a
    // distance of 0.76 out of 2.3.
    const distance = random() ** 1.6 * 2.3;
    // The index deals the points out to four arms, a quarter turn apart, and the angle grows with
    // the distance, which winds the arms into spirals.
    const angle = (2 * PI * (i % 4)) / 4 + 2.2 * distance;
    // The cube keeps most points close to the arm's line, on either side of it, and the arm gets
    // wider outwards.
    const scatter = (width: number) => random() ** 3 * (random() < 0.5 ? -1 : 1) * width * (0.2 + 0.25 * distance);
    mixed.lerpColors(warm, violet, distance / 2.3);
    arms.colors?.setXYZW(i, mixed.r, mixed.g, mixed.b, 1);
    return [distance * cos(angle) + scatter(1), scatter(0.5), distance * sin(angle) + scatter(1)];
  });
  const core = new Mesh(track(new SphereGeometry(0.16, 24, 16)), track(new MeshBasicMaterial({ color: 0xfff1dc })));
  object.add(arms, core);
  return {
    object,
    spin: 0.2,
    tick: (_, dt) => {
      // Adds to the spin of 0.2 about the same tilted axis, so the arms turn by 1.1 radians a
      // second in all.
      arms.rotation.y += 0.9 * dt;
    },
  };
};

/**
 * The record type makes a look without a builder a compile error.
 */
const GIFT_DESIGNS: Readonly<Record<GiftLook, Build>> = { heart, star, crown, diamond, trophy, rocket, galaxy };

/** A look that only the server knows is a heart. */
export function buildGift(look: string, context: GiftBuildContext): GiftDesign {
  // The check asks for own keys, so a look such as "constructor" can't pick up something inherited
  // from Object.
  return (isGiftLook(look) ? GIFT_DESIGNS[look] : heart)(context);
}

function physical(track: Track, parameters: MeshPhysicalMaterialParameters): MeshPhysicalMaterial {
  return track(new MeshPhysicalMaterial(parameters));
}

/** A flat outline made a body with soft edges. */
function thick(outline: Shape, depth: number, lite: boolean): BufferGeometry {
  const body = new ExtrudeGeometry(outline, {
    depth,
    bevelThickness: 0.14,
    bevelSize: 0.1,
    bevelSegments: lite ? 3 : 8,
    curveSegments: lite ? 16 : 36,
  });
  // Centred, the body turns about its own middle. Faces that meet at less than 0.9 radians, about
  // 52 degrees, are shaded smoothly, which rounds the bevel; sharper edges stay visible.
  return toCreasedNormals(body.center(), 0.9);
}

/**
 * Each pair is a radius and a height, turned about the y axis.
 */
function turned(profile: readonly (readonly [x: number, y: number])[], segments: number): BufferGeometry {
  return new LatheGeometry(
    profile.map(([x, y]) => new Vector2(x, y)),
    segments,
  );
}
