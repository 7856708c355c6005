// Makes the models of the entrances: node scripts/entrances/models.mjs [lion …]
import { makeCastle } from "./castle.mjs";
import { writeModel } from "./glb.mjs";
import { makeHorse } from "./horse.mjs";
import { makeLion } from "./lion.mjs";
import { shade } from "./shade.mjs";
import { makeShip } from "./ship.mjs";

/**
 * `reach` is in the units of the model and goes to `shade`.
 */
const MODELS = {
  ship: { make: makeShip, reach: 0.8 },
  palace: { make: makeCastle, reach: 0.7 },
  horse: { make: makeHorse, reach: 0.6 },
  lion: { make: makeLion, reach: 0.7 },
};

/**
 * Without names, all models are made.
 */
const wanted = process.argv.slice(2);
// A name that is not in `MODELS` stops the run with an error; models before it are already
// written.
for (const name of wanted.length > 0 ? wanted : Object.keys(MODELS)) {
  const { make, reach } = MODELS[name];
  const root = make();
  // Shading comes first, because `writeModel` packs the geometry in place.
  shade(root, { reach });
  const bytes = await writeModel(`public/entrances/${name}.glb`, root);
  console.log(`${name}.glb: ${Math.round(bytes / 1024)} KB`);
}
