import { unfinished } from "../../src/drafttools/captions/unfinished";
import type { ToolsOf } from "../../src/drafttools/registry/tools";
import { walkThrough } from "./walk";

walkThrough<ToolsOf<"final-caption">>({ ...unfinished });
