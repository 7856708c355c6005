import { useLayoutEffect, useState } from "react";
import { holdUrl } from "./objectUrl";

/** An address for showing a local file; empty while there is none. */
export function useObjectUrl(file: Blob | undefined): string {
  const [made, setMade] = useState<{ file: Blob; url: string }>();
  useLayoutEffect(() => {
    if (!file) return;
    const { url, letGo } = holdUrl(file);
    setMade({ file, url });
    return letGo;
  }, [file]);
  return made && made.file === file ? made.url : "";
}
