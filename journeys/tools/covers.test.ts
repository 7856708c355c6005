import { unfinished } from "../../src/drafttools/covers/unfinished";
import { walkThrough } from "./walk";

walkThrough<"audio" | "photo" | "duplicates">({ ...unfinished });
