/*
 * Builds a round stage with a glowing rim, a halo, a light and rising motes, for an entrance to
 * put its own figure on. The caller adds the figure to root and may use the returned material for
 * it. It must call tick with the time in each picture, since everything here is placed from that
 * time.
 */
import { type ColorRepresentation, Group, type MeshPhysicalMaterial, PointLight, TorusGeometry } from "three";
import { smooth } from "../motion";
import { PointCloud } from "../points";
import { ENTRANCE_SECONDS, type EntranceBuildContext, type Parts } from "./design";

interface RoyalStage {
  root: Group;
  gold: MeshPhysicalMaterial;
  tick(t: number): void;
}

/** The round stage with its halo that four of the entrances stand on. */
export function royalStage(
  { lite, track }: EntranceBuildContext,
  { gloss, mesh, ring, drum }: Parts,
  accent: ColorRepresentation,
): RoyalStage {
  // Takes the accent colour whatever its name says, and is shared by rim, halo and the caller's
  // figure.
  const gold = gloss(accent);
  const dais = drum(gloss(0x100e19, 0.7, 0.35), 2.1, 2.2, 0.14, lite ? 40 : 100, -1.45);
  const rim = ring(gold, 1.98, 0.045, -1.36);
  const halo = mesh(new TorusGeometry(2.3, 0.024, 8, 96), gold, [0, 0.15, -1.6]);
  const light = new PointLight(accent, 12, 12, 2);
  light.position.set(0, 1, -1);
  const motes = new PointCloud(track, { count: lite ? 70 : 240, size: 0.044, color: accent, opacity: 0.72 });

  return {
    root: new Group().add(dais, rim, halo, light, motes),
    gold,
    tick(t) {
      halo.rotation.z = 0.25 * t;
      rim.scale.setScalar(1 + 0.035 * Math.sin(3 * t));
      dais.rotation.y = 0.15 * t;
      motes.rotation.y = 0.22 * t;
      motes.place((i) => {
        const angle = i * 2.39996323;
        const radius = 1.1 + ((37 * i) % 100) / 55;
        // Keeping just the fraction sends a mote that reaches 2.0 back to -1.6. It climbs 0.23 of
        // that height each second.
        const rise = 0.71 * i + 0.23 * t + 0.1 * Math.sin(angle);
        return [Math.cos(angle) * radius, (rise - Math.floor(rise)) * 3.6 - 1.6, Math.sin(angle) * radius];
      });
      light.intensity = 8 + 5 * Math.sin(Math.PI * smooth(t / ENTRANCE_SECONDS));
    },
  };
}
