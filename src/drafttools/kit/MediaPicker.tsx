import { Film, ImagePlus } from "lucide-react";
import { useState } from "react";
import { Alert } from "./face";
import { FileButton } from "./files";

interface MediaPickerProps {
  label: string;
  /** the types of files that are offered */
  accept: string[];
  isAccepted(file: File): boolean;
  /** how many at once; one unless given */
  most?: number;
  onFiles(files: [File, ...File[]]): void;
  /** what to say of a file that is refused */
  refusal: string;
  /** What was taken turned out to be broken, which is said the same way. */
  isBroken?: boolean;
}

/** Takes pictures and films. When one of them is refused, all are, and what was chosen before stays. */
export function MediaPicker({ label, accept, isAccepted, most = 1, onFiles, refusal, isBroken }: MediaPickerProps) {
  const [isRefused, setRefused] = useState(false);
  const choose = (files: [File, ...File[]]) => {
    const isFine = files.length <= most && files.every(isAccepted);
    setRefused(!isFine);
    if (isFine) onFiles(files);
  };
  const Icon = accept.some((type) => type.startsWith("image/")) ? ImagePlus : Film;
  return (
    <>
      <FileButton label={label} accept={accept.join()} icon={<Icon />} multiple={most > 1} onFiles={choose} />
      {(isRefused || isBroken) && <Alert>{refusal}</Alert>}
    </>
  );
}
