import type { ToolsOf } from "../../src/drafttools/registry/tools";
import { unfinished } from "../../src/drafttools/vision/unfinished";
import { walkThrough } from "./walk";

walkThrough<ToolsOf<"final-vision">>({ ...unfinished });
