import { Color, Group, IcosahedronGeometry, Mesh, MeshStandardMaterial, PointLight, Vector3 } from "three";
import { mergeVertices } from "three/addons/utils/BufferGeometryUtils.js";
import { clamp } from "../motion";
import { PointCloud } from "../points";
import type { BuildEntrance } from "./design";

const { sin, cos, random } = Math;
const around = (reach: number) => (random() * 2 - 1) * reach;

/** When it strikes. */
const FALLS_FOR = 2.2;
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
  const flash = new PointLight(0xff7a2a, 0, 30);
  const trail = fieryTrail(new PointCloud(track, { count: lite ? 220 : 700, size: 0.16, opacity: 1 }));

  return {
    root: new Group().add(rock, flash, trail.points),
    tick(t, dt, camera) {
      const fallen = clamp(t / FALLS_FOR);
      rock.position.set(6 - 6 * fallen, 5 - 5.2 * fallen, -2 + 2 * fallen);
      rock.rotation.x += 3 * dt;
      rock.rotation.y += 2 * dt;
      if (fallen < 1) trail.feed(rock.position);
      trail.tick(dt);

      const blaze = clamp((t - FALLS_FOR) / 0.15) * (1 - clamp((t - 2.6) / 1.4));
      flash.intensity = 60 * blaze;
      const shake = 0.25 * blaze;
      camera.position.set(around(shake / 2), 0.6 + around(shake / 2), 7);
      camera.lookAt(0, 0, 0);
    },
  };
};

function roughRock(detail: number) {
  const faces = new IcosahedronGeometry(0.7, detail);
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

/** Particles that are born at the rock in turn, cool down and go out within a second. */
function fieryTrail(points: PointCloud) {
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
        color.lerpColors(hot, cool, clamp(spark.age / 0.8)).multiplyScalar(Math.max(0, 1 - spark.age));
        points.colors?.setXYZ(i, color.r, color.g, color.b);
      });
      points.places.needsUpdate = true;
      if (points.colors) points.colors.needsUpdate = true;
    },
  };
}
