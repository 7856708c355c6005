import type { ToolsOf } from "../../src/drafttools/registry/tools";
import { unfinished } from "../../src/drafttools/sound/unfinished";
import { walkThrough } from "./walk";

walkThrough<ToolsOf<"next-audio">>({ ...unfinished });
