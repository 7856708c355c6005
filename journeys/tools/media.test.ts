import { unfinished } from "../../src/drafttools/media/unfinished";
import type { ToolsOf } from "../../src/drafttools/registry/tools";
import { walkThrough } from "./walk";

walkThrough<ToolsOf<"media">>({ ...unfinished });
