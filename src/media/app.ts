import { ZorvaRuntime } from "../core/native/runtime";
import { isNativeShell } from "../core/native/shell";
import { createAudioOutput } from "./link/audioOutput";

/** Where people are heard. Only the phone's own side can choose it. */
export const audioOutput = isNativeShell() ? createAudioOutput(ZorvaRuntime) : undefined;
