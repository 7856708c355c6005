/*
 * Calls the sound rules by name; only their types are imported here.
 */
import { longRules } from "../kit/longWork";

export const long = longRules<typeof import("./longRules")>("sound");
