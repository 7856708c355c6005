import type { ToolsOf } from "../../src/drafttools/registry/tools";
import { unfinished } from "../../src/drafttools/wording/unfinished";
import { walkThrough } from "./walk";

walkThrough<ToolsOf<"next-text">>({ ...unfinished });
