import { unfinished } from "../../src/drafttools/documents/unfinished";
import type { ToolsOf } from "../../src/drafttools/registry/tools";
import { walkThrough } from "./walk";

walkThrough<ToolsOf<"learning">>({ ...unfinished }, { group: true });
