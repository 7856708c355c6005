import { unfinished } from "../../src/drafttools/control/unfinished";
import type { ToolsOf } from "../../src/drafttools/registry/tools";
import { walkThrough } from "./walk";

walkThrough<ToolsOf<"next-control">>({ ...unfinished });
