import { unfinished } from "../../src/drafttools/identity/unfinished";
import type { ToolsOf } from "../../src/drafttools/registry/tools";
import { walkThrough } from "./walk";

walkThrough<ToolsOf<"final-sec">>({ ...unfinished });
