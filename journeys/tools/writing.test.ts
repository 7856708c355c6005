import type { ToolsOf } from "../../src/drafttools/registry/tools";
import { unfinished } from "../../src/drafttools/writing/unfinished";
import { walkThrough } from "./walk";

walkThrough<ToolsOf<"work">>({ ...unfinished });
