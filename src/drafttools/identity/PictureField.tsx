import { ImageUp } from "lucide-react";
import { FileField } from "../kit/files";
import { useOutcome } from "../kit/outcome";
import { isPreviewImage, PREVIEW_IMAGE_TYPES } from "./records";

interface PictureFieldProps {
  label: string;
  failure: string;
  /** Told of nothing when the file that was picked is no picture that can be used. */
  onChange(picture: File | undefined): void;
}

export function PictureField({ label, failure, onChange }: PictureFieldProps) {
  const picked = useOutcome<void>();
  const read = (file: File) => {
    const isFine = isPreviewImage(file);
    onChange(isFine ? file : undefined);
    if (!isFine) throw new Error("unsupported");
  };
  return (
    <FileField
      label={label}
      accept={PREVIEW_IMAGE_TYPES.join()}
      icon={<ImageUp />}
      outcome={picked}
      read={read}
      failure={failure}
    />
  );
}
