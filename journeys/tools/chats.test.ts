import { unfinished } from "../../src/drafttools/chats/unfinished";
import type { ToolsOf } from "../../src/drafttools/registry/tools";
import { walkThrough } from "./walk";

walkThrough<ToolsOf<"next-chat">>({ ...unfinished });
