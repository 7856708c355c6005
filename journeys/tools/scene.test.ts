import type { ToolsOf } from "../../src/drafttools/registry/tools";
import { unfinished } from "../../src/drafttools/scene/unfinished";
import { walkThrough } from "./walk";

walkThrough<ToolsOf<"next-visual">>({ ...unfinished });
