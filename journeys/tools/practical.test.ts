import { unfinished } from "../../src/drafttools/practical/unfinished";
import type { ToolsOf } from "../../src/drafttools/registry/tools";
import { walkThrough } from "./walk";

walkThrough<ToolsOf<"next-assist">>({ ...unfinished });
