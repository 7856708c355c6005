import type { ToolsOf } from "../../src/drafttools/registry/tools";
import { unfinished } from "../../src/drafttools/safety/unfinished";
import { walkThrough } from "./walk";

walkThrough<ToolsOf<"safety">>({ ...unfinished });
