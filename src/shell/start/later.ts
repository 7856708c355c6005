/*
 * Runs on import and exports nothing: loading this module starts everything below at once, in
 * order. The stylesheet and the task watch are imported for their side effects alone.
 */
import { alerts } from "../../settings/app";
import { startAutoPerformanceGovernor } from "../../settings/performance/governor";
import { followRestart } from "../../settings/update/restart";
import { keepLostFocus } from "../../ui/lostFocus";
import "../../ui/forced.css";
import "../../assist/ai/tasks/watch";
import { keepInSight } from "../../ui/inSight";
import { dropStrayTaps } from "./strayTaps";
import { startTidying } from "./tidy";

// What the first page does without.
startAutoPerformanceGovernor();
keepLostFocus();
dropStrayTaps();
keepInSight();
alerts.start();
followRestart();
startTidying();
