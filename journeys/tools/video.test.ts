import type { ToolsOf } from "../../src/drafttools/registry/tools";
import { unfinished } from "../../src/drafttools/video/unfinished";
import { walkThrough } from "./walk";

walkThrough<ToolsOf<"final-video">>({ ...unfinished });
