import { device, whileSignedIn } from "../../../core/app";
import { everyVisible } from "../../../core/everyVisible";
import { areSet } from "./app";
import { taskList } from "./list";

const LOOK_EVERY_MS = 900_000;

/** What was deleted or done on another phone is to ring here no more, though nobody opens the tasks. */
function look(): void {
  if (areSet()) void taskList.load();
}

whileSignedIn(() => {
  look();
  return everyVisible(device, look, LOOK_EVERY_MS);
});
