import { unfinished } from "../../src/drafttools/network/unfinished";
import type { ToolsOf } from "../../src/drafttools/registry/tools";
import { walkThrough } from "./walk";

walkThrough<ToolsOf<"final-network">>({ ...unfinished });
