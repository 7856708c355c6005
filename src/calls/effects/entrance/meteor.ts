/*
 * Drops a glowing rock along a straight line and, when it strikes, sets off a flash, a widening
 * ring, flying sparks and a shaking camera. One tick drives it all: it moves the rock first,
 * because the trail and the burst both start from the rock's position. Fall, flash, ring and burst
 * follow from the time, while the trail and the rock's spin build up from step to step. Geometries
 * and materials made here pass through track, and lite takes fewer particles and a coarser rock.
 */
import {
  AdditiveBlending,
  Color,
  Group,
  IcosahedronGeometry,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  PointLight,
  TorusGeometry,
  Vector3,
} from "three";
import { mergeVertices } from "three/addons/utils/BufferGeometryUtils.js";
import { clamp } from "../motion";
import { PointCloud } from "../points";
import type { BuildEntrance } from "./design";

const { sin, cos, random } = Math;
const around = (reach: number) => (random() * 2 - 1) * reach;

/** When it strikes. */
const FALLS_FOR = 2.2;
/**
 * The sparks are reused in a circle, so 700 of them last for 50 pictures and the 220 of lite for
 * about 16.
 */
const BORN_PER_PICTURE = 14;

export const buildMeteor: BuildEntrance = ({ lite, track }) => {
  const material = new MeshStandardMaterial({
    color: 0x24180f,
    roughness: 0.95,
    emissive: 0xff4a10,
    emissiveIntensity: 0.18,
    flatShading: true,
  });
  const rock = new Mesh(track(roughRock(lite ? 3 : 5)), track(material));
  // It shows where the crust is thin.
  const ember = track(new MeshBasicMaterial({ color: 0xff7a1e }));
  // The ember's radius of 0.675 lies just under the rock's 0.7, so it shows wherever a dent goes
  // deeper than about 4 percent.
  rock.add(new Mesh(track(new IcosahedronGeometry(0.675, 3)), ember));
  // In front of the rock, whose inside it would light otherwise.
  const flash = new PointLight(0xff7a2a, 0, 30);
  flash.position.set(1.5, 2, 3);
  const burst = sparkBurst(new PointCloud(track, { count: lite ? 90 : 260, size: 0.15, color: 0xffb050, opacity: 0 }));
  const wave = new Mesh(
    track(new TorusGeometry(1, 0.012, 6, 72)),
    track(new MeshBasicMaterial({ color: 0xffc27a, transparent: true, blending: AdditiveBlending, depthWrite: false })),
  );
  const trail = fieryTrail(new PointCloud(track, { count: lite ? 220 : 700, size: 0.16, opacity: 1 }));

  return {
    root: new Group().add(rock, flash, trail.points, burst.points, wave),
    tick(t, dt, camera) {
      const fallen = clamp(t / FALLS_FOR);
      rock.position.set(6 - 6 * fallen, 5 - 5.2 * fallen, -2 + 2 * fallen);
      rock.rotation.x += 3 * dt;
      rock.rotation.y += 2 * dt;
      // Births stop at the strike, but the trail goes on ticking so that its last sparks still
      // cool and go out.
      if (fallen < 1) trail.feed(rock.position);
      trail.tick(dt);

      // Full 0.15 seconds after the strike, held until 2.6 and gone at 4. The camera's shaking
      // hangs on the same value and dies down with the light.
      const blaze = clamp((t - FALLS_FOR) / 0.15) * (1 - clamp((t - 2.6) / 1.4));
      flash.intensity = 60 * blaze;
      // The ring grows quickly and then slows: halfway through its 1.2 seconds it has reached 3.15
      // of its final 4.
      wave.scale.setScalar(0.6 + 3.4 * (1 - (1 - clamp((t - FALLS_FOR) / 1.2)) ** 2));
      // Before the strike the fading term alone would give 0.8, so the ring must be hidden by the
      // comparison.
      wave.material.opacity = t > FALLS_FOR ? 0.8 * (1 - clamp((t - FALLS_FOR) / 1.2)) : 0;
      burst.tick(t - FALLS_FOR, rock.position);
      const shake = 0.25 * blaze;
      camera.position.set(around(shake / 2), 0.6 + around(shake / 2), 7);
      camera.lookAt(0, 0, 0);
    },
  };
};

function roughRock(detail: number) {
  const faces = new IcosahedronGeometry(0.7, detail);
  // Merging compares all attributes, so corners that differ in uv or normal would stay separate
  // though they share a place.
  faces.deleteAttribute("uv");
  faces.deleteAttribute("normal");
  // Corners that faces share move together, or the rock would crack open.
  const rock = mergeVertices(faces);
  const places = rock.getAttribute("position");
  const corner = new Vector3();
  for (let i = 0; i < places.count; i++) {
    corner.fromBufferAttribute(places, i);
    const { x, y, z } = corner;
    corner.multiplyScalar(1 + 0.12 * sin(7 * x) * cos(6 * y) * sin(8 * z) + (random() - 0.5) * 0.05);
    places.setXYZ(i, corner.x, corner.y, corner.z);
  }
  rock.computeVertexNormals();
  return rock;
}

/** What the strike throws out in all directions; it falls and goes out. */
function sparkBurst(points: PointCloud) {
  const ways = Array.from({ length: points.total }, () =>
    new Vector3(around(1), around(1), around(1)).normalize().multiplyScalar(2 + 5 * random()),
  );
  return {
    points,
    tick(since: number, from: Vector3) {
      points.material.opacity = since > 0 ? clamp(1.5 - since) : 0;
      // Speed that dies away adds up to at most 1 / 1.8, so the fastest spark, at 7, gets less
      // than 3.9 from the rock. Before the strike the value is negative, which doesn't show
      // because the opacity is 0.
      const reach = (1 - Math.exp(-1.8 * since)) / 1.8;
      points.place((i) => {
        const way = ways[i] ?? from;
        return [from.x + way.x * reach, from.y + way.y * reach - 0.9 * since ** 2, from.z + way.z * reach];
      });
    },
  };
}

/** Particles that are born at the rock in turn, cool down and go out within a second. */
function fieryTrail(points: PointCloud) {
  // An age of 1 or more means gone out, so nothing shows before the first feeding.
  const sparks = Array.from({ length: points.total }, () => ({ at: new Vector3(), age: 1 + random() }));
  const hot = new Color(0xfff0b0);
  const cool = new Color(0xff3a08);
  const color = new Color();
  let next = 0;
  return {
    points,
    feed(from: Vector3) {
      for (let born = 0; born < BORN_PER_PICTURE; born++) {
        const spark = sparks[next];
        next = (next + 1) % sparks.length;
        if (!spark) return;
        spark.at.set(from.x + around(0.25), from.y + around(0.25), from.z + around(0.25));
        spark.age = 0;
      }
    },
    tick(dt: number) {
      sparks.forEach((spark, i) => {
        spark.age += dt;
        spark.at.y += 0.4 * dt;
        points.places.setXYZ(i, spark.at.x, spark.at.y, spark.at.z);
        color.lerpColors(hot, cool, clamp(spark.age / 0.8));
        points.colors?.setXYZW(i, color.r, color.g, color.b, Math.max(0, 1 - spark.age));
      });
      points.places.needsUpdate = true;
      if (points.colors) points.colors.needsUpdate = true;
    },
  };
}
