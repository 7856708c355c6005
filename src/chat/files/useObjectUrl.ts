import { useEffect, useState } from "react";

/** An address for showing a local file; empty until it is made. */
export function useObjectUrl(file: Blob | undefined): string {
  const [made, setMade] = useState<{ file: Blob; url: string }>();
  useEffect(() => {
    if (!file) return;
    const url = URL.createObjectURL(file);
    setMade({ file, url });
    return () => URL.revokeObjectURL(url);
  }, [file]);
  return made && made.file === file ? made.url : "";
}
