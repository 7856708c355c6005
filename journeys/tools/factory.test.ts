import { unfinished } from "../../src/drafttools/factory/unfinished";
import { walkThrough } from "./walk";

walkThrough<"factory">({ ...unfinished });
