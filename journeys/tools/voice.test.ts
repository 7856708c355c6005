import type { ToolsOf } from "../../src/drafttools/registry/tools";
import { unfinished } from "../../src/drafttools/voice/unfinished";
import { walkThrough } from "./walk";

walkThrough<ToolsOf<"final-voice">>({ ...unfinished });
